#pragma once
#include "batting/Batsman_Constants.h"
#include "batting/BattingEnums.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CQBPlayer.h"

class BoxCollider;
class CapsuleCollider;
struct CBatsmanAnimationData;

// A batsman on the field. The batting module says which of the two is the striker.
class CBatsman : public CQBPlayer {
public:
    using m_eRunningStatus = CBatsman_ERunningStatus;
    using Power = CBatsman_Power;
    using Elevation = CBatsman_Elevation;

    Ref<SceneObject> m_BatBoneTip, m_FootSteps; // the tip of his bat, and the point between his feet
    Ref<SceneObject> m_RightHandBone, m_LeftHandBone;
    Ref<BoxCollider> m_Box1, m_Box2, m_Box3, m_Box4, m_Box5; // his body, with the next two
    Ref<CapsuleCollider> m_capsule1, m_capsule2;
    int16_t ConfidenceLvl = Batsman_Constants::Config::ConfidenceLevel;
    Power m_Power;
    Elevation m_Elevation;
    float NormalizedTiming = 0, NormalizedRunningSpeed = 0; // the second one in metres a second

    // The shot
    std::shared_ptr<CBatsmanAnimationData> m_currentShotData;
    Vec3 m_ShotDirection{0}, m_BallTargetPosition{0}; // where the ball is expected at him
    std::string m_Grid, m_Height;                     // and the cell of the batting grid there, "A1" to "D3", "H1" to "H3"
    CHitRegionTypes_RegionType m_RegionType{};
    int m_RegionSeleted = 0;                                                     // where the last shot went, 0 to 11
    float m_ShotAnimationWeight = 0;                                             // between the two extremes of the stroke
    bool ShotPlayed = false;                                                     // the bat has met the ball, or missed it
    std::string GetAnimationNameOf(int ePlayerTier, int region, int grid) const; // the stroke that his tier's table has there

    // Running
    bool m_IsBatsmanOut = false; // on this ball
    m_eRunningStatus ERunningStatus{};
    BatsmenInputEnum m_CurrentAction{};

    // Animation
    bool m_bIsStriker = false; // the role that his clips belong to
    bool IsStriker() const { return m_bIsStriker; }
    void AssignControllerAndAvatar(bool isStriker); // takes the role
    void DetroyAnimationControllers(bool);
    void PlayAnimation(CAnimationEnums::BatsmanAnimation animation, bool isStriker);

    // His attributes, and his place between two balls
    void SetBasicValues();
    void SetDefaultResourceForBatsman();
    float GetStrikerElevationAngle();
    void ResetStriker();
    void ResetNonStriker();
    void EnableAllColliders(); // his body stops the ball
    void DisableAllColliders();
    void SetGridAndRegionCalculations();
};
