// The top-level state machine: which screen or match phase the game is in, from the first screen to a match and back. All code
// reaches it through `S_FSM`. Starting the program, signing in and loading data are in the derived class of flow/GameProgram.h,
// which few files need.
#pragma once
#include "foundation/CFSM.h"
#include "platform/core/Time.h"

namespace WorldCup {
class ScheduleData;
}
class Camera;
class CAssetDownloadManager;
class CBatsman;
class CFielder;
class CFTUEManager;
class CGameManager;
class CGameModuleHandler;
class CGameState;
class CHashId;
class CMasterTables;
class CMatchData;
class CMatchScoreManager;
class CQBModelPlayer;
class CQBPlayerManagement;
class CQBTeam;
class CQBTeamManagement;
class CUIPage;
class LeaderboardHandler;
class LiveOpsChallengeManager;
class SuperOverManager;
class UserProfileManager;
class VQ_UIPage;
enum class CAnimationEnums_FielderAnimation;
enum class CBallState_StateEvents;
enum class CBatsmanState_StateEvents;
enum class CFieldingState_StateEvents;
enum class CGameFSM_EGameMode;
enum class CGameSettings_EMatchInnings;
enum class CGameSettings_ETournamentMode;
enum class CGameState_StateEvents;
enum class CInGameState_StateEvents;
enum class CQBModelPlayer_EPlayerType;
enum class CSFX_Type;
struct CurrentGameStatus;
struct CBallPositionNTime;
struct CCameraBallHitData;
struct CCheckPointData;
struct CFixtures;
struct CMatchDataVO;
struct COvers;
struct CProjectileDataWithDirectionElevation;
struct CSeason;
struct CWorldTour;
struct CWorldTourTeam;
struct PlayerAttributeDifficultyConfig;
struct RemoteTimerValues;
struct SaveOnGoingMatchData;
struct Sprite;
struct teamstats;

class CGameFSM : public CFSM {
public:
    using EGameMode = CGameFSM_EGameMode;
    using StateEvents = CGameState_StateEvents;
    using Picture = std::shared_ptr<const Sprite>;
    using BallPathByZ = std::map<float, CBallPositionNTime>; // points of the ball's path, by their distance along the pitch
    using TeamStats = std::vector<std::shared_ptr<teamstats>>;

    static Ref<CGameFSM> S_FSM;
    static Ref<CGameFSM> Instance() { return S_FSM; }
    static std::map<StateEvents, Ref<CGameState>> m_DictGameStates;
    static std::vector<Ref<CGameState>> m_lstGameStates; // all states that exist, in the order of their creation
    static const std::map<StateEvents, Ref<CGameState>>& DictOfGameState() { return m_DictGameStates; }
    static const std::vector<Ref<CGameState>>& ListOfGameState() { return m_lstGameStates; }
    static Ref<CGameState> PreviousState;
    static Ref<CGameManager> GameManager();
    static Ref<CGameModuleHandler> ModuleHandler();

    // --- The program's current state
    Ref<CGameState> CurrentState;
    EGameMode CurrentGameMode{}, PreviousGameMode{}; // `CurrentGameMode` decides on rules, teams and save files
    bool ResumeMatch = false, PauseGame = false, SkipButtonPress = false;
    double m_gameDuration = 0; // seconds played in the current match
    bool m_startGameDuration = false;
    DateTime matchTotalTime; // despite its name, the time at which the first over began

    // `m_TodayDate` is the server's time when the date was last fetched, not a running clock.
    DateTime m_TodayDate = DateTime::Local(), startDtTime;
    bool m_IsTodayDateIntialized = false;
    Listeners<DateTime> m_OnFetchDateInit;

