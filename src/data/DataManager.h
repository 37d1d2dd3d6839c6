// Loads the teams and players of each mode, and the data that the game needs at its start.
#pragma once
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/QWPlayerData.h"
#include "data/SeasonDataInfo.h"
#include "data/TournamentData.h"
#include "foundation/Singletons.h"
#include "platform/assets/Assets.h"

class CLoadingBarPage;
enum class CGameFSM_EGameMode;
enum class CGameSettings_TeamIdMode;
enum class CQBModelPlayer_EPlayerType;
enum class CQWBowlerType;
enum class VQ_UIPage_EUIPageId;
struct AutoplayConfigs;
struct AutoplayCostConfig;
struct AutoplayProbabilityConfig;
struct AutoplayProbabilityConfig_TestMatch;
struct CTournamentTeamData;
struct Sprite;
struct TeamBasedColorCodeData;

class DataManager : public MBSingleton<DataManager> {
public:
    using EGameMode = CGameFSM_EGameMode;
    using TeamIdMode = CGameSettings_TeamIdMode;
    using Icon = std::shared_ptr<const Sprite>;

    // An asset to load from the catalogue, and the function that loads it
    struct AssetRequest {
        std::string Key;
        std::function<Task<bool>()> Load; // the result is false if the asset could not be loaded
    };
    template <class T> static AssetRequest MakeAssetRequest(std::string key, std::function<void(const T&)> take) {
        return {key, [=]() { return LoadAsset<T>(key, take); }};
    }

    Icon missingPhoto;
    std::string playerAndTeamDataInfo; // JSON with the title-data keys of each mode's players and teams; empty until loaded
    QWPlayerDataList playersData;      // players of the current mode
    QWTeamDataList teamsData;
    TournamentData tournamentData;
    std::shared_ptr<CTournamentTeamData> m_TournamentTeamData; // the teams of each tournament, and their groups
    AppConfigData appMinVersionString;
    std::vector<SeasonDataInfo> academySeasonData, vaultSeasonData;
    std::vector<PlayerAttributeDifficultyConfig> playerAttributeDifficultyConfig;
    std::map<TeamIdMode, QWTeamDataList> m_TeamDataDictionary;
    std::map<int, Icon> TeamIcons, PlayerIcons;
    std::string _tutorialPlayersDataFileName = "CQWData/CQW_Tutorial_PlayerData";
    std::string _tutorialTeamDataFileName = "CQWData/CQW_Tutorial_TeamData";
    float m_StartHoldTimeForLoading = 5;
    std::string commentaryKey;
    std::shared_ptr<const TeamBasedColorCodeData> _teamBasedColorCodeData;
    std::shared_ptr<const AutoplayConfigs> _autoplayConfigs;
    Listeners<std::string> OnAddressableDownloading, OnAddressableLoadedFail;

    // These functions load data at the start of the game. They are defined in DataManager.cpp.
    void LoadSoundManager();
    void OnSoundManagerLoaded(); // called by the sound manager when it starts
    void LoadTutorialTeamsData();
    void LoadTutorialPlayerData();
    void OnPlayersDataLoaded(const std::string& text);
    void OnMatchOfTheDayLoaded(const std::string& text);
    void LoadGameUpdatedVersionDataAddr(std::function<void(const AppConfigData&)> callback);

    // These functions load data while a page shows the progress. They are defined in DataManager_Loaders.cpp.
    void LoadSelectedAddressables(std::vector<AssetRequest> keys, VQ_UIPage_EUIPageId loadingPageKey, float from, float to,
                                  std::string loadingFailedString, bool showFakeLoadingIfAlreadyDownloaded,
                                  std::function<void(bool)> done = {}); // `done` receives whether all assets were loaded
    void LoadSelectedAddressableGameObject(std::string key, VQ_UIPage_EUIPageId loadingPageKey, std::string loadingFailedString,
                                           std::function<void(Ref<SceneObject>)> callBack);
    // The result has one object for each key, but null for a key without a template.
    static Task<std::vector<Ref<SceneObject>>> CreateAssetsAddToList(std::vector<std::string> assetReferences);

