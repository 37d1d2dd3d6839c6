/*
 * Keeps the user's documents as checked text files and records the names of network calls. A save
 * checks the update, reads the stored document, merges the two and writes the result with a new
 * checksum. Every file name comes from AccountFileName, which depends on who is signed in and may
 * move older data, so even a read can change files. The load and update methods at the end touch
 * no document; they set the current network call, set a flag or write to the log.
 */
#include "loading/StorageManager.h"
#include "data/SerializedSave.h"
#include "data/StringCipher.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "modes/CFTUEManager.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/NetworkManager.h"
#include "services/PlatformServices.h"
#include <nlohmann/json.hpp>

namespace {
// Shared by the static log methods. It grows for as long as the program runs, since nothing
// empties it.
std::string LoadingLog;
void SetCurrentNetworkCall(NetworkCall call) { NetworkManager::Instance().m_eNetwokCallToken = call; }

// The members of a JSON object in their order, with other values converted to text. Nothing if the text is no JSON object.
std::optional<CUtilities::TextPairs> ReadJsonMembers(const std::string& text) {
    // The false turns exceptions off: broken text gives a discarded value, which is no object and
    // so ends in the next line. ordered_json keeps the members in file order, where the plain json
    // type would sort them.
    const auto json = nlohmann::ordered_json::parse(text, nullptr, false);
    if (!json.is_object()) return {};
    CUtilities::TextPairs members;
    for (const auto& [key, value] : json.items()) {
        // For example {"a":1,"b":null,"c":"x"} gives a = "1" and c = "x". Nested objects and
        // arrays become their JSON text.
        std::string plain = value.is_string() ? value.get<std::string>() : value.is_null() ? "" : value.dump();
        // Members without a key or a value are left out, so an update with an empty value leaves
        // the stored value as it was.
        if (!key.empty() && !plain.empty()) members.emplace_back(key, std::move(plain));
    }
    return members;
}

// A document's last line is its checksum.
bool WriteDocumentWithChecksum(const std::string& file, const std::string& text) {
    // The checksum covers the text without the line break that separates them;
    // ReadVerifiedDocument cuts at the same place.
    return GameDataFolder::Write(file, text + '\n' + Md5(text));
}
// Gives the text without its checksum line. A missing or damaged file gives nothing, while an
// empty file gives an empty text and is not treated as damaged.
std::optional<std::string> ReadVerifiedDocument(const std::string& file) {
    auto text = GameDataFolder::Read(file);
    if (!text || text->empty()) return text;
    // Without a line break rfind returns npos, which is limited to the length here. Then the whole
    // text is the body, the checksum is empty and the comparison fails.
    const size_t end = std::min(text->rfind('\n'), text->size());
    const std::string checksum = end < text->size() ? text->substr(end + 1) : "";
    text->resize(end);
    if (checksum == Md5(*text)) return text;
    SerializedSave::RenameDamagedFile(file, "its checksum is wrong");
    return {};
}
} // namespace

void StorageManager::OnInstanceCreated() {
    // Cipher() dereferences this pointer, so it has to be set before anyone uses the instance.
    m_encrytiponKeys = std::make_unique<StringCipher>();
    ReInitialize();
}
// The login id comes first, then the platform's player id, and without both the file belongs to
// nobody. With the login id "Ann", "UserData" becomes "UserData_ann"; with no id it becomes
// "UserData_def". Lower case makes ids that differ only in case share one file.
std::string StorageManager::AccountFileName(std::string_view a_name) {
    const std::string name(a_name), nobodys = name + "_def";
    std::string player = CUtilities::ToLower(Preferences::Get("loginId", ""));
    if (player.empty()) player = CUtilities::ToLower(Preferences::Get(PlatformServices::PLAYER_ID, ""));
    if (player.empty()) return nobodys;
    // the id comes from outside and may be no valid file name
    if (player.size() > 100 || player.find('/') != std::string::npos) player = Md5(player);
    const std::string file = name + "_" + player;
    // Hands over the data from before the sign-in. If the account already has a file, that file
    // wins and the old one is dropped. The old file is deleted only when the account's file exists
    // or has just been written, so a failed write loses nothing and the next call tries again.
    if (const auto before = GameDataFolder::Read(nobodys))
        if (GameDataFolder::Read(file) || GameDataFolder::Write(file, *before)) GameDataFolder::Delete(nobodys);
    return file;
}

