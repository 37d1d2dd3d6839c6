// The data that describes a drill. It is read from the game's content; the drills do not change it.
#pragma once
#include "batting/BattingRecords.h"
#include "data/CQBModelPlayerEnums.h"
#include "modes/SkillMatchData.h"

enum class CBallDataVO_eBallBoundryType;
enum class CBowlingData_EBowlingSide;
enum class CFielderSetting_EFieldingBehavior;
enum class CFielderSetting_EFieldingPositionName;
enum class CGameSettings_EWicketType;
enum class CPlayerModel_EPlayerHandness;

enum class TrainingModeType {
    ObjectHit,
    BoundryHit,
    ShotInDirection,
    StrikeTheBall,
    RunningTraining,
    CancelRunTraining,
    CollectRunsInRegion,
    MoveBatsmanAlongPitchMarker,
    None
};
enum class ShotType { None, Grounded, Lofted }; // strokes that the user can play; None allows both

struct BasicFieldingData {
    int16_t m_NoOfFielders = 0;
    std::vector<CFielderSetting_EFieldingPositionName> m_FieldersPosition;
};

struct BasicBattingTrainingData {
    int16_t m_BallsCount = 6, m_TargetStrikeCount = 1;
    CPlayerModel_EPlayerHandness m_BowlerHanded{}, m_BatsmanHanded{};
    CQWBowlerType m_BowlerType = CQWBowlerType::Medium;
    CQBModelPlayer_EPlayerTier m_BatsmanTier{}, m_BowlerTier{};
    CBowlingData_EBowlingSide m_BowlingSide{};
    int16_t m_BowlingSpeed = 80; // km/h
    bool m_EnableFielders = false;
    BasicFieldingData fieldingData;
    // true: the AI bowler chooses where the ball pitches; false: it pitches at `m_PitchPosition`
    bool m_UseBowlerPitchPosition = true;
    Vec3 m_PitchPosition{0};
    bool m_UseRandomSpinAngle = false;
    float m_SpinAngle = 0, m_ResetBallTime = 4;
    ShotType m_ShotType{};
    bool m_AllowCameraMovement = false, m_UseFrontCamera = true;
};
struct BoundryTrainingData : BasicBattingTrainingData {
    CBallDataVO_eBallBoundryType m_BoundryType{};
    int16_t m_TargetBoundryCount = 1;
};
struct RegionShotTrainingData : BasicBattingTrainingData {
    RegionType m_RegionsToCheck;
    CBallDataVO_eBallBoundryType m_BoundryType{}; // `none` if any shot into the region counts
};
struct ColectRunsInRegionData : BasicBattingTrainingData {
    RegionType m_RegionsToCheck;
    int16_t m_RunsToCollect = 1;
};
struct CancelRunTrainingData : BasicBattingTrainingData {
    int16_t m_CancelRunCount = 1;
};
struct RunningTrainingData : BasicBattingTrainingData {
    int16_t m_RunsOnOneBall = 1, m_GoalCount = 1;
};
struct HitObjectData {
    std::string m_ObjectToHit;
    Vec3 m_Position{0};
    int m_HitCount = 1, m_BallsCount = 0; // `m_BallsCount`: balls that must be left when the target has been hit often enough
    HitObjectData() = default;
    HitObjectData(std::string name, float x, float y, float z, int hits, int balls)
        : m_ObjectToHit(std::move(name)), m_Position(x, y, z), m_HitCount(hits), m_BallsCount(balls) {}
};
struct ObjectHitTrainingData : BasicBattingTrainingData {
    std::vector<HitObjectData> m_HitObjectData;
};

struct BasicBowlingTrainingData {
    CPlayerModel_EPlayerHandness m_BowlerHanded{};
    CQBModelPlayer_EPlayerTier m_BowlerTier{};
    CQWBowlerType m_BowlerType = CQWBowlerType::Medium;
    bool m_EnableBatsman = false;
    CPlayerModel_EPlayerHandness m_BatsmanHanded{};
    CQBModelPlayer_EPlayerTier m_BatsmanTier{};
    bool m_EnableWicketKeeper = false, m_EnableFielders = false;
    BasicFieldingData fieldingData;
    bool m_CheckFieldingBehavior = false;
    CFielderSetting_EFieldingBehavior m_FieldingBehavior{};
    int16_t m_BallsCount = 6, m_TaskCount = 1;
    std::vector<PitchRegionToCheck> m_PitchRegionsToCheck;
    bool m_CheckWicket = false;
    CGameSettings_EWicketType m_WicketType{};
    std::vector<BowlingSideToCheck> m_BowlingSidesToCheck;
    std::vector<SpinTypeToCheck> m_SpinTypesToCheck;
    float m_ResetBallTime = 1.5f;
    bool m_AllowCameraMovement = false;
};
