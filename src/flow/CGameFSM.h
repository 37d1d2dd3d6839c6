// The top-level state machine: what the game is doing, from its start to a match and back. Everybody reaches it through S_FSM.
#pragma once
#include "foundation/CFSM.h"
#include "foundation/GameEventArguments.h"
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
class CRewardValues;
class CUIPage;
class DefaultAbusiveData;
class DefaultConfigData;
class DefaultEconomyValues;
class DefaultEventBase;
class DefaultPromotionData;
class DefaultShowAdsData;
class DefaultStoreTabData;
class DefaultSuperStarOfTheDayValue;
class DefaultVersionData;
class DefaultWorldTourMatchInfoData;
class JSON;
class LeaderboardHandler;
class LiveOpsChallengeManager;
class PlayerDefaultData;
class SuperOverManager;
class UserProfileManager;
class VQ_UIPage;
enum class CAnimationEnums_FielderAnimation;
enum class CBallState_StateEvents;
enum class CBatsmanState_StateEvents;
enum class CFTUEManager_eFTUEStatus;
enum class CFieldingState_StateEvents;
enum class CGameFSM_EGameMode;
enum class CGameSettings_EMatchInnings;
enum class CGameSettings_ETournamentMode;
enum class CGameSettings_eBuildType;
enum class CGameState_StateEvents;
enum class CInGameState_StateEvents;
enum class CQBModelPlayer_EPlayerType;
enum class CSFX_Type;
enum class MasterBase_EMasterType;
struct AppConfigData;
struct CBallPositionNTime;
struct CCameraBallHitData;
struct CCheckPointData;
struct CFixtures;
struct CMatchDataVO;
struct COvers;
struct CPromotionalPopupValues;
struct CProjectileDataWithDirectionElevation;
struct CSeason;
struct CStoreUIValues;
struct CWorldTour;
struct CWorldTourTeam;
struct PlayerAttributeDifficultyConfig;
struct PromoCampaign;
struct RelayValue;
struct RemoteTimerValues;
struct SaveOnGoingMatchData;
struct Sprite;
struct teamstats;

class CGameFSM : public CFSM {
public:
    using EGameMode = CGameFSM_EGameMode;
    using StateEvents = CGameState_StateEvents;
    using Picture = std::shared_ptr<const Sprite>;
    using Message = std::vector<RelayValue>;              // from the other device
    using BallPath = std::map<float, CBallPositionNTime>; // by the distance down the pitch
    using TeamStats = std::vector<std::shared_ptr<teamstats>>;

    static Ref<CGameFSM> S_FSM;
    static Ref<CGameFSM> Instance() { return S_FSM; }
    static std::map<StateEvents, Ref<CGameState>> m_DictGameStates;
    static std::vector<Ref<CGameState>> m_lstGameStates; // as they woke
    static const std::map<StateEvents, Ref<CGameState>>& DictOfGameState() { return m_DictGameStates; }
    static const std::vector<Ref<CGameState>>& ListOfGameState() { return m_lstGameStates; }
    static Ref<CGameState> PreviousState; // left by the last switch
    static Ref<CGameManager> GameManager();
    static Ref<CGameModuleHandler> ModuleHandler();
    static bool ignorecalls;         // the first part of the first run is still to come
    static bool skipStadiumdownload; // stadiums come with the game
    static int wdsTotalPoints;

    // What the game is doing
    Ref<CGameState> CurrentState;
    EGameMode CurrentGameMode{}, PreviousGameMode{}; // selects rules and data everywhere
    bool ResumeMatch = false, PauseGame = false, SkipButtonPress = false;
    StateEvents m_stateEventCardDeckManagement; // the store
    double m_gameDuration = 0; // seconds of play
    bool m_startGameDuration = false;
    DateTime matchTotalTime; // when the first over began

