#include "fielding/CFieldingFSM.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/GameplayConstants.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CStateMachine.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/TypeText.h"
#include "match/AIControl.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/OfficialsEnums.h"
#include "officials/UmpireSignals.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

template class CStateMachine<CFieldingState>;

std::vector<Ref<CFieldingState>> CFieldingFSM::m_lstFieldingStates;
Ref<CFieldingFSM> CFieldingFSM::S_FSM;

Ref<CFieldingModuleHandler> CFieldingState::Module() {
    return CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->FieldingModuleHandler()
                                          : Ref<CFieldingModuleHandler>();
}
Ref<CFielder> CFieldingState::FielderAt(int index) { return Module() ? Module()->FielderAt(index) : Ref<CFielder>(); }
void CFieldingState::Awake() {
    Initialize();
    CFieldingFSM::AddState(this);
}
void CFieldingFSM::TransitionTo(StateEvents a_event) {
    if (const auto state = GetStateByTransitionEvent(a_event)) TransitionTo(state);
}
std::vector<Ref<CFielder>> CFieldingFSM::ListOfFielder() const { return CGameModuleHandler::Instance()->GetFieldersList(); }

// When a fielder chases the ball, the AI's batsmen run as often as the time until the throw allows.
void CFieldingFSM::ChangeStateTo(StateEvents a_event, Decision a_decision) {
    using enum CFieldingState_StateEvents;
    const auto hub = CGameModuleHandler::Instance();
    static const std::set<StateEvents> chases{FielderRunningState,   FielderCatchingState,       FielderMissCatchState,
                                              FielderJumpCatchState, FielderNormalFieldingState, FielderRunCatchState,
                                              FielderSkidRunState};
    if (chases.contains(a_event)) {
        const auto module = hub->FieldingModuleHandler();
        const auto fielder = a_decision->CanBallBeFielded ? module->FielderAt(a_decision->FielderID) : Ref<CFielder>();
        if (fielder) CGameSettings::CurrentFielderId = fielder->PlayerId();
        const auto& game = *CGameFSM::S_FSM;
        const auto batting = hub->BatsmanModuleHandler();
        if (AIControl::IsBatting() && !CurrentMode().IsPractice && !game.IsMultiplayerOnlineGame() && batting) {
            batting->CalculateRunningBetweenWicketsTime();
            constexpr float shortest = 1.4f, pickAndThrow = 2.1f;
            if (a_decision->CollisionTime > shortest && CGameSettings::m_userPlayedTutorial)
                Run(StartBattingAIRuns(a_decision->CollisionTime + pickAndThrow));
        }
    }
    TransitionTo(a_event);
}
int CFieldingFSM::RunsWithin(float seconds, float secondsForOne) {
    int runs = secondsForOne < seconds && seconds - secondsForOne > GameplayConstants::Config::SingleRunTimeFactor;
    for (int more = 2; more <= 4; ++more)
        if (secondsForOne * static_cast<float>(more) < seconds) runs = more;
    return runs;
}
Routine CFieldingFSM::StartBattingAIRuns(float secondsToFieldAndThrow) {
    constexpr float look = 0.5f;
    co_await Seconds(look);
    const auto hub = CGameModuleHandler::Instance();
    const auto batting = hub ? hub->BatsmanModuleHandler() : Ref<CBatsmanModuleHandler>();
    const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>();
    if (!batting || !balls || !balls->Ball()) co_return;
    const float left = secondsToFieldAndThrow - look, one = std::max(batting->m_SingleRunTime, 0.5f);
    int& runs = CGameSettings::m_BattingAIRuns;
    runs = RunsWithin(left, one);
    const bool isFarOut = glm::length(balls->Ball()->Object().Position()) > 30;
    if (isFarOut && runs <= 3 && CGameSettings::DifficultySetting() == CGameSettings::DifficultySettings::ROOKIE &&
        std::abs(one * static_cast<float>(runs) - left) >= one / 2)
        ++runs; // at the lowest difficulty the AI risks one run more, so that beginners can run a batsman out
    CheckIfAIIsWinningTheMatchWithinTheseRuns();
    using Wicket = CGameSettings::EWicketType;
    const bool isIn = CGameSettings::WicketType == Wicket::NOT_OUT ||
                      (CGameSettings::WicketType == Wicket::UMPIRE_NOT_OUT && CGameSettings::m_bShotAnimationPlayed);
    const auto running = hub->BatsmenRunningModuleHandler();
    if (runs < 1 || !isIn || !running) co_return;
    running->StartAIRunning();
    const auto decision = hub->GetFieldingAIData();
    if (decision && !decision->IsFour && !decision->IsSix && hub->UmpireModuleHandler())
        hub->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Move, {});
}
// Limits the runs to those that still matter: no batsman runs once the match is won.
void CFieldingFSM::CheckIfAIIsWinningTheMatchWithinTheseRuns() {
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    int& runs = CGameSettings::m_BattingAIRuns;
    if (scores && WouldWinMatch(runs)) runs = std::clamp(scores->GetTargetScore() - scores->GetTotalScore() + 1, 0, runs);
}

DESCRIBE(CFieldingFSM)
