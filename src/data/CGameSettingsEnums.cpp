/*
 * Lists the names of the enums that the settings and the match share, for DESCRIBE_ENUM. There is
 * no logic and no state here. Each entry pairs the name of a type with its enumerators, and the
 * position in the list matters to readers of CGameSettings: a member there without a value begins
 * at the first name. Names are spelled as in the code, oddities included, since text such as
 * DefeanceBall or VornPremierLeagure has to match the enumerator letter for letter. Correcting a
 * spelling means changing the enum and its users as well.
 */
#include "data/CGameSettingsEnums.h"

#include "platform/core/Describe.h"

// None is not the first name in every list. In EMatchInnings, MultiplayerTossWonStatus,
// eBallPitchingRegion and EWicketkeeperMovement it is the last, and in TeamIdMode NONE is followed
// by Worldcup2023. Lists that look alike don't line up either: counted from 0, place 1 is
// Too_Early in ETimingFeedback but EarlyMiss in BattingShotTimingRegion, and ChampionsTrophy2013
// is 3 in ETournamentMode but 4 in TeamIdMode. Convert between such enums by name with a switch
// and not by casting the number. Even the names can differ, as WorldCup2023 and Worldcup2023 do.
DESCRIBE_ENUM(CGameSettings_EBallType, NORMAL_BALL, WIDE_BALL, NO_BALL, DEAD_BALL)
DESCRIBE_ENUM(CGameSettings_EWicketType, NOT_OUT, CATCH, BOWLED, STUMPING, HIT_WICKET, LBW, RUNOUT, UMPIRE_NOT_OUT)
DESCRIBE_ENUM(CGameSettings_EMajorShot, None, FourHit, SixHit)
DESCRIBE_ENUM(CGameSettings_EMatchInnings, FirstInning, SecondInning, ThirdInning, FourthInning, None)
DESCRIBE_ENUM(CGameSettings_EMatchStatus, NotPlayed, WIN, LOSE, DRAW, OnGoing, InningsChange)
DESCRIBE_ENUM(CGameSettings_OutTypeForAchievement, None, NoWicket, CatchWicket, BowledWicket, RunoutWicket, LBWWicket)
DESCRIBE_ENUM(CGameSettings_MultiplayerTossWonStatus, Won, Loss, None)
DESCRIBE_ENUM(CGameSettings_eBallPitchingRegion, Full_Toss, Yorker, Full, Good, Short, Very_Short, None)
DESCRIBE_ENUM(CGameSettings_EShotType, Grounded, Lofted)
DESCRIBE_ENUM(CGameSettings_EShotStrategy, PlayBall, DefeanceBall, LeaveBall, PerfectSpinBall)
DESCRIBE_ENUM(CGameSettings_ETimingFeedback, None, Too_Early, Early, Well_Timed, Perfectly_Timed, Late, Too_Late, Missed)
DESCRIBE_ENUM(CGameSettings_BattingShotTimingRegion, None, EarlyMiss, TooEarly, Early, Perfect, Late, TooLate, LateMiss)
DESCRIBE_ENUM(CGameSettings_BattingShotProbability, None, Perfect_Shot_Selection, Fair_Shot_Selection, Poor_Shot_Selection,
              Bad_Shot_Selection, Good_Shot_Selection)
DESCRIBE_ENUM(CGameSettings_EBattingShotTrajectoryCategory, None, PerfectLofted, PerfectGrounded, ImperfectLofted,
              ImperfectGrounded, OutOutsideEdge, OutInsideEdge, OutBowled, OutUpperEdge, OutMistimedEdge, MissedShot)
DESCRIBE_ENUM(CGameSettings_EConnectedBallType, InLine, Edge, Miss)
DESCRIBE_ENUM(CGameSettings_EdgeCategory, None, Vertical, Horizontal)
DESCRIBE_ENUM(CGameSettings_EdgeType, None, NoEdge, UpperOrInsideEdge, InsideEdge, OutsideEdge, UpperEdge, ElevatedMistimedShot)
DESCRIBE_ENUM(CGameSettings_EFielderThrowAtEnd, WicketkeeperInHand, StrikerEndDirectHit, BowlerEndInHand, NonStrikerEndDirectHit)
DESCRIBE_ENUM(CGameSettings_EWicketkeeperMovement, LeftSideMovement, RightSideMovement, DiveLeftSide, DiveRightSide, None)
DESCRIBE_ENUM(CGameSettings_EWKBallHitArea, FrontRightArea, FrontLeftArea, BackLeftArea, LeftSideArea, RightSideArea,
              BackRightArea)
DESCRIBE_ENUM(CGameSettings_ENonStrikerStumpingBallHitArea, FrontArea, BackArea, LeftArea, RightArea)
DESCRIBE_ENUM(CGameSettings_EOrderSelectionLocation, NONE, INNING_START, FALL_OF_WICKET)
DESCRIBE_ENUM(CGameSettings_ETournamentMode, None, RoundRobin, GroupFixture, ChampionsTrophy2013, ChampionsTrophy2022,
              VadudoDovRoundRobin, VornPremierLeagure, WorldCup2023)
DESCRIBE_ENUM(CGameSettings_ECheckPoints, NONE, TEAM_SELECTION_COMPLETED, STADIUM_SELECTION_COMPLETED, TOSS_SELECTION_COMPLETED,
              FIXTURE_PAGE_CONTINUE_CLICKED)
DESCRIBE_ENUM(CGameSettings_DifficultySettings, ROOKIE, PRO, LEGEND)
DESCRIBE_ENUM(CGameSettings_eTokenType, Amateur, Beginner, Pro, Legendry)
DESCRIBE_ENUM(CGameSettings_EResolution, Res_4_3, Res_16_9)
DESCRIBE_ENUM(CGameSettings_eBuildType, Dev, Production, QA)
DESCRIBE_ENUM(CGameSettings_TeamIdMode, QuickMatch, CareerMode, WorldCup2019RR, T20WorldCup2016GM, ChampionsTrophy2013,
              ChampionsTrophy2022, Vadudo_Dov_Round_Robin, MatchOfTheDay, LiveChallenge, ZRTVault, ZRTAcademy, Multiplayer,
              DefaultMode, FlashbackSuperOver, CustomSuperOver, Vorn_Premier_League, VPLMultiplayer, TestMatch, NONE,
              Worldcup2023)
DESCRIBE_ENUM(CGameSettings_EGameScenes, None, SplashScene, BaseScene, EmptyScene, LoadingScene, MenuSceneUI, GameSceneUI,
              MenuSceneUI_4x3, GameSceneUI_4x3, LoadingScene_4x3, GameScene_00, GameScene_01, GameScene_02, GameScene_03,
              GameScene_04, GameScene_05, GameScene_06, GameScene_07_V1, GameScene_08, GameScene_09, GameScene_10, GameScene_11,
              GameScene_12, GameScene_13, GameScene_14, GameScene_15, GameScene_16, GameScene_17, GameScene_18, GameScene_19,
              GameScene_20, GameScene_21, GameScene_22, GameScene_23, GameScene_24, GameScene_25, GameScene_26, GameScene_27,
              GameScene_28, GameScene_29, GameScene_30, MultiplayerMain)