    // --- The user's account and teams
    bool m_IsLoginCompleted = false;
    Listeners<> m_OnUserProfileInit;
    std::shared_ptr<CQBTeamManagement> m_TeamData;
    std::shared_ptr<CQBPlayerManagement> PlayerData;
    std::shared_ptr<CQBTeam> m_UserCQBTeam;
    std::vector<int> PlayerIds; // ids of the players in the user's team
    Ref<CMatchScoreManager> MatchScoreManager;
    int m_QMDefaultOpponentTeamId = 40011, m_TMDefaultOpponentTeamId = 40089;
    bool resetTournament = false; // if true, a tournament's saved progress is discarded when the tournament is loaded
    int m_UserHomeFavTeamsId = 0, m_UserOnlyBatsFavTeamsId = 0;
    int m_TouchTutorialPopupDisplayCount = 0, m_CommentaryPopupDisplayCount = 0;
    int m_OnlyBattingLevel = 0;
    std::shared_ptr<PlayerAttributeDifficultyConfig> m_DifficultyConfig;
    Ref<UserProfileManager> m_UserProfileManager; // the user's statistics over all matches
    int Fatigue_PlayerID = 0;                     // the tired player whom the fatigue popup shows
    std::shared_ptr<CQBTeam> UserCQBTeam() const { return m_UserCQBTeam; }

    // --- The match
    Ref<LiveOpsChallengeManager> m_CurrentLiveOpsChallengeManager; // the series that contains the current scripted match
    Ref<SuperOverManager> m_FlashbackSuperOverManager, m_CustomSuperOverManager;
    int OnlyBattingTargetScore = 0, OnlyBattingOpponentTeamLevel = 0;
    double M_MultiplayerTargetScore = 0;
    bool m_onlybattingmatchwin = false, m_IsDynamicFieldingEnable = false;
    bool isTrajectorySetForMultiplayer = false;
    Vec3 BowlerLastPosition{0};  // the position to which the bowler returns after making way for the umpire
    static CSFX_Type lastplayed; // the button or event sound played last; the next different sound stops it

    // --- Members that get their values from the scene
    Ref<Camera> m_mainCamera;
    Ref<Camera> MainCamera() const { return m_mainCamera; }
    bool m_UseButtonClickSFX = true;
    std::vector<Picture> playerImagesType;            // icons for all-rounder, batsman, bowler and other players, in this order
    std::vector<Picture> playerRarityImages;          // the first image is for rank 1
    std::vector<Picture> alternatingButtonBackground; // backgrounds that list rows use in turn
    Ref<SceneObject> m_CommingSoonPop, m_CommentaryNoAdsPopup, m_CommentaryRentOncePopup;
    Ref<class Label> m_CommingSoonHeaderText;

    // --- Tournaments
    int m_CurrentQPLTourID = 2, m_CurrentGroupTourID = 3, m_CurrentChampionsTrophy2013TourID = 4;
    int m_CurrentChampionsTrophy2022TourID = 5, m_CurrentVadudoDovRRTourID = 6, m_CurrentVornPremierLeagueTourID = 7;
    bool m_isLiveopsRetry = false, m_isTournamentRetry = false, m_isSuperOverRetry = false;
    bool m_showTournamentSelectionUIAfterCompletion = false;
    int m_CurrentFixtureTourID = 0, m_UserNoOfMatchecsPlayed = 0;
    std::string m_RoundRobinTournamentStage, m_GroupTournamentStage;
    std::vector<std::shared_ptr<CFixtures>> m_lstOfFixtures; // the fixtures of the season that was loaded last
    // `m_CurrentQPLTour` is a round-robin tournament, `m_CurrentGroupFixtureTour` has two groups.
    std::shared_ptr<CWorldTour> m_CurrentQPLTour, m_CurrentGroupFixtureTour;
    std::shared_ptr<CSeason> m_OnGoingQPLSeason, m_CurrentOnGoingGroupFixtureSeason;
    std::shared_ptr<CWorldTourTeam> m_OnGoingQPLMatch, m_CurrentOnGoingGroupFixtureGame;
    std::vector<std::shared_ptr<CWorldTourTeam>> m_lstOfQPLTeamFixture, m_lstOfCurrentGroupFixtureTeam;
    TeamStats m_lstOfTeamStats, m_lstOfCurrentGroupATeamStats, m_lstOfCurrentGroupBTeamStats;
    std::shared_ptr<WorldCup::ScheduleData> currentMatchData;
    Ref<LeaderboardHandler> leaderboardHandler;
    Ref<LeaderboardHandler> GetLeaderboardHandler() const { return leaderboardHandler; }

    // --- Net practice
    int m_NetsTeamID = 40009;
    int m_NetsBatsmanHanded = 0, m_NetsBatsmanTier = 0, m_NetsBowlerHanded = 0, m_NetsBowlerTier = 0, m_NetsBowlerType = 0;

