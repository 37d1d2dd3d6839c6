/*
 * Keeps track of the league whose reward is still unpaid, in a static string, in the preferences
 * and in the online profile; the preferences hold it as Base64. SetUnrewardedLeague changes it,
 * while setMultiplayerRewadDetails brings the copies into line from the user's profile and then
 * checks whether the current league should be noted. The default league value means that no reward
 * is waiting. DefaultCurrentLeagueInformation copies the same values to and from the table.
 */
#include "multiplayer/CCurrentLeagueInformation.h"

#include "loading/StorageManager.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Base64.h"
#include "platform/storage/Storage.h"

using Kind = StorageManager_LoadUpdateNetworkCall;

namespace {
// The league whose reward has not been paid yet is stored under this key, both in the preferences and in the user's online
// profile.
constexpr const char* UnrewardedLeagueKey = "NonRewardedLeague";
// The collection is updated before the user data is read, so that the sync starts from data read
// after the update.
void Store(Kind what) {
    auto& storage = StorageManager::Instance();
    storage.UpdateGameCollection(what, true);
    storage.StartSyncToServer(storage.ReadFromUserData());
}
} // namespace

// Static, so all tables share one unpaid league.
std::string CCurrentLeagueInformation::m_previousLeaderboard,
    CCurrentLeagueInformation::m_previousLeaderboardDeafuleValue = "NoLeague";

CCurrentLeagueInformation::CCurrentLeagueInformation() {
    m_masterType = EMasterType::LeagueDetails;
    m_iVersion = -1;
}
void CCurrentLeagueInformation::LoadData() {
    Load<CCurrentLeagueInformation>(Shared(), VersionData::Instance().m_iLeagueDataVersion, ConstructorMethod_JSON);
}
void CCurrentLeagueInformation::LoadFromServer() { StorageManager::Log("LeagueDetails"); }
void CCurrentLeagueInformation::LoadDataCallBack(std::string_view text) {
    // ConstructorMethod_JSON ignores its document, so a table it makes starts with the default
    // values whatever the text says.
    LoadCallBack<CCurrentLeagueInformation>(text, Shared(), ConstructorMethod_JSON);
}

std::string CCurrentLeagueInformation::getEncodedString(std::string_view text) { return ToBase64(text); }
// Text that is not valid Base64 becomes an empty string, which callers cannot tell from an encoded
// empty one.
std::string CCurrentLeagueInformation::getDecodedString(std::string_view text) { return FromBase64(text).value_or(""); }
// Padding depends on the length: the 8 bytes of "NoLeague" encode to 12 characters ending in one
// "=", while 9 bytes also give 12 characters but no "=".
bool CCurrentLeagueInformation::IsBase64Encoded(std::string_view text) { return text.ends_with('=') && FromBase64(text); }

void CCurrentLeagueInformation::SetUnrewardedLeague(const std::string& league) {
    m_previousLeaderboard = league;
    Preferences::Set(UnrewardedLeagueKey, getEncodedString(league));
    // Comes last, when the static string and the preferences already hold the new league.
    Store(Kind::UpdateMultiplayerRewardLeague);
}
void CCurrentLeagueInformation::checkForRewardedLeague() {
    // A league that is already waiting is kept; the current one is noted only if none is waiting
    // and its name is not empty.
    if (m_previousLeaderboard == m_previousLeaderboardDeafuleValue && !m_leagueLeaderboard.empty())
        SetUnrewardedLeague(m_leagueLeaderboard);
}
void CCurrentLeagueInformation::ReAssignLeguePrefeb() {
    // Unlike checkForRewardedLeague, this replaces a waiting league too, and an empty current
    // league clears it to the default value.
    SetUnrewardedLeague(m_leagueLeaderboard.empty() ? m_previousLeaderboardDeafuleValue : m_leagueLeaderboard);
}

void CCurrentLeagueInformation::setMultiplayerLeagueMatchCount(const JSON& document) {
    // Searches the document's whole text, so the word counts at any depth.
    if (document.ToString().find("matchCount") == std::string::npos) Store(Kind::UpdateUserMultiplayerMatchCount);
}
void CCurrentLeagueInformation::setMultiplayerRewadDetails(JSON document) {
    // The text search also finds the word deeper down or inside a value, so the other branch makes
    // sure that it is a key before reading it.
    if (document.ToString().find(UnrewardedLeagueKey) == std::string::npos) {
        // The fallback is encoded as well, because the value is decoded below wherever it came
        // from.
        const std::string value = Preferences::Get(UnrewardedLeagueKey, getEncodedString(m_previousLeaderboardDeafuleValue));
        document.Add(UnrewardedLeagueKey, JSON::From(value));
        m_previousLeaderboard = getDecodedString(value);
        Store(Kind::UpdateMultiplayerRewardLeague);
    } else if (document.ContainsKey(UnrewardedLeagueKey)) {
        m_previousLeaderboard = getDecodedString(document[UnrewardedLeagueKey].AsString());
        // A league found in the profile wins over the one in the preferences and overwrites it.
        Preferences::Set(UnrewardedLeagueKey, getEncodedString(m_previousLeaderboard));
    }
    // Has to follow the branches above, since it tests the m_previousLeaderboard that they set.
    Instance().checkForRewardedLeague();
    Instance().AssignReward();
}

void DefaultCurrentLeagueInformation::setStoreTabData(CCurrentLeagueInformation& table) const {
    table.m_iVersion = m_iVersion;
    table.m_masterType = m_masterType;
    // This and the next line write static members, so they change the values for all tables, not
    // just for `table`.
    table.m_previousLeaderboard = m_previousLeaderboard;
    table.m_previousLeaderboardDeafuleValue = m_previousLeaderboardDeafuleValue;
    table.m_endTime = m_endTime;
    table.m_leagueLeaderboard = m_leagueLeaderboard;
    table.isShowTimer = isShowTimer;
    table.nextLeagueTime = nextLeagueTime;
    table.nextLeagueTimeSpan = nextLeagueTimeSpan;
    table.mTournamentID = mTournamentID;
}
void DefaultCurrentLeagueInformation::setDefaultData(const CCurrentLeagueInformation& table) {
    m_iVersion = table.m_iVersion;
    m_masterType = table.m_masterType;
    // Here the shared static values are copied into this object's own members, which later changes
    // to the statics do not touch.
    m_previousLeaderboard = table.m_previousLeaderboard;
    m_previousLeaderboardDeafuleValue = table.m_previousLeaderboardDeafuleValue;
    m_endTime = table.m_endTime;
    m_leagueLeaderboard = table.m_leagueLeaderboard;
    isShowTimer = table.isShowTimer;
    nextLeagueTime = table.nextLeagueTime;
    nextLeagueTimeSpan = table.nextLeagueTimeSpan;
    mTournamentID = table.mTournamentID;
}

DESCRIBE(CCurrentLeagueInformation, m_iVersion)
DESCRIBE(DefaultCurrentLeagueInformation, m_iVersion, m_masterType, m_endTime, m_previousLeaderboard,
         m_previousLeaderboardDeafuleValue, m_leagueLeaderboard, isShowTimer, nextLeagueTime, nextLeagueTimeSpan, mTournamentID)
