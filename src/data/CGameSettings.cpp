/*
 * Holds the shared state that the rest of the game reads and writes, with its starting values, and
 * a few functions over it. Those functions derive answers from the mode of the match, put groups
 * of members back to a starting state, or build small texts. Strings, lists and other objects with
 * constructors are set up in the order of their lines, but in no fixed order against other
 * sources, so the constructor of a global object elsewhere can't count on them. Two of the resets
 * also reach into the running match through CGameModuleHandler::m_ModuleHandler, which may be
 * null.
 */
#include "data/CGameSettings.h"

#include <chrono>

#include "fielding/CFieldingModuleHandler.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/application/Application.h"
#include "platform/core/Chance.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"

// What everything is at the start of the game. Members of one kind without a value begin at 0, false, nothing or the first name.

const std::string CGameSettings::ZenTraboStoreLink, CGameSettings::GravellonStoreLink; // there are no store pages yet

// Feature switches and services
bool CGameSettings::m_UsePredefinedPlayerOrder = true;
bool CGameSettings::m_UsePlayerUpgradeSystem = true;
bool CGameSettings::m_UseEconomy = true;
// Both are off without saying so, because variables at namespace level are zeroed before the
// program runs. A local variable declared like this would hold an undefined value.
bool CGameSettings::m_EnableUserGameNameFeature, CGameSettings::m_EnableDifficultySettings;
bool CGameSettings::m_SavePlayerCardOnCloud = true;
bool CGameSettings::AutoplayFeatureEnabled;
bool CGameSettings::m_EnableLogs = true;
bool CGameSettings::m_EnableLogError = true;
bool CGameSettings::UseNewSfxClips = true;
// The `= true` belongs to TeamUpgradeEnabled alone. The other names in this declaration have no
// value of their own and so begin as false.
bool CGameSettings::TeamUpgradeEnabled = true, CGameSettings::m_EnableSliderForDebugging, CGameSettings::EnableBlobShadow,
    CGameSettings::m_ShowGamePadControls;
int CGameSettings::DefaultQualitySettings = 3;
// Has to be spelled out, since the first name of the enum is Res_4_3 and a member without a value
// would begin there.
CGameSettings::EResolution CGameSettings::CurrentResolution = EResolution::Res_16_9;
std::string CGameSettings::m_UIAssetPath, CGameSettings::LoadingText, CGameSettings::GenericPopupText;
int CGameSettings::m_MaxAccetablePingRate = 150;
bool CGameSettings::m_PingRateRemoteValueFetched, CGameSettings::m_IsAddressableAssetsLoaded,
    CGameSettings::m_IsRateUsPopUpVisible, CGameSettings::isSalePopupLoaded, CGameSettings::isSuperStarOfTheDayValues;
Listeners<> CGameSettings::OnApplyGraphicsChanges;
TimeFormat CGameSettings::m_Time;

// The match being set up or played
CGameSettings::TeamIdMode CGameSettings::m_CurrentTeamIdMode;
CGameSettings::ETournamentMode CGameSettings::m_CurrentTournamentMode;
// These ids hold until a choice replaces them. ResetMultiplayerRelatedVariables puts back the same
// user team, but sets the opponent to 40010 rather than 40015.
int CGameSettings::m_UserTeamId = 40009;
int CGameSettings::m_OpponentTeamId = 40015;
std::string CGameSettings::UserTeamName;
int16_t CGameSettings::m_ballsPerOver = 6;
// Equals the starting match length in balls, 2 overs of 6. The three numbers are independent:
// changing m_TotalNumberOfOvers or m_ballsPerOver doesn't change this one.
int16_t CGameSettings::MaxBallToLoopAGame = 12;
int16_t CGameSettings::PowerPlayOvers = 1;
int CGameSettings::m_MaxWickets = 10;
int CGameSettings::m_TotalNumberOfOvers = 2;
bool CGameSettings::IsTwoOverMatchEnabled, CGameSettings::IsFiveOverMatchEnabled;
int CGameSettings::CurrentStadiumID = 1;
// The number in the name of a scene is not the stadium's id: the game starts with id 1 and scene
// 07. Whoever changes one has to set the other too.
CGameSettings::EGameScenes CGameSettings::m_SelectedStadiumScene = EGameScenes::GameScene_07_V1;
DayMode CGameSettings::m_SelectedDayMode = DayMode::Afternoon;
std::string CGameSettings::m_SelectedStadiumLocation;
PitchType CGameSettings::PitchType;
// The leading :: is needed. After the qualified name on the left, lookup starts inside
// CGameSettings, where OutfieldType is this variable and hides the enum of the same name. The two
// control types below have the same need.
OutfieldType CGameSettings::OutfieldType = ::OutfieldType::Dry;
BattingControlType CGameSettings::BattingControlType = ::BattingControlType::D_Pad;
BowlingControlType CGameSettings::BowlingControlType = ::BowlingControlType::Touch_MiniPitch;
CGameSettings::EOrderSelectionLocation CGameSettings::m_BattingOrderSelection, CGameSettings::m_BowlingOrderSelection;
CBowlingData_EBowlingSide CGameSettings::CM_BowlingSide;
bool CGameSettings::m_IsSuperOverMatchOnDraw;
int CGameSettings::m_Match_Entry_Fee_GC, CGameSettings::m_Match_Entry_Fee_PC;
// The stadium fees are text, unlike the entry fees above, which are integers. They start as "0"
// and not as empty text, so that they can be shown or parsed as a number before a stadium is
// chosen.
std::string CGameSettings::m_StadiumSelectionFeeGC = "0";
std::string CGameSettings::m_StadiumSelectionFeePC = "0";
std::string CGameSettings::m_StadiumSelectionFeeRM = "0";
int CGameSettings::m_LastConfirmedEntryFeeForTournament, CGameSettings::m_Reward_Win_QuickMatch,
    CGameSettings::m_Reward_Loss_QuickMatch, CGameSettings::m_Reward_Win_TestMatch, CGameSettings::m_Reward_Loss_TestMatch,
    CGameSettings::m_Reward_Win_MatchOfTheDay;
