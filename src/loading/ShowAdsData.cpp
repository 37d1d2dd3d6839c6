/*
 * Reads for which matches and after which overs adverts are shown, and finds the entry of a match
 * type. The constructor keeps just the match types that the document itself enables.
 * IsDataFromServer changes state: when it returns true it stores the time, so whoever asks next
 * within a day gets false.
 */
#include "loading/ShowAdsData.h"
#include "foundation/CUtilities_Text.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/NetworkManager.h"

namespace {
// Writes and reads the stored time, so a change makes times saved earlier unreadable.
constexpr const char* TimeFormat = "dd-MM-yyyy HH:mm:ss";
// Accepts numbers and numeric text side by side: ["2", 5] gives 2 and 5. A value that is no array
// gives an empty list.
std::vector<int> ReadOverNumbers(const JSON& list) {
    std::vector<int> overs;
    if (list.Type() == JSONType::ARRAY)
        for (const JSON& over : list.Elements())
            overs.push_back(over.Type() == JSONType::STRING ? CUtilities::ParseInteger<int>(over.AsString()) : over.AsInt());
    return overs;
}
} // namespace

ShowAdsData::ShowAdsData() {
    m_masterType = EMasterType::ShowAds;
    m_iVersion = -1;
}
ShowAdsData::ShowAdsData(const JSON& document) : ShowAdsData() {
    m_iVersion = IsDataFromServer() ? 1 : -1;
    try { // entries that were read before an invalid one are kept
        std::set<std::string> wanted;
        // The filter has to be complete before the entries are read, because each one is checked
        // against it.
        for (const JSON& matchType : document["show_ads_only_in"].Elements()) wanted.insert(matchType.AsString());
        for (const JSON& entry : document["ads"].Elements())
            if (const std::string matchType = entry["match_type"].AsString(); wanted.contains(matchType))
                m_AdsDetails.push_back(std::make_shared<ShowAdsDetails>(ShowAdsDetails{
                    matchType, ReadOverNumbers(entry["show_ads_batting"]), ReadOverNumbers(entry["show_ads_bowling"])}));
    } catch (const std::exception&) {}
}
bool ShowAdsData::IsDataFromServer() {
    if (!UserManager::Instance().IsLoggedin()) return false;
    const auto before = DateTime::Parse(Preferences::Get("AdsLoad", ""), TimeFormat);
    // A missing or unreadable time counts as expired. After exactly 86400 seconds the answer is
    // still false, after 86401 it is true.
    if (before && DateTime::Utc().Seconds - before->Seconds <= 24 * 3600) return false;
    Preferences::Set("AdsLoad", DateTime::Utc().Format(TimeFormat));
    return true;
}
void ShowAdsData::LoadData() { Load<ShowAdsData>(Shared(), VersionData::Instance().m_iShowAdsVersion, ConstructorMethod_JSON); }
void ShowAdsData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<ShowAdsData>(a_StrData, Shared(), ConstructorMethod_JSON);
}
std::shared_ptr<ShowAdsDetails> ShowAdsData::GetAdsDetails(std::string_view matchType) const {
    // With duplicate match types the first entry wins.
    const auto found = std::ranges::find(m_AdsDetails, matchType, &ShowAdsDetails::matchType);
    return found == m_AdsDetails.end() ? nullptr : *found;
}

DESCRIBE(ShowAdsDetails, matchType, battingOver, bowlingOver)
DESCRIBE(ShowAdsData, m_iVersion, m_AdsDetails)