bool StorageManager::SaveOrUpdateDocumentByKeyValueInLocal(const std::string& a_CollectionName, const std::string& a_Json) {
    DebugUtils::Log(" CollectionName = " + a_CollectionName);
    // Nothing to save counts as success, and no file is touched.
    if (a_Json.empty()) return true;
    // A missing, empty or damaged document all become "", so each of them leads to a new document
    // below.
    const std::string file = AccountFileName(a_CollectionName), before = ReadVerifiedDocument(file).value_or("");
    // The update is checked before anything is written, so an invalid one never reaches the file.
    const auto update = ReadJsonMembers(a_Json);
    if (!update) {
        DebugUtils::Error("This is no update for " + file);
        return false;
    }
    if (before.empty()) {
        DebugUtils::Log("Creating & Writing...In " + file);
        // The first save stores the text as it came, with its nested values and empty members. The
        // first merge later turns the values into text and drops the empty ones.
        return WriteDocumentWithChecksum(file, a_Json);
    }
    auto members = ReadJsonMembers(before);
    // The checksum can be right and the content still be no JSON object. Then the merge starts
    // from an empty list.
    if (!members) {
        SerializedSave::RenameDamagedFile(file, "it is no document");
        members.emplace();
    }
    for (const auto& [key, value] : *update) {
        // Known keys keep their place and new ones go to the end: a=1, b=2 updated with b=3, c=4
        // gives a=1, b=3, c=4. Keys that the update lacks stay unchanged.
        const auto known = std::ranges::find(*members, key, &CUtilities::TextPairs::value_type::first);
        if (known == members->end())
            members->emplace_back(key, value);
        else
            known->second = value;
    }
    DebugUtils::Log("Writing...In " + file);
    return WriteDocumentWithChecksum(file, CUtilities::DictionaryToJson(*members));
}
// A caller cannot tell a missing document from an empty one, since both give "".
std::string StorageManager::ReadFromGameSpecificData() const {
    const auto text = ReadVerifiedDocument(AccountFileName(GameSpecificCollection));
    if (!text) DebugUtils::Log("UserProfileZenTrabo Missing : SaveFilePath = " + AccountFileName(GameSpecificCollection));
    return text.value_or("");
}
std::string StorageManager::ReadFromUserData() const {
    const auto text = ReadVerifiedDocument(AccountFileName(UserDataDocument));
    if (!text) DebugUtils::Log("UserData Missing");
    return text.value_or("");
}
// Checks only that the file is there, not its checksum. It can be true while ReadFromUserData
// returns "".
bool StorageManager::UserDataExists() const { return GameDataFolder::Read(AccountFileName(UserDataDocument)).has_value(); }

void StorageManager::Log(std::string_view a_Message) { LoadingLog += ">>" + std::string(a_Message) + "\n"; }
const std::string& StorageManager::LoadingLogs() { return LoadingLog; }

