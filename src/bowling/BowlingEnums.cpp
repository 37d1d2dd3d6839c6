#include "bowling/BowlingEnums.h"

#include "bowling/BallPath.h"
#include "platform/core/Describe.h"

DESCRIBE_ENUM(BowlingControlType, Touch_BowlingPitch, Touch_MiniPitch, D_Pad)
DESCRIBE_ENUM(BowlingPrecisionRegion, Cancel, Early, Perfect, Late, NoBall, None)
DESCRIBE_ENUM(EBowlingSpeed, Thunder_Bolt, Lightning_Fast, Fast, Medium_Fast, Slow)
DESCRIBE_ENUM(CBowlingData_EBowlingSide, OverTheWicket, RoundTheWicket)
DESCRIBE_ENUM(CBowlingState_EStateEvents, BowlingNone, BowlingIdleState, BowlingAgonyState, BowlingAppealState, BowlingRunupState,
              BowlingRunningState, BowlingWaitForThrowState, BowlingThrowCatchState, BowlingCancelState, BowlerCutSceneState,
              BowlerReturnAfterBowling)
DESCRIBE_ENUM(CBallState_StateEvents, Idle, InHand, BatHit, FielderInHand, Throw, WicketKeeperInHandState, BowlingProjectile,
              ThirdProjectile, BallMissCatch, BallBodyHit, BallStumpsDirectHitState, BallStumpsBowledState, RopeBounceState,
              BoundaryBannerBounceState)
DESCRIBE_ENUM(CStumpsState_StateEvents, None, StrikerIdle, StrikerBowledState, StrikerDirectHitState, NonStrikerIdle,
              NonStrikerDirectHitState, StrikerDRSHitState)
DESCRIBE_ENUM(CBallModuleHandler_eLBWStates, ContinueAsItIs, NotEvenClose, Close, Out)
DESCRIBE(CBallPositionNTime, m_position, m_time)
