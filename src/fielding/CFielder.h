// One fielder: his clips, his hands on the ball, his way to the stumps. Who fields the ball is decided elsewhere. Bowler and
// keeper are fielders too.
#pragma once
#include "presentation/CQBPlayer.h"

class CFielderTrigger;
enum class CAnimationEnums_FielderAnimation;
enum class CFielderTrigger_eSide;
enum class CFieldingModuleHandler_EStumpingPosition;
namespace QB {
class CFieldingAIData;
}
enum class CFielderSetting_EFieldingPositionName;

class CFielder : public CQBPlayer {
public:
    using FielderAnimation = CAnimationEnums_FielderAnimation;
    using EStumpingPosition = CFieldingModuleHandler_EStumpingPosition;

    bool m_amIFieldingTheBall = false; // until he has caught or thrown it
    bool m_IsInsideCircle = false;
    CFielderSetting_EFieldingPositionName m_PositionName{}; // where the field has placed him
    Vec3 m_StartPos{0};                                     // where he stood when the ball was hit
    std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;  // the decision for the ball in play, when it is his
    Ref<SceneObject> BallTransformRef;
    Vec3 m_CollisionPoint{0};            // where he will meet the ball
    Vec3 m_CollisionPointInMissCatch{0}; // where the ball was that he has dropped
    bool m_IsGonnaCatchAfterProbability = false;

    // What he can do
    float m_RunningSpeed = 0;     // metres a second
    float m_CatchProbability = 0; // 0 to 100
    float m_Dexterity = 0, m_Throwing = 0;
    int16_t m_OverAllFieldingAttribute = 0; // the field editor sorts by it

    // Clips
    int m_currentHash = -1;                 // of the trigger that was set last
    std::optional<float> m_SpeedBehindTake; // a take keeps time with the ball
    std::string m_CurrentBoolParameter;
    std::shared_ptr<const AnimationController> m_FielderRunTimeAnimController;

    // Hands and head
    Ref<SceneObject> m_FielderHandTransform, m_FielderLeftHandTransform; // where a ball lies in his right and his left hand
    bool ikActive = false, isHeadIKActive = false;
    bool m_IKForRightHandOnly = false, m_IKForLeftHandOnly = false;
    bool m_IsIKForBallTransform = false;         // they follow the ball, not the point
    bool m_ChangeCollisionPoint = false;         // and then the one that he has dropped
    float m_LerpTime = 0, m_ReverseLerpTime = 0; // seconds to reach out and to come back
    float m_TimerForLerp = 0, m_TimerForReverseLerp = 0, rightHandWeightPosition = 0;

    // To the stumps, to take a throw there
    bool m_SmoothLookAtTarget = false, m_MoveFielderToNonStrikerEndForStumping = false;
    Ref<SceneObject> m_TargetTransformToLookAt;
    float m_FielderMoveToNonStrikerEndSpeed = 0;
    Vec3 m_FielderNonStrikerDirection{0};
    EStumpingPosition m_StumpingPostion{};

    // The bowler's attempts at a ball that passes him
    CFielderTrigger_eSide m_attemptSide{};
    bool m_attemptEnabled = false, m_IsCollidersEnabled = false;
    Ref<CFielderTrigger> m_RightTrigger, m_LeftTrigger;

    // CFielder.cpp
    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void CreateControllerAndAvatar();
    void SetFielderAttributes();
    void SetFielderRunningSpeed(float speedAttribute);
    int PlayerId() const; // 0 for nobody
    void ForgetBall();    // it is over for him
    void SetFieldingAIDataAndBallTransform(std::shared_ptr<QB::CFieldingAIData> decision, Ref<SceneObject> ball);

    void PlayAnimation(FielderAnimation animation) { PlayAnimationWithSpeed(animation, 1); }
    void PlayAnimationWithSpeed(FielderAnimation animation, float speed);
    void PlayAnimationInAnimator(int a_StateHash);        // not by a trigger
    void TakeAfter(float seconds, FielderAnimation clip); // this clip, which he plays now, has the ball in his hand by then
    void SetAnimBoolParameter(const std::string& name, bool value);
    void ResetAnimBoolParameter();
    void PlayTimepassAnimation(int index, bool firstCall);
    void StopTimepassAnimation();
    void PlayFielderWalkbackAnimation();
    void PlayAppealAnimationAfterTime(float seconds);

    void EnableAllAttemptTriggers(); // he may catch now
    void EnableTestingForAttempts();
    void DisableAllAttemptTriggers();
    void BallInAttemptRegion(CFielderTrigger_eSide side) { m_attemptSide = side; }

