// Types for batting, in a header of their own, so that other folders need not include the batting classes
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
// direction of a shot, as one of twelve regions of the field
enum class CHitRegionTypes_RegionType { r0, r1, r2, r3, r4, r5, r6, r7, r8, r9, r10, r11, None };
// Cells of the batting grid (where the ball reaches the striker), numbered row by row. `CAnimationEnums::GridRegion` numbers the
// same cells column by column.
enum class CHitRegionTypes_GridType { A1, B1, C1, A2, B2, C2, A3, B3, C3 };
enum class CHitRegionTypes_DifficultyLevel { L0, L1, L2, L3, L4 };
enum class CBatsmanShotAnimationType_BatsmanShotAnimationType { PowerShot, TimedShot, GuidedShot };

// the user's command to the running batsmen; `time` is in seconds on the clock of `CBatsmenRunningModuleHandler`
struct BatsmenInput {
    BatsmenInputEnum action = BatsmenInputEnum::None;
    float time = 0;
};

struct CHitRegionInUse_ShotData {
    CGameSettings_BattingShotTimingRegion type{};
    float pyramidTime = 0; // quality of the timing, from 0 to 1 (perfect)
};

// The first member of `CBatsman_Power` and `CBatsman_Elevation` belongs to the current shot. The other two are the batsman's
// limits for lofted and grounded shots, and follow from the batsman's skills.
struct CBatsman_Power { // `NormalizedPower` is in metres a second, the other two are in km/h
    float NormalizedPower = 0, NormalizedPowerLoftShot = 0, NormalizedPowerGroundShot = 0;
};
struct CBatsman_Elevation { // angles in degrees
    float NormalizedElevation = 0, NormalizedElevationLoftShot = 0, NormalizedElevationGroundShot = 0;
};

enum class CBatsmanState_StateEvents { // events that change the state of the striker or the non-striker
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
