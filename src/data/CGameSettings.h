// The game's blackboard: settings, the match that is set up or played, and the facts of the ball in play. Everybody reads and
// writes them here and keeps no copies. Members last for the run, what operations read and write lasts longer. A property is read
// by its name and written with Set and its name without m_: m_CanPlaySfx(), SetCanPlaySfx(on).
#pragma once
#include "batting/BattingEnums.h"
#include "bowling/BowlingEnums.h"
#include "data/CGameSettingsEnums.h"
#include "foundation/TimeFormat.h"
#include "officials/OfficialsEnums.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/StadiumEnums.h"
#include "scoring/ScoringEnums.h"

namespace QB {
class CFieldingAIData;
}
class BallBatHitRPCModel;
class CBackgroundMusic;
class CBatsman;
class CFielder;
class CFieldingPreset;
struct CCheckPointData;
struct PlayerCard;
struct Sprite;
enum class CatalogItemType;
enum class CGameFSM_EGameMode;
enum class CommentaryManager_Commentator;
enum class CommentaryManager_LanguageType;
enum class CQBModelPlayer_EBowlerType;

class CGameSettings {
public:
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
    using PlayerCards = std::shared_ptr<std::vector<PlayerCard>>; // shared with the cache; null where nothing is stored

    static constexpr const char *AndroidAppend = "_Android", *WindowsAppend = "_Android", *OSXAppend = "_Android";
    static constexpr const char *IOSAppend = "_IOS", *WebGLAppend = "_WebGL", *LOCALIZATION_APPEND_KEY_FOR_PC = "_PC";
    static constexpr int CURRENT_GAME_VERSION = 4, NOTIFY_FOR_NO_OF_DAYS = 1, mPlayerNameNeededLength = 8;
    static constexpr float clickDelayedTime = 0.3f, m_FielderFootDistanceFromFielderCenterPos = 0.17f;
    static constexpr bool ShowCheerLeaders = false, BypassTutorial = false;
    static constexpr bool CanStrikerMoveAlongTheCrease = true, UpgradePlayerLevelWise = true;
    static const std::string ZenTraboStoreLink, GravellonStoreLink;

    // Feature switches and services
    static bool m_UsePredefinedPlayerOrder;
    static bool m_UsePlayerUpgradeSystem; // XP, tokens and upgrade screens
    static bool m_UseEconomy;             // coins change and the store opens
    static bool m_EnableUserGameNameFeature, m_EnableDifficultySettings, m_SavePlayerCardOnCloud, AutoplayFeatureEnabled;
    static bool m_EnableLogs, m_EnableLogError, UseNewSfxClips, TeamUpgradeEnabled, m_EnableSliderForDebugging, EnableBlobShadow;
    static bool m_ShowGamePadControls;
    static int DefaultQualitySettings;
    static EResolution CurrentResolution;
    static std::string m_UIAssetPath;
    static std::string LoadingText; // on the loading page
    static std::string GenericPopupText;
    static int m_MaxAccetablePingRate; // milliseconds
    static bool m_PingRateRemoteValueFetched;
    static bool m_IsAddressableAssetsLoaded; // one of the start-up gates
    static bool m_IsRateUsPopUpVisible, isSalePopupLoaded, isSuperStarOfTheDayValues;
    static Listeners<> OnApplyGraphicsChanges; // the match's day conditions are in force
    static TimeFormat m_Time;                  // the countdown to the next day or challenge

