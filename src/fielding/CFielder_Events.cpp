// What happens at marked frames of the fielders' animation clips, such as taking, dropping and throwing the ball.
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Fielding.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FielderRecords.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/animation/Animator.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"
#include "scoring/CDRSState.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/DRSPages.h"

using Area = CGameSettings::ENonStrikerStumpingBallHitArea;
using FieldingStates = CFieldingState_StateEvents;

namespace {
void ChangeBallState(CBallState_StateEvents state, const Ref<SceneObject>& hand) {
    CGameModuleHandler::Instance()->BallModuleHandler()->ChangeStateTo(state, hand);
}
void PlayCaughtCommentary() {
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    if (CGameSettings::ReplayMode || (scores && scores->IsGoingTobeHattrick())) return; // a hat-trick has its own commentary
    Commentary::Stop();
    Commentary::Say(CGameSoundManager_CommentaryType::caught);
}
} // namespace

const Ref<SceneObject>& CFielder::HandForThrow() const {
    const bool isBehind = CGameSettings::m_NonStrikerStumpingBallHitArea == Area::BackArea;
    return isBehind ? m_FielderLeftHandTransform : m_FielderHandTransform;
}
std::optional<CFielder::ComingCatch> CFielder::CatchAtEvent(const char* event, const Ref<SceneObject>& hand) const {
    const auto seconds = m_Animator && hand ? m_Animator->TimeUntilEvent(event) : std::nullopt;
    return seconds ? std::optional(ComingCatch{hand, *seconds}) : std::nullopt;
}
std::optional<CFielder::ComingCatch> CFielder::FindComingCatch() const {
    if (CBallFSM::Instance()->IsInState(CBallState_StateEvents::Throw))
        return CatchAtEvent("AnimEventCatchBallForStumping", HandForThrow());
    if (!m_amIFieldingTheBall) return {};
    if (const auto inAir = CatchAtEvent("AnimEventCatchBallInAir", m_FielderLeftHandTransform)) return inAir;
    auto pickUp = CatchAtEvent("AnimEventCatchBall", HandForPickUp());
    if (pickUp) pickUp->IsPickedUp = true;
    return pickUp;
}

void CFielder::PlayCatchSound() {
    const Vec3 ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position();
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(CSFX_Type::sfx_ball_keeper_contact_fielder, ball);
}
void CFielder::AnimEventCatchBallInAir() {
    m_AnimatorSpeedToRestore.reset();
    SetAnimatorSpeed(1);
    if (!std::exchange(m_amIFieldingTheBall, false)) return;
    const auto hub = CGameModuleHandler::Instance();
    ChangeBallState(m_IsGonnaCatchAfterProbability ? CBallState_StateEvents::FielderInHand
                                                   : CBallState_StateEvents::BallMissCatch,
                    m_FielderLeftHandTransform);
    PlayCatchSound();
    const Vec3 ball = hub->BallModuleHandler()->Ball()->Object().Position();
    const auto machine = CFieldingFSM::Instance();
    const auto reach = [&](FielderAnimation clip) {
        return std::abs(hub->GetCatchFramePosition(clip).z) + CGameSettings::m_FielderFootDistanceFromFielderCenterPos;
    };
    float away = glm::length(Vec2(ball.x, ball.z));
    if (machine && machine->IsInState(FieldingStates::FielderCatchingState)) away += reach(FielderAnimation::fielder_catch_1);
    if (machine && machine->IsInState(FieldingStates::FielderJumpCatchState)) away += reach(FielderAnimation::fielder_jump_catch);
    ResolveCatch(away);
    DeactivateHeadIK();
}
void CFielder::ResolveCatch(float distanceFromCentre) {
    const auto hub = CGameModuleHandler::Instance();
    if (distanceFromCentre >=
        CGameSettings::m_BoundaryCheck) { // the fielder stands on the rope while catching the ball, so it is a boundary
        PlayAnimation(FielderAnimation::fielder_idle);
        hub->FieldingModuleHandler()->ScoreBoundary(true, 0.3f);
    } else if (!m_IsGonnaCatchAfterProbability) {
        CGameSettings::FielderCatchMissed = true;
        hub->FieldingChangeStateTo(FieldingStates::FielderMissCatchState);
    } else if (CGameFSM::S_FSM->CheckNoBallOrFreeBall()) {
        CGameSettings::TempWicketType = CGameSettings::EWicketType::CATCH;
        Invoke(&CFielder::InvokeDelayTheResetAfterCatchOnFreeHitOrNoBall, 0.3f);
        if (CGameSettings::m_bIsFreeHit) PlayAnimation(FielderAnimation::fielder_idle);
    } else {
        PlayCaughtCommentary();
        Crowd::CheerWicket();
        if (const auto striker = hub->GetStriker()) striker->m_IsBatsmanOut = true;
        CGameSettings::WicketType = CGameSettings::EWicketType::CATCH;
        hub->StrikerChangeStateTo(CBatsmanState_StateEvents::Runout);
        hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::OtherGotRunOut);
        if (const auto keepers = hub->WicketKeeperModuleHandler())
            keepers->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperCelebrationState);
        hub->SetGameReadyForReset(false);
    }
}
void CFielder::InvokeDelayTheResetAfterCatchOnFreeHitOrNoBall() { CGameModuleHandler::Instance()->SetGameReadyForReset(false); }

