#include "officials/CameraStates.h"
#include "batting/BattingEnums.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "officials/CFadeEffect.h"
#include "officials/CUmpireFSM.h"
#include "officials/UmpireSignals.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace {
void SwitchRig(const Ref<Camera>& camera, bool isOn) { // virtual cameras lead the main one while it is on
    if (const auto driver = camera ? camera->Object().Get<CameraDriver>() : Ref<CameraDriver>()) driver->SetEnabled(isOn);
}
} // namespace

void CCameraViewState::OnEnter() {
    CCameraState::OnEnter();
    LookFrom(StartAt);
}
void CCameraScenicState::OnEnter() {
    CCameraViewState::OnEnter();
    CGameFSM::S_FSM->AddSkipPage();
}
void CCameraScenicState::OnExit() {
    CCameraViewState::OnExit();
    CGameFSM::S_FSM->RemoveSkipPage();
}
void CCameraScenicState::TakeStadiumViews() {
    const auto views = StadiumBasedCameraSettings::Of(m_StadiumBasedCameraSettings);
    if (!views) return;
    StartAt = views->m_CameraStart;
    EndAt = views->m_CameraEnd;
}
void CCameraBatsmanEntry::OnEnter() {
    TakeStadiumViews();
    CCameraScenicState::OnEnter();
}
void CCameraBatsmanExit::OnEnter() {
    TakeStadiumViews();
    CCameraScenicState::OnEnter();
}
void CCameraFielderEntry::OnEnter() {
    TakeStadiumViews();
    CCameraScenicState::OnEnter();
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::Loading_PAGE);
}

void CCameraIdleState::OnEnter() {
    if (CCameraFSM::Instance) SwitchRig(CCameraFSM::Instance->CameraRef, false);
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
    SwitchRig(CameraRef, true);
}

float CCameraBowlerFollowState::GetTransitionTimeByBolwerType() {
    const auto hub = CGameModuleHandler::Instance();
    const auto bowling = hub ? hub->BowlingModuleHandler() : Ref<CBowlingModuleHandler>();
    const auto bowler = bowling && bowling->Bowler() ? bowling->Bowler()->QBPlayer() : nullptr;
    if (!bowler) return 0;
    const auto type = bowler->m_PlayerBowlerType;
    using enum EBowlingStyle;
    const auto styled = [&](float plain, const std::map<EBowlingStyle, float>& others) {
        const auto found = others.find(bowler->BowlingStyle());
        return found == others.end() ? plain : found->second;
    };
    if (CBowlingModuleHandler::IsBowlerLegSpinner(type)) return 3.245f;
    if (CBowlingModuleHandler::IsBowlerOffSpinner(type)) return 2.57235f;
    if (CBowlingModuleHandler::IsFastBowler(type))
        return styled(2.915f, {{Style02, 6.325f}, {Style03, 6.875f}, {Style04, 6.325f}, {Style05, 11.275f}, {Style06, 4.125f}});
    if (CBowlingModuleHandler::IsMediumBowler(type))
        return styled(2.67685f, {{Style01, 5.225f}, {Style02, 5.225f}, {Style03, 6.875f}, {Style04, 8.525f}});
    return 0;
}
void CCameraBowlerFollowState::OnEnter() {
    TransitionTime = GetTransitionTimeByBolwerType();
    CCameraViewState::OnEnter();
}

void CCameraUmpireState::OnEnter() {
    if (CCameraFSM::Instance) SwitchRig(CCameraFSM::Instance->CameraRef, false);
    CCameraViewState::OnEnter();
    if (CFadeEffect::Instance) CFadeEffect::Instance->FadeIn(2);
    auto& game = *CGameFSM::S_FSM;
    game.KeepBowlerAwayFromUmpire();
    game.KeepBatsmanAwayFromUmpire();
    const auto umpires = CUmpireFSM::Instance() ? CUmpireFSM::Instance()->GetCurrentState() : Ref<CUmpireState>();
    if (!umpires || umpires->m_stateEvent != CUmpireState_StateEvents::ThirdUmpire) game.AddSkipPage();
}
void CCameraUmpireState::OnExit() {
    CGameFSM::S_FSM->ResetBowlerToBowlingPosition();
    CGameFSM::S_FSM->RemoveSkipPage();
    CCameraViewState::OnExit();
}
CCameraIdleState::CCameraIdleState() : CCameraViewState(StateEvents::CameraIdleState) {}
CCameraBowlerFollowState::CCameraBowlerFollowState() : CCameraViewState(StateEvents::CameraBowlerFollowState) {}
CCameraUmpireState::CCameraUmpireState() : CCameraViewState(StateEvents::CameraUmpireState) {}
CCameraBatsmanEntry::CCameraBatsmanEntry() : CCameraScenicState(StateEvents::CameraBatsmanEntryState) {}
CCameraBatsmanExit::CCameraBatsmanExit() : CCameraScenicState(StateEvents::CameraBatsmanExitState) {}
CCameraFielderEntry::CCameraFielderEntry() : CCameraScenicState(StateEvents::CameraFielderEntryState) {}

DESCRIBE(CCameraResetState)
DESCRIBE(CCameraBattingState)
DESCRIBE(CCameraBowlingState)
DESCRIBE(CCameraFieldingState)
DESCRIBE(CCameraUserBattingState)
DESCRIBE(CCameraCupCeremonyState)
DESCRIBE(CCameraCheerLeaderState)
DESCRIBE(CCameraIdleState)
DESCRIBE(CCameraBowlerFollowState)
DESCRIBE(CCameraUmpireState)
DESCRIBE(CCameraBatsmanEntry)
DESCRIBE(CCameraBatsmanExit)
DESCRIBE(CCameraFielderEntry)
DESCRIBE(CCameraCinematicState)