EAutoPlayType CGameSettings::AutoPlayType;
int CGameSettings::Autoplay_Amount_GC;
bool CGameSettings::SkipAutoPlay, CGameSettings::ContinueAfterAutoPlay;
std::string CGameSettings::Quick_Match_Id = "1";
std::string CGameSettings::Tournament_Match_Id = "2";
std::string CGameSettings::Multiplayer_Match_Id = "3";
std::string CGameSettings::Academy_Match_Id = "4";
std::string CGameSettings::Match_Of_The_Day_Match_Id = "5";
std::string CGameSettings::VPL_Multiplayer_Match_Id = "6";
// This id is a word while the ones above are digits, so match ids have to be compared as text.
// Parsing them as numbers would fail here.
std::string CGameSettings::LiveChallenge_Match_Id = "livechallenge";
int64_t CGameSettings::LiveChallenge_EndTime;
int16_t CGameSettings::LiveScenarioTargetScore, CGameSettings::LiveScenarioTargetWicket;
CGameSettings::ECheckPoints CGameSettings::CompletedCheckPoint;
std::shared_ptr<CCheckPointData> CGameSettings::CheckPointData;

// Tournaments; matches of several days
std::string CGameSettings::m_CurrentTournamentID, CGameSettings::m_UserTourProgressData;
bool CGameSettings::m_LockTournamentOnReset;
// Starts at 0, unlike the counts below, which are fixed for each format. It has no meaning until a
// tournament is chosen.
int CGameSettings::m_CurrentTournamentQualifierMatchCount;
int CGameSettings::m_RoundRobinQualifierMatchCount = 9;
int CGameSettings::m_VadudoDovRRQualifierMatchCount = 5;
int CGameSettings::m_GroupQualifierMatchCount = 4;
int CGameSettings::m_ChampionsTrophy2013QualifierMatchCount = 3;
int CGameSettings::m_ChampionsTrophy2022QualifierMatchCount = 5;
int CGameSettings::m_VornPremierLeagueMatchCount = 9;
// Both begin at 0, so the group stage shares its index with WORLD_CUP_INDEX. The later stages
// count on from there: qualifier 1, semifinal 2, final 3.
int CGameSettings::WORLD_CUP_INDEX, CGameSettings::WORLD_CUP_GROUPSTAGE_INDEX;
int CGameSettings::WORLD_CUP_QUALIFIER_INDEX = 1;
int CGameSettings::WORLD_CUP_SEMIFINAL_INDEX = 2;
int CGameSettings::WORLD_CUP_FINAL_INDEX = 3;
CGameSettings::EMatchInnings CGameSettings::ECurrentInning;
bool CGameSettings::IsPlayerBatting;
// Days count from 1, so the first call of TestDayIncrease makes it 2.
int16_t CGameSettings::testMatchDay = 1;
// Counts within one day and not over the match, because TestDayIncrease sets it back to 0.
int16_t CGameSettings::t_DayBallsPlayedCount_TestMatch;
bool CGameSettings::isDeclarButtonEnable = true;
bool CGameSettings::isFollowOn, CGameSettings::is25PercentUsed, CGameSettings::is50PercentUsed, CGameSettings::is75PercentUsed,
    CGameSettings::IsDayStarted, CGameSettings::IsDayEnded, CGameSettings::IsFirstInningsEnded,
    CGameSettings::IsSecondInningsEnded, CGameSettings::IsMatchCompleted, CGameSettings::bMatchEnded, CGameSettings::ResumeMatch,
    CGameSettings::m_userPlayedTutorial;
