#pragma once
#include "batting/Batsman_Constants.h"
#include "batting/BattingRecords.h"
#include "data/BattingEnums.h"
#include "presentation/CQBPlayer.h"

class BoxCollider;
class CBatsmanModuleHandler;
class CGameModuleHandler;
class CHashId;
class CapsuleCollider;
enum class CAnimationEnums_BatsmanAnimation;
enum class CGameSettings_BattingShotTimingRegion;
enum class CGameSettings_EdgeCategory;

// A batsman on the field. The batting module says which of the two is the striker.
class CBatsman : public CQBPlayer {
public:
    using m_eRunningStatus = CBatsman_ERunningStatus;
    using Power = CBatsman_Power;
    using Elevation = CBatsman_Elevation;
    using BatsmanAnimation = CAnimationEnums_BatsmanAnimation;

    Ref<SceneObject> m_BatBoneTip, m_FootSteps; // the tip of the bat, and the point on the ground between the batsman's feet
    Ref<SceneObject> m_RightHandBone, m_LeftHandBone;
    Ref<BoxCollider> m_Box1, m_Box2, m_Box3, m_Box4, m_Box5; // five boxes and two capsules make up the body that the ball can hit
    Ref<CapsuleCollider> m_capsule1, m_capsule2;
    int16_t ConfidenceLvl = Batsman_Constants::Config::ConfidenceLevel;
    float m_PlataueValue = 10, m_DropAngle = 30; // obsolete: `CHitRegionInUse` ignores these values
    Power m_Power;
    Elevation m_Elevation;
    float NormalizedTiming = 0, NormalizedRunningSpeed = 0; // the running speed is in metres a second
    // Where each timing zone ends, in per cent of the swing. The perfect zone is wider for a better batsman.
    std::map<CGameSettings_BattingShotTimingRegion, float> _timingZonePercentages;
    const auto& TimingZonePercentages() const { return _timingZonePercentages; }

    Ref<CGameModuleHandler> GameModuleHandler() const;
    Ref<CBatsmanModuleHandler> BatsmanModuleHandler() const;

    // Defined in CBatsman.cpp: attributes, and the position between two balls
    void OnStart() override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void CreateControllerAndAvatar();
    void Manually_CreateControllerAndAvatar() { CreateControllerAndAvatar(); }
    void SetBasicValues();
    void SetDefaultResourceForBatsman();
    float GetStrikerStrength() const { return m_Power.NormalizedPower; }
    float GetStrikerRange() const;
    float GetStrikerTiming() const;
    float GetStrikerElevationAngle();
    void ResetStriker();
    void ResetNonStriker();
    // The ball bounces off the batsman's body only while these colliders are on.
    void EnableAllColliders();
    void DisableAllColliders();
    bool IsLeftHanded() const;
    Vec3 FeetPosition() const;

    // Inverse kinematics: how strongly both hands follow a target while bat and ball meet. No code sets a target at present, so
    // only the animation clip moves the hands.
    float m_BatsmanHandWeight = 0, m_TimerForLerp = 0, m_TimerForReverseLerp = 0, m_LerpTime = 0, m_ReverseLerpTime = 0.1f;
    bool m_IsActiveIK = false;
    void ActivateIK(float a_BallTravelTime); // a_BallTravelTime: seconds until bat and ball meet
    void SetIKLerpTime(float a_BallTravelTime);
    void InvokeActivateIKNow() { m_IsActiveIK = true; }
    void ResetIKParameters();
    void DeActivakeIK();

    // Defined in CBatsman_Shot.cpp: the choice of the stroke, and its timing
    std::shared_ptr<CBatsmanAnimationData> m_currentShotData; // null before the first stroke
    Vec3 m_ShotDirection{0}, m_BallTargetPosition{0};         // the target is where the ball is expected to reach the batsman
    std::string m_Grid, m_Height; // the cell of the batting grid that the ball comes to: "A1" to "D3" and "H1" to "H3"
    float a_CellHeight = 0.6f;    // height of a grid cell in metres
    CHitRegionTypes_RegionType m_RegionType{};
    int m_RegionSeleted = 0; // the region that the last shot was aimed at, 0 to 11
    std::string _animName;
    // all entries of the stroke table for the chosen stroke; one of them becomes m_currentShotData
    std::vector<CBatsmanAnimationData> aLst;
    // Blends the stroke's two clips. For a right-handed batsman, 0 is the clip for a ball on the leg side, and 1 the clip for a
    // ball outside off stump.
    float m_ShotAnimationWeight = 0;
    // true once the bat has met the ball or missed it
    bool ShotPlayed = false;
    // When the ball is expected at the bat, and when the bat came down, in game time.
    double m_ExpectedContactTime = 0, m_ShotPlayedTime = 0;
    // Called in each frame of the stroke: adapts the speed of the clip, so that bat and ball meet.
    void SynchroniseStrokeWithBall();
    // Empty if bat and ball will not meet, or have already met.
    std::optional<float> SecondsToContact() const;
    Vec3 SweetSpot() const;
    std::string GridToHit() const { return m_Grid; }
    std::string GridHeight() const { return m_Height; }
    int RegionSeleted() const { return m_RegionSeleted; }
    void SetSelectedRegion(int region);
    void SetBallTargetPosition(Vec3 position) { m_BallTargetPosition = position; }
    void SetGridAndRegionCalculations();
    void SetHeightGridAndRegionCalculations_Multiplayer(const std::string& gridName, const std::string& height);
    std::string GetBallHitGridIdBy(Vec3 m_BallPosition, bool m_HeightCheck) const;
    bool IsBallAboveHightLimit(Vec3 position) const { return position.y >= 3 * a_CellHeight; }
    static int GetHeightIndex(float a_YPos, float a_CellHeight); // the row of the grid: 1 is the highest
    void ReceiveShotDirection(Vec3 aDirection);                  // chooses the stroke for this direction
    std::shared_ptr<CBatsmanAnimationData> GetAnimationFor(Vec3 m_ShotDirection, const std::string& m_Height);
    // the name of the stroke in the table of the batsman's tier
    std::string GetAnimationNameOf(int ePlayerTier, int region, int grid) const;
    void BlendTreeContactPointCalculation(CBatsmanAnimationData& a_Shot);
    Vec3 GetContactPosition(Vec3 a_HitPosition) const; // converts the position from the batsman's local space to the world
    void AssignAnimationEdgeCatogory();
    void SetAnimationEdgeType(CGameSettings_EdgeCategory edgeCategory);
    void PlayShotAnimation();
    // index in m_PerfectRegionData, or -1 if the stroke is not listed there
    int GetAnimationIndexForCurrentShotForVisibility() const;
    void InitiateBattingAIShots(); // called when the AI bats: decides whether and how to play the ball
    void SlideBatsmanTillXContactPosition(float a_BallTravelTime);
    Routine SlideBatsmanXDirection(float a_BallTravelTime, float a_FinalX);
    void BallInBatZone() { AnimEventBallInBatZone(); } // called by name from the strokes' animation clips
    void AnimEventBallInBatZone();