    // Start-up
    bool m_CheckInternetConnection = false;
    CGameSettings_eBuildType m_BuildType{};
    bool m_IsGameInitialized = false, m_IsLoginCompleted = false, m_StartedAfterServicesInit = false, m_CheckFtueOnce = false;
    int m_ServicesInitialized = 0;
    DateTime m_TodayDate = DateTime::Local(), startDtTime; // the server's time as it was fetched
    bool m_IsTodayDateIntialized = false;
    Listeners<DateTime> m_OnFetchDateInit;
    Listeners<> m_OnUserProfileInit;
    std::string LastLoggedInUser;
    Ref<DefaultVersionData> m_DefaultVersionData;
    Ref<DefaultWorldTourMatchInfoData> m_DefaultWorldTourMatchInfoData;
    Ref<DefaultAbusiveData> m_DefaultAbusiveData;
    Ref<DefaultPromotionData> m_DefaultPromotionData;
    Ref<DefaultStoreTabData> m_DefaultStoreTabData;
    Ref<DefaultEconomyValues> m_DefaultEconomyValues;
    Ref<DefaultEventBase> m_DefaultEventBase;
    Ref<DefaultConfigData> m_DefaultConfigData;
    Ref<DefaultSuperStarOfTheDayValue> m_DefaultSuperStarOfTheDayValue;
    Ref<DefaultShowAdsData> m_DefaultShowAdsData;
    Ref<PlayerDefaultData> m_PlayerDefaultData;
    std::shared_ptr<CStoreUIValues> m_StoreUIValue;
    std::shared_ptr<CRewardValues> m_RewardValues;
    std::shared_ptr<CPromotionalPopupValues> m_promotionalValues;
    std::shared_ptr<PromoCampaign> m_PromoValue; // the campaign that runs, until endTime
    DateTime endTime;
    std::shared_ptr<JSON> savedJsonResponseFromLoad, savedJsonResponseFromProfile;
    DateTime m_WCCurrentDate, m_WCEndDate, endsystemTime; // the world-cup event
    int64_t timeRemaining = 0;
    bool WC2023TournamentIsOver = false;

    // The player and his sides
    std::shared_ptr<CQBTeamManagement> m_TeamData;
    std::shared_ptr<CQBPlayerManagement> PlayerData;
    std::shared_ptr<CQBTeam> m_UserCQBTeam;
    std::vector<int> PlayerIds; // of the user's side
    Ref<CMatchScoreManager> MatchScoreManager;
    int m_QMDefaultOpponentTeamId = 40011, m_TMDefaultOpponentTeamId = 40089;
    bool resetTournament = false; // the tournament starts anew
    int m_UserHomeFavTeamsId = 0, m_UserOnlyBatsFavTeamsId = 0;
    int m_TouchTutorialPopupDisplayCount = 0, m_CommentaryPopupDisplayCount = 0;
    bool isComingFromLogin = false, IsComingFromLoginForWorldCup = false, IsGuest = false;
    int m_ErrorCodeLogin = 0, m_RegisterUserErrorCode = 0;
    std::string m_PlayerCountryLevel = "0,0,0,0,0,0,0,0,0,0,0,0,0,0,";
    int m_OnlyBattingLevel = 0, m_IsOnlyBattingPurchased = 0, m_IsRemoveAdPurchased = 0;
    int m_QuickMatch_Over_2 = 0, m_QuickMatch_Over_5 = 0, m_QuickMatch_Over_20 = 0;
    std::shared_ptr<PlayerAttributeDifficultyConfig> m_DifficultyConfig;
    Ref<UserProfileManager> m_UserProfileManager; // his figures of all matches
    int Fatigue_PlayerID = 0;                     // whom the popup about tired players shows
    std::shared_ptr<CQBTeam> UserCQBTeam() const { return m_UserCQBTeam; }

    // The match
    Ref<LiveOpsChallengeManager> m_CurrentLiveOpsChallengeManager; // of a scripted match
    Ref<SuperOverManager> m_FlashbackSuperOverManager, m_CustomSuperOverManager;
    int OnlyBattingTargetScore = 0, OnlyBattingOpponentTeamLevel = 0;
    double M_MultiplayerTargetScore = 0;
    bool m_onlybattingmatchwin = false, m_IsDynamicFieldingEnable = false;
    bool isTrajectorySetForMultiplayer = false; // the other device has sent the ball's path
    Vec3 BowlerLastPosition{0};                 // before he made way for the umpire
    static CSFX_Type lastplayed;                // one sound of the menus and events at a time