    // Defined in DataManager_Modes.cpp. Loads the teams and players of a mode from the title data. If these are missing or
    // unreadable, returns false and keeps the teams and players that were loaded before.
    bool LoadTeamDataAndPlayerDataForGameModeService(EGameMode gameMode, const std::string& matchId = "",
                                                     const std::string& seasonName = "");
    // Loads the teams and players of a mode from the catalogue while GAME_ENTRY_LOADING_PAGE is shown. If `jsonName` is given,
    // the callback receives the text of that asset.
    void LoadGameModeSpecificPlayerAndTeamData(EGameMode gameMode, const std::string& matchId = "",
                                               const std::string& jsonName = "",
                                               std::function<void(const std::string&)> callbackFunction = {});
    void SetTeamDataInDictionary(EGameMode gameMode, TeamIdMode teamIdMode);
    void ReSetTeamDataInDictionary(TeamIdMode teamIdMode) { m_TeamDataDictionary.erase(teamIdMode); }
    const QWTeamDataList& GetTeamDataForMode(TeamIdMode teamIdMode) const; // empty if the mode's teams are not cached
    bool CheckTeamDataAndPlayerDataExistsForLiveChallenge(EGameMode gameMode, const std::string& matchId) const;
    std::optional<QWPlayerAndTeamDataInfo> GetDataInfoForGameMode(EGameMode gameMode, const std::string& matchId = "",
                                                                  const std::string& seasonName = "") const;
    std::optional<QWPlayerAndTeamDataInfo> GetDataInfoForSeasonGameMode(EGameMode gameMode, const std::string& seasonName) const;
    void LoadSeasonData();
    void LoadDifficultySettingsData();
    void LoadTeamIcons(const QWTeamDataList& teams, std::map<int, Icon>& icons) const;
    void LoadPlayerIcons();

    // For an id that is not in the current lists these functions return null, an empty result or -1.
    std::shared_ptr<QWTeamData> GetTeamDataByID(int teamId, TeamIdMode mode) const; // `DefaultMode` stands for the current mode
    // also finds national teams and clubs that the current mode does not use
    std::shared_ptr<QWTeamData> FindNationalTeamOrClub(int teamId);
    static int GetIndexOfFrom(const QWTeamDataList& teams, int teamId);
    std::vector<int> GetPlayersOfTeam(int teamId) const;
    std::optional<int> GetCaptainId(int teamId) const;
    std::shared_ptr<QWPlayerData> GetPlayerDataById(int playerId) const;
    std::string GetPlayerBioDetailsByID(int playerId) const;
    Icon GetTeamIconByID(int teamId) const;
    Icon GetPlayerIconByID(int playerId) const; // the player's photo, or a picture of the head model if there is none
    Colour GetTeamColorCodeByTeamName(std::string_view teamName) const;
    std::shared_ptr<QWPlayerData> GetBowlerOfTypeFromTeam(CQWBowlerType bowlerType, int teamId) const;
    Task<std::shared_ptr<QWPlayerData>> GetBatsManFromTeam(int teamId) const;
    Task<std::shared_ptr<QWPlayerData>> GetBowlerFromTeam(int teamId) const;
    Task<std::shared_ptr<QWPlayerData>> GetWicketKeeperFromTeam(int teamId) const;
    // -1 if the account has no cards for this team, or none of them is the captain's
    Task<int> GetCaptainIdFromPlayerCards(int teamId) const;
    const AutoplayProbabilityConfig* GetAutoplayProbabilityConfig(int overs) const;
    const AutoplayProbabilityConfig_TestMatch* GetAutoplayProbabilityConfig_TestMatch(int attribute) const;
    const AutoplayCostConfig* GetAutoplayCostConfig(int overs) const;

protected:
    void Start() override;

private:
    template <class T> static Task<bool> LoadAsset(std::string key, std::function<void(const T&)> take) {
        const auto asset = co_await Fetch<T>(key);
        if (!asset) co_return false;
        take(*asset);
        co_return true;
    }
    Routine LoadSoundManagerRoutine();
    Routine LoadAssets(std::vector<AssetRequest> keys, VQ_UIPage_EUIPageId loadingPageKey, float from, float to,
                       std::string failure, bool showsFakeLoading, std::function<void(bool)> done);
    Routine LoadSceneObject(std::string key, VQ_UIPage_EUIPageId loadingPageKey, std::string failure,
                            std::function<void(Ref<SceneObject>)> callBack);
    Routine AnimateLoadingBar(Ref<CLoadingBarPage> page, float from, float to, float seconds);
    void LoadStartUpData();
    void SetCurrentList(QWTeamDataList teams); // also loads the icons of the teams
    void SetCurrentList(QWPlayerDataList players);
    Task<std::shared_ptr<QWPlayerData>> FindPlayerInElevenByRole(int teamId, std::vector<CQBModelPlayer_EPlayerType> types) const;
    float m_SoundmanagerProgressVal = 0;
    Ref<CLoadingBarPage> m_LoadingPage;
};