    // Defined in CBatsman_Running.cpp: runs between the wickets
    bool m_IsBatsmanOut = false; // true from the dismissal until the next batsman replaces him
    m_eRunningStatus ERunningStatus{};
    BatsmenInputEnum m_CurrentAction{};
    std::vector<BatsmenInput> m_PendingInput;  // the next run, requested while the batsman is still running this one
    std::vector<BatsmenInput> m_InputQueue;    // actions to carry out, the oldest first
    int16_t m_BatsmanReachedCreaseCounter = 0; // how often the batsman has reached a crease since the last run was counted
    int16_t m_ProvisionalRuns = 0; // runs of this batsman off the current ball; the partner may have one fewer for a moment
    BatsmenInputEnum CurrentAction() const { return m_CurrentAction; }
    const std::vector<BatsmenInput>& PendingInput() const { return m_PendingInput; }
    void RegisterRunAction(const BatsmenInput& input);
    void RegisterCancelAction(const BatsmenInput& input);
    void RegisterDiveAction(const BatsmenInput& input);
    void ProcessInput();
    void TakeRun();
    void CancelRun();
    // Sends back a batsman who has turned for the next run, if the partner does not start it.
    void TurnBack();
    void Dive();
    void OnRunCompleteAnimComplete();
    void AboutToConsecutiveRunOrComplete();
    void CheckForConsecutiveOrCompleteRun();
    void OnCancelAnimComplete();
    void OnDiveAnimComplete();
    void ResetRunningThings();
    // changes the state of this batsman's own state machine, as striker or non-striker
    void ChangeStateTo(CBatsmanState_StateEvents a_event);

    // Defined in CBatsman_Animation.cpp: the animation controller and its parameters
    const CHashId* m_Hash = nullptr;
    std::shared_ptr<const AnimationController> m_RunTimeAnimController;
    std::string animationName;
    bool m_bIsStriker = false; // true if the batsman uses the animation controller of the striker
    bool IsStriker() const { return m_bIsStriker; }
    void AssignControllerAndAvatar(bool isStriker); // sets the role, and loads the animation controller for it
    static std::shared_ptr<const AnimationController> GetAnimationController(const std::string& path);
    void DetroyAnimationControllers(bool);
    // isStriker chooses the animator parameters; it may differ from the batsman's own role
    void PlayAnimation(BatsmanAnimation animation, bool isStriker);
    void ResetAllAnimations(bool isStriker);
    void SetBatsmanAnimation(int shot);
    int GetRandomBatsmanIdleAnimation(); // chooses at random how the batsman stands after the shot
    void ResetAnimatorBoolean(BatsmanAnimation animation);
    float GetAnimationClipLength();
    std::string GetAnimationClipName() const { return animationName; }

    // Defined in CBatsman_Events.cpp: functions that animation clips call by name
    void AnimEventOnBatsmanEntryCompleted();
    void AnimEventOnBatsmanExitCompleted();
    void AnimEventStrikerBatsmanGameEntry();
    void AnimEventNonStrikerBatsmanGameEntry() {}
    void AnimEventAddEntrySkipPage();
    void AnimEventAddExitSkipPage();
    void AnimEventChangeHand();
    void AnimEventDanceAnimationCompleted();
    void AnimEventWaitForDRSInput();
    void AnimEventOnDRSActionComplete();
    void AnimEventOnDRSDecisionMade();
    void AnimEventOnGuard();
    void AnimEventOnBatHitGround() {}
    void PlaySlideSFX();

    // Obsolete: the game no longer calls this. It is only kept for compatibility. Defined in src/older.
    static bool IsAnimationFromBlendTree(const std::string& a_AnimationName, const std::string& a_GridName);

protected:
    void OnPose(Animator&) override;

private:
    Routine StartPlayAfterGameEntry();
    bool HasPendingRun() const;
    void StartPendingRun();
};
