/*
 * Holds what a page needs to describe a match target: titles, flags and, for a scripted match, the
 * score so far from the batting or the bowling point of view. The two variants mirror each other:
 * batsmen are looked up on the side that bats and the bowler on the other side, so user and
 * opponent swap roles between them. Either side may be null, which gives an empty team name and
 * null players.
 */
#include "modes/CCareerModeMatchObjective.h"
#include "scoring/CMatchDataVO.h"

namespace {
using Side = std::shared_ptr<CMatchDataVO>;
std::string TeamNameOf(const Side& side) { return side ? side->m_TeamName : ""; }
// The member pointer selects which id to read, so one helper serves striker, non-striker and
// bowler. The id is read on each call, so the result follows changes in the match data.
std::shared_ptr<CTeamDataVO> FindPlayer(const Side& side, int CMatchDataVO::* id) {
    return side ? side->GetPlayerByID((*side).*id) : nullptr;
}
// Rounds halves to the even digit: 0.125 becomes 0.12.
float RoundToHundredths(float rate) { return std::nearbyint(rate * 100) / 100; }
} // namespace

CCareerModeMatchObjective::CCareerModeMatchObjective(std::string title, std::string description, std::string objective,
                                                     int userTeamId, int opponentTeamId)
    : m_MatchTitle(std::move(title)), m_MatchDescription(std::move(description)), m_MatchObjective(std::move(objective)),
      m_LeftSideFlag(userTeamId), m_RightSideFlag(opponentTeamId) {}

// Fields are initialised in the order of their declaration, so the team names are read before the
// match data is moved away. Declaring the match data ahead of the names would leave the names
// empty.
CLiveOpsBattingObjective::CLiveOpsBattingObjective(Side user, Side opponent, std::optional<int> overs, std::optional<int> score,
                                                   std::optional<int> wickets, const std::string&)
    : m_UserTeamName(TeamNameOf(user)), m_OpponentTeamName(TeamNameOf(opponent)), m_OversFacedByUser(overs), m_UserScore(score),
      m_UserWickets(wickets), m_UserMatcData(std::move(user)), m_OpponentMatcData(std::move(opponent)) {}
std::shared_ptr<CTeamDataVO> CLiveOpsBattingObjective::GetStriker() const {
    return FindPlayer(m_UserMatcData, &CMatchDataVO::m_CurrentStrikerId);
}
std::shared_ptr<CTeamDataVO> CLiveOpsBattingObjective::GetNonStriker() const {
    return FindPlayer(m_UserMatcData, &CMatchDataVO::m_CurrentNonStrikerId);
}
std::shared_ptr<CTeamDataVO> CLiveOpsBattingObjective::GetCurrentBowler() const {
    return FindPlayer(m_OpponentMatcData, &CMatchDataVO::m_CurrentBowlerId);
}
std::optional<float> CLiveOpsBattingObjective::GetCurrentRunRate() const {
    // Unset overs or score give a rate of 0, not an empty optional.
    if (!m_OversFacedByUser || !m_UserScore) return 0.0f;
    const float rate = static_cast<float>(*m_UserScore) / static_cast<float>(*m_OversFacedByUser);
    // 0 runs in 0 overs divides to NaN, which is turned into 0. For 50 runs in 3 overs, 16.666
    // times 100 rounds to 1667, which gives 16.67.
    return std::isnan(rate) ? 0 : RoundToHundredths(rate);
}

// Depends on the same declaration order as the batting variant. m_UserBowlerOrder is not set here
// and stays empty until someone assigns it.
CLiveOpsBowlingObjective::CLiveOpsBowlingObjective(Side user, Side opponent, std::optional<int> overs, std::optional<int> score,
                                                   std::optional<int> wickets)
    : m_UserTeamName(TeamNameOf(user)), m_OpponentTeamName(TeamNameOf(opponent)), m_OversFacedByOpponent(overs),
      m_OpponentScore(score), m_OpponentWickets(wickets), m_UserMatcData(std::move(user)),
      m_OpponentMatcData(std::move(opponent)) {}
std::shared_ptr<CTeamDataVO> CLiveOpsBowlingObjective::GetStriker() const {
    return FindPlayer(m_OpponentMatcData, &CMatchDataVO::m_CurrentStrikerId);
}
std::shared_ptr<CTeamDataVO> CLiveOpsBowlingObjective::GetNonStriker() const {
    return FindPlayer(m_OpponentMatcData, &CMatchDataVO::m_CurrentNonStrikerId);
}
std::shared_ptr<CTeamDataVO> CLiveOpsBowlingObjective::GetCurrentBowler() const {
    return FindPlayer(m_UserMatcData, &CMatchDataVO::m_CurrentBowlerId);
}
std::optional<float> CLiveOpsBowlingObjective::GetCurrentRunRate() const {
    if (!m_OversFacedByOpponent || !m_OpponentScore) return 0.0f;
    const float rate = static_cast<float>(*m_OpponentScore) / static_cast<float>(*m_OversFacedByOpponent);
    return std::isnan(rate) ? 0 : RoundToHundredths(rate); // `rate` is not a number if no over has been bowled
}
