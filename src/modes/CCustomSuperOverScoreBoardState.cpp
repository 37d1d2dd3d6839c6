/*
 * Invents the match that precedes a custom super over and makes it end level. Entering the state
 * starts a coroutine that waits for both teams, simulates one innings for each, evens out balls
 * and then runs, and finally shows the scorecard and starts the series without a toss. The steps
 * work on the same two match data objects of the score manager and on global settings, so their
 * order matters.
 */
#include "modes/CCustomSuperOverScoreBoardState.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/Overs.h"
#include "match_screens/CNewIngameEventPopups.h"
#include "modes/PlausibleScorecard.h"
#include "modes/SuperOverAutoPlaySim.h"
#include "modes/SuperOverManager.h"
#include "modes/SuperOverPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
constexpr int OversPerInnings = 20, MaxWickets = 10;
Ref<CMatchScoreManager> Score() { return CGameFSM::S_FSM->MatchScoreManager; }
void Add(int16_t& figure, int more) { figure = static_cast<int16_t>(figure + more); }
// Distributes missing runs or balls among the players, in proportion to the balls that each has already faced or bowled. They
// are given one by one, so that no remainder is left.
void DistributeAmongPlayers(const CMatchDataVO& side, int missing, int16_t CTeamDataVO::* figure, int16_t CTeamDataVO::* balls,
                            auto canTake) {
    // Counts what this call has handed out, apart from the players' existing figures, so that
    // earlier runs or balls do not affect the shares.
    std::map<CTeamDataVO*, int> given;
    for (; missing > 0; --missing) {
        CTeamDataVO* next = nullptr;
        const auto share = [&](CTeamDataVO& player) {
            // The player whose share would be smallest after one more unit gets it. Take 4 missing
            // runs and batsmen with 30 and 10 balls, listed in that order: the first gets runs at
            // 1/30, 2/30 and 3/30, the last a tie won by list order, then 1/10 beats 4/30. The
            // result is 3 and 1.
            return static_cast<float>(given[&player] + 1) / static_cast<float>(player.*balls);
        };
        // Players without balls are passed over, which avoids a division by zero and keeps figures
        // away from those who did not bat or bowl.
        for (const auto& player : side.m_TeamData)
            if ((*player).*balls > 0 && canTake(*player) && (!next || share(*player) < share(*next))) next = player.get();
        // With no player able to take more, the loop ends and the rest stays undistributed.
        if (!next) return;
        Add(next->*figure, 1);
        ++given[next];
    }
}
bool AcceptAnyPlayer(const CTeamDataVO&) { return true; }
} // namespace

void CCustomSuperOverScoreBoardState::Initialize() { m_stateEvent = StateEvents::CUSTOM_SUPER_OVER_SCORECARD_STATE; }
void CCustomSuperOverScoreBoardState::OnEnter() {
    CGameState::OnEnter();
    const auto pages = VQ_UIManager::Instance();
    if (!_scoreCardPage) _scoreCardPage = pages->GetPage<SuperOverScorecardPage>(Page::SUPER_OVER_SCORECARD_PAGE);
    Run(SimulateTiedMatch());
}
Routine CCustomSuperOverScoreBoardState::SimulateTiedMatch() {
    // Both teams need their eleven players before anything can be simulated.
    co_await Until([] {
        return Score()->m_UserMatchData->m_TeamData.size() >= 11 && Score()->m_OpponentMatchData->m_TeamData.size() >= 11;
    });
    // The state may have been left during the wait; simulating then would overwrite scores and
    // pages that belong to another state.
    if (!CGameFSM::S_FSM->IsCurrentState(m_stateEvent)) co_return;
    // an innings of the simulated match ends after ten wickets; the super over sets its own limit later
    S::m_MaxWickets = MaxWickets;
    SimulateAutoPlayForUser(EAutoPlayType::Inning, GetTotalNumOfOvers());
    SimulateAutoPlayForOpponent(EAutoPlayType::Inning, GetTotalNumOfOvers());
    // Both innings are complete at this point, because SimulateAutoPlayCoroutine plays its balls
    // before it returns. Balancing has to come before the scorecard page is shown.
    BalanceScore();
    const auto pages = VQ_UIManager::Instance();
    pages->HideAllpages();
    pages->ShowPage(Page::SUPER_OVER_SCORECARD_PAGE);
    if (const auto series = CGameFSM::S_FSM->m_CustomSuperOverManager.As<CustomSuperOverManager>())
        series->StartMatchWithoutToss();
}
void CCustomSuperOverScoreBoardState::OnExit() {
    CGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(Page::SUPER_OVER_SCORECARD_PAGE);
}
int16_t CCustomSuperOverScoreBoardState::GetTotalNumOfOvers() {
    // More than a getter: each call also sets the global ball limit for 20 overs, which is 120
    // with 6 balls per over, before the overs are read.
    S::MaxBallToLoopAGame = static_cast<int16_t>(S::m_ballsPerOver * OversPerInnings);
    return static_cast<int16_t>(Overs::PerInnings());
}
void CCustomSuperOverScoreBoardState::SimulateAutoPlayForUser(EAutoPlayType type, int overs) {
    S::AutoPlayType = type;
    _autoPlaySim = std::make_shared<SuperOverAutoPlaySim>(Score()->m_UserMatchData, Score()->m_OpponentMatchData, overs);
    SimulateAutoPlayCoroutine();
}
void CCustomSuperOverScoreBoardState::SimulateAutoPlayForOpponent(EAutoPlayType type, int overs) {
    S::AutoPlayType = type;
    _autoPlaySim = std::make_shared<SuperOverAutoPlaySim>(Score()->m_OpponentMatchData, Score()->m_UserMatchData, overs);
    SimulateAutoPlayCoroutine();
}
// An ordinary function in spite of its name: it plays all balls in one loop and then finishes the
// simulation, either directly or through the popup.
void CCustomSuperOverScoreBoardState::SimulateAutoPlayCoroutine() {
    auto& sim = *_autoPlaySim;
    const auto& bowling = *sim.BowlingTeam();
    // `bowling` is a reference whose count grows with the simulated balls, so the starting count
    // has to be kept. From 12 balls with 6 planned, the loop runs to 18, and the ball after 17 is
    // flagged as the last.
    const int start = bowling.m_BallsBowled;
    int planned = sim.GetNoOfBallsToSimulate(S::AutoPlayType);
    while (bowling.m_BallsBowled < start + planned) {
        sim.SimulateAutoPlayBallByBall({}, {}, bowling.m_BallsBowled + 1 == start + planned);
        // Setting the plan to 0 ends the loop, since the count is never below `start`.
        if (sim.IsInningEnd()) planned = 0;
    }
    // An innings that ends before the second one is completed at once, without the transition
    // popup.
    if (S::ECurrentInning != S::EMatchInnings::SecondInning && sim.IsInningEnd()) return sim.SimulationComplete();
    const auto pages = VQ_UIManager::Instance();
    const auto popup = pages->GetPage<CNewIngameEventPopups>(Page::INGAME_EVENT_POPUPS_PAGE);
    if (!popup) return sim.SimulationComplete();
    using Kind = CNewIngameEventPopups_eInGamePopUp;
    popup->InitializeEventPopUp(
        Kind::SceneTransition,
        [](Kind) {
            CGameFSM::S_FSM->PauseGame = false;
            Time::SetScale(1);
            VQ_UIManager::Instance()->HidePage(Page::PAUSE_PAGE);
        },
        [sim = _autoPlaySim](Kind) {
            VQ_UIManager::Instance()->HidePage(Page::INGAME_EVENT_POPUPS_PAGE);
            sim->SimulationComplete();
        });
    pages->ShowPage(Page::INGAME_EVENT_POPUPS_PAGE);
}