    // The match being set up or played
    static TeamIdMode m_CurrentTeamIdMode; // chooses lists of teams and players, and storage keys
    static ETournamentMode m_CurrentTournamentMode;
    static int m_UserTeamId;     // see UserTeamID()
    static int m_OpponentTeamId; // see OppoTeamID()
    static std::string UserTeamName;
    static int16_t m_ballsPerOver;
    static int16_t MaxBallToLoopAGame; // of an innings, or of a day of a test match
    static int16_t PowerPlayOvers;
    static int m_MaxWickets;
    static int m_TotalNumberOfOvers; // online
    static bool IsTwoOverMatchEnabled, IsFiveOverMatchEnabled;
    static int CurrentStadiumID;
    static EGameScenes m_SelectedStadiumScene;
    static ::DayMode m_SelectedDayMode;
    static std::string m_SelectedStadiumLocation;
    static ::PitchType PitchType;
    static ::OutfieldType OutfieldType;
    static ::BattingControlType BattingControlType;
    static ::BowlingControlType BowlingControlType;
    static EOrderSelectionLocation m_BattingOrderSelection, m_BowlingOrderSelection;
    static CBowlingData_EBowlingSide CM_BowlingSide;
    static bool m_IsSuperOverMatchOnDraw;
    static int m_Match_Entry_Fee_GC, m_Match_Entry_Fee_PC;
    static std::string m_StadiumSelectionFeeGC, m_StadiumSelectionFeePC, m_StadiumSelectionFeeRM;
    static int m_LastConfirmedEntryFeeForTournament, m_Reward_Win_QuickMatch, m_Reward_Loss_QuickMatch, m_Reward_Win_TestMatch;
    static int m_Reward_Loss_TestMatch, m_Reward_Win_MatchOfTheDay;
    static EAutoPlayType AutoPlayType;
    static int Autoplay_Amount_GC;
    static bool SkipAutoPlay;          // cut short from the scorecard
    static bool ContinueAfterAutoPlay; // by hand
    static std::string Quick_Match_Id, Tournament_Match_Id;
    static std::string Multiplayer_Match_Id; // then the room's
    static std::string Academy_Match_Id, Match_Of_The_Day_Match_Id, VPL_Multiplayer_Match_Id, LiveChallenge_Match_Id;
    static int64_t LiveChallenge_EndTime; // seconds since 1970
    static int16_t LiveScenarioTargetScore, LiveScenarioTargetWicket;
    static ECheckPoints CompletedCheckPoint;
    static std::shared_ptr<CCheckPointData> CheckPointData; // of the match being set up

    // Tournaments; matches of several days
    static std::string m_CurrentTournamentID;
    static std::string m_UserTourProgressData; // user-data key of the current tournament's progress
    static bool m_LockTournamentOnReset;
    static int m_CurrentTournamentQualifierMatchCount; // league matches before the knock-out
    static int m_RoundRobinQualifierMatchCount, m_VadudoDovRRQualifierMatchCount, m_GroupQualifierMatchCount;
    static int m_ChampionsTrophy2013QualifierMatchCount, m_ChampionsTrophy2022QualifierMatchCount, m_VornPremierLeagueMatchCount;
    static int WORLD_CUP_INDEX, WORLD_CUP_GROUPSTAGE_INDEX, WORLD_CUP_QUALIFIER_INDEX, WORLD_CUP_SEMIFINAL_INDEX;
    static int WORLD_CUP_FINAL_INDEX;
    static EMatchInnings ECurrentInning;
    static bool IsPlayerBatting; // the user's side
    static int16_t testMatchDay, t_DayBallsPlayedCount_TestMatch;
    static bool isDeclarButtonEnable, isFollowOn, is25PercentUsed, is50PercentUsed;
    static bool is75PercentUsed; // chances of a declaration that this innings has used up
    static bool IsDayStarted, IsDayEnded, IsFirstInningsEnded, IsSecondInningsEnded;
    static bool IsMatchCompleted; // the result is decided
    static bool bMatchEnded;
    static bool ResumeMatch;          // from a running-match save
    static bool m_userPlayedTutorial; // copy of the preference
    static int TeamOverall;           // of the user's playing eleven
    static int totalTeamStrength, OpptotalTeamStrength, m_MyTeamStrength, m_MyTeamStrengthBeforeBoost, MatchRuns, HundredCounter;
    static bool IsHalfCentury;
    static int MatchWicketsTaken, m_TotalMatchXp;
    static std::vector<std::string> m_overData; // the finished over, ball by ball

