#include "multiplayer/IdlePlayerTimeouts.h"

#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "multiplayer/Countdown.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

namespace {
// Seconds to aim before the visible countdown starts. The countdown goes on even if the bowler touches the controls.
constexpr float SecondsBeforeBowlingCountdown = 40;
// Enough time for a ball, both users' choices, and all cutscenes between two balls.
constexpr float NextBallTimeout = 90;
// Seconds added for slow connections, on which a message and its reply may take eight seconds.
constexpr float ExtraSecondsForLatency = 20;
float BowlingCountdownSeconds() { return Countdown::ConfiguredSeconds("CNewBowlingControlPage_TimerTime", 30); }
} // namespace

bool IdlePlayerTimeouts::IsWaitingForBowler() {
    const auto phases = CInGameFSM::InGameFSM();
    const auto bowler = CBowlingFSM::Instance() ? CBowlingFSM::Instance()->m_currentState : Ref<CBowlingState>();
    if (!phases || !phases->m_currentInGameState || !bowler ||
        bowler->m_stateEvent != CBowlingState_EStateEvents::BowlingIdleState)
        return false;
    if (S::IsPlayerBatting) return phases->IsCurrentState(CInGameState_StateEvents::BattingControlState);
    const auto controls = VQ_UIManager::Instance()->GetPage<CNewBowlingControlPage>(VQ_UIPage_EUIPageId::BOWLING_CONTROL_PAGE);
    return controls && controls->Active && !controls->HasFinishedBowlingInput();
}
void IdlePlayerTimeouts::Update(float seconds) {
    const auto game = CGameFSM::S_FSM;
    const auto score = game->MatchScoreManager;
    std::array now{static_cast<int>(game->CurrentState->TransitionEvent()), static_cast<int>(S::ECurrentInning), 0, 0, 0};
    if (score && score->BattingSide())
        now = {now[0], now[1], score->GetTotalBalls(), score->GetTotalScore(), score->GetTotalWickets()};
    if (std::exchange(MatchProgressAtLastUpdate, now) != now) SecondsWaitedForBowler = SecondsWaitedForAnythingElse = 0;
    const bool isWithBowler = IsWaitingForBowler();
    // After a cancelled ball (dead ball), the time still counts as the bowler's. Otherwise he could cancel balls for ever. Until
    // this phase, he may be waiting for the batsman's device.
    const auto phases = CInGameFSM::InGameFSM();
    const bool isDeadBallOver = S::m_EBallType == S::EBallType::DEAD_BALL && phases && phases->m_currentInGameState &&
                                phases->IsCurrentState(CInGameState_StateEvents::BeforeResetForNextBall);
    if (isWithBowler || isDeadBallOver) SecondsWaitedForBowler += seconds;
    SecondsWaitedForAnythingElse = isWithBowler ? 0 : SecondsWaitedForAnythingElse + seconds;
}
float IdlePlayerTimeouts::SecondsLeftToBowl() const {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const float field = score && Overs::IsBetweenOvers(score->GetTotalBalls())
                            ? Countdown::ConfiguredSeconds("MP_Custom_Fielding_TimerTime", 60)
                            : 0;
    return field + SecondsBeforeBowlingCountdown + BowlingCountdownSeconds() - SecondsWaitedForBowler;
}
bool IdlePlayerTimeouts::IsOpponentIdle() const {
    return (S::IsPlayerBatting && SecondsLeftToBowl() < -ExtraSecondsForLatency) ||
           SecondsWaitedForAnythingElse > NextBallTimeout + ExtraSecondsForLatency;
}
bool IdlePlayerTimeouts::IsBowlerLate() const {
    return SecondsLeftToBowl() < (S::IsPlayerBatting ? -ExtraSecondsForLatency : BowlingCountdownSeconds());
}
