// The machine as the running program: it starts, signs the player in, loads his documents and the game's tables, ticks everybody
// and hears what the device does. The base scene has one. Whoever only wants to know what the game is doing includes
// flow/CGameFSM.h.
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
    bool IsOnTheField() const;       // in a match, or in the nets
    static bool ignorecalls;         // the first part of the first run is still to come
    static bool skipStadiumdownload; // stadiums come with the game
    static int wdsTotalPoints;
    static void addWdsPoints(int points) { wdsTotalPoints += points; }

    // Start-up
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
    std::shared_ptr<PromoCampaign> m_PromoValue; // the campaign that runs, until endTime
    DateTime endTime;
    std::shared_ptr<JSON> savedJsonResponseFromLoad, savedJsonResponseFromProfile;
    DateTime m_WCCurrentDate, m_WCEndDate, endsystemTime; // the world-cup event
    int64_t timeRemaining = 0;
    bool WC2023TournamentIsOver = false;

    // The player's account
    bool isComingFromLogin = false, IsComingFromLoginForWorldCup = false, IsGuest = false;
    int m_ErrorCodeLogin = 0, m_RegisterUserErrorCode = 0;
    std::string m_PlayerCountryLevel = "0,0,0,0,0,0,0,0,0,0,0,0,0,0,";
    int m_IsOnlyBattingPurchased = 0, m_IsRemoveAdPurchased = 0;
    int m_QuickMatch_Over_2 = 0, m_QuickMatch_Over_5 = 0, m_QuickMatch_Over_20 = 0;
    bool m_FetchUpdatedDailyObjectives = false;
    StateEvents m_stateEventCardDeckManagement; // the store

    // GameProgram.cpp: the start-up pass, the frame, and what the device does to the game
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
    Routine RegisterAllRPCCallBacks();
    void OnAppMinimiseForMultiplayer(); // who leaves an online match loses it
    void OnMatchDataSaveComplete();     // remembers the day of saves that last a day

    // GameProgram_StartUp.cpp: what is loaded before the first screen
    void OnRemoteConfigFetched(); // these two may come in any order, and again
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
    std::string UpdateCampaignTimer() const; // "" while none runs

    // GameProgram_SignIn.cpp: whose game it is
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

    // GameProgram_UserData.cpp: the player's documents
    void SplitDataFileWithRespectToNewFlow(const std::string& file);
    void PostUserDataLoadedCallback(std::string response, bool a_proceed);
    void PostUserDataLoadComplete();
    void SetUserProfile(const JSON& document);
    void ApplyUserDataRecords(const JSON& document);
    void SaveScoreCompleted();
    void GrantFirst11Cards();
    void UpdateZenTraboUserProfile();
    void ResetCurrentFixture() { UpdateZenTraboUserProfile(); }

    // GameProgram_Buttons.cpp: buttons of simple pages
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

    // GameProgram_FirstRun.cpp: a new player's first match
    CFTUEManager_eFTUEStatus CheckForFTUEStatus(); // goes on where he stopped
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
    void ShowConnectionDialog(std::function<void()> retry);
    void ReturnToWorldTourResults();
    void CountPauseOnline(bool a_paused); // the time away is taken from the countdowns
    void OpenGate();
    void PauseWhileAway();
    bool IsAway = false; // the player looks at something else
    bool HasRegistered = false, HasRemoteConfig = false, HasServices = false;
    std::optional<float> ScaleBeforeLoss; // of time, while the connection is lost
};