    // Online
    static bool isUserPlayerOfMultiplayer; // this device was the room's master when the match began, or plays the computer
    static bool isMultiplayerMatchWithBot, IsMultiplayerMatchNotCompleted;
    static bool isResultDeclaredForceFully; // a player left
    static std::string matchEndReasonForMultiplayer;
    static MultiplayerTossWonStatus tossWonStatusOfMultiplayer;
    static bool IsAiChoose, m_ClientReachedToTossSceneForMultiplayer;
    static int m_PlayerTeamIDForMultiplayer;
    static DateTime currentHaltTimerTimeForMultiplayer; // when the application was paused
    static std::string m_UserNameForMultiplayer;        // the room master's, on both devices
    static std::string m_OpponentNameForMultiplayer;
    static std::shared_ptr<const Sprite> m_UserProfilePicTextureForMultiplayer, m_OpponentProfilePicTextureForMultiplayer;
    static int MultiplayerInitialScore, LeaderboardMaxRecordToShow, LeaderboardChallangersMaxRecordToShow, REWARD_PRICE_WINNER;
    static int REWARD_PRICE_RUNNER_UP, REWARD_PRICE_3_TO_10, REWARD_PRICE_TOP_20_PERCENT, REWARD_PRICE_TOP_50_PERCENT;
    static int TIME_TO_NOT_ACCESS_LEAGUE;
    static bool isAnyLeagueRunning;

    // What screens leave for each other
    static bool ComingFromResultPage, ComingFromResultPageToScoreCard, ComingToResultPageFromScoreCard;
    static bool ComingToResultPageFromProfilePage, ComingToResultPageFromStoreOrManageTeam;
    static CGameFSM_EGameMode GameModeBeforeGoingToProfilePageFromResultPage;
    static bool InMainMenuAfterCompletingFTUE, SkipFTUEClicked, TutorialWrappedUp, TutorialSkipped, isBowlingTutorials;
    static bool m_OnLaunchTouchTutorialPopupDisplayed, m_OnLaunchCommentaryPopupDisplayed, IsUserInGame;
    static bool m_bGameForceQuit; // the match is being left from the pause menu
    static bool m_AfterScoreCard; // play takes no input yet
    static bool careerMatchPlay, trainCardtimer, m_bIsBattingCoachBuffOn, m_bIsBowlingCoachBuffOn, m_DownRunRateCommentaryFlag;
    static bool m_DisableCutscenes, m_EnableGameAssist;
    static std::string startTimimg, QuickstartTimimg, playerinningTimimgBatting;
    static std::string playerinningTimimgBowling; // real seconds since the start of the game, for analytics
    static Listeners<bool> m_SFXStatusChanged, m_MusicStatusChanged;
    static Ref<CBackgroundMusic> m_LastPlayingBackgroundMusic;

    // The shot
    static EShotStrategy m_ShotStrategy; // the computer batsman's plan
    static EShotType ShotType;
    static bool m_IsGroundShot; // the user's input
    static bool loftOn;
    static std::string ShotRegion;
    static float m_ShotAngle, m_BattingAngle;
    static bool m_ApplyNewBattedBallVelocity;
    static bool m_IsUserChangedShotDirection; // after the swipe
    static Vec3 m_vDirectionalSwipe, m_vecShotStartPos, m_vecShotDirection, m_ShotLocalContactPoint, m_ShotWorldContactPoint;
    static float m_flastballHitTime, m_BallHitTime;
    static bool BallCanBeHit, BallAndShotInSameRegion;
    static bool m_StopBallOnRegion; // held where the timing displays show it
    static ETimingFeedback TimingFeedback;
    static BattingShotProbability ShotProbability;
    static std::string m_ExpectedBattingGridName;
    static CHitRegionInUse_ShotData m_shotData;
    static bool m_eMissedProbability, m_bShotAnimationPlayed, isFrontFootAnimation;
    static float StrikersXPositionAlongCrease, m_BatsmanAnimationTargetSpeed, m_WicketkeeperAnimationTargetSpeed;
    static int m_ReplicatedAnimationCountID;
    static CAnimationEnums::BatsmanAnimation CurrentBatsmanAnimation; // this and the next five: for the replay
    static float ballTime, shotDepthTime;
    static int BlendTreeWeight;
    static float ShotAnimationWeight;
    static int AnimationHash;
    static std::string m_LastBallShotType;
    static int16_t ScoreScored;
    static bool m_bIsShotHit;
    static EMajorShot m_EMajorShot;
    static std::string MajorShot; // "Six" or "Four"
    static bool m_bBoundaryHit, m_bBallBodyHit;
    static EBattingShotTrajectoryCategory ShotTrajectoryCategory;
    static EdgeCategory m_edgeCategory;
    static float EdgeAngle;
    static bool IsLateEdge;
    static EdgeType m_eEdgeParam, m_eEdgeParamBackup;
    static bool m_bEdgeHitProbability;