    // Set in the scene
    Ref<Camera> m_mainCamera;
    Ref<Camera> MainCamera() const { return m_mainCamera; }
    bool m_UseButtonClickSFX = true, m_FetchUpdatedDailyObjectives = false;
    std::vector<Picture> playerImagesType;            // all-rounder, batsman, bowler, any other
    std::vector<Picture> playerRarityImages;          // from rank 1
    std::vector<Picture> alternatingButtonBackground; // of list rows
    Ref<SceneObject> m_CommingSoonPop, m_CommentaryNoAdsPopup, m_CommentaryRentOncePopup;
    Ref<class Label> m_CommingSoonHeaderText;

    // Tournaments
    int m_CurrentQPLTourID = 2, m_CurrentGroupTourID = 3, m_CurrentChampionsTrophy2013TourID = 4;
    int m_CurrentChampionsTrophy2022TourID = 5, m_CurrentVadudoDovRRTourID = 6, m_CurrentVornPremierLeagueTourID = 7;
    bool m_isLiveopsRetry = false, m_isTournamentRetry = false, m_isSuperOverRetry = false;
    bool m_showTournamentSelectionUIAfterCompletion = false;
    int m_CurrentFixtureTourID = 0, m_UserNoOfMatchecsPlayed = 0;
    std::string m_RoundRobinTournamentStage, m_GroupTournamentStage;
    std::vector<std::shared_ptr<CFixtures>> m_lstOfFixtures;                 // of the season that was loaded last
    std::shared_ptr<CWorldTour> m_CurrentQPLTour, m_CurrentGroupFixtureTour; // everybody against everybody; groups
    std::shared_ptr<CSeason> m_OnGoingQPLSeason, m_CurrentOnGoingGroupFixtureSeason;
    std::shared_ptr<CWorldTourTeam> m_OnGoingQPLMatch, m_CurrentOnGoingGroupFixtureGame;
    std::vector<std::shared_ptr<CWorldTourTeam>> m_lstOfQPLTeamFixture, m_lstOfCurrentGroupFixtureTeam;
    TeamStats m_lstOfTeamStats, m_lstOfCurrentGroupATeamStats, m_lstOfCurrentGroupBTeamStats;
    std::shared_ptr<WorldCup::ScheduleData> currentMatchData;
    Ref<LeaderboardHandler> leaderboardHandler;
    Ref<LeaderboardHandler> GetLeaderboardHandler() const { return leaderboardHandler; }

    // Net practice
    int m_NetsTeamID = 40009;
    int m_NetsBatsmanHanded = 0, m_NetsBatsmanTier = 0, m_NetsBowlerHanded = 0, m_NetsBowlerTier = 0, m_NetsBowlerType = 0;

    // CGameFSM.cpp: states
    CGameFSM();
    void Init() override;
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    virtual void TransitionTo(StateEvents a_event, bool a_useLoading = false);
    void TransitionTo(Ref<CGameState> a_state);
    static void AddState(Ref<CGameState> a_state);
    void setupStates();
    void InitialiseState(Ref<CGameState> a_state, StateEvents a_event);
    void AddTransition(Ref<CGameState> a_state, StateEvents a_event);
    template <class T = CGameState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const { // empty when none is bound
        const auto found = m_DictGameStates.find(a_event);
        return found == m_DictGameStates.end() ? Ref<T>() : found->second.template As<T>();
    }
    template <class T = CGameState> Ref<T> GetCurrentState() const { return CurrentState.template As<T>(); }
    bool IsCurrentState(StateEvents a_event) const;

