// Analytics of the events' matches. No service receives them yet, so they are only written to the log.
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "liveops/CEventBase.h"
#include "liveops/CEventUserData.h"
#include "liveops/CEventsManager.h"
#include "menus/CTeamStrengthManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace {
void Log(const std::string& text) { DebugUtils::Log(text, 0, DebugCategory::EVENTS); }
// The separator goes before every number but the first: {3, 45, 2} gives "3_45_2".
std::string JoinNumbers(std::initializer_list<int> numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : "_") + std::to_string(number);
    return text;
}
} // namespace

std::string CEventsManager::GetUniqueMatchId() {
    const auto match = GetCurrentMatchInfo();
    // match[1] is read below, so fewer than two elements count as no match.
    if (match.size() < 2) return "";
    const int country = GetPlayingCountryId();
    const std::string event = std::to_string(m_CurrentPlayingEventId);
    // A country up to 9 gets a leading zero: event 12, country 7 and match 3 give "12073".
    const std::string base = event + (country <= 9 ? "0" : "") + std::to_string(country) + std::to_string(match[1]);
    // GetId stores a number for a new match, so asking again for the same match repeats it until
    // Reset. With number 1 the example becomes "12073_12_1".
    return base + "_" + event + "_" + std::to_string(m_EventPlvUnq.GetId(stringExtensions::ToInt(base)));
}
void CEventsManager::TriggerMatch(int, int) { SendMatchStartPlv(); }
void CEventsManager::SendMatchStartPlv() const {
    Log("Match begins: " + CQBTeamManagement::NameOfTeam(GetPlayingCountryId()) + "_" +
        JoinNumbers({CTeamStrengthManager::getMyteamStrength(), CTeamStrengthManager::getOppTeamStrength()}));
}
void CEventsManager::SendMatchPLV(const std::string& action) {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const auto own = score->m_UserMatchData, other = score->m_OpponentMatchData;
    // The balls of a side's batting come from the other side's data, because m_BallsBowled counts
    // the balls that a side bowled, not those it faced.
    Log(action + " " + GetUniqueMatchId() + ": " +
        JoinNumbers({GetPlayingCountryId(), own->m_TotalScore, own->m_TotalWickets, other->m_BallsBowled, other->m_TotalScore,
                     other->m_TotalWickets, own->m_BallsBowled, CTeamStrengthManager::getMyteamStrength()}));
}
