// A fielder: animation clips, reaching for the ball, runs to the stumps. `CFieldingAI` decides who fields the ball. The bowler
// and the wicketkeeper are fielders, too.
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

    bool m_amIFieldingTheBall = false; // true from the decision of `CFieldingAI` until this fielder catches or throws the ball
    bool m_IsInsideCircle = false;
    CFielderSetting_EFieldingPositionName m_PositionName{}; // the fielder's position in the current field preset
    Vec3 m_StartPos{0};                                     // where the fielder stood when the chase began
    // the decision of `CFieldingAI`, if it has chosen this fielder for the ball in play
    std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
    Ref<SceneObject> BallTransformRef;
    Vec3 m_CollisionPoint{0};                    // where the fielder will meet the ball
    Vec3 m_CollisionPointInMissCatch{0};         // where the ball was when the fielder picked it up after a dropped catch
    bool m_IsGonnaCatchAfterProbability = false; // true if a random draw has decided that the fielder holds the catch

    // Skills, from the player's attributes and the difficulty level
    float m_RunningSpeed = 0;     // metres per second
    float m_CatchProbability = 0; // the chance of holding a catch, in per cent
    float m_Dexterity = 0, m_Throwing = 0;
    int16_t m_OverAllFieldingAttribute = 0; // the field editor sorts fielders by this rating

    int m_currentHash = -1;                        // the last animator trigger, reset before another one is set
    std::optional<float> m_AnimatorSpeedToRestore; // the animator's speed before `SetClipSpeedToMeetBall` changed it
    std::string m_CurrentBoolParameter;
    std::shared_ptr<const AnimationController> m_FielderRunTimeAnimController;

    // Inverse kinematics: the hands reach for the ball, the head turns to it
    Ref<SceneObject> m_FielderHandTransform, m_FielderLeftHandTransform; // right and left palm, where a held ball is attached
    bool ikActive = false, isHeadIKActive = false;
    bool m_IKForRightHandOnly = false, m_IKForLeftHandOnly = false;
    bool m_IsIKForBallTransform = false; // if true, the hands follow the moving ball instead of reaching for `m_CollisionPoint`
    bool m_ChangeCollisionPoint = false; // if true, the hands reach for a dropped ball, at `m_CollisionPointInMissCatch`
    float m_LerpTime = 0, m_ReverseLerpTime = 0; // seconds for the hands to reach out, and to return
    float m_TimerForLerp = 0, m_TimerForReverseLerp = 0, rightHandWeightPosition = 0;

    // Run to the stumps, to take a throw there
    bool m_SmoothLookAtTarget = false, m_MoveFielderToNonStrikerEndForStumping = false;
    Ref<SceneObject> m_TargetTransformToLookAt;
    float m_FielderMoveToNonStrikerEndSpeed = 0;
    Vec3 m_FielderNonStrikerDirection{0};
    EStumpingPosition m_StumpingPostion{};

    // The bowler's attempts to catch a hit ball that passes close by
    CFielderTrigger_eSide m_attemptSide{};
    bool m_attemptEnabled = false, m_IsCollidersEnabled = false;
    Ref<CFielderTrigger> m_RightTrigger, m_LeftTrigger;

    // Defined in CFielder.cpp: updates, skills and animation clips
    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override; // in CFielder_Moves.cpp
    void CreateControllerAndAvatar();
    void SetFielderAttributes();
    void SetFielderRunningSpeed(float speedAttribute);
    int PlayerId() const;    // 0 if no player is assigned
    void ResetForNextBall(); // stops the run to the stumps and the reaching hands
    void SetFieldingAIDataAndBallTransform(std::shared_ptr<QB::CFieldingAIData> decision, Ref<SceneObject> ball);

    void PlayAnimation(FielderAnimation animation) { PlayAnimationWithSpeed(animation, 1); }
    void PlayAnimationWithSpeed(FielderAnimation animation, float speed);
    void PlayAnimationInAnimator(int a_StateHash); // fades straight to an animator state, without a trigger
    // Changes the speed of the clip that is playing, so that its catch frame comes after `seconds`.
    void SetClipSpeedToMeetBall(float seconds, FielderAnimation clip);
    void SetAnimBoolParameter(const std::string& name, bool value);
    void ResetAnimBoolParameter();
    void PlayTimepassAnimation(int index, bool firstCall);
    void StopTimepassAnimation();
    void PlayFielderWalkbackAnimation();
    void PlayAppealAnimationAfterTime(float seconds);

    void EnableAllAttemptTriggers(); // switches on the zones that notice a ball beside the fielder
    void EnableTestingForAttempts();
    void DisableAllAttemptTriggers();
    void BallInAttemptRegion(CFielderTrigger_eSide side) { m_attemptSide = side; }

    // Defined in CFielder_Moves.cpp: turning, reaching and running
    void LootAtCollisionPoint(Vec3 point);
    Vec2 m_StumpsRunElapsedAndTotal{0}; // seconds run towards the stumps so far, and seconds of the whole run
    void SetFielderFacingTowardsBall();
    float GiveMeAngleWithDirection(Vec3 point) const; // degrees from the fielder's facing direction, positive to the right
    void LootAtTarget(Ref<SceneObject> target);
    void LookSmoothlyAtBall(Ref<SceneObject> ball);
    void StopLookSmoothlyAtBall();

    void ResetLookAndAvoidance();        // stops looking at the ball, because a running fielder looks ahead
    void MoveAroundObstacles(Vec3 step); // moves by `step`, and to the side to avoid umpires, batsmen and stumps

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

    // The next five functions move the fielder within half a second, so that the hands of the animation clip meet the ball.
    // `offset` is the hands' position relative to the feet.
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
    void TurnTo(Vec3 point, float seconds); // replaces a turn that is still under way
    Routine BringBallToStumps();

    void SendFielderToStumpsForStumping(EStumpingPosition position);
    void CancelNonStrikerStumpingInvokes();
    void StartStumping(); // called just before the throw arrives, so that the clip's hands meet the ball

    struct ComingCatch {
        Ref<SceneObject> Hand;
        float Seconds = 0;       // until the ball is in this hand
        bool IsPickedUp = false; // from the ground, where the ball may still bounce
    };
    // Empty if the clip that is playing does not take the ball. Defined in CFielder_Events.cpp, like the next functions.
    virtual std::optional<ComingCatch> FindComingCatch() const;

    // Called at marked frames of animation clips
    void AnimEventCatchBallInAir();
    void AnimEventCatchBall();
    void AnimEventCatchMissedBall();
    void AnimEventThrowBall();
    void AnimEventCatchBallForStumping();
    void AnimEventHandReachesToStumpsOnStumping();
    void AnimEventMissCatch();
    void AnimEventActivateIKForballTransform(); // in CFielder_Moves.cpp
    void AnimEventFielderCupCeremonyCompleted();
    void AnimEventWaitForDRSInput();
    void AnimEventOnDRSActionComplete();
    void AnimEventEndDiscussion();
    void AnimEventOnDRSDecisionMade();
    void OnTimepassAnimComplete(); // in CFielder.cpp
    void AnimEventCatchCelebration() {}
    void AnimEventStartCoroutine() {}
    void AnimEventPrintWeight() {}
    void AnimEventFielderGameEntry() {}