int CGameSettings::TeamOverall, CGameSettings::totalTeamStrength, CGameSettings::OpptotalTeamStrength,
    CGameSettings::m_MyTeamStrength, CGameSettings::m_MyTeamStrengthBeforeBoost, CGameSettings::MatchRuns,
    CGameSettings::HundredCounter;
bool CGameSettings::IsHalfCentury;
int CGameSettings::MatchWicketsTaken, CGameSettings::m_TotalMatchXp;
std::vector<std::string> CGameSettings::m_overData;

// Online
bool CGameSettings::isUserPlayerOfMultiplayer, CGameSettings::isMultiplayerMatchWithBot,
    CGameSettings::IsMultiplayerMatchNotCompleted, CGameSettings::isResultDeclaredForceFully;
std::string CGameSettings::matchEndReasonForMultiplayer;
// None is the last name of this enum and Won the first. Without the explicit value a toss that has
// not happened would read as won.
CGameSettings::MultiplayerTossWonStatus CGameSettings::tossWonStatusOfMultiplayer = MultiplayerTossWonStatus::None;
bool CGameSettings::IsAiChoose, CGameSettings::m_ClientReachedToTossSceneForMultiplayer;
// -1 stands for no team yet, and ResetMultiplayerRelatedVariables restores it.
int CGameSettings::m_PlayerTeamIDForMultiplayer = -1;
DateTime CGameSettings::currentHaltTimerTimeForMultiplayer;
std::string CGameSettings::m_UserNameForMultiplayer, CGameSettings::m_OpponentNameForMultiplayer;
std::shared_ptr<const Sprite> CGameSettings::m_UserProfilePicTextureForMultiplayer,
    CGameSettings::m_OpponentProfilePicTextureForMultiplayer;
int CGameSettings::MultiplayerInitialScore = 500;
int CGameSettings::LeaderboardMaxRecordToShow = 20;
int CGameSettings::LeaderboardChallangersMaxRecordToShow = 5;
int CGameSettings::REWARD_PRICE_WINNER = 10000;
int CGameSettings::REWARD_PRICE_RUNNER_UP = 7500;
int CGameSettings::REWARD_PRICE_3_TO_10 = 5000;
int CGameSettings::REWARD_PRICE_TOP_20_PERCENT = 2000;
int CGameSettings::REWARD_PRICE_TOP_50_PERCENT = 750;
int CGameSettings::TIME_TO_NOT_ACCESS_LEAGUE = 30;
bool CGameSettings::isAnyLeagueRunning;

// What screens leave for each other
bool CGameSettings::ComingFromResultPage, CGameSettings::ComingFromResultPageToScoreCard,
    CGameSettings::ComingToResultPageFromScoreCard, CGameSettings::ComingToResultPageFromProfilePage,
    CGameSettings::ComingToResultPageFromStoreOrManageTeam;
CGameFSM_EGameMode CGameSettings::GameModeBeforeGoingToProfilePageFromResultPage;
bool CGameSettings::InMainMenuAfterCompletingFTUE;
bool CGameSettings::SkipFTUEClicked = true;
bool CGameSettings::TutorialWrappedUp, CGameSettings::TutorialSkipped, CGameSettings::isBowlingTutorials,
    CGameSettings::m_OnLaunchTouchTutorialPopupDisplayed, CGameSettings::m_OnLaunchCommentaryPopupDisplayed,
    CGameSettings::IsUserInGame, CGameSettings::m_bGameForceQuit, CGameSettings::m_AfterScoreCard, CGameSettings::careerMatchPlay,
    CGameSettings::trainCardtimer, CGameSettings::m_bIsBattingCoachBuffOn, CGameSettings::m_bIsBowlingCoachBuffOn,
    CGameSettings::m_DownRunRateCommentaryFlag, CGameSettings::m_DisableCutscenes, CGameSettings::m_EnableGameAssist;
std::string CGameSettings::startTimimg, CGameSettings::QuickstartTimimg, CGameSettings::playerinningTimimgBatting,
    CGameSettings::playerinningTimimgBowling;
