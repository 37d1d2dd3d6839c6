// The enums that describe a ball: what was bowled, played, fielded and decided. Saved games and messages to the other device of
// an online match contain their numbers, so existing values must not change.
#pragma once

enum class CGameSettings_EBallType { NORMAL_BALL = 0, WIDE_BALL = 21, NO_BALL, DEAD_BALL };
enum class CGameSettings_EWicketType { NOT_OUT = 0, CATCH = 21, BOWLED, STUMPING, HIT_WICKET, LBW, RUNOUT, UMPIRE_NOT_OUT };
enum class CGameSettings_EMajorShot { None, FourHit, SixHit };
enum class CGameSettings_EMatchInnings { FirstInning, SecondInning, ThirdInning, FourthInning, None };
enum class CGameSettings_EMatchStatus { NotPlayed, WIN, LOSE, DRAW, OnGoing, InningsChange };
enum class CGameSettings_OutTypeForAchievement { None, NoWicket, CatchWicket, BowledWicket, RunoutWicket, LBWWicket };
enum class CGameSettings_MultiplayerTossWonStatus { Won, Loss, None };

enum class CGameSettings_eBallPitchingRegion { Full_Toss, Yorker, Full, Good, Short, Very_Short, None };
enum class CGameSettings_EShotType { Grounded, Lofted };
enum class CGameSettings_EShotStrategy { PlayBall, DefeanceBall, LeaveBall, PerfectSpinBall };
enum class CGameSettings_ETimingFeedback { None, Too_Early, Early, Well_Timed, Perfectly_Timed, Late, Too_Late, Missed };
enum class CGameSettings_BattingShotTimingRegion { None, EarlyMiss, TooEarly, Early, Perfect, Late, TooLate, LateMiss };
enum class CGameSettings_BattingShotProbability {
    None,
    Perfect_Shot_Selection,
    Fair_Shot_Selection,
    Poor_Shot_Selection,
    Bad_Shot_Selection,
    Good_Shot_Selection
};
enum class CGameSettings_EBattingShotTrajectoryCategory {
    None,
    PerfectLofted,
    PerfectGrounded,
    ImperfectLofted,
    ImperfectGrounded,
    OutOutsideEdge,
    OutInsideEdge,
    OutBowled,
    OutUpperEdge,
    OutMistimedEdge,
    MissedShot
};
enum class CGameSettings_EConnectedBallType { InLine, Edge, Miss };
enum class CGameSettings_EdgeCategory { None, Vertical, Horizontal };
enum class CGameSettings_EdgeType { None, NoEdge, UpperOrInsideEdge, InsideEdge, OutsideEdge, UpperEdge, ElevatedMistimedShot };

enum class CGameSettings_EFielderThrowAtEnd { WicketkeeperInHand, StrikerEndDirectHit, BowlerEndInHand, NonStrikerEndDirectHit };
enum class CGameSettings_EWicketkeeperMovement { LeftSideMovement, RightSideMovement, DiveLeftSide, DiveRightSide, None };
enum class CGameSettings_EWKBallHitArea {
    FrontRightArea,
    FrontLeftArea,
    BackLeftArea,
    LeftSideArea,
    RightSideArea,
    BackRightArea
};
enum class CGameSettings_ENonStrikerStumpingBallHitArea { FrontArea, BackArea, LeftArea, RightArea };
enum class CGameSettings_EOrderSelectionLocation { NONE, INNING_START, FALL_OF_WICKET };

namespace CGameSettings {
using EBallType = CGameSettings_EBallType;
using EWicketType = CGameSettings_EWicketType;
using EMajorShot = CGameSettings_EMajorShot;
using EMatchInnings = CGameSettings_EMatchInnings;
using EMatchStatus = CGameSettings_EMatchStatus;
using OutTypeForAchievement = CGameSettings_OutTypeForAchievement;
using MultiplayerTossWonStatus = CGameSettings_MultiplayerTossWonStatus;
using eBallPitchingRegion = CGameSettings_eBallPitchingRegion;
using EShotType = CGameSettings_EShotType;
using EShotStrategy = CGameSettings_EShotStrategy;
using ETimingFeedback = CGameSettings_ETimingFeedback;
using BattingShotTimingRegion = CGameSettings_BattingShotTimingRegion;
using BattingShotProbability = CGameSettings_BattingShotProbability;
using EBattingShotTrajectoryCategory = CGameSettings_EBattingShotTrajectoryCategory;
using EConnectedBallType = CGameSettings_EConnectedBallType;
using EdgeCategory = CGameSettings_EdgeCategory;
using EdgeType = CGameSettings_EdgeType;
using EFielderThrowAtEnd = CGameSettings_EFielderThrowAtEnd;
using EWicketkeeperMovement = CGameSettings_EWicketkeeperMovement;
using EWKBallHitArea = CGameSettings_EWKBallHitArea;
using ENonStrikerStumpingBallHitArea = CGameSettings_ENonStrikerStumpingBallHitArea;
using EOrderSelectionLocation = CGameSettings_EOrderSelectionLocation;
} // namespace CGameSettings