// Translates four of the values into the network call they stand for. The others return early and
// leave the current call as it was.
void StorageManager::LoadData(LoadUpdateNetworkCall a_eCall) {
    DebugUtils::Log("LoadData called");
    if (a_eCall == LoadUpdateNetworkCall::LoadInventory)
        SetCurrentNetworkCall(NetworkCall::LoadUserInventory);
    else if (a_eCall == LoadUpdateNetworkCall::LoadUserData)
        SetCurrentNetworkCall(NetworkCall::LoadGameSpecificUserData);
    else if (a_eCall == LoadUpdateNetworkCall::LoadUserEventsData)
        SetCurrentNetworkCall(NetworkCall::LoadUserEventsData);
    else if (a_eCall == LoadUpdateNetworkCall::LoadUserEventsDataOnly)
        SetCurrentNetworkCall(NetworkCall::LoadUserEventsDataOnly);
    else
        return;
    DebugUtils::Log("LoadUpdateNetworkCall." + NameOf(a_eCall) + " Called!!!!");
}
// Does nothing unless the setting for the PC build is on.
void StorageManager::CreateDefaultData(LoadUpdateNetworkCall a_eCall) {
    if (!CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild)) return;
    if (a_eCall == LoadUpdateNetworkCall::CreateUserData) SetCurrentNetworkCall(NetworkCall::CreateUserData);
    if (a_eCall == LoadUpdateNetworkCall::CreateInventoryAndUserProfile) SetCurrentNetworkCall(NetworkCall::CreateUserInventory);
}
void StorageManager::UpdateCommonCollection(LoadUpdateNetworkCall) {
    // Without a state machine there is no tutorial manager either, and the call is recorded. It is
    // skipped only while the tutorial is at ResultPageDetails.
    const auto first = CGameFSM::S_FSM ? CGameFSM::S_FSM->FTUEManager() : Ref<CFTUEManager>();
    if (!first || first->GetStatus() != CFTUEManager::eFTUEStatus::ResultPageDetails)
        SetCurrentNetworkCall(NetworkCall::UpdateUserData);
}
void StorageManager::UpdateGameCollection(LoadUpdateNetworkCall a_eUpdateCall, bool a_ShallChangeState) {
    DebugUtils::Log("UpdateGameCollection : a_eUpdateCall = " + NameOf(a_eUpdateCall) +
                    " : a_ShallChangeState = " + (a_ShallChangeState ? "True" : "False"));
    // Set for every value of a_eUpdateCall. The checks below just write to the log and stop
    // nothing.
    SetCurrentNetworkCall(NetworkCall::UpdateUserData);
    if (a_eUpdateCall == LoadUpdateNetworkCall::UpdateUserProfile)
        DebugUtils::Error("Do nont use this table to store user profile");
    if (a_eUpdateCall == LoadUpdateNetworkCall::UpdateUserWorldCUPDataJW) DebugUtils::Log("Updating User WorldCup Data JW......");
}
void StorageManager::UpdateNewUserData_ReInitFromEconomy() { SetCurrentNetworkCall(NetworkCall::ReUpdateNewUserData); }
// NCBSyncUserData::OnSuccess sets the flag back to false.
void StorageManager::StartSyncToServer(std::string_view) { SyncToServerInProgress = true; }
void StorageManager::SynGameCollectionToServer() { DebugUtils::Log("SynGameCollectionToServer Started....."); }
void StorageManager::SaveOrUpdateUserDataForEvents() {
    DebugUtils::Log("SaveOrUpdateUserDataForEvents:: USER NOT ONLINE, NOT SAVING ", 0, DebugCategory::EVENTS);
}

DESCRIBE_ENUM(StorageManager_LoadUpdateNetworkCall, CreateInventoryAndUserProfile, CreateUserData, LoadInventory, LoadUserData,
              LoadUserEventsData, LoadUserEventsDataOnly, UpdateInventory, UpdateUserProfile, UpdateInventoryAndUserProfile,
              UpdateUserDailyObjectives, UpdateUserMail, UpdateUserMailInventoryProfile, UpdateUserSales, UpdateUserProfileForJW,
              UpdateUserAchivementJW, UpdateUserLocalStoageJW, UpdateUserWorldTourDataJW, UpdateUserWorldCUPDataJW,
              UpdateUserRemoveAd, UpdateUserOnlyBattingMode, UpdateUserOnlyBattingLevel, UpdateUserPlayerCountryLevel,
              UpdateUserQuickMatch_Over_2, UpdateUserQuickMatch_Over_5, UpdateUserQuickMatch_Over_20, SyncUserData,
              SyncUserInventory, SyncUserProfile, UpdateUserMultiplayerMatchCount, UpdateMultiplayerRewardLeague)
