// Forwards calls to the match phases, the stadium, the batsmen and the camera.
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"

using Page = VQ_UIPage_EUIPageId;

void CGameModuleHandler::InGameChangeStateTo(CInGameState_StateEvents a_event) { InGameModuleHandler()->ChangeStateTo(a_event); }
void CGameModuleHandler::GameplayLoadingComplete() { InGameChangeStateTo(CInGameState_StateEvents::BattingEntryState); }
void CGameModuleHandler::SimulateAutoPlay(EAutoPlayType type) {
    CGameSettings::AutoPlayType = type;
    InGameChangeStateTo(CInGameState_StateEvents::AutoPlay);
}
void CGameModuleHandler::setBeforeResetForNextBall(Ref<CBeforeResetForNextBall> state) {
    if (const auto handler = InGameModuleHandler())
        handler->m_BeforeResetForNextBallstate = state;
    else
        DebugUtils::Log("InGameModuleHandler is NULL");
}
void CGameModuleHandler::SetStadium(Ref<CStadiumControl> stadium) {
    if (const auto handler = InGameModuleHandler()) handler->m_stadium = stadium;
}
void CGameModuleHandler::OverComplete() {
    if (const auto match = InGameModuleHandler()) match->OverComplete();
}

void CGameModuleHandler::StrikerChangeStateTo(CBatsmanState_StateEvents a_event) {
    BatsmanModuleHandler()->StrikerChangeStateTo(a_event);
}
void CGameModuleHandler::NonStrikerChangeStateTo(CBatsmanState_StateEvents a_event) {
    BatsmanModuleHandler()->NonStrikerChangeStateTo(a_event);
}
Ref<CBatsman> CGameModuleHandler::GetStriker() {
    const auto batsmen = BatsmanModuleHandler();
    return batsmen ? batsmen->m_Striker : Ref<CBatsman>();
}
Ref<CBatsman> CGameModuleHandler::GetNonStriker() {
    const auto batsmen = BatsmanModuleHandler();
    return batsmen ? batsmen->m_NonStriker : Ref<CBatsman>();
}
CBatsmanState_StateEvents CGameModuleHandler::GetStrikerFSMCurrentState() { return BatsmanModuleHandler()->GetStrikerState(); }
CBatsmanState_StateEvents CGameModuleHandler::GetNonStrikerFSMCurrentState() {
    return BatsmanModuleHandler()->GetNonStrikerState();
}
void CGameModuleHandler::OnStrikerNoneStateInitialization() { BatsmanModuleHandler()->OnStrikerNoneStateInitialization(); }
void CGameModuleHandler::OnNonStrikerNoneStateInitialization() { BatsmanModuleHandler()->OnNonStrikerNoneStateInitialization(); }
void CGameModuleHandler::OnNonStrikerIdleStateInitialization() { BatsmanModuleHandler()->OnNonStrikerIdleStateInitialization(); }
void CGameModuleHandler::OnNonStrikerRunAlertStateInitialization() {
    BatsmanModuleHandler()->OnNonStrikerRunAlertStateInitialization();
}
void CGameModuleHandler::OnNonStrikerRunReadyToRunStateInitialization() {
    BatsmanModuleHandler()->OnNonStrikerRunReadyToRunStateInitialization();
}
void CGameModuleHandler::OnNonStrikerRunReturnToCreaseStateInitialization() {
    BatsmanModuleHandler()->OnNonStrikerRunReturnToCreaseStateInitialization();
}
void CGameModuleHandler::OnNonStrikerEntry() { BatsmanModuleHandler()->OnNonStrikerEntry(); }
void CGameModuleHandler::OnBatsmanEntry() { BatsmanModuleHandler()->OnBatsmanEntry(); }
void CGameModuleHandler::OnBatsmanExit() { BatsmanModuleHandler()->OnBatsmanExit(); }
void CGameModuleHandler::SetDefaultResourceForBatsman() { BatsmanModuleHandler()->SetDefaultResourceForBatsman(); }
void CGameModuleHandler::ChangeBatsmanAttributes() { BatsmanModuleHandler()->ChangeBatsmanAttributes(); }
void CGameModuleHandler::SetGroundShot(bool grounded) {
    isGrounded = grounded;
    BallModuleHandler()->ShotSelected();
    BatsmanModuleHandler()->SetGroundShot(grounded);
}
float CGameModuleHandler::GetStrikerStrength() {
    const auto batsmen = BatsmanModuleHandler();
    return batsmen ? batsmen->GetStrikerStrength() : 0;
}
float CGameModuleHandler::GetStrikerElevationAngle() { return BatsmanModuleHandler()->GetStrikerElevationAngle(); }
void CGameModuleHandler::InitiateBattingAIShots() { BatsmanModuleHandler()->InitiateBattingAIShots(); }
void CGameModuleHandler::SetNonStrikerPositionOppositeToBowlerBowlingSide() {
    BatsmanModuleHandler()->SetNonStrikerPositionOppositeToBowlerBowlingSide();
}
void CGameModuleHandler::setAttriubuteAfterBatsmanEntry() {
    StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    SetDefaultResourceForBatsman();
    CameraStateCheck();
}

void CGameModuleHandler::ChangeStateForBatsmanEntry() {
    CameraModuleHandler()->ReParent();
    CameraModuleHandler()->ChangeStateTo(CCameraState_StateEvents::CameraBatsmanEntryState);
}
void CGameModuleHandler::ChangeStateForBatsmanExit() {
    CameraModuleHandler()->ReParent();
    CameraModuleHandler()->ChangeStateTo(CCameraState_StateEvents::CameraBatsmanExitState);
}
void CGameModuleHandler::ResetCutscenes() { CameraModuleHandler()->CinematicHandler_->ResetCinematics(); }

// Shows the user's team at the start of an innings: the first two batsmen, or the fielding side.
void CGameModuleHandler::OnBatsmanGameEntry() {
    const auto pages = VQ_UIManager::Instance();
    if (CGameSettings::IsPlayerBatting) {
        pages->ShowPage(Page::BatsmanGameEntry);
        StrikerChangeStateTo(CBatsmanState_StateEvents::GameEntry);
        NonStrikerChangeStateTo(CBatsmanState_StateEvents::GameEntry);
        return ChangeStateForBatsmanEntry();
    }
    const auto machine = CGameFSM::S_FSM;
    if (!CurrentMode().ShowGoalBeforeMatch) pages->HideAllpages();
    FieldingModuleHandler()->ChangeStateTo(CFieldingState_StateEvents::FielderEntryState);
    machine->AddSkipPage();
    pages->HidePage(Page::Loading_PAGE);
    CameraModuleHandler()->CinematicHandler_->PlayCinematics(CinematicScene::BowlingTeamEntry, [hub = m_ModuleHandler] {
        if (!hub || !CGameFSM::S_FSM) return;
        CGameFSM::S_FSM->OnSkipButtonClick();
        hub->GamePlayStartHandler();
        hub->FieldingModuleHandler()->SetFielderPosition();
    });
}