    // CFielder_Moves.cpp: where he looks, reaches and runs
    void LootAtCollisionPoint(Vec3 point);
    Vec2 m_BackingUp{0}; // seconds: that he has run to the stumps, and of all the way
    void SetFielderFacingTowardsBall();
    float GiveMeAngleWithDirection(Vec3 point) const; // from where he looks, to the right
    void LootAtTarget(Ref<SceneObject> target);
    void LookSmoothlyAtBall(Ref<SceneObject> ball);
    void StopLookSmoothlyAtBall();

    void SetOut();         // on a run: he looks where he runs
    void RunOn(Vec3 step); // and goes around whoever stands there

    void ActivateIK(float reachSeconds, float returnSeconds);
    void ActivateIKAfterThisTime(float wait, float reachSeconds, float returnSeconds);
    void ActivateIKAfterThisTimeForCatch(float wait, float reachSeconds, float returnSeconds, Vec3 point);
    void ActivateIKAfterThisTimeForRightHand(float wait, float reachSeconds, float returnSeconds);
    void ActivateIKAfterThisTimeForLeftHand(float wait, float reachSeconds, float returnSeconds);
    void ActivateIKAfterThisTimeForRightHandAndBallTransform(float wait, float reachSeconds, float returnSeconds);
    void DeActivakeIK() { ikActive = false; }
    void ResetIKParameters();
    void ActivateHeadIK() { isHeadIKActive = true; }
    void DeactivateHeadIK() { isHeadIKActive = false; }

    // Each moves him within half a second so that the hands of a clip, at this offset, meet the ball.
    void SetFielderPositionAsPerAnimation(Vec3 point, Vec3 offset);
    void SetFielderPositionAsPerAnimationForBouncedBall(Vec3 point, Vec3 offset) {
        SetFielderPositionAsPerAnimation(point, offset);
    }
    void SetFielderPositionAsPerAnimationForThrowBackNew(Vec3 point, Vec3 offset) {
        SetFielderPositionAsPerAnimation(point, offset);
    }
    void SetFielderPositionAsPerAnimationForCatch(Vec3 point, Vec3 offset);
    void SetFielderPositionAsPerAnimationForunderArmThrow(Vec3 point, Vec3 offset);
    Routine TransformToNewPosition(Vec3 from, Vec3 to);
    Routine RotateToNew(Vec3 point, float seconds);
    void TurnTo(Vec3 point, float seconds); // and no longer to where he was turning
    Routine BringBallToStumps();

    void SendFielderToStumpsForStumping(EStumpingPosition position);
    void CancelNonStrikerStumpingInvokes();
    void StartStumping(); // the throw is about to arrive

    // CFielder_Events.cpp: of his clips
    void AnimEventCatchBallInAir();
    void AnimEventCatchBall();
    void AnimEventCatchMissedBall();
    void AnimEventThrowBall();
    void AnimEventCatchBallForStumping();
    void AnimEventHandReachesToStumpsOnStumping();
    void AnimEventMissCatch();
    void AnimEventActivateIKForballTransform();
    void AnimEventFielderCupCeremonyCompleted();
    void AnimEventWaitForDRSInput();
    void AnimEventOnDRSActionComplete();
    void AnimEventEndDiscussion();
    void AnimEventOnDRSDecisionMade();
    void OnTimepassAnimComplete();
    void AnimEventCatchCelebration() {}
    void AnimEventStartCoroutine() {}
    void AnimEventPrintWeight() {}
    void AnimEventFielderGameEntry() {}

protected:
    void Awake() override;
    void OnPose(::Animator& a_Animator) override;
    static void HearCatch(); // once the ball is in the hands

private:
    void InvokePlayAppealAnimation();
    void InvokeActivateIKWithoutParameters() { ikActive = true; }
    void InvokeLetBallPass();
    void InvokeSendFielderToNonStrikerStumpsAfterWait();
    void InvokeOnFielderReachesToNonStrikerStumps();
    void InvokeResetGameAfterFielderCasualCatch();
    void InvokeDelayTheResetAfterCatchOnFreeHitOrNoBall();
    void PlayAnotherTimepassAnim();
    void BeginReach(float reachSeconds, float returnSeconds);
    void FadeReach(float step);
    void MoveAndFace(Vec3 to, Vec3 point);
    void TakeInHand();
    void DecideCatch(float away);
    Ref<SceneObject> StumpsAtHisEnd() const;
    Vec3 WayAround(Vec3 place, Vec3 way) const;
    Vec3 m_Aside{0};          // of his way, as somebody stands in it
    RoutineHandle Move, Turn; // to the ball
};