    // CGameFSM.cpp: states and the transitions between them
    virtual void TransitionTo(StateEvents a_event, bool a_useLoading = false);
    void TransitionTo(Ref<CGameState> a_state);
    static void AddState(Ref<CGameState> a_state);
    void InitialiseState(Ref<CGameState> a_state, StateEvents a_event);
    void AddTransition(Ref<CGameState> a_state, StateEvents a_event);
    template <class T = CGameState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const { // empty if no state has this id
        const auto found = m_DictGameStates.find(a_event);
        return found == m_DictGameStates.end() ? Ref<T>() : found->second.template As<T>();
    }
    template <class T = CGameState> Ref<T> GetCurrentState() const { return CurrentState.template As<T>(); }
    bool IsCurrentState(StateEvents a_event) const;
    void ResetQMDuration();
    static void AssignPreviousGameDuration();
    std::string GetGameModePlayDuration() const; // formatted as "01:02:03"
    void PlayScreenTransitionSound() {}
    void OnUIPageLoaded(CUIPage&) {}
    void OnUIPageLoaded(VQ_UIPage&) {}
    void SetScreenDimmerOFF(bool a_override);

    // CGameFSM_Dates.cpp: the date and time of the server
    void FetchTodayDate(std::function<void()> onSuccess, std::function<void()> onFailure = {});
    void RefreshTodayDate(std::function<void()> onSuccess, std::function<void()> onFailure = {});
    DateTime GetTodayDateInIST() const; // India's time when the date was last fetched
    bool CheckIsUpcoming(DateTime date) const { return date > GetTodayDateInIST(); }
    CurrentGameStatus SummarizeGameState() const; // in CGameFSM.cpp: mode and state, for code that must not depend on this class
    DateTime GetCurrentServerTime() const;
    DateTime GetCurrentDate() const; // `m_TodayDate` as a running clock

    // CGameFSM_SignIn.cpp: which screen comes first after signing in
    void OnLoginComplete();
    void DisplayUserGameNamePage();
    void ChangeStateToMainMenu();
    void ChangeStateToTutorial();
    bool ShowTouchTutorialPopup() const;
    void UpdateTutorialPopupDisplayConditions();
    void CheckForTouchTutorialPopUp();
    void CheckForCommentaryPopup(); // chooses the first screen for a user who has finished the tutorial
    bool ShowCommentaryPopup() const;
    void UpdateCommentaryPopupDisplayConditions();

    // CGameFSM_Navigation.cpp: switching between screens
    void ChangeToStore();
    void ChangeToMenuSettingsPage();
    void ChangeToCommentatorSelectionPage();
    void ChangeToStadiumSelectionState();
    void ChangeToNewsFeedPage();
    void ChangeToTeamManagement();
    void ChangeToTeamUpgradeState();
    void ChangeToPlayerSelection();
    void ChangeToPlayerUpgradeState(std::optional<int> playerId = {});
    void ChangeToSwapPlayerState(std::optional<int> playerId = {});
    void ChangeToScorecard();
    void ChangeStateToMyTeam();
    void ChangeStateToUserProfile();
    void ChangeStateToTournamentSelection();
    void ChangeStateToTournamentLeagueSelection();
    void ChangeStateToTeamSelection();
    void ChangeStateToWorldCup2023();
    void ChangeStateToCareerMode();
    void ChangeStateToSuperOverScoreCard();
    void ChangeStateToCustomSuperOverScoreCard();
    void ChangeStateToFlashbackTeamSelection();
    void ChangeStateToAcademySeasonSelection();
    void ChangeStateToZRTAcademySelection();
    void ChangeStateToZRTVaultSeasonSelection();
    void ChangeStateToMatchResume(); // the page that asks whether to go on with an unfinished match
    void ChangeStateToZRTVaultChallengeSelection();
    void ChangeStateToMultiplayerModeSelection();
    void ShowMultiplayerMatchStartPage();
    void GoBackFrom(StateEvents screen); // returns to the screen from which `screen` was opened
    void onMenuSettingsBackClick();
    void OnStoreBackClick();
    void onPlayerUpgradeBackClick();
    void OnMyTeamBackClick();
    void OnTeamManagementBackClick();
    void OnSwapBackClick();
    void OnTeamUpgradeBackClick();
    void OnScorecardBackClick();
    void OnStadiumSelectionBackClick();
    void onNewsFeedBackClick();
    void OnUpgradeBeoreMatchBackClick();
    void onQuickMatchBackClick() { ChangeStateToMainMenu(); }
    void onTestMatchBackClick() { ChangeStateToMainMenu(); }
    void OnCommentatorSelectionBackClick() { ChangeStateToMainMenu(); }
    void DisplayTeamSelectionPage();
    void ShowCommingSoonPopup(std::string_view title);
    void ShowCommentaryNoAdsPopup();
    void DisplayWelcomePopUp(); // opens the popup in which the commentator welcomes a new user
    void OnSimulateButtonClicked() { PlayClickAndOpenScreen(); }
    void OnLeaderBoardReportTeamNameClicked(int teamId, const std::string& teamName, const std::string& reason);

