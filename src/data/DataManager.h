// Teams and players of the modes, and what the game loads at its start.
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

    // A catalogue entry to load, with what happens to it.
    struct Selected {
        std::string Key;
        std::function<Task<bool>()> Take; // false when it could not be loaded
    };
    template <class T> static Selected Into(std::string key, std::function<void(const T&)> take) {
        return {key, [=]() { return TakeLater<T>(key, take); }};
    }

    Icon missingPhoto;
    std::string playerAndTeamDataInfo; // which title data hold the lists of each mode; empty until it is loaded
    QWPlayerDataList playersData;      // of the current mode
    QWTeamDataList teamsData;
    TournamentData tournamentData;
    std::shared_ptr<CTournamentTeamData> m_TournamentTeamData; // the groups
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

    // DataManager.cpp: the start
    void LoadSoundManager();
    void OnSoundManagerLoaded(); // by the sound manager, as it starts
    void LoadTutorialTeamsData();
    void LoadTutorialPlayerData();
    void OnPlayersDataLoaded(const std::string& text);
    void OnMatchOfTheDayLoaded(const std::string& text);
    void LoadGameUpdatedVersionDataAddr(std::function<void(const AppConfigData&)> callback);

    // DataManager_Loaders.cpp: loads that a page shows
    void LoadSelectedAddressables(std::vector<Selected> keys, VQ_UIPage_EUIPageId loadingPageKey, float from, float to,
                                  std::string loadingFailedString, bool showFakeLoadingIfAlreadyDownloaded,
                                  std::function<void(bool)> done = {}); // whether all came
    void LoadSelectedAddressableGameObject(std::string key, VQ_UIPage_EUIPageId loadingPageKey, std::string loadingFailedString,
                                           std::function<void(Ref<SceneObject>)> callBack);
    // One object for each key, empty where there is no such template.
    static Task<std::vector<Ref<SceneObject>>> CreateAssetsAddToList(std::vector<std::string> assetReferences);

    // DataManager_Modes.cpp: lists of a mode. False, and the old lists, where title data has none that can be read.
    bool LoadTeamDataAndPlayerDataForGameModeService(EGameMode gameMode, const std::string& matchId = "",
                                                     const std::string& seasonName = "");
    // The same from the catalogue, while GAME_ENTRY_LOADING_PAGE is up; the callback gets the text under jsonName, if any.
    void LoadGameModeSpecificPlayerAndTeamData(EGameMode gameMode, const std::string& matchId = "",
                                               const std::string& jsonName = "",
                                               std::function<void(const std::string&)> callbackFunction = {});
    void SetTeamDataInDictionary(EGameMode gameMode, TeamIdMode teamIdMode);
    void ReSetTeamDataInDictionary(TeamIdMode teamIdMode) { m_TeamDataDictionary.erase(teamIdMode); }
    const QWTeamDataList& GetTeamDataForMode(TeamIdMode teamIdMode) const; // empty for one that is not cached
    bool CheckTeamDataAndPlayerDataExistsForLiveChallenge(EGameMode gameMode, const std::string& matchId) const;
    std::optional<QWPlayerAndTeamDataInfo> GetDataInfoForGameMode(EGameMode gameMode, const std::string& matchId = "",
                                                                  const std::string& seasonName = "") const;
    std::optional<QWPlayerAndTeamDataInfo> GetDataInfoForSeasonGameMode(EGameMode gameMode, const std::string& seasonName) const;
    void LoadSeasonData();
    void LoadDifficultySettingsData();
    void LoadTeamIcons(const QWTeamDataList& teams, std::map<int, Icon>& icons) const;
    void LoadPlayerIcons();

    // Null, none or -1 for whoever is not in the current lists.
    std::shared_ptr<QWTeamData> GetTeamDataByID(int teamId, TeamIdMode mode) const; // DefaultMode: the current lists
    std::shared_ptr<QWTeamData> FindTeam(int teamId);                               // a country or a club, whatever is played now
    static int GetIndexOfFrom(const QWTeamDataList& teams, int teamId);
    std::vector<int> GetPlayersOfTeam(int teamId) const;
    std::optional<int> GetCaptainId(int teamId) const;
    std::shared_ptr<QWPlayerData> GetPlayerDataById(int playerId) const;
    std::string GetPlayerBioDetailsByID(int playerId) const;
    Icon GetTeamIconByID(int teamId) const;
    Icon GetPlayerIconByID(int playerId) const; // never null while there is a missingPhoto
    Colour GetTeamColorCodeByTeamName(std::string_view teamName) const;
    std::shared_ptr<QWPlayerData> GetBowlerOfTypeFromTeam(CQWBowlerType bowlerType, int teamId) const;
    Task<std::shared_ptr<QWPlayerData>> GetBatsManFromTeam(int teamId) const;
    Task<std::shared_ptr<QWPlayerData>> GetBowlerFromTeam(int teamId) const;
    Task<std::shared_ptr<QWPlayerData>> GetWicketKeeperFromTeam(int teamId) const;
    Task<int> GetCaptainIdFromPlayerCards(int teamId) const; // -1 without one
    const AutoplayProbabilityConfig* GetAutoplayProbabilityConfig(int overs) const;
    const AutoplayProbabilityConfig_TestMatch* GetAutoplayProbabilityConfig_TestMatch(int attribute) const;
    const AutoplayCostConfig* GetAutoplayCostConfig(int overs) const;

protected:
    void Start() override;

private:
    template <class T> static Task<bool> TakeLater(std::string key, std::function<void(const T&)> take) {
        const auto asset = co_await Fetch<T>(key);
        if (!asset) co_return false;
        take(*asset);
        co_return true;
    }
    Routine LoadSoundManagerRoutine();
    Routine LoadEach(std::vector<Selected> keys, VQ_UIPage_EUIPageId loadingPageKey, float from, float to, std::string failure,
                     bool isSlow, std::function<void(bool)> done);
    Routine LoadObject(std::string key, VQ_UIPage_EUIPageId loadingPageKey, std::string failure,
                       std::function<void(Ref<SceneObject>)> callBack);
    Routine RunBar(Ref<CLoadingBarPage> page, float from, float to, float seconds);
    void LoadStartUpData();
    void Take(QWTeamDataList teams); // with their icons
    void Take(QWPlayerDataList players);
    Task<std::shared_ptr<QWPlayerData>> PickFromCards(int teamId, std::vector<CQBModelPlayer_EPlayerType> types) const;
    float m_SoundmanagerProgressVal = 0;
    Ref<CLoadingBarPage> m_LoadingPage;
};
