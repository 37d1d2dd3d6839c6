// The running program: `CGameFSM` together with start-up, signing in, loading the user's data and the game's tables, the work of
// each frame, and reactions to the device. The base scene contains the only `GameProgram`. Code that only needs the state of the
// game includes flow/CGameFSM.h.
#pragma once
#include "flow/CGameFSM.h"
#include "foundation/GameEventArguments.h"

class CRewardValues;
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
class PlayerDefaultData;
enum class CFTUEManager_eFTUEStatus;
enum class CGameSettings_eBuildType;
enum class MasterBase_EMasterType;
struct AppConfigData;
struct CPromotionalPopupValues;
struct CStoreUIValues;
struct PromoCampaign;

class GameProgram : public CGameFSM {
public:
    static Ref<GameProgram> Instance() { return S_FSM.As<GameProgram>(); }
    bool IsInMatchOrNets() const;
    static bool ignorecalls;         // true at the start of the program if the user has not finished the first match
    static bool skipStadiumdownload; // always true, because stadiums are installed with the game
    static int wdsTotalPoints;
    static void addWdsPoints(int points) { wdsTotalPoints += points; }

    // --- Start-up
    bool m_CheckInternetConnection = false;
    CGameSettings_eBuildType m_BuildType{};
    bool m_IsGameInitialized = false, m_StartedAfterServicesInit = false, m_CheckFtueOnce = false;
    int m_ServicesInitialized = 0;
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
    std::shared_ptr<PromoCampaign> m_PromoValue; // the current promotion, which ends at `endTime`
    DateTime endTime;
    std::shared_ptr<JSON> savedJsonResponseFromLoad, savedJsonResponseFromProfile;
    // the current date in India, the last day of the daily world cup, and the time in UTC at which this cup ends
    DateTime m_WCCurrentDate, m_WCEndDate, endsystemTime;
    int64_t timeRemaining = 0;
    bool WC2023TournamentIsOver = false;

    // --- The user's account
    bool isComingFromLogin = false, IsComingFromLoginForWorldCup = false, IsGuest = false;
    int m_ErrorCodeLogin = 0, m_RegisterUserErrorCode = 0;
    std::string m_PlayerCountryLevel = "0,0,0,0,0,0,0,0,0,0,0,0,0,0,";
    int m_IsOnlyBattingPurchased = 0, m_IsRemoveAdPurchased = 0;
    int m_QuickMatch_Over_2 = 0, m_QuickMatch_Over_5 = 0, m_QuickMatch_Over_20 = 0;
    bool m_FetchUpdatedDailyObjectives = false;
    StateEvents m_stateEventCardDeckManagement; // obsolete: set when the store opens, but never read

    // GameProgram.cpp: starting the game, the work of each frame, and reactions to the device (pause, focus, network)
    GameProgram();
    void Init() override;
    void setupStates();
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void InitAndStartFromHere();
    void StartFromHere();
    void startInternetcheck();
    void OnNetworkGainedForStart(const GameEventArguments&);
    void OnNetowrkLost(const GameEventArguments&);
    void OnNetowrkGained(const GameEventArguments&);
    void OnOkFromNoConnectionDb();
    Routine RegisterAllRPCCallBacks();  // in GameProgram_Online.cpp, as is `OnAppMinimiseForMultiplayer`
    void OnAppMinimiseForMultiplayer(); // the user has left the game during an online match, and loses the match
    void OnMatchDataSaveComplete();     // saves the date of matches that can only be resumed on the same day

    // GameProgram_StartUp.cpp: what is loaded before the first screen. The start-up continues once `OnRemoteConfigFetched` and
    // `OnAllServicesInitialized` have both been called, in any order.
    void OnRemoteConfigFetched();
    void OnAllServicesInitialized();
    void OnServicesInitComplete();
    void GetTimeFromServer();
    void CheckForVersionUpdatePF();
    void CheckIsLatestGameVersionAddr(const AppConfigData& config);
    void ZenTraboInitialize();
    void OnPlayerDataLoadedCallBack();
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
    void KeepDateCurrent();                  // in CGameFSM_Dates.cpp; called in every frame
    std::string UpdateCampaignTimer() const; // empty if there is no promotion

    // GameProgram_SignIn.cpp: signing in, and the screen that follows it
    void ShowLoginBtns();
    void LoginDoneOrSkip();
    void OnAddressableAssetsLoaded();
    void TakeGameToCurrentGameMode();
    bool LocalUserLoggedInOrNot() const;
    void ReinstantiateAllShephertzManager();
    void LoginCompleted(const GameEventArguments& arguments);
    void ForgotPasswordCallBack(const GameEventArguments&) {}
    void OnCreateAccountOkClicked(const std::string& teamName, const std::string& email, const std::string& password,
                                  const std::string& repeated);
    void RegisterUserCallBack(bool hasErrors, int code);

    // GameProgram_UserData.cpp: the user's saved profile
    void SplitDataFileWithRespectToNewFlow(const std::string& file);
    void PostUserDataLoadedCallback(std::string response, bool a_proceed);
    void PostUserDataLoadComplete();
    void SetUserProfile(const JSON& document);
    void ApplyUserDataRecords(const JSON& document);
    void SaveScoreCompleted();
    void GrantFirst11Cards();
    void UpdateZenTraboUserProfile();
    void ResetCurrentFixture() { UpdateZenTraboUserProfile(); }

    // GameProgram_Buttons.cpp: buttons that only open another screen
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
    void OnMailBoxClicked() { PlayClickAndOpenScreen(); }
    void OnOptionsButtonClicked() { PlayClickAndOpenScreen(); }
    void OnLeaderBoardButtonsClicked() { PlayClickAndOpenScreen(); }
    void OnSyncClicked() {} // does nothing, because the service behind this button no longer exists
    void OnLoginBackClicked();
    void OnLoginCreateAccountClicked();
    void OnCreateAccountBackClicked();
    void MainMenuCallBack(); // opens the screen of the current game mode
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

    // GameProgram_FirstRun.cpp: a new user's first match
    CFTUEManager_eFTUEStatus CheckForFTUEStatus(); // continues the introduction at the stage that is stored in the profile
    void CheckForFTUE(bool a_save);
    void SetGameToStartOfFTUE(int teamId);
    void OnCrossPromotionLoginBackClicked();
    void OnSkipFTUEClicked();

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
    void ShowConnectionLostDialog(std::function<void()> retry);
    void ReturnToWorldTourResults();
    // subtracts the time that the game was in the background from the countdowns of online matches
    void SubtractPauseFromOnlineCountdowns(bool a_paused);
    void FinishStartUp();
    void PauseMatchInBackground();
    bool IsInBackgroundOrUnfocused = false; // also true while another window has the focus
    bool HasRegisteredEventCallbacks = false, HasRemoteConfig = false, AreServicesReady = false;
    std::optional<float> TimeScaleBeforeDisconnect; // set while the connection is lost, to restore the game's speed afterwards
};