    // CGameFSM_Frame.cpp: the start-up pass, the frame, and what the device does to the game
    void InitAndStartFromHere();
    void StartFromHere();
    void startInternetcheck();
    void OnNetworkGainedForStart(const GameEventArguments&);
    void OnNetowrkLost(const GameEventArguments&);
    void OnNetowrkGained(const GameEventArguments&);
    void OnOkFromNoConnectionDb();
    void ResetQMDuration();
    static void AssignPreviousGameDuration();
    std::string GetGameModePlayDuration() const; // "01:02:03"
    Routine RegisterAllRPCCallBacks();
    void OnAppMinimiseForMultiplayer(); // who leaves an online match loses it
    Routine EndMultiplayerSession(std::string title, std::string explanation);
    void PlayScreenTransitionSound() {}
    void OnUIPageLoaded(CUIPage&) {}
    void OnUIPageLoaded(VQ_UIPage&) {}
    void SetScreenDimmerOFF(bool a_override);

    // CGameFSM_StartUp.cpp: what is loaded before the first screen
    void OnRemoteConfigFetched(); // these two may come in any order, and again
    void OnAllServicesInitialized();
    void OnServicesInitComplete();
    void FetchTodayDate(std::function<void()> onSuccess, std::function<void()> onFailure = {});
    void RefreshTodayDate(std::function<void()> onSuccess, std::function<void()> onFailure = {});
    void GetTimeFromServer();
    DateTime GetTodayDateInIST() const; // India's time as it was fetched
    bool CheckIsUpcoming(DateTime date) const { return date > GetTodayDateInIST(); }
    DateTime GetCurrentServerTime() const;
    void CheckForVersionUpdatePF();
    void CheckIsLatestGameVersionAddr(const AppConfigData& config);
    void ZenTraboInitialize();
    void OnPlayerDataLoadedCallBack();
    void SetAllPlayerAndTeamData(); // builds the databases from the loaded lists
    void ClearAllPlayerAndTeamData();
    void LoadMaster_PostLoad(MasterBase_EMasterType a_type);
    void PostFilesDownloaded();
    void AllEssAssetBundleDownloaded();
    void AllOtherAssetBundleDownloaded();
    void AllAssetBundleDownloaded();
    void CheckForLocalLogin();
    void postLoading();
    void AfterAddressablesLoaded();
    Routine AllDataRetrive();
    void PostABTestDataReceived() { CheckForLocalLogin(); }

    // CGameFSM_SignIn.cpp: the first screen
    void OnAddressableAssetsLoaded();
    void OnLoginComplete();
    void DisplayUserGameNamePage();
    void ChangeStateToMainMenu();
    void ChangeStateToTutorial();
    bool ShowTouchTutorialPopup() const;
    void UpdateTutorialPopupDisplayConditions();
    void CheckForTouchTutorialPopUp();
    void CheckForCommentaryPopup(); // the first screen of whoever is not new
    bool ShowCommentaryPopup() const;
    void UpdateCommentaryPopupDisplayConditions();
    void TakeGameToCurrentGameMode();
    bool LocalUserLoggedInOrNot() const;
    void ReinstantiateAllShephertzManager();
    void LoginCompleted(const GameEventArguments& arguments);
    void ForgotPasswordCallBack(const GameEventArguments&) {}
    void OnCreateAccountOkClicked(const std::string& teamName, const std::string& email, const std::string& password,
                                  const std::string& repeated);
    void RegisterUserCallBack(bool hasErrors, int code);

    // CGameFSM_UserData.cpp: the player's documents
    void SplitDataFileWithRespectToNewFlow(const std::string& file);
    void PostUserDataLoadedCallback(std::string response, bool a_proceed);
    void PostUserDataLoadComplete();
    void SetUserProfile(const JSON& document);
    void ApplyUserDataRecords(const JSON& document);
    void SaveScoreCompleted();
    void GrantFirst11Cards();
    void UpdateZenTraboUserProfile();
    void FetchOwnedPlayers(); // their fatigue
    void Replenish(int playerId);