    // CGameFSM_Queries.cpp: facts about the mode, the teams and the players
    bool IsMultiplayerGame() const;        // true in the online modes, even if an AI replaces the opponent
    bool IsOfflineGame() const;            // the opposite of `IsMultiplayerGame`
    bool IsMultiplayerOnlineGame() const;  // true in an online match against another user
    bool IsMultiplayerOfflineGame() const; // true in an online mode if an AI replaces the opponent
    bool IsMultiplayerMasterGame() const;
    bool IsMultiplayerPeerGame() const;
    bool HasAuthority() const; // whether this device decides the outcome of each ball
    bool IsMasterClientOfMultiplayer() const;
    bool IsLiveOpsModeMatchSetupBasedOnDisplayOrder() const;
    Ref<SuperOverManager> GetCurrentSuperOverManager() const; // null outside the two super-over modes
    Ref<CFTUEManager> FTUEManager() const;
    int UserTeamID() const;
    void SetUserTeamID(int id);
    int OppositionTeamID() const;
    void SetOppositionTeamID(int id);
    int UserHomeFavTeamsId();
    int UserOnlyBatsFavTeamsId() const; // -1 if the user has not chosen a team
    CHashId& AnimationHashIDs() const;
    const std::vector<RemoteTimerValues>& RemoteTimerValuesList();
    int m_MaxAcceptablePingRate() const;
    void SetDifficultySettingConfig(int level);
    Picture GetAlternatingButtonBackground(int index) const;
    Picture GetPlayerType(int playerId) const;
    Picture GetPlayerTypeIcon(CQBModelPlayer_EPlayerType type) const;
    int GetPlayerCostById(int playerId) const;
    bool IsPlayerOverSeas(int playerId) const;
    Picture GetPlayerImageById(int playerId) const;
    std::string getPlayerBio(int playerId) const;
    void SetNetsData(int batsmanHand, int batsmanTier, int bowlerHand, int bowlerTier, int bowlerType);
    std::shared_ptr<CQBModelPlayer> GetBowlerModelForNets() const;
    std::shared_ptr<CQBModelPlayer> GetFielderModelForNets(int playerId) const;
    static int DecodeCombinedInt(int combined, bool wantsMatchCount) {
        return wantsMatchCount ? combined / 100000 : combined % 100000;
    }

    // CGameFSM_Launchers.cpp: the menu's buttons for game modes
    void QuickMatchODIButonPressed();
    void ShowTeamSelectionPage();
    void TestMatchButonPressed();
    void ShowTestMatchTeamSelectionPage();
    void MatchoftheDayBtnClicked();
    void ShowMatchofthedayTeamSelectionPage();
    void SuperOverBtnClicked();
    void OnAcademyButtonClicked();
    void QuickMatchNetsButtonClicked();
    void ShowReplenishPopup(int playerId);