Listeners<bool> CGameSettings::m_SFXStatusChanged, CGameSettings::m_MusicStatusChanged;
Ref<CBackgroundMusic> CGameSettings::m_LastPlayingBackgroundMusic;

// The shot
CGameSettings::EShotStrategy CGameSettings::m_ShotStrategy;
CGameSettings::EShotType CGameSettings::ShotType;
bool CGameSettings::m_IsGroundShot, CGameSettings::loftOn;
std::string CGameSettings::ShotRegion;
float CGameSettings::m_ShotAngle, CGameSettings::m_BattingAngle;
bool CGameSettings::m_ApplyNewBattedBallVelocity, CGameSettings::m_IsUserChangedShotDirection;
Vec3 CGameSettings::m_vDirectionalSwipe, CGameSettings::m_vecShotStartPos, CGameSettings::m_vecShotDirection,
    CGameSettings::m_ShotLocalContactPoint, CGameSettings::m_ShotWorldContactPoint;
float CGameSettings::m_flastballHitTime, CGameSettings::m_BallHitTime;
bool CGameSettings::BallCanBeHit, CGameSettings::BallAndShotInSameRegion, CGameSettings::m_StopBallOnRegion;
CGameSettings::ETimingFeedback CGameSettings::TimingFeedback;
// Begins at None. Don't compare its values by size: Good_Shot_Selection comes last in the enum,
// after Bad_Shot_Selection, so the order is not one of quality.
CGameSettings::BattingShotProbability CGameSettings::ShotProbability;
std::string CGameSettings::m_ExpectedBattingGridName;
// Takes its start from the initialisers in the struct: the timing region None and a quality of 0,
// which is the worst and not a neutral value.
CHitRegionInUse_ShotData CGameSettings::m_shotData;
bool CGameSettings::m_eMissedProbability, CGameSettings::m_bShotAnimationPlayed, CGameSettings::isFrontFootAnimation;
float CGameSettings::StrikersXPositionAlongCrease, CGameSettings::m_BatsmanAnimationTargetSpeed,
    CGameSettings::m_WicketkeeperAnimationTargetSpeed;
int CGameSettings::m_ReplicatedAnimationCountID;
CAnimationEnums::BatsmanAnimation CGameSettings::CurrentBatsmanAnimation;
float CGameSettings::ballTime, CGameSettings::shotDepthTime;
int CGameSettings::BlendTreeWeight;
float CGameSettings::ShotAnimationWeight;
int CGameSettings::AnimationHash;
std::string CGameSettings::m_LastBallShotType;
int16_t CGameSettings::ScoreScored;
bool CGameSettings::m_bIsShotHit;
CGameSettings::EMajorShot CGameSettings::m_EMajorShot;
std::string CGameSettings::MajorShot;
bool CGameSettings::m_bBoundaryHit, CGameSettings::m_bBallBodyHit;
CGameSettings::EBattingShotTrajectoryCategory CGameSettings::ShotTrajectoryCategory;
CGameSettings::EdgeCategory CGameSettings::m_edgeCategory;
float CGameSettings::EdgeAngle;
bool CGameSettings::IsLateEdge = true;
// Both begin at None, which differs from NoEdge. A test for "no edge" that looks at one of the two
// names misses the other.
CGameSettings::EdgeType CGameSettings::m_eEdgeParam, CGameSettings::m_eEdgeParamBackup;
bool CGameSettings::m_bEdgeHitProbability;

