// Small types of the batting side that others hold without knowing its classes.
#pragma once

enum class CGameSettings_BattingShotTimingRegion;

enum class BattingControlType { Touch, D_Pad };
enum class CBatsman_ERunningStatus {
    Idle,
    ReachedNonStrikerEnd,
    ReachedStrikerEnd,
    RunningForNonStrikerEnd,
    RunningForStrikerEnd
};
enum class BatsmenInputEnum { None, Run, CancelRun, Dive };
enum class CHitRegionTypes_RegionType { r0, r1, r2, r3, r4, r5, r6, r7, r8, r9, r10, r11, None }; // where a shot goes
enum class CHitRegionTypes_GridType { A1, B1, C1, A2, B2, C2, A3, B3, C3 }; // row by row, unlike CAnimationEnums::GridRegion
enum class CHitRegionTypes_DifficultyLevel { L0, L1, L2, L3, L4 };
enum class CBatsmanShotAnimationType_BatsmanShotAnimationType { PowerShot, TimedShot, GuidedShot };

struct BatsmenInput { // a running input and its time on the running clock
    BatsmenInputEnum action = BatsmenInputEnum::None;
    float time = 0;
};

struct CHitRegionInUse_ShotData {
    CGameSettings_BattingShotTimingRegion type{};
    float pyramidTime = 0; // 1 is perfect
};

// The loft and ground members come from the batsman's attributes, the first ones from each of his shots.
struct CBatsman_Power { // metres a second
    float NormalizedPower = 0, NormalizedPowerLoftShot = 0, NormalizedPowerGroundShot = 0;
};
struct CBatsman_Elevation { // degrees
    float NormalizedElevation = 0, NormalizedElevationLoftShot = 0, NormalizedElevationGroundShot = 0;
};

enum class CBatsmanState_StateEvents { // what either batsman does
    None,
    Alert,
    ShotHit,
    Run,
    CompleteRun,
    ConsecutiveRun,
    CancelRun,
    Entry,
    Exit,
    GameEntry,
    Runout,
    OtherGotRunOut,
    MissedOrDeadBallState,
    ReturnToCrease,
    Idle,
    ReadyToRun,
    RunAlert,
    Dive,
    StrikerCutSceneState,
    LeaveTheBall
};