    // CGameFSM_Navigation.cpp: from screen to screen
    void ChangeToStore();
    void ChangeToMenuSettingsPage();
    void ChangeToCommentatorSelectionPage();
    void ChangeToStadiumSelectionState();
    void ChangeToQuickMatchState();
    void ChangeToTestMatchState();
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
    void ChangeStateToSuperOver();
    void ChangeStateToSuperOverScoreCard();
    void ChangeStateToCustomSuperOverScoreCard();
    void ChangeStateToFlashbackTeamSelection();
    void ChangeStateToAcademySeasonSelection();
    void ChangeStateToZRTAcademySelection();
    void ChangeStateToZRTVaultSeasonSelection();
    void ChangeStateToZRTVaultChallengeSelection();
    void ChangeStateToMultiplayerModeSelection();
    void ChangeStateToMultiplayerTeamSelectionState();
    void MultiplayerOpponentSelectPlay();
    void ShowMultiplayerMatchStartPage();
    void GoBackFrom(StateEvents screen); // to where it was opened
    void onMenuSettingsBackClick();
    void OnStoreBackClick();
    void onPlayerUpgradeBackClick();
    void OnMyTeamBackClick();
    void OnTeamManagementBackClick();
    void OnSwapBackClick();
    void OnTeamUpgradeBackClick();
    void OnScorecardBackClick();
    void OnStadiumSelectionBackClick();
    void OnMatchOfTheDayTeamSelectionBackClick();
    void onNewsFeedBackClick();
    void OnUpgradeBeoreMatchBackClick();
    void onQuickMatchBackClick() { ChangeStateToMainMenu(); }
    void onTestMatchBackClick() { ChangeStateToMainMenu(); }
    void OnCommentatorSelectionBackClick() { ChangeStateToMainMenu(); }
    void DisplayTeamSelectionPage();
    void ShowCommingSoonPopup(std::string_view title);
    void ShowCommentaryNoAdsPopup();
    void ShowRentOncePopup();
    void DisplayWelcomePopUp(); // the commentator's
    void ShowLoginBtns();
    void LoginDoneOrSkip();
    void OnLeaderBoardReportTeamNameClicked(int teamId, const std::string& teamName, const std::string& reason);

    // CGameFSM_Buttons.cpp: buttons of simple pages
    void TeamSelectionCallBack();
    void SkipKeyPressed();
    void OnProfileBuyMoreClicked();
    void OnProfileViewPlayersClicked();
    void TournamentSelectionCallback();
    void OnContinueVersusScreen();
    void OnHomeTeamSelectBackClick();
    void BackButtonClicked() { ChangeStateToMainMenu(); }
    void QuickMatcheBackButtonPressed() { ChangeStateToMainMenu(); }
    void MultiplayerBackKeyPressed() { ChangeStateToMainMenu(); }
    void DailyObjectiveBackKeyPressed() { ChangeStateToMainMenu(); }
    void CardDeckmanagementBackButtonClicked() { ChangeStateToMainMenu(); }
    void OnMailBoxClicked() { Press(); }
    void OnOptionsButtonClicked() { Press(); }
    void OnSimulateButtonClicked() { Press(); }
    void OnLeaderBoardButtonsClicked() { Press(); }
    void OnSyncClicked() {} // the network that it asked is gone
    void OnLoginBackClicked();
    void OnLoginCreateAccountClicked();
    void OnCreateAccountBackClicked();
    void MainMenuCallBack(); // on to the mode that was chosen before
    void OnSettingsClicked();
    void OnInfoClicked();
    void OnAchievementsClicked();
    void OnLeaderBoardClicked();
    void OpenProfilePageClicked();
    void OnSettingsButtonBack();
    void OnMultiplayerBackButtonClick();
    void TeamSelectionBackButtonClicked();
    void TeamSelectionBackCallBack();
    void OnPracticeSettingsBackClicked();
    void OnPracticeSettingsNextClicked();
    void TournamentSelectionBackButtonClickCallBack();
    void TeamManagementBackButtonClickCallBack();
    void StoreOnBackButtonClickedCallback();
    void OnProfilePageBackClicked();
    void OnLeaderBoardBackClicked();

