/*
 * Lists the names of the batting enumerators, and the fields of two small structs, for the macros
 * of Describe.h. It holds no logic or state of its own.
 */
#include "data/BattingEnums.h"

#include "platform/core/Describe.h"

// Names stand in the header's order, so a new enumerator goes into both lists at the same place.
DESCRIBE_ENUM(BattingControlType, Touch, D_Pad)
DESCRIBE_ENUM(BatsmenInputEnum, None, Run, CancelRun, Dive)
DESCRIBE_ENUM(CHitRegionTypes_RegionType, r0, r1, r2, r3, r4, r5, r6, r7, r8, r9, r10, r11, None)
DESCRIBE_ENUM(CHitRegionTypes_GridType, A1, B1, C1, A2, B2, C2, A3, B3, C3)
DESCRIBE_ENUM(CHitRegionTypes_DifficultyLevel, L0, L1, L2, L3, L4)
DESCRIBE_ENUM(CBatsmanShotAnimationType_BatsmanShotAnimationType, PowerShot, TimedShot, GuidedShot)
DESCRIBE(BatsmenInput, action, time)
DESCRIBE(CHitRegionInUse_ShotData, type, pyramidTime)

DESCRIBE_ENUM(CBatsmanState_StateEvents, None, Alert, ShotHit, Run, CompleteRun, ConsecutiveRun, CancelRun, Entry, Exit,
              GameEntry, Runout, OtherGotRunOut, MissedOrDeadBallState, ReturnToCrease, Idle, ReadyToRun, RunAlert, Dive,
              StrikerCutSceneState, LeaveTheBall)
