#pragma once
#include "data/StringCipher.h"
#include "foundation/Singletons.h"

enum class StorageManager_LoadUpdateNetworkCall {
    CreateInventoryAndUserProfile,
    CreateUserData,
    LoadInventory,
    LoadUserData,
    LoadUserEventsData,
    LoadUserEventsDataOnly,
    UpdateInventory,
    UpdateUserProfile,
    UpdateInventoryAndUserProfile,
    UpdateUserDailyObjectives,
    UpdateUserMail,
    UpdateUserMailInventoryProfile,
    UpdateUserSales,
    UpdateUserProfileForJW,
    UpdateUserAchivementJW,
    UpdateUserLocalStoageJW,
    UpdateUserWorldTourDataJW,
    UpdateUserWorldCUPDataJW,
    UpdateUserRemoveAd,
    UpdateUserOnlyBattingMode,
    UpdateUserOnlyBattingLevel,
    UpdateUserPlayerCountryLevel,
    UpdateUserQuickMatch_Over_2,
    UpdateUserQuickMatch_Over_5,
    UpdateUserQuickMatch_Over_20,
    SyncUserData,
    SyncUserInventory,
    SyncUserProfile,
    UpdateUserMultiplayerMatchCount,
    UpdateMultiplayerRewardLeague
};

// Saves small text documents, one file for each collection and user. Calls that used to reach the retired backend only record
// which request it would have been.
class StorageManager : public Singleton<StorageManager>, public ISingleton {
public:
    using LoadUpdateNetworkCall = StorageManager_LoadUpdateNetworkCall;
    struct DataCompareResult {
        bool IsChanged = false;
    };

    static constexpr const char* NewVersion = "101";
    static constexpr const char *VersionDataID = "ver-101", *KEY_ECONOMYMASTER_VERSION = "economyMaster-101",
                                *KEY_DAILY_OBJECTIVE_VERSION = "do2-101", *KEY_ESSENICATIONAL_ASSETBUNDLES = "eab2-101",
                                *KEY_ASSETBUNDLES = "ab2-101", *KEY_OTHER_ASSETBUNDLES = "oab2-101",
                                *KEY_ECONOMYDATA_VERSION = "ecoData1-101", *KEY_EVENTSDATA_VERSION = "wdm-101",
                                *KEY_LATESTDAILYOBJECTIVES = "latestObjectives2-101", *KEY_ABUSIVEDATA_VERSION = "abuse-101",
                                *KEY_MASTER_TABLE_VERSION = "mtd-101", *KEY_PROMOTION_DATA_VERSION = "promo2-101",
                                *KEY_STORE_UI_DATA_VERSION = "storeTabData-101", *KEY_AB_TEST_VERSION = "test2-101",
                                *KEY_BATTING_XML_VERSION = "battingXmlData-101",
                                *KEY_WORLDTOURMATCHINFODATA_VERSION = "worldTourMatchInfo-101",
                                *KEY_GAME_STORE_URL = "Game_Store_URL-101", *KEY_GAME_VERSION = "gm2And-101",
                                *KEY_SHOWADS_VERSION = "showads", *KEY_CONFIG_VERSION = "config";
    static constexpr const char *GameSpecificCollection = "UserProfileZenTrabo", *UserDataDocument = "UserData";

    bool SyncToServerInProgress = false;
    const StringCipher& Cipher() const { return *m_encrytiponKeys; }

    // Merges a JSON object into the user's document; a damaged document is replaced. Returns false if the update is invalid or
    // cannot be saved.
    bool SaveOrUpdateDocumentByKeyValueInLocal(const std::string& a_CollectionName, const std::string& a_Json);
    std::string ReadFromGameSpecificData() const; // "" if there is no document
    std::string ReadFromUserData() const;
    bool UserDataExists() const;
    DataCompareResult CompareLocalAndServerData() const { return {}; } // there is no server to compare with
    DataCompareResult CompareLocalAndServerDataOld(std::string_view) const { return {}; }

    // Each account has its own files. Data saved before the first sign-in is moved to the first account that signs in.
    static std::string AccountFileName(std::string_view a_name);

    static void Log(std::string_view a_Message); // records what the loaders do
    static const std::string& LoadingLogs();

    void LoadData(LoadUpdateNetworkCall a_eCall);
    void CreateDefaultData(LoadUpdateNetworkCall a_eCall);
    void UpdateCommonCollection(LoadUpdateNetworkCall a_eCall);
    void UpdateGameCollection(LoadUpdateNetworkCall a_eUpdateCall, bool a_ShallChangeState);
    void UpdateNewUserData_ReInitFromEconomy();
    void StartSyncToServer(std::string_view a_Json);
    void SynGameCollectionToServer();
    void SaveOrUpdateUserDataForEvents();
    void LoadLatestDailyObjectives() {}
    void ReInitialize() {}
    void OnInstanceCreated() override;

private:
    friend class Singleton<StorageManager>;
    StorageManager() = default;
    std::unique_ptr<StringCipher> m_encrytiponKeys;
};