    // CGameFSM_Queries.cpp: small questions that the whole game asks
    bool IsMultiplayerGame() const;        // online
    bool IsOfflineGame() const;            // not online
    bool IsMultiplayerOnlineGame() const;  // online, against a person
    bool IsMultiplayerOfflineGame() const; // online, against the computer
    bool IsMultiplayerMasterGame() const;
    bool IsMultiplayerPeerGame() const;
    bool HasAuthority() const; // this device decides the outcome of each ball
    bool IsMasterClientOfMultiplayer() const;
    bool IsLiveOpsModeMatchSetupBasedOnDisplayOrder() const;
    Ref<SuperOverManager> GetCurrentSuperOverManager() const; // none outside the two modes
    Ref<CFTUEManager> FTUEManager() const;
    CMasterTables& MasterTables() const;
    int UserTeamID() const;
    void SetUserTeamID(int id);
    int OppositionTeamID() const;
    void SetOppositionTeamID(int id);
    int UserHomeFavTeamsId();
    int UserOnlyBatsFavTeamsId() const; // -1 without one
    CHashId& AnimationHashIDs() const;
    Ref<CAssetDownloadManager> AssetDownloadManager() const;
    const std::vector<RemoteTimerValues>& RemoteTimerValuesList();
    int m_MaxAcceptablePingRate() const;
    void SetDifficultySettingConfig(int level);
    Picture GetAlternatingButtonBackground(int index) const;
    Picture GetPlayerType(int playerId) const;
    Picture GetPlayerTypeIcon(CQBModelPlayer_EPlayerType type) const;
    Picture GetPlayerRaritySprite(int rank) const;
    static Picture GetTeamTypeSprite(bool isBatting, int teamId);
    static Picture GetPlayerTypeSprite(CQBModelPlayer_EPlayerType type, int teamId);
    int GetPlayerCostById(int playerId) const;
    bool IsPlayerOverSeas(int playerId) const;
    Picture GetPlayerImageById(int playerId) const;
    std::string getPlayerBio(int playerId) const;
    void SetNetsData(int batsmanHand, int batsmanTier, int bowlerHand, int bowlerTier, int bowlerType);
    std::shared_ptr<CQBModelPlayer> GetBowlerModelForNets() const;
    std::shared_ptr<CQBModelPlayer> GetFielderModelForNets(int playerId) const;
    Task<std::shared_ptr<CQBModelPlayer>> GetWicketKeeperForNets() const;
    static int DecodeCombinedInt(int combined, bool wantsMatchCount) {
        return wantsMatchCount ? combined / 100000 : combined % 100000;
    }
    static void addWdsPoints(int points) { wdsTotalPoints += points; }
    std::string UpdateCampaignTimer() const; // "" while none runs
    void SetOnGoingMatchGameData(const SaveOnGoingMatchData& match);

    // CGameFSM_Launchers.cpp: what the menu calls to begin with a mode
    void QuickMatchODIButonPressed();
    void ShowTeamSelectionPage();
    void TestMatchButonPressed();
    void ShowTestMatchTeamSelectionPage();
    void MatchoftheDayBtnClicked();
    void ShowMatchofthedayTeamSelectionPage();
    void SuperOverBtnClicked();
    void OnAcademyButtonClicked();
    void QuickMatchNetsButtonClicked();
    void OnMatchDataSaveComplete(); // remembers the day of saves that last a day
    void ShowReplenishPopup(int playerId);

