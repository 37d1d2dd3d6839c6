/*
 * Looks a match id up in a list and appends it with the next number if it is new, writing list and
 * counter to the preferences after each change, so Init must run before GetId or the numbering
 * starts again at 1.
 */
#include "liveops/CEventsPLV.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

namespace {
constexpr const char* MatchNumbersKey = "Pref_EventProgressionPLVData";
constexpr const char* LastMatchNumberKey = "Pref_EventProgressionUnq";
} // namespace

void CEventsPLV::Init() {
    if (const std::string text = Preferences::Get(MatchNumbersKey, ""); !text.empty()) ReadJson(text, m_lstData);
    Unq = Preferences::Get(LastMatchNumberKey, 0);
}
int CEventsPLV::GetId(int matchId) {
    const auto known = std::ranges::find(m_lstData, matchId, &DataPoint::MatchId);
    if (known != m_lstData.end()) return known->Id;
    // The counter is raised before use, so the first match after a Reset gets 1.
    m_lstData.emplace_back(matchId, ++Unq);
    Save();
    return Unq;
}
void CEventsPLV::Reset() {
    m_lstData.clear();
    Unq = 0;
    Save();
}
void CEventsPLV::Save() const {
    Preferences::Set(MatchNumbersKey, WriteJson(m_lstData));
    Preferences::Set(LastMatchNumberKey, Unq);
}

DESCRIBE(CEventsPLV::DataPoint, MatchId, Id)