// The delivery
CGameSettings::EBallType CGameSettings::m_EBallType;
bool CGameSettings::m_bIsFreeHit;
std::vector<int16_t> CGameSettings::m_NoBallsOnBall;
bool CGameSettings::m_GoingToBeWideBall;
// Given explicitly because the enum starts with Full_Toss. A zeroed value would claim a full toss
// before a ball is bowled.
CGameSettings::eBallPitchingRegion CGameSettings::CurrentBallPitchingRegion = eBallPitchingRegion::None;
EBowlingSpeed CGameSettings::m_BowlingSpeed;
BowlingPrecisionRegion CGameSettings::m_BowlingPrecisionRegion = ::BowlingPrecisionRegion::None;
CQBModelPlayer_EBowlerType CGameSettings::CurrentBowlerType;
bool CGameSettings::IsBowlerSpinner;
float CGameSettings::CurrentBowlerAnimTime;
bool CGameSettings::m_IsBallDetached, CGameSettings::isBowlingProjectileUpdating;
float CGameSettings::m_TimeBallDetachedFromBowlerHand, CGameSettings::m_TimeForDelivery;
Vec3 CGameSettings::m_vBallStartPos;
bool CGameSettings::m_UseBowlerAnimationData = true;
float CGameSettings::m_fDistaceToTestForEndPoint = 12;
// Lies past the striker: z is 10.5 while the striker's crease is at 9, so the point is 1.5 behind
// the crease and 0.9 above its level.
Vec3 CGameSettings::SecondTrajectoryEndPostion = {-0.55f, 0.9f, 10.5f};
float CGameSettings::SweetSpotPct_BowlingPrecisionMeter;
bool CGameSettings::m_SetCheatForBowlingToBowlSpecificPosition;
Vec3 CGameSettings::m_CheatBouncePosition = {0, 0, 10};
float CGameSettings::m_CheatBallSpeed = 110;
float CGameSettings::m_CheatBallSpin = 2;
bool CGameSettings::m_SetBallPositionInRightHand;
Vec3 CGameSettings::BallReleasePositionForMultiplayer;
std::shared_ptr<BallBatHitRPCModel> CGameSettings::m_ShotModelData;
bool CGameSettings::OverComplete, CGameSettings::m_GotHatRick, CGameSettings::Islastballcancelled,
    CGameSettings::IsLastBallStateDeadBall, CGameSettings::IsLastBallStateDeadBallNetsMode,
    CGameSettings::IsLastBallStateNoBallNetsMode, CGameSettings::IsLastBallStateWideBallNetsMode;

// Flight
Vec3 CGameSettings::m_GravityVector = {0, -9.81f, 0};
// Gravity above is 9.81 along negative y, so y points up and lengths are in metres. A radius of
// 0.04 makes the ball 8 cm across.
float CGameSettings::m_ballRadius = 0.04f;
float CGameSettings::m_MinBounceRoll = 0.08f;
float CGameSettings::m_BounceAt = 88;
float CGameSettings::m_FrictionFactor = 0.7f;
float CGameSettings::m_BoundaryCheck = 99;
bool CGameSettings::IsFirstBounce, CGameSettings::IsFirstBounceOutOfBoundry;
float CGameSettings::DistanceTravelled;
CBallDataVO_eBallBoundryType CGameSettings::NetsModeBoundryType;

// Running
bool CGameSettings::m_bBallHit, CGameSettings::m_canBatsmenRun, CGameSettings::m_bBatsmanRunningStarted,
    CGameSettings::m_bCancelTheRunNow, CGameSettings::m_bBatsmanCrossOverDone, CGameSettings::m_bStrikerARunCompleted,
    CGameSettings::m_bNonStrikerARunCompleted, CGameSettings::m_bStrikerConsecutiveRun,
    CGameSettings::m_bNonStrikerConsecutiveRun, CGameSettings::m_bQueueContinuousRun;
int CGameSettings::m_iStrikerScoreForRunning, CGameSettings::m_iNonStrikerScoreForRunning, CGameSettings::m_CancelRunCounter,
    CGameSettings::m_iBothBatsmanRunCompletedCounter, CGameSettings::m_BattingAIRuns;
bool CGameSettings::IsBallFieldedAndThrown;
std::vector<BatsmenInput> CGameSettings::m_ListOfRunningAction;
// The sum is 0.98549, a little under one second. It is worked out once at the start, so a change
// to either part has to be made here.
float CGameSettings::m_RunCompleteAnimationTime = 0.3f + 0.68549f;
// An offset and not a place. It points away from the striker: added to the non-striker's crease at
// z = -9 it gives about -13.12.
Vec3 CGameSettings::m_CNonStrikerEndAnimationShiftPosition = {0, 0, -4.120678f};
// The creases mirror each other about the origin, so the middle of the pitch is at z = 0 and a run
// from crease to crease covers 18 m. Positive z is the striker's end.
Vec3 CGameSettings::m_NonStrikerEndCreasePosition = {0, 0, -9};
Vec3 CGameSettings::m_StrikerEndCreasePosition = {0, 0, 9};
// Level with the non-striker's crease, at the same z of -9, but 1.5 m to the side. If that crease
// is moved, this has to follow by hand.
Vec3 CGameSettings::m_BatsmanPositionOnUmpireFocus = {1.5f, 0, -9};
bool CGameSettings::IsRunout, CGameSettings::IsRunoutCloseCall, CGameSettings::m_CloseCallRange;
float CGameSettings::m_RunoutCloseCallCloseRange = 3;
float CGameSettings::m_RunoutCloseCallCloseStartRange = 0.5f;
float CGameSettings::m_RunoutCloseCallCloseEndRange = 1;
Ref<CBatsman> CGameSettings::OutBatsman;
bool CGameSettings::m_IsStrikerOutOnLastBall, CGameSettings::m_IsNonStrikerOutOnLastBall;

