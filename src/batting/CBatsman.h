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

    Ref<SceneObject> m_BatBoneTip, m_FootSteps; // the tip of his bat, and the point between his feet
    Ref<SceneObject> m_RightHandBone, m_LeftHandBone;
    Ref<BoxCollider> m_Box1, m_Box2, m_Box3, m_Box4, m_Box5; // his body, with the next two
    Ref<CapsuleCollider> m_capsule1, m_capsule2;
    int16_t ConfidenceLvl = Batsman_Constants::Config::ConfidenceLevel;
    float m_PlataueValue = 10, m_DropAngle = 30; // for the timing zones
    Power m_Power;
    Elevation m_Elevation;
    float NormalizedTiming = 0, NormalizedRunningSpeed = 0; // the second one in metres a second
    // Where each timing zone ends, in per cent of the swing; a better batsman's perfect zone is wider.
    std::map<CGameSettings_BattingShotTimingRegion, float> _timingZonePercentages;
    const auto& TimingZonePercentages() const { return _timingZonePercentages; }

    Ref<CGameModuleHandler> GameModuleHandler() const;
    Ref<CBatsmanModuleHandler> BatsmanModuleHandler() const;

    // CBatsman.cpp: his attributes, and his place between two balls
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
    void EnableAllColliders(); // his body stops the ball
    void DisableAllColliders();
    bool IsLeftHanded() const;
    Vec3 Feet() const;

    // His hands reach for the ball when it meets the bat, and let go again.
    float m_BatsmanHandWeight = 0, m_TimerForLerp = 0, m_TimerForReverseLerp = 0, m_LerpTime = 0, m_ReverseLerpTime = 0.1f;
    bool m_IsActiveIK = false;
    void ActivateIK(float a_BallTravelTime); // seconds until the contact
    void SetIKLerpTime(float a_BallTravelTime);
    void InvokeActivateIKNow() { m_IsActiveIK = true; }
    void ResetIKParameters();
    void DeActivakeIK();

    // CBatsman_Shot.cpp: which stroke he plays, and when the bat comes down
    std::shared_ptr<CBatsmanAnimationData> m_currentShotData; // null before the first one
    Vec3 m_ShotDirection{0}, m_BallTargetPosition{0};         // where the ball is expected at him
    std::string m_Grid, m_Height; // and the cell of the batting grid there, "A1" to "D3", "H1" to "H3"
    float a_CellHeight = 0.6f;    // of the grid
    CHitRegionTypes_RegionType m_RegionType{};
    int m_RegionSeleted = 0; // where the last shot went, 0 to 11
    std::string _animName;
    std::vector<CBatsmanAnimationData> aLst;       // the strokes that came into question for it
    float m_ShotAnimationWeight = 0;               // between the two extremes of the stroke
    bool ShotPlayed = false;                       // the bat has met the ball, or missed it
    double m_BallComesAt = 0, m_MetAt = 0;         // game time: when the ball will be at the bat, and when it was
    void KeepTimeWithBall();                       // while the stroke is under way
    std::optional<float> SecondsToContact() const; // nothing where bat and ball will not meet
    Vec3 SweetSpot() const;
    std::string GridToHit() const { return m_Grid; }
    std::string GridHeight() const { return m_Height; }
    int RegionSeleted() const { return m_RegionSeleted; }
    void SetRegionSeleted(int region);
    void SetBallTargetPosition(Vec3 position) { m_BallTargetPosition = position; }
    void SetGridAndRegionCalculations();
    void SetHeightGridAndRegionCalculations_Multiplayer(const std::string& gridName, const std::string& height);
    std::string GetBallHitGridIdBy(Vec3 m_BallPosition, bool m_HeightCheck) const;
    bool IsBallAboveHightLimit(Vec3 position) const { return position.y >= 3 * a_CellHeight; }
    static int GetHeightIndex(float a_YPos, float a_CellHeight); // the row: 1 is the highest
    void ReceiveShotDirection(Vec3 aDirection);                  // chooses the stroke
    std::shared_ptr<CBatsmanAnimationData> GetAnimationFor(Vec3 m_ShotDirection, const std::string& m_Height);
    std::string GetAnimationNameOf(int ePlayerTier, int region, int grid) const; // the stroke that his tier's table has there
    void BlendTreeContactPointCalculation(CBatsmanAnimationData& a_Shot);
    Vec3 GetContactPosition(Vec3 a_HitPosition) const; // in the world
    void AssignAnimationEdgeCatogory();
    void SetAnimationEdgeType(CGameSettings_EdgeCategory edgeCategory);
    void PlayShotAnimation();
    int GetAnimationIndexForCurrentShotForVisibility() const; // in the list of timing values; -1: not there
    void InitiateBattingAIShots();                            // the computer makes up its mind
    void SlideBatsmanTillXContactPosition(float a_BallTravelTime);
    Routine SlideBatsmanXDirection(float a_BallTravelTime, float a_FinalX);
    void BallInBatZone() { AnimEventBallInBatZone(); } // called by the strokes' clips
    void AnimEventBallInBatZone();

    // CBatsman_Running.cpp: the runs that he has been asked for
    bool m_IsBatsmanOut = false; // on this ball
    m_eRunningStatus ERunningStatus{};
    BatsmenInputEnum m_CurrentAction{};
    std::vector<BatsmenInput> m_PendingInput;  // the next run, asked for during this one; the last is the top
    std::vector<BatsmenInput> m_InputQueue;    // to be carried out, the first one first
    int16_t m_BatsmanReachedCreaseCounter = 0; // in this run
    int16_t m_ProvisionalRuns = 0;             // of this ball, by him alone
    BatsmenInputEnum CurrentAction() const { return m_CurrentAction; }
    const std::vector<BatsmenInput>& PendingInput() const { return m_PendingInput; }
    void RegisterRunAction(const BatsmenInput& input);
    void RegisterCancelAction(const BatsmenInput& input);
    void RegisterDiveAction(const BatsmenInput& input);
    void ProcessInput();
    void TakeRun();
    void CancelRun();
    void ComeBack(); // from a run that his partner does not begin any more
    void Dive();
    void OnRunCompleteAnimComplete();
    void AboutToConsecutiveRunOrComplete();
    void CheckForConsecutiveOrCompleteRun();
    void OnCancelAnimComplete();
    void OnDiveAnimComplete();
    void ResetRunningThings();
    void ChangeStateTo(CBatsmanState_StateEvents a_event); // of the machine of his role

    // CBatsman_Animation.cpp
    const CHashId* m_Hash = nullptr;
    std::shared_ptr<const AnimationController> m_RunTimeAnimController;
    std::string animationName;
    bool m_bIsStriker = false; // the role that his clips belong to
    bool IsStriker() const { return m_bIsStriker; }
    void AssignControllerAndAvatar(bool isStriker); // takes the role
    static std::shared_ptr<const AnimationController> GetAnimationController(const std::string& path);
    void DetroyAnimationControllers(bool);
    void PlayAnimation(BatsmanAnimation animation, bool isStriker); // the role is that of the parameters, not his own
    void ResetAllAnimations(bool isStriker);
    void SetBatsmanAnimation(int shot);
    int GetRandomBatsmanIdleAnimation(); // how he rests after the shot
    void ResetAnimatorBoolean(BatsmanAnimation animation);
    float GetAnimationClipLength();
    std::string GetAnimationClipName() const { return animationName; }

    // CBatsman_Events.cpp: what his clips call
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

    // Older names, which nothing here calls
    static bool IsAnimationFromBlendTree(const std::string& a_AnimationName, const std::string& a_GridName);

protected:
    void OnPose(Animator&) override;

private:
    Routine StartPlayAfterGameEntry();
    bool HasPendingRun() const;
    void TakePendingRun();
};
