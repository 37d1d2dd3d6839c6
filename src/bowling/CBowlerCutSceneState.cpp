#include "bowling/CBowlerCutSceneState.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CProjectile.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/animation/AnimatorPause.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "presentation/CHashId.h"

namespace S = CGameSettings;
using BallStateId = CBallState_StateEvents;

namespace {
Ref<CBallModuleHandler> Balls() { return CGameModuleHandler::Instance()->BallModuleHandler(); }
const CHashId& AnimationIds() { return CGameFSM::S_FSM->AnimationHashIDs(); }
} // namespace

float CBowlerCutSceneState::Side() const {
    return CGameModuleHandler::Instance()->BowlingData()->bowlingSide == CBowlingData::EBowlingSide::RoundTheWicket ? 1 : -1;
}
void CBowlerCutSceneState::PlaceBowler(Vec3 place, Vec3 lookAt) {
    currentBowler->SetBowlerPosition(place);
    currentBowler->Object().SetRotation(LookRotation(lookAt - place));
}
void CBowlerCutSceneState::Play(int trigger) {
    m_HashId = trigger;
    currentBowler->SetAnimatorTrigger(trigger);
}
void CBowlerCutSceneState::MoveBallToWicketKeeper() {
    if (Balls()->CheckIfBallInBowlersHand()) Balls()->ChangeStateTo(BallStateId::WicketKeeperInHandState);
}

void CBowlerCutSceneState::OnEnter() {
    CBowlingState::OnEnter();
    animationCutscene = S::bowlerAnimations;
    m_InHandBallPositionOffset = Vec3(0);
    m_HashId = 0;
    currentBowler = Bowler();
    if (!m_Ball) m_Ball = Balls()->Ball();
    if (!currentBowler || !m_Ball) return;
    if (S::IsDRSCutscene()) {
        Balls()->Reparent();
        m_Ball->Object().SetPosition({5000, 0, 5000}); // moves the ball out of sight
        Run(SetBowlerForDRS());
        return;
    }
    switch (S::currentExecutingcutscene) {
    case CutSceneState::BallhitNorunBowlerreaction:
        currentBowler->PlayAnimationInAnimator(AnimationIds().FL_sfielder_idle);
        Balls()->ChangeStateTo(BallStateId::InHand);
        PlayWalkBack({-0.0501f, -0.055f, 0.0502f}, AnimationIds().BL_Bowler_Bowler_WalkBack);
        return;
    case CutSceneState::BowlerreactionSix:
    case CutSceneState::BowlerreactionFour:
        MoveBallToWicketKeeper();
        PlayDisappointment(-9, animationCutscene == CAnimationEnums::BowlerAnimation::Bowler_Disappointment2
                                   ? AnimationIds().BL_Bowler_Disappointment2
                                   : AnimationIds().BL_Bowler_Disappointment);
        return;
    case CutSceneState::BowledBowlerFocus:
        MoveBallToWicketKeeper();
        PlaceBowler({-0.4f, 0, -4.5f}, {0, 0, 9}); // brings the bowler back into the camera's view
        return Play(AnimationHashOf("BL_Bowler_Taunt2"));
    case CutSceneState::BallnotHitBowlerFocus: return PlayWalkAndCatch(Vec3(0));
    case CutSceneState::BowlerdisappointmentForFieldercatchmiss: Run(SetBowlerForFielderCatchMiss()); return;
    case CutSceneState::BowlerdisappointmentForNoball: Run(SetBowlerForNoball()); return;
    case CutSceneState::BowlerOverEnds: return PlayWalkAndCatch({-0.073f, -0.0556f, 0.0669f});
    case CutSceneState::BowlerSendBack:
        currentBowler->PlayAnimationInAnimator(AnimationIds().FL_sfielder_idle);
        if (const auto flight = m_Ball->Object().Get<CProjectile>()) flight->SetEnabled(false);
        m_Ball->AttachToHand(currentBowler->m_FielderLeftHandTransform);
        PlayWalkBack({-0.0533f, -0.0062f, 0.0105f}, AnimationIds().BL_BowlerSendBack);
        return;
    default: return;
    }
}
void CBowlerCutSceneState::PlayWalkBack(Vec3 ballInHand, int trigger) {
    m_InHandBallPositionOffset = ballInHand;
    m_Ball->Object().SetLocalPosition(ballInHand);
    m_Ball->Object().SetLocalRotation(Quat(1, 0, 0, 0));
    CGameModuleHandler::Instance()->StumpsModuleHandler()->ResetStumps();
    PlaceBowler({1.5f * Side(), 0, -11}, {0, 0, -20});
    Play(trigger);
}
// The bowler walks back to the start of the run-up, and catches the ball on the way.
void CBowlerCutSceneState::PlayWalkAndCatch(Vec3 ballInHand) {
    currentBowler->PlayAnimationInAnimator(AnimationIds().FL_sfielder_idle);
    CGameModuleHandler::Instance()->StumpsModuleHandler()->ResetStumps();
    PlaceBowler({-1, 0, -22.2f}, {0, 0, -24});
    if (Balls()->BallFSM->IsInState(BallStateId::InHand) || Balls()->BallFSM->IsInState(BallStateId::FielderInHand))
        Balls()->ChangeStateTo(BallStateId::WicketKeeperInHandState);
    m_InHandBallPositionOffset = ballInHand;
    float seconds = 0.57f;
    if (const auto original = Load<SceneObject>("Cutscene/Ball")) {
        m_CutsceneBall = Instantiate(*original);
        if (const auto animator = m_CutsceneBall->Get<::Animator>()) seconds += static_cast<float>(animator->BlendedClipCount());
        Destroy(m_CutsceneBall, seconds);
    }
    Invoke(&CBowlerCutSceneState::CatchReturnedBall, seconds);
    Play(AnimationIds().BL_Bowler_OverEndWalk);
}
void CBowlerCutSceneState::CatchReturnedBall() {
    S::m_SetBallPositionInRightHand = true;
    Balls()->ChangeStateTo(BallStateId::InHand);
    if (!m_Ball) return;
    m_Ball->Object().SetLocalPosition(m_InHandBallPositionOffset);
    m_Ball->Object().SetLocalRotation(Quat(1, 0, 0, 0));
}
void CBowlerCutSceneState::PlayDisappointment(float z, int trigger) {
    currentBowler->PlayAnimationInAnimator(AnimationIds().FL_sfielder_idle);
    PlaceBowler({Side(), 0, z}, {0, 0, 9});
    Play(trigger);
    SetCameraforBowler();
}

