// Enums of the bowling module, in a header of their own so that other modules need not include its classes.
#pragma once

enum class BowlingControlType { Touch_BowlingPitch, Touch_MiniPitch, D_Pad };
enum class BowlingPrecisionRegion { Cancel, Early, Perfect, Late, NoBall, None };
enum class EBowlingSpeed { Thunder_Bolt, Lightning_Fast, Fast, Medium_Fast, Slow };
enum class CBowlingData_EBowlingSide { OverTheWicket, RoundTheWicket };

enum class CBowlingState_EStateEvents { // events for the state machine of the bowler; each one enters the state of its name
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
enum class CBallState_StateEvents { // events for the state machine of the ball; each one enters the state of its name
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
// Verdict on leg before wicket, computed from the ball's path. The umpire decides by it.
enum class CBallModuleHandler_eLBWStates { ContinueAsItIs, NotEvenClose, Close, Out };