protected:
    void Awake() override;
    void OnPose(::Animator& a_Animator) override;
    static void PlayCatchSound();
    std::optional<ComingCatch> CatchAtEvent(const char* event, const Ref<SceneObject>& hand) const;

private:
    const Ref<SceneObject>& HandForPickUp() const {
        return m_IKForLeftHandOnly ? m_FielderLeftHandTransform : m_FielderHandTransform;
    }
    const Ref<SceneObject>& HandForThrow() const;
    void InvokePlayAppealAnimation();
    void InvokeActivateIKWithoutParameters() { ikActive = true; }
    void RunToStumpsOnceBallHasPassed();
    void DelayRunToStumpsAfterDive();
    void InvokeSendFielderToNonStrikerStumpsAfterWait();
    void InvokeOnFielderReachesToNonStrikerStumps();
    void InvokeResetGameAfterFielderCasualCatch();
    void InvokeDelayTheResetAfterCatchOnFreeHitOrNoBall();
    void PlayAnotherTimepassAnim();
    void SetHandReachDurations(float reachSeconds, float returnSeconds);
    void UpdateHandReachWeight(float step);
    void MoveAndFace(Vec3 to, Vec3 point);
    void AttachBallToHand();
    void ResolveCatch(float distanceFromCentre);
    Ref<SceneObject> StumpsToGuard() const;
    Vec3 ComputeAvoidanceOffset(Vec3 place, Vec3 way) const;
    Vec3 m_AvoidanceOffset{0}; // metres beside the straight run, to pass people and stumps
    RoutineHandle MoveRoutine, TurnRoutine;
};
