#include "liveops/CEventsPLV.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

namespace {
constexpr const char* AssignedNumbersKey = "Pref_EventProgressionPLVData";
constexpr const char* LastNumberKey = "Pref_EventProgressionUnq";
} // namespace

void CEventsPLV::Init() {
    if (const std::string text = Preferences::Get(AssignedNumbersKey, ""); !text.empty()) ReadJson(text, m_lstData);
    Unq = Preferences::Get(LastNumberKey, 0);
}
int CEventsPLV::GetId(int matchId) {
    const auto known = std::ranges::find(m_lstData, matchId, &DataPoint::MatchId);
    if (known != m_lstData.end()) return known->Id;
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
    Preferences::Set(AssignedNumbersKey, WriteJson(m_lstData));
    Preferences::Set(LastNumberKey, Unq);
}

DESCRIBE(CEventsPLV::DataPoint, MatchId, Id)