    // The delivery
    static EBallType m_EBallType;
    static bool m_bIsFreeHit;
    static std::vector<int16_t> m_NoBallsOnBall; // balls of the innings on which the computer will overstep
    static bool m_GoingToBeWideBall;
    static eBallPitchingRegion CurrentBallPitchingRegion;
    static EBowlingSpeed m_BowlingSpeed;
    static ::BowlingPrecisionRegion m_BowlingPrecisionRegion; // of the user's last delivery
    static CQBModelPlayer_EBowlerType CurrentBowlerType;
    static bool IsBowlerSpinner;
    static float CurrentBowlerAnimTime; // of the run-up
    static bool m_IsBallDetached, isBowlingProjectileUpdating;
    static float m_TimeBallDetachedFromBowlerHand, m_TimeForDelivery;
    static Vec3 m_vBallStartPos;
    static bool m_UseBowlerAnimationData;
    static float m_fDistaceToTestForEndPoint;
    static Vec3 SecondTrajectoryEndPostion;
    static float SweetSpotPct_BowlingPrecisionMeter;
    static bool m_SetCheatForBowlingToBowlSpecificPosition;
    static Vec3 m_CheatBouncePosition;
    static float m_CheatBallSpeed, m_CheatBallSpin;
    static bool m_SetBallPositionInRightHand;
    static Vec3 BallReleasePositionForMultiplayer;
    static std::shared_ptr<BallBatHitRPCModel> m_ShotModelData;
    static bool OverComplete, m_GotHatRick, Islastballcancelled, IsLastBallStateDeadBall, IsLastBallStateDeadBallNetsMode;
    static bool IsLastBallStateNoBallNetsMode, IsLastBallStateWideBallNetsMode;

    // Flight
    static Vec3 m_GravityVector;
    static float m_ballRadius;
    static float m_MinBounceRoll; // a path no higher than this rolls
    static float m_BounceAt;      // percent of a long throw's way
    static float m_FrictionFactor;
    static float m_BoundaryCheck; // from the centre of the pitch
    static bool IsFirstBounce;    // it has bounced once
    static bool IsFirstBounceOutOfBoundry;
    static float DistanceTravelled;
    static CBallDataVO_eBallBoundryType NetsModeBoundryType;

    // Running
    static bool m_bBallHit, m_canBatsmenRun, m_bBatsmanRunningStarted, m_bCancelTheRunNow, m_bBatsmanCrossOverDone;
    static bool m_bStrikerARunCompleted, m_bNonStrikerARunCompleted, m_bStrikerConsecutiveRun, m_bNonStrikerConsecutiveRun;
    static bool m_bQueueContinuousRun;
    static int m_iStrikerScoreForRunning, m_iNonStrikerScoreForRunning, m_CancelRunCounter, m_iBothBatsmanRunCompletedCounter;
    static int m_BattingAIRuns;
    static bool IsBallFieldedAndThrown;
    static std::vector<BatsmenInput> m_ListOfRunningAction;
    static float m_RunCompleteAnimationTime;
    static Vec3 m_CNonStrikerEndAnimationShiftPosition, m_NonStrikerEndCreasePosition, m_StrikerEndCreasePosition;
    static Vec3 m_BatsmanPositionOnUmpireFocus;
    static bool IsRunout, IsRunoutCloseCall, m_CloseCallRange;
    static float m_RunoutCloseCallCloseRange; // how far the bat is short of the crease
    static float m_RunoutCloseCallCloseStartRange, m_RunoutCloseCallCloseEndRange;
    static Ref<CBatsman> OutBatsman;
    static bool m_IsStrikerOutOnLastBall, m_IsNonStrikerOutOnLastBall;

