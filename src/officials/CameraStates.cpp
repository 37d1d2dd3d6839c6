#include "officials/CameraStates.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BattingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "officials/CFadeEffect.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireFSM.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace {
// while the driver is on, virtual cameras control the main camera
void SetVirtualCamerasEnabled(const Ref<Camera>& camera, bool isOn) {
    if (const auto driver = camera ? camera->Object().Get<CameraDriver>() : Ref<CameraDriver>()) driver->SetEnabled(isOn);
}
} // namespace

void CCameraViewState::OnEnter() {
    CCameraState::OnEnter();
    StartFromView(StartAt);
}
void CCameraUserBattingState::OnEnter() {
    CCameraViewState::OnEnter();
    if (CameraRef) PreviousNearPlane = std::exchange(CameraRef->Near, NearPlane);
}
void CCameraUserBattingState::OnExit() {
    if (CameraRef) CameraRef->Near = PreviousNearPlane;
    CCameraViewState::OnExit();
}
void CCameraSkippableViewState::OnEnter() {
    CCameraViewState::OnEnter();
    CGameFSM::S_FSM->AddSkipPage();
}
void CCameraSkippableViewState::OnExit() {
    CCameraViewState::OnExit();
    CGameFSM::S_FSM->RemoveSkipPage();
}
void CCameraSkippableViewState::UseStadiumViews() {
    const auto views = StadiumBasedCameraSettings::ForSelectedStadium(m_StadiumBasedCameraSettings);
    if (!views) return;
    StartAt = views->m_CameraStart;
    EndAt = views->m_CameraEnd;
}
void CCameraBatsmanEntry::OnEnter() {
    UseStadiumViews();
    CCameraSkippableViewState::OnEnter();
}
void CCameraBatsmanExit::OnEnter() {
    UseStadiumViews();
    CCameraSkippableViewState::OnEnter();
}
void CCameraFielderEntry::OnEnter() {
    UseStadiumViews();
    CCameraSkippableViewState::OnEnter();
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::Loading_PAGE);
}

void CCameraCupCeremonyState::OnEnter() {
    CCameraSkippableViewState::OnEnter();
    Run(PlayCameraShots());
}
Routine CCameraCupCeremonyState::PlayCameraShots() {
    for (const auto& shot : Shots) {
        StopCameraMovement();
        EndAt = shot.To;
        TransitionTime = shot.Seconds;
        StartFromView(StartAt = shot.From);
        co_await Seconds(shot.Seconds);
    }
}
void CCameraCupCeremonyState::OnExit() {
    StopRoutines();
    CCameraSkippableViewState::OnExit();
}

void CCameraIdleState::OnEnter() {
    if (CCameraFSM::Instance) SetVirtualCamerasEnabled(CCameraFSM::Instance->CameraRef, false);
    CCameraViewState::OnEnter();
    const auto hub = CGameModuleHandler::Instance();
    const auto bowling = hub ? hub->BowlingModuleHandler() : Ref<CBowlingModuleHandler>();
    if (!bowling || !GameplayManager::Instance()) return;
    using enum CBowlingState_EStateEvents;
    const auto bowler = bowling->m_BowlerFSM ? bowling->m_BowlerFSM->m_currentState : Ref<CBowlingState>();
    const auto does = [&](CBowlingState_EStateEvents what) { return bowler && bowler->m_stateEvent == what; };
    const bool isStrikerReady = hub->GetStrikerFSMCurrentState() == CBatsmanState_StateEvents::Alert;
    GameplayManager::Instance()->EnableBowlingMarker((does(BowlingIdleState) && isStrikerReady) || does(BowlingRunupState));
}
void CCameraIdleState::OnExit() {
    CCameraViewState::OnExit();
    SetVirtualCamerasEnabled(CameraRef, true);
}

// The camera stops moving 0.25 seconds before the bowler releases the ball, because a batsman needs a still picture to time the
// stroke.
float CCameraBowlerFollowState::GetTransitionTimeByBolwerType() {
    constexpr float stillBefore = 0.25f;
    const auto hub = CGameModuleHandler::Instance();
    const auto bowling = hub ? hub->BowlingModuleHandler() : Ref<CBowlingModuleHandler>();
    const auto bowler = bowling ? bowling->Bowler() : Ref<CBowler>();
    const auto release = bowler && bowler->m_Animator ? bowler->m_Animator->TimeUntilEvent("AnimEventDetachBall") : std::nullopt;
    return std::max(release.value_or(0) - stillBefore, 0.0f);
}
void CCameraBowlerFollowState::OnEnter() {
    TransitionTime = GetTransitionTimeByBolwerType();
    CCameraViewState::OnEnter();
}

