/*
 * Keeps the user's JSON documents in local files, one for each collection and login, and notes in
 * NetworkManager which network call is due. A save splits the update into pairs of key and text,
 * merges them into the stored pairs and writes the whole file again; the read methods return the
 * file's text unparsed. The methods that take a `LoadUpdateNetworkCall` touch no file: they set
 * one shared token, so a later note replaces an earlier one.
 */
#include "data/StorageManager.h"
#include "data/StringCipher.h"
#include "devtools/CDebugSettings.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "modes/CFTUEManager.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/NetworkManager.h"
#include <nlohmann/json.hpp>

namespace {
std::string Loaded;
void Note(NetworkCall call) { NetworkManager::Instance().m_eNetwokCallToken = call; }

// The members in their order; numbers and truth values are read as texts. Nothing for anything but an object of plain values.
std::optional<CUtilities::TextPairs> MembersOf(const std::string& text) {
    // With exceptions turned off, a text that is no JSON gives a discarded value, which is not an
    // object and so ends in the next line. The ordered variant keeps the members in the order of
    // the text.
    const auto json = nlohmann::ordered_json::parse(text, nullptr, false);
    if (!json.is_object()) return {};
    CUtilities::TextPairs members;
    for (const auto& [key, value] : json.items()) {
        // One nested object or list rejects the whole text, because the pairs can hold only plain
        // values.
        if (value.is_structured()) return {};
        // Strings are taken without their quotes, other values as JSON writes them.
        // {"a":5,"b":true,"c":null,"d":""} gives a = "5" and b = "true"; c and d are dropped
        // because their texts are empty.
        std::string plain = value.is_string() ? value.get<std::string>() : value.is_null() ? "" : value.dump();
        if (!key.empty() && !plain.empty()) members.emplace_back(key, std::move(plain));
    }
    return members;
}
} // namespace

void StorageManager::OnInstanceCreated() {
    // The cipher is created first, so that it exists when `ReInitialize` runs.
    m_encrytiponKeys = std::make_unique<StringCipher>();
    ReInitialize();
}
std::string StorageManager::FileOf(std::string_view collection) {
    // The login is put in lower case, so its spelling does not matter: collection "Scores" and
    // login "Ab1" give "Scores_ab1". A change of login leads to other files.
    return std::string(collection) + "_" + CUtilities::ToLower(Preferences::Get("loginId", "def"));
}

// Returns true if the document is stored or there was nothing to store, and false if the update or
// the stored document cannot be split into pairs or the writing fails. In the first two cases of
// failure the file is not touched.
bool StorageManager::SaveOrUpdateDocumentByKeyValueInLocal(const std::string& a_CollectionName, const std::string& a_Json) {
    DebugUtils::Log(" CollectionName = " + a_CollectionName);
    if (a_Json.empty()) return true;
    // A missing file and an empty one both give an empty text, and both lead to a new document
    // below.
    const std::string file = FileOf(a_CollectionName), before = DataFolder::Read(file).value_or("");
    const auto update = MembersOf(a_Json);
    if (!update) {
        DebugUtils::Error("This is no update for " + file);
        return false;
    }
    if (before.empty()) {
        DebugUtils::Log("Creating & Writing...In " + file);
        // The first update is stored as it came, with its numbers and nulls. Only a later merge
        // rewrites the document from pairs.
        return DataFolder::Write(file, a_Json);
    }
    auto members = MembersOf(before);
    if (!members) {
        DebugUtils::Error(file + " cannot be read; it stays as it is");
        return false;
    }
    // Known keys keep their place and new ones go to the end: stored a = 1, b = 2 with the update
    // b = 3, c = 4 becomes a = 1, b = 3, c = 4. Since `MembersOf` drops null and empty values, an
    // update cannot clear a member.
    for (const auto& [key, value] : *update) {
        const auto known = std::ranges::find(*members, key, &CUtilities::TextPairs::value_type::first);
        if (known == members->end())
            members->emplace_back(key, value);
        else
            known->second = value;
    }
    DebugUtils::Log("Writing...In " + file);
    return DataFolder::Write(file, CUtilities::DictionaryToJson(*members));
}
std::string StorageManager::ReadFromGameSpecificData() const {
    const auto text = DataFolder::Read(FileOf(GameSpecificCollection));
    if (!text) DebugUtils::Log("UserProfileZenTrabo Missing : SaveFilePath = " + FileOf(GameSpecificCollection));
    // A missing document is returned as an empty text, so the caller cannot tell it from an empty
    // one.
    return text.value_or("");
}
std::string StorageManager::ReadFromUserData() const {
    const auto text = DataFolder::Read(FileOf(UserDataCollection));
    if (!text) DebugUtils::Log("UserData Missing");
    return text.value_or("");
}
// Tells a missing document from an empty one, which `ReadFromUserData` cannot.
bool StorageManager::UserDataExists() const { return DataFolder::Read(FileOf(UserDataCollection)).has_value(); }