    // Fielders and keeper
    static EFielderThrowAtEnd m_eThrowAt;
    static int CurrentFielderId;
    static bool FielderCatchMissed, isCatchMiss, m_IsFielderAvailableAtNonStrikerEndForStumping;
    static bool m_IsFielderAvailableAtStrikerEndForStumping;
    static ENonStrikerStumpingBallHitArea m_NonStrikerStumpingBallHitArea, m_StrikerStumpingBallHitArea;
    static EWicketkeeperMovement m_eWKSideMovement;
    static EWKBallHitArea m_eWKBallHitArea;
    static bool m_WKStayOnPosition, m_bWicketkeeperMissTheBall, m_bOnWKStumped;
    static int m_ifieldsetID;
    static bool m_isFieldingPresetsSetOnUI, m_IsAIFieldingUpdatedDuringOver;
    static std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
    static std::shared_ptr<CFieldingPreset> CustomFieldingPreset; // set by hand
    static bool IsCustomPresetActive, customPresetUpdated;
    static EFielderThrowAtEnd replayThrowEnd;
    static bool replayBallAndShotInSameRegion, replayIsDirectHit;

    // Wickets, reviews, replays and cut-scenes
    static EWicketType WicketType;
    static EWicketType TempWicketType; // while a review decides
    static EWicketType ThirdUmpireFor;
    static bool IsRealRunoutDecision_Out, IsRealLBWDecision_Out, AICallForDRS, IsDRSPromptForBattingSide, TakeDRS, IsDRSCutscene;
    static bool IsDRSReplay;
    static Ref<CFielder> DRSDiscussingFielder;
    static std::string pitch, Wicket; // the ball tracker's verdicts
    static EReplayFor ReplayFor;
    static bool ReplayMode, isUmpireInMotion, m_SwitchCameraToUmpire, CutSceneStateExecuted, PlayCutsceneforDefenseShots;
    static bool OverCompleteCutsceneEnded, m_SkipCutscenesExecution, m_BallnotHitOverEndCheck;
    static float probabilityofPlayingCutScene;
    static CutSceneState currentExecutingcutscene;
    static CAnimationEnums::BatsmanAnimation strikerAnimations;
    static CAnimationEnums::BowlerAnimation bowlerAnimations;
    static CAnimationEnums::FielderAnimation fielderAnimations;
    static CAnimationEnums::WicketKeeperAnimation wicketkeeperAnimations;
    static Vec3 cameraPositionStartAt, cameraRotationStartAt, cameraPositionEndAt, cameraRotationEndAt;
    static float cameraStartAtFOV, cameraEndAtFOV, cameraTransitiontime;

    // Running-match files
    static std::string m_RoundRobinMatchFileName, m_GroupMatchFileName, m_ChampionsTrophy2013FileName;
    static std::string m_ChampionsTrophy2022FileName, m_VadudoDovMatchFileName, m_MatchOfTheDayFileName, m_ZRTAcademyFileName;
    static std::string m_FlashbackSuperOverFileName, m_CustomSuperOverFileName, m_TestMatchFileName;
    static std::string m_VornPremierLeagueMatchFileName, m_WorldCup2023MatchFileName;

    // User-data keys of tournament progress
    static std::string m_UserQPLTourDataFileName, m_UserGroupTourDataFileName, m_UserVadudoDovTourDataFileName;
    static std::string m_UserChampionsTrophy2013TourDataFileName, m_UserChampionsTrophy2022TourDataFileName;
    static std::string m_UserVornPremierLeagueTourDataFileName;