    // CGameFSM_Modes.cpp, CGameFSM_SuperOvers.cpp and CGameFSM_Tournaments.cpp: the buttons for super overs, tournaments and
    // scripted matches
    void FlashBackSuperOverButtonClicked();
    void ChangeStateToFlashBackSuperOver();
    void CustomSuperOverButtonClicked();
    void SetCustomSuperOverState();
    void ChangeStateToCustomSuperOver();
    void OnAcademySeasonButtonClicked();
    void LaunchLiveChallenge();
    void SetReviewsOfCup(CGameSettings_ETournamentMode tournament); // for cups with more than one review a side
    void ShowLiveChallenge();                                       // the page on which the user starts it, above the main menu
    void OnTournamentPlayButtonClick(int userTeam, int opponentTeam, CGameSettings_ETournamentMode mode, int entryFee, int overs,
                                     int powerPlayOvers);
    void DisplayTournamentNextPage();
    void StartWorldCup2023Match(int team1, int team2, EGameMode mode, int overs, int powerPlayOvers);
    void StartPreparedMatch(); // starts a match that an obsolete page has already set up
    void QuickMatchMainMenuPageBowlOutButtonPressed() { StartPreparedMatch(); }
    void QuickMatchSuperOverButtonPressed() { StartPreparedMatch(); }
    void QuickMatchQuickPlayButtonClicked() { StartPreparedMatch(); }
    void TeamManagementPlayButtonClicked() { StartPreparedMatch(); }
    void TournamentFixtureOnClickPlayCallback() { StartPreparedMatch(); }
    void OnlyBattingButonPressed();
    void OnlyBatsTeamSelected(int teamId);
    void OnlyBattingPlayClicked(int opponentLevel, int targetScore, int userTeam, int opponentTeam, int overs);

    // CGameFSM_SetUp.cpp: from the toss to the first ball, and the choice of each new batsman and bowler
    void TossPlayerSelectedBattingCallback();
    void TossPlayerSelectedBowlingCallback();
    void TossClickCallback() {}
    void BattingSelectionNextButtonClicked(int first, int second);
    void ProcessAfterBattingSelection(int first, int second);
    void OnBattingSelectionNext();
    void OnBowlerSelectionByUser(int bowlerId);
    void ProcessBowlerSelectionByUser(int bowlerId);
    void ProcessOnBowlerSelectionByUser(int bowlerId);
    void OnBowlingSelectionNext();
    void SortBattingAndBowlingOrders(); // sorts the players of both teams; called before each innings
    void ChangeToUpgradeBeforeMatch();
    Task<int> GetFatiugePlayerIDFromPlayingEleven();
    void SetOpponentPlayerPicForMultiplayer(Picture picture);                                          // in CGameFSM_Pictures.cpp
    void RPC_SetOpponentPlayerPicForMultiplayer(const std::string& bytes, int width, int height, int); // in CGameFSM_Pictures.cpp
    void RPC_BattingSelectionNextButtonClicked(int first, int second);
    void RPC_OnBowlerSelectionByUser(int bowlerId);

    // CGameFSM_MatchExit.cpp: what follows an innings or a match
    void ScoreClickSkipCallback();
    void AfterMatchOver();
    void FielderCupCeremonyCompleted();
    void ShowCelebrationCutscene();
    void SetupMatchExit();
    void QuitToGame();
    void QuitMatchFromPause();
    void OnScoreBackClick();
    void ResultClickSkipCallback();
    void StadiumViewClickSkipCallback();
    void OnQuitToMenuButtonClicked();
    void DestroyGameRelatedAssets();
    void DestroyMultiplayerRoom();
    Routine EndMultiplayerSession(std::string title, std::string explanation);
    void StopRunningCommentry();
    void ResetIsUserInGameBool();
    void SetObjectiveAfterMatch();
    void UpdateWorldCupDailyLeaderboard(float runRate, std::function<void()> done); // in CGameFSM_WorldCup.cpp

    // CGameFSM_Resume.cpp: resuming interrupted matches and set-ups
    void OnResumeMatchClick();                                // goes on with the unfinished match of the current mode
    void ResumeSavedMatch(std::shared_ptr<CMatchData> saved); // needs the teams of the match, which must be loaded already
    void ResumeMatch_QuickMatchODIButonPressed() { OnResumeMatchClick(); }
    void ResumeMatch_TestMatchButonPressed() { OnResumeMatchClick(); }
    void ResumeMatch_QPLTournament();
    void ResumeCheckPoint(const CCheckPointData& checkPoint);

