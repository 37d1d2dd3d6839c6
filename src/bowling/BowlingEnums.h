// Small types of the bowling side that others hold without knowing its classes.
#pragma once

enum class BowlingControlType { Touch_BowlingPitch, Touch_MiniPitch, D_Pad };
enum class BowlingPrecisionRegion { Cancel, Early, Perfect, Late, NoBall, None };
enum class EBowlingSpeed { Thunder_Bolt, Lightning_Fast, Fast, Medium_Fast, Slow };
enum class CBowlingData_EBowlingSide { OverTheWicket, RoundTheWicket };

enum class CBowlingState_EStateEvents { // what the bowler does
    BowlingNone,
    BowlingIdleState,
    BowlingAgonyState,
    BowlingAppealState,
    BowlingRunupState,
    BowlingRunningState,
    BowlingWaitForThrowState,
    BowlingThrowCatchState,
    BowlingCancelState,
    BowlerCutSceneState,
    BowlerReturnAfterBowling
};
enum class CBallState_StateEvents { // what the ball does
    Idle,
    InHand,
    BatHit,
    FielderInHand,
    Throw,
    WicketKeeperInHandState,
    BowlingProjectile,
    ThirdProjectile,
    BallMissCatch,
    BallBodyHit,
    BallStumpsDirectHitState,
    BallStumpsBowledState,
    RopeBounceState,
    BoundaryBannerBounceState
};
enum class CStumpsState_StateEvents {
    None,
    StrikerIdle,
    StrikerBowledState,
    StrikerDirectHitState,
    NonStrikerIdle,
    NonStrikerDirectHitState,
    StrikerDRSHitState
};
enum class CBallModuleHandler_eLBWStates { ContinueAsItIs, NotEvenClose, Close, Out }; // what the ball's path says