    // User-data keys of match set-ups that have not led to a ball yet
    static constexpr const char* QUICKMATCH_CHECKPOINT_DATA = "QUICKMATCH_CHECKPOINT_DATA";
    static constexpr const char* TESTMATCH_CHECKPOINT_DATA = "TESTMATCH_CHECKPOINT_DATA";
    static constexpr const char* CUSTOM_SUPEROVER_CHECKPOINT_DATA = "CUSTOM_SUPEROVER_CHECKPOINT_DATA";
    static constexpr const char* TOURNAMENT_ROUNDROBIN_CHECKPOINT_DATA = "TOURNAMENT_ROUNDROBIN_CHECKPOINT_DATA";
    static constexpr const char* TOURNAMENT_GROUP_FIXTURE_CHECKPOINT_DATA = "TOURNAMENT_GROUP_FIXTURE_CHECKPOINT_DATA";
    static constexpr const char* TOURNAMENT_CHAMPIONS_TROPHY2013_CHECKPOINT_DATA =
        "TOURNAMENT_CHAMPIONS_TROPHY2013_CHECKPOINT_DATA";
    static constexpr const char* TOURNAMENT_CHAMPIONS_TROPHY2022_CHECKPOINT_DATA =
        "TOURNAMENT_CHAMPIONS_TROPHY2022_CHECKPOINT_DATA";
    static constexpr const char* TOURNAMENT_VADUDODOV_ROUNDROBIN_CHECKPOINT_DATA =
        "TOURNAMENT_VADUDODOV_ROUNDROBIN_CHECKPOINT_DATA";
    static constexpr const char* TOURNAMENT_VORN_PREMIER_LEAGUE_CHECKPOINT_DATA =
        "TOURNAMENT_VORN_PREMIER_LEAGUE_CHECKPOINT_DATA";
    static constexpr const char* TOURNAMENT_WORLDCUP2023_CHECKPOINT_DATA = "TOURNAMENT_WORLDCUP2023_CHECKPOINT_DATA";

    // CGameSettings.cpp
    static std::string AppendPlatform(std::string_view name);
    static std::string RemovePlatform(std::string_view name);
    static std::string GetAspectRatio(int x = 0, int y = 0); // of the screen, such as "16:9"
    static std::string AspectRatioOf(Vec2 size);
    static void TestDayIncrease();
    static bool IsMultiplayer();
    static bool DisableCutscenes();
    static bool EnableGameAssist();
    static void ResetMultiplayerRelatedVariables();
    static void LockTargetFPS(int targetFPS);
    static std::string RandomString(int length);
    static bool UserProfileEnabled();
    static void ResetCustomFielding();

    // CGameSettings_Preferences.cpp: the player's choices on this device
    static DifficultySettings DifficultySetting(); // PRO where there is no choice
    static void SetDifficultySetting(DifficultySettings level);
    static bool IsHapticFeedBackOn();
    static void SetIsHapticFeedBackOn(bool on);
    static bool m_CanPlaySfx();
    static void SetCanPlaySfx(bool on);
    static bool m_CanPlayMusic();
    static void SetCanPlayMusic(bool on);
    static bool m_IsMusicShuffleToggleOn();
    static void SetIsMusicShuffleToggleOn(bool on);
    static bool m_CanPlayCommentary();
    static void SetCanPlayCommentary(bool on);
    static CommentaryManager_Commentator GetSelectedCommentator();
    static CommentaryManager_LanguageType GetSelectedCommentryLanguage();
    static void SetCommentaryData(CommentaryManager_Commentator commentator, CommentaryManager_LanguageType language);
    static void CallBiEventForCommentator();
    static bool shouldAssistGame();
    static void SetShouldAssistGame(bool assist);
    static bool remindOfGameAssist();
    static void SetRemindOfGameAssist(bool remind);
    static bool hasShownGameAssistIntro(); // true while it is still to be shown
    static void SetHasShownGameAssistIntro(bool toBeShown);
    static int totalMatchesPlayed();
    static void SetTotalMatchesPlayed(int count);
    static bool isGDPRTermsAccepted();
    static void SetIsGDPRTermsAccepted(bool accepted);
    static bool HasUserSelectedTeam();
    static void SetHasUserSelectedTeam(bool selected);
    static bool StadiumLayoutCutscenePlayed();
    static void SetStadiumLayoutCutscenePlayed(bool played);
    static bool GetUserPlayerTutorial();
    static void SetUserPlayerTutorial(bool played);
    static void AddXpLocally(int xp);
    static void ResetMatchXpToZero();
    static bool IsControlsChangedFromSettings();
    static void SetControlsChangedFromSettings(const std::string& text);
    static int GetTouchTutorialPopupDisplayCount();
    static void SetTouchTutorialPopupDisplayCount(int count);
    static std::string GetTouchControlPopupDisplayTime();
    static void SetTouchControlPopupDisplayTime(const std::string& time);
    static bool IsCommentaryChangedFromSettings();
    static void SetCommentaryPopupDisplayCount(int count);
    static std::string GetCommentaryPopupDisplayTime();
    static void SetCommentaryPopupDisplayTime(const std::string& time);
    static std::string ZRTAcademyLastPlayedSeason();
    static void SetZRTAcademyLastPlayedSeason(const std::string& season);
    static int ZRTAcademyLastSeasonCount();
    static void SetZRTAcademyLastSeasonCount(int count);
    static std::string ZRTVaultLastPlayedSeason();
    static void SetZRTVaultLastPlayedSeason(const std::string& season);
    static int ZRTVaultLastSeasonCount();
    static void SetZRTVaultLastSeasonCount(int count);
    static int UserTeamID(); // kept on the device for quick and online matches, in memory for the others
    static void SetUserTeamID(int teamId);
    static int OppoTeamID();
    static void SetOppoTeamID(int teamId);