void StorageManager::Log(std::string_view a_Message) { Loaded += ">>" + std::string(a_Message) + "\n"; }
const std::string& StorageManager::LoadingLogs() { return Loaded; }

// Translates four kinds of loading into the token. Any other kind leaves the token as it is and
// returns before the last log entry.
void StorageManager::LoadData(LoadUpdateNetworkCall a_eCall) {
    DebugUtils::Log("LoadData called");
    if (a_eCall == LoadUpdateNetworkCall::LoadInventory)
        Note(NetworkCall::LoadUserInventory);
    else if (a_eCall == LoadUpdateNetworkCall::LoadUserData)
        Note(NetworkCall::LoadGameSpecificUserData);
    else if (a_eCall == LoadUpdateNetworkCall::LoadUserEventsData)
        Note(NetworkCall::LoadUserEventsData);
    else if (a_eCall == LoadUpdateNetworkCall::LoadUserEventsDataOnly)
        Note(NetworkCall::LoadUserEventsDataOnly);
    else
        return;
    DebugUtils::Log("LoadUpdateNetworkCall." + NameOf(a_eCall) + " Called!!!!");
}
void StorageManager::CreateDefaultData(LoadUpdateNetworkCall a_eCall) {
    // Without this debug setting, no creation is noted.
    if (!CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild)) return;
    if (a_eCall == LoadUpdateNetworkCall::CreateUserData) Note(NetworkCall::CreateUserData);
    if (a_eCall == LoadUpdateNetworkCall::CreateInventoryAndUserProfile) Note(NetworkCall::CreateUserInventory);
}
void StorageManager::UpdateCommonCollection(LoadUpdateNetworkCall) {
    // The state machine or its manager may be absent. The update is noted then too; only the
    // status ResultPageDetails holds it back.
    const auto first = CGameFSM::S_FSM ? CGameFSM::S_FSM->FTUEManager() : Ref<CFTUEManager>();
    if (!first || first->GetStatus() != CFTUEManager::eFTUEStatus::ResultPageDetails) Note(NetworkCall::UpdateUserData);
}
void StorageManager::UpdateGameCollection(LoadUpdateNetworkCall a_eUpdateCall, bool a_ShallChangeState) {
    DebugUtils::Log("UpdateGameCollection : a_eUpdateCall = " + NameOf(a_eUpdateCall) +
                    " : a_ShallChangeState = " + (a_ShallChangeState ? "True" : "False"));
    // The token is the same for each kind of update; the checks below only add log entries.
    Note(NetworkCall::UpdateUserData);
    if (a_eUpdateCall == LoadUpdateNetworkCall::UpdateUserProfile)
        DebugUtils::Error("Do nont use this table to store user profile");
    if (a_eUpdateCall == LoadUpdateNetworkCall::UpdateUserWorldCUPDataJW)
        DebugUtils::Log("Updating User WorldCup Data JW......");
}
void StorageManager::UpdateNewUserData_ReInitFromEconomy() { Note(NetworkCall::ReUpdateNewUserData); }
void StorageManager::StartSyncToServer(std::string_view) { SyncToServerInProgress = true; }

DESCRIBE_ENUM(StorageManager_LoadUpdateNetworkCall, CreateInventoryAndUserProfile, CreateUserData, LoadInventory, LoadUserData,
              LoadUserEventsData, LoadUserEventsDataOnly, UpdateInventory, UpdateUserProfile, UpdateInventoryAndUserProfile,
              UpdateUserDailyObjectives, UpdateUserMail, UpdateUserMailInventoryProfile, UpdateUserSales, UpdateUserProfileForJW,
              UpdateUserAchivementJW, UpdateUserLocalStoageJW, UpdateUserWorldTourDataJW, UpdateUserWorldCUPDataJW,
              UpdateUserRemoveAd, UpdateUserOnlyBattingMode, UpdateUserOnlyBattingLevel, UpdateUserPlayerCountryLevel,
              UpdateUserQuickMatch_Over_2, UpdateUserQuickMatch_Over_5, UpdateUserQuickMatch_Over_20, SyncUserData,
              SyncUserInventory, SyncUserProfile, UpdateUserMultiplayerMatchCount, UpdateMultiplayerRewardLeague)
