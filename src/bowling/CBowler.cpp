#include "bowling/CBowler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CActiveObject.h"
#include "match/CGameModuleHandler.h"
#include "modes/CGameAssistModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

Vec3 CBowler::BowlerPosition() const { return Object().Position(); }
void CBowler::SetBowlerPosition(Vec3 position) {
    SetRootMotionInAnimator(false);
    Object().SetPosition(position);
    SetRootMotionInAnimator(true);
}
Ref<SceneObject> CBowler::GetBowlersHandTransform() const {
    const auto player = QBPlayer();
    const bool isLeft =
        player && player->PlayerModelDetail && player->PlayerModelDetail->BowlingHand == CPlayerModel::EPlayerHandness::Left;
    return isLeft ? m_FielderLeftHandTransform : m_FielderHandTransform;
}

void CBowler::AnimEventDetachBall() {
    const auto hub = CGameModuleHandler::Instance();
    if (CGameFSM::S_FSM->IsMultiplayerPeerGame() && !CBallFSM::Instance()->IsInState(CBallState_StateEvents::InHand))
        return; // in an online match, the other device's message has already released the ball here
    // resets the flags of the previous ball, because they would silence the commentary on this one
    if (!CGameSettings::ReplayMode) CGameFSM::S_FSM->SkipButtonPress = CGameSettings::FielderCatchMissed = false;
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->StopLastPlayedCrowdSound(false);
    hub->SetBowlingData();
    hub->BallModuleHandler()->Ball()->StartSimulation();
    if (CGameSettings::m_EBallType != CGameSettings::EBallType::DEAD_BALL) {
        hub->StartBallDelivery();
        if (!CGameSettings::IsPlayerBatting && !CCameraSetting::m_UseNewBowlingCam && !CGameSettings::ReplayMode)
            if (const auto cameras = hub->CameraModuleHandler())
                cameras->ChangeStateTo(CCameraState_StateEvents::CameraStaticBallBatHitState);
        CGameSettings::m_IsBallDetached = true;
    }
    const auto ball = CMatchData::ReplayedBall();
    const auto coach = hub->GameAssistModuleHandler();
    if (ball && ball->m_BoundaryRunType != QB::BOUNDARY_RUN_TYPE::NONE)
        Time::SetScale(0.25f);
    else if (!CGameSettings::ReplayMode && coach && coach->CanAssist())
        coach->ChangeStateTo(CGameAssistState_StateEvents::AssistBattingTimingState);
}
void CBowler::AnimEventJumpedForBowling() {
    CGameModuleHandler::Instance()->NonStrikerChangeStateTo(CBatsmanState_StateEvents::ReadyToRun);
}
void CBowler::AnimEventBowlerLandedAfterJump() {
    const auto player = QBPlayer();
    const auto sounds = CGameSoundManager::Instance;
    if (!player || !sounds) return;
    const auto type = player->m_PlayerBowlerType;
    if (CBowlingModuleHandler::IsSpinnerBowler(type)) sounds->PlaySound(CSFX_Type::sfx_Spin_landing);
    if (CBowlingModuleHandler::IsFastBowler(type)) sounds->PlaySound(CSFX_Type::sfx_Fast_landing);
    if (CBowlingModuleHandler::IsMediumBowler(type)) sounds->PlaySound(CSFX_Type::sfx_Medium_landing);
}

DESCRIBE(CBowler, m_FootStepTransform, m_OtherFoot, m_parentBoneTransform)
DESCRIBE_ACTIONS(CBowler, AnimEventDetachBall, AnimEventJumpedForBowling, AnimEventBowlerLandedAfterJump)