    static bool GetPlayerID_HasKey(int playerId);
    static void SetPlayerID_Prefs(int playerId);
    static int GetPlayerBT(int playerId);
    static void SetPlayerBT(int playerId, int level);
    static int GetPlayerBO(int playerId);
    static void SetPlayerBO(int playerId, int level);
    static int GetPlayerFD(int playerId);
    static void SetPlayerFD(int playerId, int level);
    static int GetPlayerCurrentBTUpgrade(int playerId);
    static void SetPlayerCurrentBTUpgrade(int playerId, int value);
    static int GetPlayerCurrentBOUpgrade(int playerId);
    static void SetPlayerCurrentBOUpgrade(int playerId, int value);
    static int GetPlayerCurrentFDUpgrade(int playerId);
    static void SetPlayerCurrentFDUpgrade(int playerId, int value);
    static int GetPlayerSH(int playerId); // shot tier, 0 to 4
    static void SetPlayerSH(int playerId, int tier);
    static float GetPlayerCurrentFatigue(int playerId);
    static void SetPlayerCurrentFatigue(int playerId, float fatigue);
    static std::string GetPlayerStartFatigueTime(int playerId);
    static void SetPlayerStartFatigueTime(int playerId, const std::string& time);
    static std::string GetPlayerEndFatigueTime(int playerId);
    static void SetPlayerEndFatigueTime(int playerId, const std::string& time);
    static bool GetIsPlayerFatigue(int playerId);
    static void SetIsPlayerFatigue(int playerId, bool fatigued);
    static int GetPlayerFTMoney(int playerId); // coins that clear the fatigue
    static void SetPlayerFTMoney(int playerId, int coins);
    static bool GetPlayerPartofEleven(int playerId);
    static void SetPlayerPartofEleven(int playerId, bool isPart);