// Fielders and keeper
CGameSettings::EFielderThrowAtEnd CGameSettings::m_eThrowAt;
// -1 keeps "no fielder" apart from a fielder whose id is 0.
int CGameSettings::CurrentFielderId = -1;
bool CGameSettings::FielderCatchMissed, CGameSettings::isCatchMiss, CGameSettings::m_IsFielderAvailableAtNonStrikerEndForStumping,
    CGameSettings::m_IsFielderAvailableAtStrikerEndForStumping;
CGameSettings::ENonStrikerStumpingBallHitArea CGameSettings::m_NonStrikerStumpingBallHitArea,
    CGameSettings::m_StrikerStumpingBallHitArea;
// None is the last name of this enum, so it has to be given. The zero value is LeftSideMovement,
// which would be a real movement.
CGameSettings::EWicketkeeperMovement CGameSettings::m_eWKSideMovement = EWicketkeeperMovement::None;
CGameSettings::EWKBallHitArea CGameSettings::m_eWKBallHitArea;
bool CGameSettings::m_WKStayOnPosition, CGameSettings::m_bWicketkeeperMissTheBall, CGameSettings::m_bOnWKStumped;
int CGameSettings::m_ifieldsetID;
bool CGameSettings::m_isFieldingPresetsSetOnUI, CGameSettings::m_IsAIFieldingUpdatedDuringOver;
std::shared_ptr<QB::CFieldingAIData> CGameSettings::m_FieldingAIData;
std::shared_ptr<CFieldingPreset> CGameSettings::CustomFieldingPreset;
bool CGameSettings::IsCustomPresetActive, CGameSettings::customPresetUpdated;
// Has the type of m_eThrowAt but is a variable of its own, so a change to the live throw leaves
// the one for the replay as it was.
CGameSettings::EFielderThrowAtEnd CGameSettings::replayThrowEnd;
bool CGameSettings::replayBallAndShotInSameRegion, CGameSettings::replayIsDirectHit;

// Wickets, reviews, replays and cut-scenes
CGameSettings::EWicketType CGameSettings::WicketType, CGameSettings::TempWicketType, CGameSettings::ThirdUmpireFor;
bool CGameSettings::IsRealRunoutDecision_Out, CGameSettings::IsRealLBWDecision_Out, CGameSettings::AICallForDRS,
    CGameSettings::IsDRSPromptForBattingSide, CGameSettings::TakeDRS, CGameSettings::IsDRSCutscene, CGameSettings::IsDRSReplay;
Ref<CFielder> CGameSettings::DRSDiscussingFielder;
std::string CGameSettings::pitch, CGameSettings::Wicket;
EReplayFor CGameSettings::ReplayFor;
bool CGameSettings::ReplayMode, CGameSettings::isUmpireInMotion;
bool CGameSettings::m_SwitchCameraToUmpire = true;
bool CGameSettings::CutSceneStateExecuted, CGameSettings::PlayCutsceneforDefenseShots, CGameSettings::OverCompleteCutsceneEnded,
    CGameSettings::m_SkipCutscenesExecution, CGameSettings::m_BallnotHitOverEndCheck;
float CGameSettings::probabilityofPlayingCutScene;
CutSceneState CGameSettings::currentExecutingcutscene;
CAnimationEnums::BatsmanAnimation CGameSettings::strikerAnimations;
CAnimationEnums::BowlerAnimation CGameSettings::bowlerAnimations;
CAnimationEnums::FielderAnimation CGameSettings::fielderAnimations;
CAnimationEnums::WicketKeeperAnimation CGameSettings::wicketkeeperAnimations;
Vec3 CGameSettings::cameraPositionStartAt, CGameSettings::cameraRotationStartAt, CGameSettings::cameraPositionEndAt,
    CGameSettings::cameraRotationEndAt;
float CGameSettings::cameraStartAtFOV, CGameSettings::cameraEndAtFOV, CGameSettings::cameraTransitiontime;