    // CGameFSM_Modes.cpp: the same for super overs, tournaments and scripted matches
    void FlashBackSuperOverButtonClicked();
    void ChangeStateToFlashBackSuperOver();
    void CustomSuperOverButtonClicked();
    void SetCustomSuperOverState();
    void ChangeStateToCustomSuperOver();
    void SetSuperOverBattingAndBowlingList();
    void OnAcademySeasonButtonClicked();
    void LaunchLiveChallenge();
    void OnTournamentPlayButtonClick(int userTeam, int opponentTeam, CGameSettings_ETournamentMode mode, int entryFee, int overs,
                                     int powerPlayOvers);
    void DisplayTournamentNextPage();
    void ChangeStateToQPLTournament();
    void ChangeStateToGroupTournament();
    void ChangeStateToChampionsTrophy2013Tournament();
    void ChangeStateToChampionsTrophy2022Tournament();
    void ChangeStateToVornPremierLeagueTournament();
    void StartWorldCup2023Match(int team1, int team2, EGameMode mode, int overs, int powerPlayOvers);
    void QuickMatchDailyObjectiveKeyPressed();
    void PlayAtOnce(); // from older pages: the match is set up already
    void QuickMatchMainMenuPageBowlOutButtonPressed() { PlayAtOnce(); }
    void QuickMatchSuperOverButtonPressed() { PlayAtOnce(); }
    void QuickMatchQuickPlayButtonClicked() { PlayAtOnce(); }
    void TeamManagementPlayButtonClicked() { PlayAtOnce(); }
    void TournamentFixtureOnClickPlayCallback() { PlayAtOnce(); }
    void OnlyBattingButonPressed();
    void OnlyBatsTeamSelected(int teamId);
    void OnlyBattingPlayClicked(int opponentLevel, int targetScore, int userTeam, int opponentTeam, int overs);

    // CGameFSM_SetUp.cpp: from the toss to the first ball, and every new batsman and bowler
    void TossPlayerSelectedBattingCallback();
    void TossPlayerSelectedBowlingCallback();
    void TossClickCallback() {}
    void BattingSelectionNextButtonClicked(int first, int second);
    void ProcessAfterBattingSelection(int first, int second);
    void OnBattingSelectionNext();
    void OnBattingSelectionBack();
    void OnBowlerSelectionByUser(int bowlerId);
    void ProcessBowlerSelectionByUser(int bowlerId);
    void ProcessOnBowlerSelectionByUser(int bowlerId);
    void OnBowlingSelectionNext();
    void SortOrders(); // of both sides, for the innings that begins
    void ChangeToUpgradeBeforeMatch();
    Task<int> GetFatiugePlayerIDFromPlayingEleven();
    void SetOpponentPlayerPicForMultiplayer(Picture picture);
    void RPC_SetOpponentPlayerPicForMultiplayer(const Message& arguments);
    void RPC_BattingSelectionNextButtonClicked(const Message& arguments);
    void RPC_OnBowlerSelectionByUser(const Message& arguments);

    // CGameFSM_MatchExit.cpp: the next innings, or back to the menu
    void ScoreClickSkipCallback();
    void AfterMatchOver();
    void FielderCupCeremonyCompleted();
    void ShowCelebrationCutscene();
    void SetupMatchExit();
    void QuitToGame();
    void QuitMatchFromPause();
    void ReStartMatch(int stage, int matchId);
    void OnScoreBackClick();
    void ResultClickSkipCallback();
    void StadiumViewClickSkipCallback();
    void OnReplayButtonClicked();
    void OnQuitToMenuButtonClicked();
    void OnQuitToGameButtonClicked();
    void DestroyGameRelatedAssets();
    void DestroyMultiplayerRoom();
    void StopRunningCommentry();
    void ResetIsUserInGameBool();
    void SetObjectiveAfterMatch();
    void UpdateWorldCupDailyLeaderboard(float runRate, std::function<void()> done);

    // CGameFSM_FirstRun.cpp: a new player's first match
    CFTUEManager_eFTUEStatus CheckForFTUEStatus(); // goes on where he stopped
    void CheckForFTUE(bool a_save);
    void SetGameToStartOfFTUE(int teamId);
    void OnCrossPromotionLoginBackClicked();
    void OnSkipFTUEClicked();

    // CGameFSM_Resume.cpp: interrupted matches and set-ups
    void OnResumeMatchClick();
    void ResumeMatch_QuickMatchODIButonPressed() { OnResumeMatchClick(); }
    void ResumeMatch_TestMatchButonPressed() { OnResumeMatchClick(); }
    void ResumeMatch_QPLTournament();
    void ResumeCheckPoint(const CCheckPointData& checkPoint);