void CCameraUmpireState::OnEnter() {
    LightFaces(0.6f); // the umpire's face would be dark, because the sun is usually behind him
    if (CCameraFSM::Instance) SetVirtualCamerasEnabled(CCameraFSM::Instance->CameraRef, false);
    CCameraViewState::OnEnter();
    // true for a second signal, because the umpire is already in the picture then
    const bool isSeen = CCameraFSM::Instance && CCameraFSM::Instance->m_previousState.Get() == this;
    if (CFadeEffect::Instance && !isSeen) CFadeEffect::Instance->FadeIn(1); // a short fade, because the umpire soon raises an arm
    auto& game = *CGameFSM::S_FSM;
    game.KeepBowlerAwayFromUmpire();
    game.KeepBatsmanAwayFromUmpire();
    const auto umpires = CUmpireFSM::Instance() ? CUmpireFSM::Instance()->GetCurrentState() : Ref<CUmpireState>();
    if (!umpires || umpires->m_stateEvent != CUmpireState_StateEvents::ThirdUmpire) game.AddSkipPage();
    GameUpdate(0);
}
// Hides people who celebrate behind the umpire or run in front of him, until the next cut.
void CCameraUmpireState::GameUpdate(float a_fDeltaTime) {
    CCameraViewState::GameUpdate(a_fDeltaTime);
    constexpr float behind = 25; // people up to this many metres behind the umpire are hidden
    const auto hub = CGameModuleHandler::Instance();
    const auto umpires = hub ? hub->UmpireModuleHandler() : Ref<CUmpireModuleHandler>();
    const auto umpire = umpires ? umpires->GetUmpire() : Ref<CUmpire>();
    if (umpire && CameraRef) Bystanders.Hide(*CameraRef, {&umpire->Object()}, behind);
}
void CCameraUmpireState::OnExit() {
    Bystanders.ShowHiddenPeople();
    LightFaces(0);
    CGameFSM::S_FSM->ResetBowlerToBowlingPosition();
    CGameFSM::S_FSM->RemoveSkipPage();
    CCameraViewState::OnExit();
}
CCameraCupCeremonyState::CCameraCupCeremonyState() : CCameraSkippableViewState(StateEvents::CameraCupCeremonyState) {}
CCameraIdleState::CCameraIdleState() : CCameraViewState(StateEvents::CameraIdleState) {}
CCameraBowlerFollowState::CCameraBowlerFollowState() : CCameraViewState(StateEvents::CameraBowlerFollowState) {}
CCameraUmpireState::CCameraUmpireState() : CCameraViewState(StateEvents::CameraUmpireState) {}
CCameraBatsmanEntry::CCameraBatsmanEntry() : CCameraSkippableViewState(StateEvents::CameraBatsmanEntryState) {}
CCameraBatsmanExit::CCameraBatsmanExit() : CCameraSkippableViewState(StateEvents::CameraBatsmanExitState) {}
CCameraFielderEntry::CCameraFielderEntry() : CCameraSkippableViewState(StateEvents::CameraFielderEntryState) {}

DESCRIBE(CCameraResetState)
DESCRIBE(CCameraBattingState)
DESCRIBE(CCameraBowlingState)
DESCRIBE(CCameraFieldingState)
DESCRIBE(CCameraUserBattingState)
DESCRIBE(CameraShot, From, To, Seconds)
DESCRIBE(CCameraCupCeremonyState, Shots)
DESCRIBE(CCameraCheerLeaderState)
DESCRIBE(CCameraIdleState)
DESCRIBE(CCameraBowlerFollowState)
DESCRIBE(CCameraUmpireState)
DESCRIBE(CCameraBatsmanEntry)
DESCRIBE(CCameraBatsmanExit)
DESCRIBE(CCameraFielderEntry)
DESCRIBE(CCameraCinematicState)