    // CGameFSM_Tournaments.cpp: the progress and points tables of tournaments
    Task<> LoadTournamentData(std::string key);
    Task<> LoadCurrentGroupFixtureTeamData(std::string key);
    void ReSetTeamStats();
    void ResetGroupTourTeamStats();
    // These three functions return null for a team that is not in the table.
    std::shared_ptr<teamstats> GetTeamStatsByID(int teamId) const;
    std::shared_ptr<teamstats> GetGroupATeamStatsByID(int teamId) const;
    std::shared_ptr<teamstats> GetGroupBTeamStatsByID(int teamId) const;
    bool IsGroupATeam(int teamId) const;
    bool IsGroupBTeam(int teamId) const;
    int GetRoundRobinMatchesPlayed() const;
    int GetGroupTournamentMatchesPlayed() const;

    // CGameFSM_InMatch.cpp: skipping scenes, event sounds, completed runs and other actions during a match
    void AddSkipPage();
    void RemoveSkipPage();
    void OnSkipButtonClick();
    void ContinueAfterBatsmanExit();
    void OnHawkeyeSkipButtonClick();
    void OnWicketKeeperMissTheBall();
    void OnWicketKeeperCollectMissedBallState();
    void LoadRunningControlPage();
    void UnLoadRunningControlPage();
    void ProcessSetTrajectory(std::shared_ptr<BallPathByZ> path);
    void SetBowlingTrajectoryPositions(std::shared_ptr<BallPathByZ> path) { ProcessSetTrajectory(path); }
    void CalculateWicketkeeperAIValues();
    void SetBallSpeedDisplay();
    bool IsUserTeam(const std::shared_ptr<CMatchDataVO>& record) const;
    bool ShouldPlayBowlingStartCrowdCheer() const;
    bool IsLowRunsOnPreviousBalls() const;
    bool IsWicketOnLastBall() const;
    void PlayIngameEventSounds(CSFX_Type sound, float volume = 1, float pitch = 1, bool shouldMuteOnReplay = true);
    void PlayIngameEventSounds(CSFX_Type sound, float x, float y, float z, bool shouldMuteOnReplay = true);
    void KeepBowlerAwayFromUmpire();
    void ResetBowlerToBowlingPosition();
    void KeepBatsmanAwayFromUmpire();
    void HandleOtherMiscCalculations();
    Routine DisableStrikerColliders(float seconds);
    int GetUpdatedBatsmanHitFrameNumber() const;
    void ShowPauseButton();
    bool CheckNoBallOrFreeBall() const;
    void SetIsInGameCameraSwitched();
    CBallState_StateEvents GetBallFSMCurrentState() const;
    void CalculateRunScored();            // adds the run that the batsmen have just completed
    bool ShouldCountCompletedRun() const; // whether a run that is completed now adds to the score

    // Obsolete: only kept for compatibility, and defined in src/older. The game calls `CGameModuleHandler` directly.
    void InGameChangeStateTo(CInGameState_StateEvents a_event);
    void StrikerChangeStateTo(CBatsmanState_StateEvents a_event);
    void NonStrikerChangeStateTo(CBatsmanState_StateEvents a_event);
    void FieldingChangeStateTo(CFieldingState_StateEvents a_event);
    Ref<CBatsman> GetStriker() const;
    Ref<CBatsman> GetNonStriker() const;
    CBatsmanState_StateEvents GetStrikerFSMCurrentState() const;
    CBatsmanState_StateEvents GetNonStrikerFSMCurrentState() const;
    float GetStrikerStrength() const;
    float GetStrikerElevationAngle() const;
    void OnStrikerNoneStateInitialization();
    void OnNonStrikerNoneStateInitialization();
    void OnNonStrikerIdleStateInitialization();
    void OnNonStrikerRunAlertStateInitialization();
    void OnNonStrikerRunReadyToRunStateInitialization();
    void OnNonStrikerRunReturnToCreaseStateInitialization();
    void OnNonStrikerEntry();
    void OnBatsmanEntry();
    void OnBatsmanExit();
    void OnBatsmanGameEntry();
    void OnBatsmanReadyEvent();
    void GamePlayStartHandler();
    void LoadBattingAttributesIfTweaked();
    void ChangeBatsmanAttributesOnShotType();
    void SetGroundShot(bool grounded);
    void SetBallTargetPosition();
    void InitiateBattingAIShots();
    void OnShotTappedForBatting(Vec3 ballPosition, Vec3 swipe, bool updateBallPositionInBattingGrid);
    void CameraBallBatHit(std::optional<CCameraBallHitData> hit);
    void SetBallBatHitData(const CProjectileDataWithDirectionElevation& shot);
    CProjectileDataWithDirectionElevation GetBallBatHitData() const;
    void GetBallValuesInSimulationForFieldingAI(const CProjectileDataWithDirectionElevation& shot);
    void GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall();
    void ChangeFieldingPositions();
    void setThrowPosition(Ref<CFielder> fielder);
    Ref<SceneObject> getThrowTargetTransform() const;
    void PlayFielderAnimation(CAnimationEnums_FielderAnimation animation, const std::vector<int>& fielders);
    void PlayFielderAnimationWithSpeed(CAnimationEnums_FielderAnimation animation, const std::vector<int>& fielders, float speed);
    void PlayFielderAnimationInAnimator(int hash, const std::vector<int>& fielders);
    Vec3 GetBallPositionAsPerBatingGrid(float z) const;

