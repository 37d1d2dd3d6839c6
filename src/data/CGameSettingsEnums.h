// The blackboard's enums by themselves, for headers that must not know the blackboard. Saves and other devices hold their numbers.
#pragma once

// The ball, the wicket, the result
enum class CGameSettings_EBallType { NORMAL_BALL = 0, WIDE_BALL = 21, NO_BALL, DEAD_BALL };
enum class CGameSettings_EWicketType { NOT_OUT = 0, CATCH = 21, BOWLED, STUMPING, HIT_WICKET, LBW, RUNOUT, UMPIRE_NOT_OUT };
enum class CGameSettings_EMajorShot { None, FourHit, SixHit };
enum class CGameSettings_EMatchInnings { FirstInning, SecondInning, ThirdInning, FourthInning, None };
enum class CGameSettings_EMatchStatus { NotPlayed, WIN, LOSE, DRAW, OnGoing, InningsChange };
enum class CGameSettings_OutTypeForAchievement { None, NoWicket, CatchWicket, BowledWicket, RunoutWicket, LBWWicket };
enum class CGameSettings_MultiplayerTossWonStatus { Won, Loss, None };

// The delivery and the shot
enum class CGameSettings_eBallPitchingRegion { Full_Toss, Yorker, Full, Good, Short, Very_Short, None };
enum class CGameSettings_EShotType { Grounded, Lofted };
enum class CGameSettings_EShotStrategy { PlayBall, DefeanceBall, LeaveBall, PerfectSpinBall };
enum class CGameSettings_ETimingFeedback { None, Too_Early, Early, Well_Timed, Perfectly_Timed, Late, Too_Late, Missed };
enum class CGameSettings_BattingShotTimingRegion { None, EarlyMiss, TooEarly, Early, Perfect, Late, TooLate, LateMiss };
enum class CGameSettings_BattingShotProbability {
    None, Perfect_Shot_Selection, Fair_Shot_Selection, Poor_Shot_Selection, Bad_Shot_Selection, Good_Shot_Selection
};
enum class CGameSettings_EBattingShotTrajectoryCategory {
    None, PerfectLofted, PerfectGrounded, ImperfectLofted, ImperfectGrounded, OutOutsideEdge, OutInsideEdge, OutBowled,
    OutUpperEdge, OutMistimedEdge, MissedShot
};
enum class CGameSettings_EConnectedBallType { InLine, Edge, Miss };
enum class CGameSettings_EdgeCategory { None, Vertical, Horizontal };
enum class CGameSettings_EdgeType { None, NoEdge, UpperOrInsideEdge, InsideEdge, OutsideEdge, UpperEdge, ElevatedMistimedShot };

// Fielders and keeper
enum class CGameSettings_EFielderThrowAtEnd { WicketkeeperInHand, StrikerEndDirectHit, BowlerEndInHand, NonStrikerEndDirectHit };
enum class CGameSettings_EWicketkeeperMovement { LeftSideMovement, RightSideMovement, DiveLeftSide, DiveRightSide, None };
enum class CGameSettings_EWKBallHitArea {
    FrontRightArea, FrontLeftArea, BackLeftArea, LeftSideArea, RightSideArea, BackRightArea
};
enum class CGameSettings_ENonStrikerStumpingBallHitArea { FrontArea, BackArea, LeftArea, RightArea };
enum class CGameSettings_EOrderSelectionLocation { NONE, INNING_START, FALL_OF_WICKET };

// Modes, flow and stores
enum class CGameSettings_ETournamentMode {
    None, RoundRobin, GroupFixture, ChampionsTrophy2013, ChampionsTrophy2022, VadudoDovRoundRobin, VornPremierLeagure,
    WorldCup2023
};
enum class CGameSettings_ECheckPoints {
    NONE, TEAM_SELECTION_COMPLETED, STADIUM_SELECTION_COMPLETED, TOSS_SELECTION_COMPLETED, FIXTURE_PAGE_CONTINUE_CLICKED
};
enum class CGameSettings_DifficultySettings { ROOKIE, PRO, LEGEND };
enum class CGameSettings_eTokenType { Amateur, Beginner, Pro, Legendry };
enum class CGameSettings_EResolution { Res_4_3, Res_16_9 };
enum class CGameSettings_eBuildType { Dev, Production, QA };
enum class CGameSettings_TeamIdMode {
    QuickMatch, CareerMode, WorldCup2019RR, T20WorldCup2016GM, ChampionsTrophy2013, ChampionsTrophy2022,
    Vadudo_Dov_Round_Robin, MatchOfTheDay, LiveChallenge, ZRTVault, ZRTAcademy, Multiplayer, DefaultMode, FlashbackSuperOver,
    CustomSuperOver, Vorn_Premier_League, VPLMultiplayer, TestMatch, NONE, Worldcup2023
};

// Build indices; a member's name is its scene's name
enum class CGameSettings_EGameScenes {
    None = -1, SplashScene = 0, BaseScene, EmptyScene, LoadingScene, MenuSceneUI, GameSceneUI, MenuSceneUI_4x3,
    GameSceneUI_4x3, LoadingScene_4x3, GameScene_00 = 15, GameScene_01, GameScene_02, GameScene_03, GameScene_04, GameScene_05,
    GameScene_06, GameScene_07_V1, GameScene_08, GameScene_09, GameScene_10 = 28, GameScene_11 = 30, GameScene_12 = 32,
    GameScene_13 = 34, GameScene_14 = 36, GameScene_15 = 38, GameScene_16 = 40, GameScene_17 = 42, GameScene_18 = 44,
    GameScene_19 = 46, GameScene_20 = 48, GameScene_21 = 50, GameScene_22 = 52, GameScene_23 = 54, GameScene_24 = 56,
    GameScene_25 = 58, GameScene_26 = 60, GameScene_27 = 62, GameScene_28 = 64, GameScene_29 = 66, GameScene_30 = 68,
    MultiplayerMain = 70
};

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
using ETournamentMode = CGameSettings_ETournamentMode;
using ECheckPoints = CGameSettings_ECheckPoints;
using DifficultySettings = CGameSettings_DifficultySettings;
using eTokenType = CGameSettings_eTokenType;
using EResolution = CGameSettings_EResolution;
using eBuildType = CGameSettings_eBuildType;
using TeamIdMode = CGameSettings_TeamIdMode;
using EGameScenes = CGameSettings_EGameScenes;
} // namespace CGameSettings
