// Records of the batting side's data files: shot regions, strokes, timing zones, and the AI's chances.
#pragma once
#include "platform/maths/Maths.h"

enum class CAnimationEnums_BatsmanAnimation;
enum class CAnimationEnums_GridRegion;
enum class CBatsmanShotAnimationType_BatsmanShotAnimationType;
enum class CHitRegionTypes_DifficultyLevel;
enum class CHitRegionTypes_GridType;
enum class CHitRegionTypes_RegionType;
enum class CQBModelPlayer_EPlayerTier;

struct CHitRegionTypes {
    using GridType = CHitRegionTypes_GridType;
    using RegionType = CHitRegionTypes_RegionType;
    using DifficultyLevel = CHitRegionTypes_DifficultyLevel;
};
struct CBatsmanShotAnimationType {
    using BatsmanShotAnimationType = CBatsmanShotAnimationType_BatsmanShotAnimationType;
};

// one of the twelve sectors around the striker that a shot can go to
struct CBatsmanRegionData {
    int16_t m_RegionId = 0;
    std::string m_RegionName;
    float m_MinAngle = 0, m_MaxAngle = 0; // degrees; 0 is straight down the pitch, 90 square on a right-hander's off side
};

// a stroke: the frame and the position at which bat and ball meet, and the regions that it suits
struct CBatsmanAnimationData {
    CAnimationEnums_BatsmanAnimation m_Animation{};
    CBatsmanShotAnimationType::BatsmanShotAnimationType m_eShotAnimationType{};
    // frame of the clip in which bat and ball meet, at 30 frames per second
    int16_t m_HitFrameNumber = 0;
    // where bat and ball meet, in the local space of a right-handed batsman
    Vec3 m_HitPosition{0};
    Vec3 m_vShotDirection{0};
    CAnimationEnums_GridRegion m_GridRegion{};
    std::vector<bool> m_LstRegion;   // one flag for each region; a record with an empty list is never chosen as a stroke
    std::vector<bool> m_LstShotType; // one flag each for grounded and lofted

    void InitializeList(); // clears the flags of all regions and shot types
};

struct CBatsnmanDifficultyData {
    std::vector<CHitRegionTypes::DifficultyLevel> m_DifficultyLevel;
    std::vector<int16_t> m_DifficultyValue;
};
// For one cell of the batting grid (where the ball reaches the batsman): how hard it is to hit the ball into each region of the
// field.
struct CBatsmanBattingHitRegionData {
    CHitRegionTypes::GridType m_GridType{};
    std::vector<CHitRegionTypes::RegionType> m_RegionType;
    std::vector<CHitRegionTypes::DifficultyLevel> m_DifficultyLevel;
};
struct CBatsmanAITypeRegions {
    CQBModelPlayer_EPlayerTier m_eBatsmanType{};
    std::vector<bool> m_RegionType; // one flag for each region
};
// For one cell of the batting grid: the regions of the field that AI batsmen may aim at, by their tier.
struct CBatsmanBattingAIHitRegionData {
    CHitRegionTypes::GridType m_GridType{};
    std::vector<CBatsmanAITypeRegions> m_BatsmanTypeRegions;

    void InitializeList(); // adds an entry without regions for each of the five tiers
};
// the chances of each outcome of an AI batsman's stroke, in per cent, by the tiers of bowler and batsman
struct CBattingAIData {
    CQBModelPlayer_EPlayerTier m_eBowlerType{}, m_eBatsmanType{};
    float m_PerfectHit = 0, m_ImperfectHit = 0, m_Missed = 0, m_Edged = 0, m_LoftedShot = 0, m_GroundedShot = 0;
};

// where the timing zones of a stroke end, in per cent of the swing
struct PerfectRegionAnimationElement {
    bool FlagForRemoval = false, Foldout = false;
    CAnimationEnums_BatsmanAnimation m_BatsmanAnimations;
    float m_EarlyEdge = 0, m_Early = 0, m_Perfect = 0, m_Late = 0, m_LateEdge = 0, m_LateMiss = 0;
    PerfectRegionAnimationElement();
};
struct CPerfectRegionAnimationValues {
    std::vector<PerfectRegionAnimationElement> m_lstAnimations;
};

// The angles to which a ball in each cell of the batting grid can be hit without an edge. CBatsmanModuleHandler widens them for
// better batsmen.
struct CBatsmanRangeScriptableObject {
    struct AngleLimit {
        // Degrees: 0 is straight down the pitch, 90 square on a right-hander's off side. A range that includes straight down the
        // pitch begins below 0.
        float m_MinAngle = 0, m_MaxAngle = 0;
    };
    struct GridData {
        CAnimationEnums_GridRegion m_GridName{};
        AngleLimit m_InLineShotAngleLimit;
    };
    std::vector<GridData> m_GridData;
};

struct CBatsmanTimingData {
    float m_Plataue, m_DropAngle;
    CBatsmanTimingData(float plateau, float dropAngle) : m_Plataue(plateau), m_DropAngle(dropAngle) {}
};
struct CPerfectRegionData {
    std::string m_RegionType;
    float m_EarlyMiss = 0, m_EarlyEdge = 0, m_Early = 0, m_Perfect = 0, m_Late = 0, m_LateEdge = 0, m_LateMiss = 0;
};
struct CRegionValuesInUse {
    float m_PercLateRegion = 0, m_PercPerfectRegionMax = 0, m_PercPerfectRegionMin = 0;
};
struct RegionType {
    bool R0 = false, R1 = false, R2 = false, R3 = false, R4 = false, R5 = false, R6 = false, R7 = false, R8 = false, R9 = false;
    bool R10 = false, R11 = false;
};