void CCustomSuperOverScoreBoardState::BalanceScore() {
    auto &user = *Score()->m_UserMatchData, &opponent = *Score()->m_OpponentMatchData;
    // Balls are made equal before runs, because a team can score more runs in more balls.
    if (user.m_BallsBowled < opponent.m_BallsBowled)
        ReviseTotalBalls(user, opponent);
    else if (opponent.m_BallsBowled < user.m_BallsBowled)
        ReviseTotalBalls(opponent, user);
    if (user.m_TotalScore < opponent.m_TotalScore)
        ReviseTotalScore(user, opponent);
    else if (opponent.m_TotalScore < user.m_TotalScore)
        ReviseTotalScore(opponent, user);
}
void CCustomSuperOverScoreBoardState::ReviseTotalScore(CMatchDataVO& low, const CMatchDataVO& high) {
    constexpr int MostOfOneBall = 3; // highest average of runs per ball that still looks plausible for a batsman
    // Runs are entered on both sides of the scorecard. At 150 against 162, the batsmen of `low`
    // gain 12, the bowlers of `high` concede 12 more, and the total of `low` becomes 162.
    const int missing = high.m_TotalScore - low.m_TotalScore;
    DistributeAmongPlayers(low, missing, &CTeamDataVO::m_RunsScored, &CTeamDataVO::m_BallsFaced,
                           [](const CTeamDataVO& player) { return player.m_RunsScored < player.m_BallsFaced * MostOfOneBall; });
    // Comes after the runs are handed out, so that the boundaries are worked out from each
    // batsman's final score.
    for (const auto& player : low.m_TeamData) PlausibleScorecard::InventBoundaries(*player);
    DistributeAmongPlayers(high, missing, &CTeamDataVO::m_RunsGiven, &CTeamDataVO::m_BallsBowled, AcceptAnyPlayer);
    Add(low.m_TotalScore, missing);
}
void CCustomSuperOverScoreBoardState::ReviseTotalBalls(CMatchDataVO& low, CMatchDataVO& high) {
    const int missing = high.m_BallsBowled - low.m_BallsBowled;
    // `low` has bowled fewer balls: it bowls the missing ones, and the batsmen of `high` face them
    DistributeAmongPlayers(high, missing, &CTeamDataVO::m_BallsFaced, &CTeamDataVO::m_BallsFaced, AcceptAnyPlayer);
    // A bowler may bowl a fifth of the innings: 20 / 5 * 6 = 24 balls with 6 per over. One with 23
    // can still take a ball, one with 24 cannot.
    DistributeAmongPlayers(low, missing, &CTeamDataVO::m_BallsBowled, &CTeamDataVO::m_BallsBowled, [](const CTeamDataVO& player) {
        return player.m_BallsBowled < OversPerInnings / 5 * S::m_ballsPerOver;
    });
    Add(low.m_BallsBowled, missing);
}

DESCRIBE(CCustomSuperOverScoreBoardState)