// Running-match files
std::string CGameSettings::m_RoundRobinMatchFileName = "RR_MatchData";
// Each kind of match has its own name here, so that the files of two of them don't overwrite each
// other. Keep a new name distinct, and remember that data saved under an old name is not found
// after a rename.
std::string CGameSettings::m_GroupMatchFileName = "Group_MatchData";
std::string CGameSettings::m_ChampionsTrophy2013FileName = "ChampionsTrophy2013_MatchData";
std::string CGameSettings::m_ChampionsTrophy2022FileName = "ChampionsTrophy2022_MatchData";
std::string CGameSettings::m_VadudoDovMatchFileName = "VadudoDov_MatchData";
std::string CGameSettings::m_MatchOfTheDayFileName = "MatchOfTheDayMatchData";
std::string CGameSettings::m_ZRTAcademyFileName = "AcademyMatchData";
std::string CGameSettings::m_FlashbackSuperOverFileName = "FlashbackSuperData";
std::string CGameSettings::m_CustomSuperOverFileName = "CustomSuperData";
std::string CGameSettings::m_TestMatchFileName = "TestMatchData";
std::string CGameSettings::m_VornPremierLeagueMatchFileName = "VornPremierLeague_MatchData";
std::string CGameSettings::m_WorldCup2023MatchFileName = "WorldCup2023_MatchData";

// User-data keys of tournament progress
std::string CGameSettings::m_UserQPLTourDataFileName = "User_QPLTourData";
// The same rule holds for these keys: they have to differ from each other, and progress stored
// under one of them is lost from view if its text changes.
std::string CGameSettings::m_UserGroupTourDataFileName = "User_GroupTourData";
std::string CGameSettings::m_UserVadudoDovTourDataFileName = "User_VadudoDovTourData";
std::string CGameSettings::m_UserChampionsTrophy2013TourDataFileName = "User_ChampionsTrophy2013TourData";
std::string CGameSettings::m_UserChampionsTrophy2022TourDataFileName = "User_ChampionsTrophy2022TourData";
std::string CGameSettings::m_UserVornPremierLeagueTourDataFileName = "User_VornPremierLeagueTourData";

// Adds the suffix without looking whether it is there already, so a name that passes through twice
// carries it twice.
std::string CGameSettings::AppendPlatform(std::string_view name) { return std::string(name) + AndroidAppend; }
// Undoes AppendPlatform, and more: it cuts out the suffix wherever it occurs, in the middle of a
// name as well as at the end. A name without it comes back unchanged.
std::string CGameSettings::RemovePlatform(std::string_view name) {
    std::string rest(name);
    // The suffix must not be empty. A search for empty text succeeds at once and erases nothing,
    // so the loop below would never end.
    const std::string_view suffix = AndroidAppend;
    // After an erase the rest of the text moves up to `at`, so the search goes on from that same
    // position. This way two suffixes in a row both go.
    for (size_t at = rest.find(suffix); at != std::string::npos; at = rest.find(suffix, at)) rest.erase(at, suffix.size());
    return rest;
}

// Ignores both arguments and measures the device's screen. For the ratio of another size, call
// AspectRatioOf.
std::string CGameSettings::GetAspectRatio(int, int) { return AspectRatioOf(Device::ScreenSize()); }
// Finds the smallest height for which the width, rounded to two decimals, is a whole number. 1920
// by 1080 gives 1.7778, and 9 is the first height that fits, so the result is "16:9". The match is
// strict: for 1366 by 768 a height of 9 gives 16.01, and the search runs on to "233:131". Code
// that compares the text with known ratios must expect such results.
std::string CGameSettings::AspectRatioOf(Vec2 size) {
    // Also keeps the division below from a height of zero. Callers receive "0:0" as ordinary text
    // and have to allow for it.
    if (size.x <= 0 || size.y <= 0) return "0:0"; // a window that is folded away
    const float ratio = size.x / size.y;
    // Counting up from 1 and stopping at the first fit gives the lowest terms, so 16:9 is found
    // before 32:18. The limit in the loop also ends it should float rounding spoil a fit.
    int height = 1; // every ratio comes within half a hundredth of a whole number before 200
    while (height < 200 && Round(ratio * height, 2) != Round(ratio * height)) ++height;
    // The product may be a hair below the whole number, such as 15.999999. Rounding gives 16,
    // where a plain cast would give 15.
    return std::to_string(std::lround(ratio * height)) + ":" + std::to_string(height);
}

// Moves a match of several days on to its next day. It changes the day and its ball count alone:
// IsDayStarted, IsDayEnded and the flags for the used parts of the day stay as they are, so the
// caller has to see to them.
void CGameSettings::TestDayIncrease() {
    ++testMatchDay;
    t_DayBallsPlayedCount_TestMatch = 0;
    // Comes after the increment, so the log shows the day that begins and not the one that ended.
    DebugUtils::Log("[Test Match] Day Changed  " + std::to_string(testMatchDay));
}

