#include "officials/UmpireStates.h"
#include "batting/CBatsman.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/OfficialsEnums.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"

// To add a signal, add a line here, and a component of the same name in scenes/BaseScene/43-handlers/CUmpireModuleHandler.xml.
#define UMPIRE_SIGNAL(Name, Event, Shown)                                                                                        \
    class Name : public CUmpireSignalState {                                                                                     \
    public:                                                                                                                      \
        Name() : CUmpireSignalState(StateEvents::Event, Move::Shown) {}                                                          \
    };                                                                                                                           \
    DESCRIBE(Name)
UMPIRE_SIGNAL(CUmpireAlertState, Alert, UM_tumpire_alert)
UMPIRE_SIGNAL(CUmpireWideBallState, WideBall, UM_tumpire_wide_ball)
UMPIRE_SIGNAL(CUmpireFourState, Four, UM_tumpire_four)
UMPIRE_SIGNAL(CUmpireSixState, Six, UM_tumpire_six)
UMPIRE_SIGNAL(CUmpireOutState, Out, UM_tumpire_out)
UMPIRE_SIGNAL(CUmpireDeadBallState, DeadBall, UM_tumpire_dead_ball)
UMPIRE_SIGNAL(CUmpireByeState, Bye, UM_tumpire_bye)
UMPIRE_SIGNAL(CUmpireRevokeLastDecision, RevokeLastDecision, UM_tumpire_revoke_last_decision)

void CUmpireSignalState::OnEnter() {
    CUmpireState::OnEnter();
    Play(SignalAnimation);
}
void CUmpireNoBallState::OnEnter() {
    CUmpireSignalState::OnEnter();
    if (CGameSoundManager::Instance)
        CGameSoundManager::Instance->PlayCrowdSound(CSFX::Type::sfx_Stadium_India_Crowd_Cheer_catch_drop1, false);
}

void CUmpireFreeHitState::OnEnter() {
    CUmpireSignalState::OnEnter();
    if (const auto speaker = Commentary::Manager()) speaker->PlayCommentaryAsNext(CGameSoundManager_CommentaryType::freehit);
}

void CUmpireNotOutState::OnEnter() {
    CUmpireSignalState::OnEnter();
    const auto hub = GameModuleHandler();
    const auto striker = hub->GetStriker();
    for (const auto& batsman : {striker, hub->GetNonStriker()})
        if (batsman) batsman->m_IsBatsmanOut = false;
    CGameSettings::OutBatsman = {};
    // a batsman who is still running must finish the run
    if (!striker || striker->CurrentAction() == BatsmenInputEnum::None)
        hub->StrikerChangeStateTo(CBatsmanState_StateEvents::MissedOrDeadBallState);
}
void CUmpireCallOnWalkieTalkieState::OnExit() {
    CUmpireSignalState::OnExit();
    if (const auto umpire = Umpires() ? Umpires()->GetUmpire() : Ref<CUmpire>()) umpire->ShowWalkieTalkie(false);
}

void CUmpireMove::OnEnter() {
    CUmpireState::OnEnter();
    using enum CGameSettings_EFielderThrowAtEnd;
    if (CGameSettings::m_eThrowAt != BowlerEndInHand && CGameSettings::m_eThrowAt != NonStrikerEndDirectHit) return;
    const auto runs = [](const Ref<CBatsman>& batsman) {
        return batsman && batsman->ERunningStatus == CBatsman_ERunningStatus::RunningForNonStrikerEnd;
    };
    if (runs(GameModuleHandler()->GetStriker())) Play(CAnimationEnums_UmpireAnimation::UM_tumpire_move_right);
    if (runs(GameModuleHandler()->GetNonStriker())) Play(CAnimationEnums_UmpireAnimation::UM_tumpire_move_left);
}
void CUmpireCutSceneState::OnEnter() {
    CUmpireState::OnEnter();
    const auto scene = CGameSettings::currentExecutingcutscene;
    if ((scene != CutSceneState::FirstInningsEnded && scene != CutSceneState::DayEnded) || m_lstOfUmpire.empty()) return;
    m_lstOfUmpire.front()->Object().SetPosition({-35, 0, 46});
    Play(CAnimationEnums_UmpireAnimation::UM_tumpire_walk);
}

void CUmpireThirdUmpireState::OnEnter() {
    UmpireDecisionOut = false;
    MoveToPosition = Umpire_Constants::Config::Umpire_Move_Position;
    Umpire = Umpires() ? Umpires()->GetUmpire() : Ref<CUmpire>();
    Run(MoveUmpire());
    CUmpireSignalState::OnEnter();
}
void CUmpireThirdUmpireState::OnExit() {
    CUmpireSignalState::OnExit();
    MoveToPosition = Umpire_Constants::Config::Reset_Position;
    Run(MoveUmpire());
}
Routine CUmpireThirdUmpireState::MoveUmpire() {
    co_await Seconds(0.05f);
    if (!Umpire || Umpire->Object().Position() == MoveToPosition) co_return;
    if (Umpire->m_Animator) Umpire->m_Animator->SetEnabled(false);
    co_await Seconds(0.1f);
    if (!Umpire) co_return;
    Umpire->Object().SetPosition(MoveToPosition);
    if (Umpire->m_Animator) Umpire->m_Animator->SetEnabled(true);
}
Routine CUmpireThirdUmpireState::ScanScenario() {
    co_await Seconds(0.5f);
    UmpireDecisionOut = CGameSettings::AfterBall.IsOut;
}

DESCRIBE(CUmpireNoBallState)
DESCRIBE(CUmpireFreeHitState)
DESCRIBE(CUmpireNotOutState)
DESCRIBE(CUmpireMove)
DESCRIBE(CUmpireThirdUmpireState)
DESCRIBE(CUmpireCallOnWalkieTalkieState)
DESCRIBE(CUmpireCutSceneState)