    // CGameFSM_Tournaments.cpp: their progress and points tables
    Task<> LoadTournamentData(std::string key);
    Task<> LoadCurrentGroupFixtureTeamData(std::string key);
    void ReSetTeamStats();
    void ResetGroupTourTeamStats();
    std::shared_ptr<teamstats> GetTeamStatsByID(int teamId) const; // these three: none for a team that is not in the table
    std::shared_ptr<teamstats> GetGroupATeamStatsByID(int teamId) const;
    std::shared_ptr<teamstats> GetGroupBTeamStatsByID(int teamId) const;
    bool IsGroupATeam(int teamId) const;
    bool IsGroupBTeam(int teamId) const;
    int GetRoundRobinMatchesPlayed() const;
    int GetGroupTournamentMatchesPlayed() const;
    void ResetCurrentFixture() { UpdateZenTraboUserProfile(); }

    // CGameFSM_InMatch.cpp: small decisions and actions during a match
    void AddSkipPage();
    void RemoveSkipPage();
    void OnSkipButtonClick();
    void AfterBatsmanExit();
    void OnHawkeyeSkipButtonClick();
    void OnWicketKeeperMissTheBall();
    void OnWicketKeeperCollectMissedBallState();
    void LoadRunningControlPage();
    void UnLoadRunningControlPage();
    void ProcessSetTrajectory(std::shared_ptr<BallPath> path);
    void SetBowlingTrajectoryPositions(std::shared_ptr<BallPath> path) { ProcessSetTrajectory(path); }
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
    void SetRegionAndGridInfo(const std::string& region, const std::string& grid);
    void ShowPauseButton();
    bool CheckNoBallOrFreeBall() const;
    void SetIsInGameCameraSwitched();
    CBallState_StateEvents GetBallFSMCurrentState() const;
    void CalculateRunScored(); // a completed run
    Routine downloadStadium();

    // CGameFSM_Hub.cpp: the match hub's operations, for those who know only this machine
    void InGameChangeStateTo(CInGameState_StateEvents a_event);
    void ChangeStateToReplay();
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
    void PlayFielderAnimationWithSpeed(CAnimationEnums_FielderAnimation animation, const std::vector<int>& fielders,
                                       float speed);
    void PlayFielderAnimationInAnimator(int hash, const std::vector<int>& fielders);
    Vec3 GetVelocityAfterBounce(Vec3 start, Vec3 end, Vec3 velocity, float friction) const;
    Vec3 GetBallPositionAsPerBatingGrid(float z) const;

    // CGameFSM_Teams.cpp: from choosing the sides to the toss
    void SetUserTeamPlayerData();
    void SetTeamPlayerDataForMultiplayer(int teamId); // the user's side for this match
    Task<> SetInitialPlaying11(int teamId);
    void TeamSelectionNextButtonClicked(int userTeam, int opponentTeam, int stadium, std::shared_ptr<COvers> overs);

protected:
    void Awake() override;
    void Start() override { InitAndStartFromHere(); }
    void Update() override;
    void LateUpdate() override;
    void FixedUpdate() override;
    void OnAppPause(bool a_paused) override;
    void OnAppFocus(bool a_hasFocus) override;
    void OnDestroy() override;

private:
    void BeginMatch(bool isUserBatting);
    void BeginInnings(CGameSettings_EMatchInnings innings, bool changesSides, StateEvents entry);
    void LeaveMatch();
    void GoOnWith(std::shared_ptr<CMatchData> saved);
    bool HasScriptedWinner() const;
    void Open(StateEvents screen);                      // remembers where it was opened
    void Press(std::optional<StateEvents> screen = {}); // with the button's sound
    void ShowConnectionDialog(std::function<void()> retry);
    void ReturnToWorldTourResults();
    void CountPauseOnline(bool a_paused); // the time away is taken from the countdowns
    void OpenGate();
    bool IsPopupDue(const char* count, const char* mode, const char* delay, const char* defaultCount, int shown,
                    const std::string& last) const;
    bool HasRegistered = false, HasRemoteConfig = false, HasServices = false;
    std::optional<float> ScaleBeforeLoss; // of time, while the connection is lost
    std::shared_ptr<std::vector<RemoteTimerValues>> TimerValues;
};