// The routines below test this after each wait. Once the scene was skipped, the bowler holds the next ball, and they must not
// move it to the wicketkeeper.
bool CBowlerCutSceneState::IsSkipped() const { return CBowlingFSM::Instance()->m_currentState.Get() != this; }
// The animator stops for a moment, because the clip that ends would still move the bowler.
Routine CBowlerCutSceneState::SetBowlerForNoball() {
    {
        const AnimatorPause pause(currentBowler->m_Animator);
        co_await Seconds(0.02f);
    }
    if (!currentBowler || IsSkipped()) co_return;
    MoveBallToWicketKeeper();
    PlayDisappointment(-7, AnimationIds().BL_Bowler_Disappointment);
}
Routine CBowlerCutSceneState::SetBowlerForFielderCatchMiss() {
    co_await Seconds(0.05f);
    if (!currentBowler || IsSkipped()) co_return;
    MoveBallToWicketKeeper();
    PlayDisappointment(-9, AnimationIds().BL_Bowler_Disappointment2);
}
Routine CBowlerCutSceneState::SetBowlerForDRS() {
    const auto animator = currentBowler->m_Animator;
    {
        const AnimatorPause pause(animator);
        co_await Seconds(0.05f);
        if (!currentBowler || IsSkipped()) co_return;
        currentBowler->Object().SetPosition({0.6f, 0, -1.3f});
        currentBowler->Object().SetRotation(FromEuler({0, 180, 0}));
        co_await Seconds(0.05f);
    }
    if (animator && !IsSkipped()) animator->SetTrigger("FL_DRS_Discussion_Bowler");
}

// The camera's path was made for a bowler over the wicket; it is mirrored for one round the wicket.
void CBowlerCutSceneState::SetCameraforBowler() {
    if (Side() > 0)
        for (float* value :
             {&S::cameraPositionStartAt.x, &S::cameraRotationStartAt.y, &S::cameraPositionEndAt.x, &S::cameraRotationEndAt.y})
            *value = -*value;
    if (const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler()) cameras->SetCameraForCutScene();
}
void CBowlerCutSceneState::OnExit() {
    CBowlingState::OnExit();
    // After a skipped scene, `CatchReturnedBall` would put the next ball into the right hand, even of a left-arm bowler.
    CancelInvoke(&CBowlerCutSceneState::CatchReturnedBall);
    const auto bowler = Bowler();
    if (bowler && m_HashId) bowler->ReSetAnimatorTrigger(m_HashId);
    const auto scene = S::currentExecutingcutscene;
    const bool endsOver = scene == CutSceneState::BowlerOverEnds, hasMissed = scene == CutSceneState::BallnotHitBowlerFocus;
    if ((endsOver || hasMissed) && m_CutsceneBall) Destroy(m_CutsceneBall);
    const auto player = bowler ? bowler->QBPlayer() : nullptr;
    const bool isLeft =
        player && player->PlayerModelDetail && player->PlayerModelDetail->BowlingHand == CPlayerModel::EPlayerHandness::Left;
    if (hasMissed || (endsOver && isLeft)) S::m_SetBallPositionInRightHand = false;
    if (hasMissed) S::m_BallnotHitOverEndCheck = false;
    m_InHandBallPositionOffset = Vec3(0);
    if (m_Ball && !S::IsDRSCutscene()) {
        m_Ball->Object().SetLocalPosition(Vec3(0));
        m_Ball->Object().SetLocalRotation(Quat(1, 0, 0, 0));
    }
}
void CBowlerCutSceneState::Initialize() { m_stateEvent = StateEvents::BowlerCutSceneState; }

DESCRIBE(CBowlerCutSceneState)