    // CGameFSM_Teams.cpp: from choosing the teams to the toss
    void SetAllPlayerAndTeamData(); // fills `m_TeamData` and `PlayerData` from the lists that `DataManager` has loaded
    void ClearAllPlayerAndTeamData();
    void Replenish(int playerId);
    void SetUserTeamPlayerData();
    void SetTeamPlayerDataForMultiplayer(int teamId); // makes this team the user's; despite its name, also used offline
    Task<> SetInitialPlaying11(int teamId);
    void TeamSelectionNextButtonClicked(int userTeam, int opponentTeam, int stadium, std::shared_ptr<COvers> overs);

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    void ChangeToQuickMatchState();
    void ChangeToTestMatchState();
    void ChangeStateToSuperOver();
    void ChangeStateToMultiplayerTeamSelectionState();
    void MultiplayerOpponentSelectPlay();
    void OnMatchOfTheDayTeamSelectionBackClick();
    void ShowRentOncePopup();
    CMasterTables& MasterTables() const;
    Ref<CAssetDownloadManager> AssetDownloadManager() const;
    Picture GetPlayerRaritySprite(int rank) const;
    static Picture GetTeamTypeSprite(bool isBatting, int teamId);
    static Picture GetPlayerTypeSprite(CQBModelPlayer_EPlayerType type, int teamId);
    Task<std::shared_ptr<CQBModelPlayer>> GetWicketKeeperForNets() const;
    void SetOnGoingMatchGameData(const SaveOnGoingMatchData& match);
    void SetSuperOverBattingAndBowlingList();
    void ChangeStateToQPLTournament();
    void ChangeStateToGroupTournament();
    void ChangeStateToChampionsTrophy2013Tournament();
    void ChangeStateToChampionsTrophy2022Tournament();
    void ChangeStateToVornPremierLeagueTournament();
    void QuickMatchDailyObjectiveKeyPressed();
    void OnBattingSelectionBack();
    void ReStartMatch(int stage, int matchId);
    void OnReplayButtonClicked();
    void OnQuitToGameButtonClicked();
    void SetRegionAndGridInfo(const std::string& region, const std::string& grid);
    Routine downloadStadium();
    void ChangeStateToReplay();
    Vec3 GetVelocityAfterBounce(Vec3 start, Vec3 end, Vec3 velocity, float friction) const;
    void FetchOwnedPlayers(); // clears the fatigue of players who have rested long enough

protected:
    void Awake() override;

protected:
    void PushScreen(StateEvents screen); // opens a screen whose back button returns to the current one
    // Plays the button's sound, then opens the screen. Without a screen, only the sound is played.
    void PlayClickAndOpenScreen(std::optional<StateEvents> screen = {});

private:
    void BeginMatch(bool isUserBatting);
    void BeginInnings(CGameSettings_EMatchInnings innings, bool changesSides, StateEvents entry);
    bool IsPopupDue(const char* count, const char* mode, const char* delay, const char* defaultCount, int shown,
                    const std::string& last) const;
    std::shared_ptr<std::vector<RemoteTimerValues>> TimersFromRemoteConfig;
};