// Goes by the mode alone. isMultiplayerMatchWithBot and isUserPlayerOfMultiplayer have no say, so
// the answer holds as soon as the mode is set, before those flags are filled.
bool CGameSettings::IsMultiplayer() {
    return m_CurrentTeamIdMode == TeamIdMode::Multiplayer || m_CurrentTeamIdMode == TeamIdMode::VPLMultiplayer;
}
// An online match switches cut-scenes off whatever the setting says. The setting itself is not
// changed, so it counts again once the mode is another one.
bool CGameSettings::DisableCutscenes() { return IsMultiplayer() || m_DisableCutscenes; }
// Works out the answer from the mode and stores it on the way, so this is not a pure read. A value
// written to m_EnableGameAssist directly is overwritten by the next call. After a change from
// QuickMatch to TestMatch the variable stays true until somebody calls this.
bool CGameSettings::EnableGameAssist() { return m_EnableGameAssist = m_CurrentTeamIdMode == TeamIdMode::QuickMatch; }

// Clears what an online match leaves behind: sides, names, pictures, toss and match data. It
// doesn't change m_CurrentTeamIdMode, so IsMultiplayer() gives the same answer afterwards, and the
// caller has to choose the next mode.
void CGameSettings::ResetMultiplayerRelatedVariables() {
    m_ClientReachedToTossSceneForMultiplayer = false;
    m_PlayerTeamIDForMultiplayer = -1;
    isUserPlayerOfMultiplayer = isMultiplayerMatchWithBot = isResultDeclaredForceFully = false;
    // Zeroing this one would make it Won, so None is named.
    tossWonStatusOfMultiplayer = MultiplayerTossWonStatus::None;
    m_UserNameForMultiplayer.clear();
    m_OpponentNameForMultiplayer.clear();
    // Lets go of both pictures. Their memory is freed here unless somebody else still shares them.
    m_UserProfilePicTextureForMultiplayer = m_OpponentProfilePicTextureForMultiplayer = nullptr;
    // Not through the properties: the main menu calls this, and the player's choice for quick matches is to stay.
    m_UserTeamId = 40009;
    m_OpponentTeamId = 40010;
    // Writes the ids just assigned, so that the stored pair and the one in memory agree. These two
    // lines have to stay below the assignments.
    Preferences::Set("MultiplayerMatchUserTeamId", m_UserTeamId);
    Preferences::Set("MultiplayerMatchOpponentTeamId", m_OpponentTeamId);
    // There may be no match when this runs, for instance in the main menu, so the handler is
    // tested first.
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->m_matchdata = nullptr;
}

// Hands the number on as it is, with no check of its range, and it replaces whatever rate was set
// before.
void CGameSettings::LockTargetFPS(int targetFPS) {
    Application::FrameRate = targetFPS;
    DebugUtils::Warning("Locked target FPS " + std::to_string(targetFPS));
}

// Builds a text of `length` characters from capitals and digits. Nothing makes the results unique:
// a short length repeats soon, as one character has just 36 possible values.
std::string CGameSettings::RandomString(int length) {
    // Static, so the clock seeds it once, at the first call, and later calls carry on the same
    // sequence. Seeding at each call could give equal texts to two calls within one tick of the
    // clock.
    static Chance chance(static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count()));
    // 26 letters and 10 digits make 36 characters with indices 0 to 35. The loop passes 36 as the
    // upper bound and so relies on Between leaving that bound out.
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    // Stays empty for a length of 0 or less. The loop casts the size to int for this: compared as
    // unsigned, a length of -1 would become huge.
    std::string text;
    while (static_cast<int>(text.size()) < length) text += letters[chance.Between(0, static_cast<int>(letters.size()))];
    return text;
}

// False has three causes: no platform services, no title data service, or a service that says no.
// A caller can't tell them apart, so false early in the run need not be the final answer.
bool CGameSettings::UserProfileEnabled() {
    const auto services = PlatformServices::Instance();
    // Without services the pointer becomes null instead of being asked for through a null object,
    // and the `&&` below then stops before the call.
    const auto titleData = services ? services->GetService<Tavmo::Framework::PlatformServices::ITitleDataService>() : nullptr;
    return titleData && titleData->UserProfileEnabled();
}

// Drops the user's own field setting and lets a running match go back to its backup. Outside a
// match the two settings are still cleared.
void CGameSettings::ResetCustomFielding() {
    // Both settings are cleared before the match is told, so whatever runs inside
    // ResetFieldSetWithBackUp already finds no custom preset here.
    CustomFieldingPreset = nullptr;
    IsCustomPresetActive = false;
    const auto match = CGameModuleHandler::m_ModuleHandler;
    // Tested apart from the match, since a match handler can exist while it has no fielding
    // handler.
    if (match && match->FieldingModuleHandler()) match->FieldingModuleHandler()->ResetFieldSetWithBackUp();
}