    // Names and pictures of an online match; outside one these do nothing.
    static std::string GetPlayerProfileName();
    static std::string SetPlayerProfileNameWhenBotIsPlayingInMultiplayer();
    static void SetOpponentProfileNameWhenBotIsPlayingInMultiplayer(std::string_view botName);
    static std::shared_ptr<const Sprite> SetPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> defaultTexture);
    static void SetOpponentPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> texture);

    // CGameSettings_Progress.cpp: what follows the player's account
    static void SetData(const std::string& key, const std::string& value);
    static void SetData(const std::string& key, const char* value);
    static void SetData(const std::string& key, bool value); // "True" or "False"
    static void SetData(const std::string& key, int value);
    static std::string GetData(const std::string& key); // "" when absent
    static bool GetPlayerOwn(int playerId);
    static void SetPlayerOwn(int playerId, bool owned);
    static bool GetCommentatorPurchased(const std::string& productId);
    static void SetCommentatorPurchased(const std::string& productId);
    static bool GetCommentatorRented(const std::string& productId);
    static void SetCommentatorRented(const std::string& productId);
    static void ReSetCommentatorRented(const std::string& productId);
    static std::string IsTournamentPurchased(const std::string& tournamentName); // "" when not
    static void SetTournamentPurchased(const std::string& tournamentName);
    static std::string GetCareermodeProgressData();
    static void SetCareermodeProgressData(const std::string& progress);
    static std::string GetAdsRemovalStatus(); // "OWN" when bought
    static void SetAdsRemovalStatus();
    static int GetPlayerXp();
    static void SetPlayerXp(int gained); // adds
    static int GetToken(eTokenType tokenType);
    static void AddToken(eTokenType tokenType, int value);
    static std::string GetUserGameName();
    static void SetUserGameName(const std::string& name);
    static int GetTeamTotalMatchesPlayed();
    static void SetTeamTotalMatchesPlayed(); // one more
    static int GetTeamTotalMatchesWon();
    static void SetTeamTotalMatchesWon(); // one more
    static int CalculateTeamWinPercentage();
    static bool ShowTournamentTeamSelection();
    static void SetTournamentTeamSelection(bool isChosen);
    static void SetTeamIdfor(const std::string& key, int teamId);

    // CGameSettings_Cards.cpp: currencies, inventory and player cards. Goods are granted only once `done` says that they are
    // paid.
    static int GetUserCurrency();
    static void AddUserCurrency(int64_t amount, std::function<void(bool)> done = {});
    static void DeductUserCurrency(int64_t amount, std::function<void(bool)> done = {});
    static int GetUserPremiumCurrency();
    static void AddPremiumCurrency(int amount, std::function<void(bool)> done = {});
    static void DeductPremiumCurrency(int amount, std::function<void(bool)> done = {});
    static void InvokeInsufficientCurrencyPopup(CatalogItemType missing);
    static bool GetStadiumUnlockState(std::string_view itemId);
    static bool GetBGMusicUnlockState(std::string_view itemId);
    static void ConsumeInventoryItem(const std::string& itemId);
    static bool IsCatalogItemInInventory(std::string_view itemName);
    static bool IsIAPItemInInventory(std::string_view itemId);
    static bool IsSavingSwappedPlayersSupported(TeamIdMode teamIdMode, int teamId);
    static std::map<std::string, PlayerCards> m_CachedPlayerCards; // by user-data key
    static PlayerCards BuiltInCards(int teamId);                   // as its list has them
    static Task<PlayerCards> GetPlayerCardsFromServer(int teamId);
    static Task<> SetPlayerCardsOnServer(int teamId, PlayerCards cards);
    static Task<float> GetPlayerCurrentLevel(int playerId);
    static Task<float> GetPlayerBattingCurrentLevel(int playerId);
    static Task<float> GetPlayerBowlingCurrentLevel(int playerId);
    static Task<float> GetPlayerFieldingCurrentLevel(int playerId);
    static Task<int> SetTeamOverallValue();
    static Task<> UpdatePlayerNamesInPlayerCards();

    // CGameSettings_Files.cpp: running matches and match set-ups
    static std::string GetMatchFileName(); // "" for modes that are not saved
    static std::string GetMatchFileNameFromGameMode(CGameFSM_EGameMode gameMode);
    static std::string GetFileNameFromTournamentMode(ETournamentMode tournamentMode);
    static std::string GetCheckPointKey(ETournamentMode tournamentMode);
    static std::string GetCheckPointKey(CGameFSM_EGameMode gameMode);
    static void SetCheckPointData(const CCheckPointData& record);
    static void SetCheckPointDataGameMode(const CCheckPointData& record);
    static std::shared_ptr<CCheckPointData> GetCheckPointData(ETournamentMode tournamentMode);
    static std::shared_ptr<CCheckPointData> GetCheckPointData(CGameFSM_EGameMode gameMode);
    static void ResetCheckPointData(ETournamentMode tournamentMode);
    static void ResetCheckPointData(CGameFSM_EGameMode gameMode);
    static void SetCheckPointDataWithGameSettings(const CCheckPointData& record);
};