void CFielder::AttachBallToHand() {
    if (!m_IKForLeftHandOnly) rightHandWeightPosition = 1;
    ChangeBallState(CBallState_StateEvents::FielderInHand, HandForPickUp());
    LootAtTarget(CGameModuleHandler::Instance()->getThrowTargetTransform());
    DeactivateHeadIK();
}
void CFielder::AnimEventCatchBall() {
    if (const auto speed = std::exchange(m_AnimatorSpeedToRestore, {})) SetAnimatorSpeed(*speed);
    if (m_amIFieldingTheBall) AttachBallToHand();
}
void CFielder::AnimEventCatchMissedBall() {
    if (!m_amIFieldingTheBall) return;
    m_CollisionPointInMissCatch = CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position();
    m_ChangeCollisionPoint = true;
    AttachBallToHand();
}
void CFielder::AnimEventThrowBall() {
    if (!std::exchange(m_amIFieldingTheBall, false)) return;
    CGameModuleHandler::Instance()->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Throw);
    ResetAnimBoolParameter();
}
void CFielder::AnimEventMissCatch() { CGameSettings::isCatchMiss = true; }

void CFielder::AnimEventCatchBallForStumping() {
    // without a throw on its way, the bowler may already hold the ball for the next delivery
    if (!CBallFSM::Instance()->IsInState(CBallState_StateEvents::Throw)) return;
    ChangeBallState(CBallState_StateEvents::FielderInHand, HandForThrow());
    PlayCatchSound();
}
void CFielder::AnimEventHandReachesToStumpsOnStumping() {
    const auto stumps = CGameModuleHandler::Instance()->StumpsModuleHandler();
    if (m_StumpingPostion == EStumpingPosition::STRIKER_END)
        stumps->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerDirectHitState);
    else
        stumps->ChangeNonStrikerStateTo(CStumpsState_StateEvents::NonStrikerDirectHitState);
}

void CFielder::AnimEventFielderCupCeremonyCompleted() {
    DebugUtils::Log("Fielder Cup Ceremony Completed ");
    const auto machine = CGameFSM::S_FSM;
    if (machine && !machine->SkipButtonPress) machine->FielderCupCeremonyCompleted();
}
void CFielder::AnimEventWaitForDRSInput() {
    if (const auto review = CDRSState::Instance()) review->AnimEventWaitForDRSInput();
}
void CFielder::AnimEventOnDRSActionComplete() {
    if (const auto review = CDRSState::Instance()) review->AnimEventOnDRSActionComplete();
}
void CFielder::AnimEventOnDRSDecisionMade() {
    if (const auto review = CDRSState::Instance()) review->AnimEventOnDRSDecisionMade();
}
void CFielder::AnimEventEndDiscussion() { CDRSPopup::AnimateWicketKeeper(); }
