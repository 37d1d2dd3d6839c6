// A delivery, from the batsman's readiness to the release of the ball.
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/MPTimerPage.h"
#include "platform/core/Time.h"
#include "platform/services/Relay.h"
#include "presentation/CAnimationEnums.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using PageId = VQ_UIPage_EUIPageId;

void CGameModuleHandler::OnBatsmanReadyEvent() {
    WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperAlertState);
    FieldingChangeStateTo(CFieldingState_StateEvents::FielderAlertState);
    StrikerChangeStateTo(CBatsmanState_StateEvents::Alert);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::RunAlert);
    const auto& game = *CGameFSM::S_FSM;
    if (game.IsMultiplayerOnlineGame()) { // online, the bowling device begins the run-up after this message
        MultiplayerClientModuleHandler()->SetBatsmanReady();
        if (game.IsMultiplayerMasterGame()) CRPCManager::Send("RPC_OnBatsmanReady", RelayTarget::Others);
        return;
    }
    if (!CGameSettings::ReplayMode)
        BowlingModuleHandler()->SetupAIBowlingData();
    else if (const auto ball = m_matchdata ? m_matchdata->GetLastBallData() : nullptr;
             ball && ball->m_BoundaryRunType != QB::BOUNDARY_RUN_TYPE::NONE)
        Time::SetScale(1.25f);
    const auto controls = VQ_UIManager::Instance()
                              ? VQ_UIManager::Instance()->GetPage<CNewBattingControlPage>(PageId::BATTING_CONTROL_PAGE)
                              : Ref<CNewBattingControlPage>();
    // The batsman may get ready twice, for example after a pause, but the bowler must start only once.
    CancelInvoke_StartBowling();
    if (CGameSettings::m_userPlayedTutorial || !controls || controls->IsMovementTutorialComplete())
        Invoke(&CGameModuleHandler::StartBowling, 2);
    else // in the first lesson the run-up waits until the user has moved the batsman
        controls->OnMovementTutorialCompleteCallback = [self = Ref<CGameModuleHandler>(this)] {
            if (self) self->StartBowling();
        };
}
void CGameModuleHandler::StartBowling() {
    BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingRunupState);
    const auto pages = VQ_UIManager::Instance();
    if (!pages) return;
    if (const auto controls = pages->GetPage<CNewBattingControlPage>(PageId::BATTING_CONTROL_PAGE)) {
        controls->OnMovementTutorialCompleteCallback = {};
        controls->MarkUserReady(); // marked again, because a pause may have reset the user's readiness
    }
    pages->HidePage(PageId::MP_WAITING_FOR_BOWLER_TEXT);
    if (!CGameFSM::S_FSM->IsMultiplayerGame()) return;
    if (const auto timers = pages->GetPage<MPTimerPage>(PageId::MP_TIMER_PAGE)) timers->DisableAllTimers();
    // The bowler's time for moving fielders is over, even if the message that says so has not arrived.
    RPC_SetWaitingForBowlerText("");
}
void CGameModuleHandler::CancelInvoke_StartBowling() { CancelInvoke(&CGameModuleHandler::StartBowling); }

void CGameModuleHandler::SetBowlingData() { m_BallDeliveryRestriction = (m_BallDeliveryRestriction + 1) % 6; }
void CGameModuleHandler::StartBallDelivery() {
    const auto balls = BallModuleHandler();
    if (CDebugSettings::IsOn(&CDebugSettings::isBallTrailVisibleWhileBowling)) balls->BallTrailWhileBowling(true);
    balls->Reparent();
    CGameSettings::m_vBallStartPos = balls->Ball()->Object().Position();
    CGameSettings::m_TimeBallDetachedFromBowlerHand = Time::SinceSceneLoad();
    balls->ChangeStateTo(CBallState_StateEvents::BowlingProjectile);
    if (const auto striker = GetStriker()) striker->EnableAllColliders();
    if (CurrentMode().IsPractice) return;
    const auto bowling = BowlingModuleHandler();
    if (const auto bowler = bowling->Bowler()) {
        FieldingModuleHandler()->AddBowlerToFieldingList(bowler);
        bowler->EnableAllAttemptTriggers();
    }
    bowling->m_bBowlerFielding = true;
}

void CGameModuleHandler::SetBowlerSide() {
    auto& side = BowlingData()->bowlingSide;
    const auto bowler = BowlingModuleHandler()->Bowler();
    const auto player = bowler ? bowler->QBPlayer() : nullptr;
    // Scripted matches give the side for a right-handed bowler, so it is swapped for a left-handed one.
    if (CurrentMode().HasScriptedBalls && CGameSettings::IsPlayerBatting && player &&
        player->PlayerModelDetail->BowlingHand == CPlayerModel::EPlayerHandness::Left) {
        using enum CBowlingData_EBowlingSide;
        side = side == OverTheWicket ? RoundTheWicket : OverTheWicket;
    }
    BowlingModuleHandler()->SetBowlerSide(side);
}
void CGameModuleHandler::SetBowlerPositionRegion(CAnimationEnums::BowlerAnimation animation, Vec3 bouncePoint) {
    const auto bowling = BowlingModuleHandler();
    CGameSettings::CurrentBallPitchingRegion = animation == CAnimationEnums::BowlerAnimation::NONE || !bowling
                                                   ? CGameSettings::eBallPitchingRegion::Good
                                                   : bowling->GetPitchRegionForCurrentBowler(bouncePoint);
}
void CGameModuleHandler::ChangeToNewBowler() { BowlingModuleHandler()->ChangeToNewBowler(); }
void CGameModuleHandler::SetBowlerExtermeSpeed(float& minimum, float& maximum) {
    minimum = 0;
    maximum = BowlingModuleHandler()->m_maximumSpeed;
}
Vec3 CGameModuleHandler::GetBowlerFootPosition() {
    const auto bowler = BowlingModuleHandler()->Bowler();
    if (!bowler) return Vec3(0);
    return bowler->m_FootStepTransform ? bowler->m_FootStepTransform->Position() : bowler->Object().Position();
}

CBallPositionNTime CGameModuleHandler::GetBallPointInTrajectoryForZ(float z) {
    return BowlingModuleHandler()->GetBallPointInTrajectoryForZ(z);
}
Vec3 CGameModuleHandler::GetBallPositionAsPerBatingGrid(float z) {
    return BowlingModuleHandler()->GetBallPositionAsPerBatingGrid(z);
}
void CGameModuleHandler::SetBowlingTrajectoryPositions(std::shared_ptr<BallPathByZ> path) {
    BowlingModuleHandler()->SetBowlingTrajectoryPointsList(std::move(path));
}
void CGameModuleHandler::ResetBallParent() { BallModuleHandler()->Reparent(); }
