// The user's saved profile, and the values that are saved beside it.
#include "data/SerializedSave.h"
#include "flow/GameProgram.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"
#include "loading/CUserProfileJW.h"
#include "loading/StorageManager.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

// Splits the file in which older versions of the game saved both documents of the user.
void GameProgram::SplitDataFileWithRespectToNewFlow(const std::string& file) {
    const auto text = GameDataFolder::Read(file);
    if (!text) return;
    try {
        const JSON before(*text);
        const auto move = [&](const char* collection, std::initializer_list<const char*> keys) {
            JSON document;
            document.SetType(JSONType::OBJECT);
            for (const char* key : keys)
                if (before.ContainsKey(key)) document.Add(key, before[key]);
            return StorageManager::Instance().SaveOrUpdateDocumentByKeyValueInLocal(collection, document.ToString());
        };
        const bool isMoved =
            move(StorageManager::GameSpecificCollection,
                 {"uid", "pro2", "storage2", "ach2", "dob2", "fixture", "fixtureTeam", "season", "WorldCup_QualifierStage",
                  "WorldCup_GroupStage", "WorldCup_SemifinalStage", "WorldCup_FinalStage", "WorldCup_UserInfo"}) &&
            move(StorageManager::UserDataDocument, {"uid", "pro1", "inv", "pendingGiftCard"});
        if (isMoved) GameDataFolder::Delete(file);
    } catch (const std::exception& error) { SerializedSave::RenameDamagedFile(file, error.what()); }
}

void GameProgram::PostUserDataLoadedCallback(std::string response, bool a_proceed) {
    if (response.empty()) response = StorageManager::Instance().ReadFromGameSpecificData();
    if (!response.empty()) try {
            const JSON document(response);
            SetUserProfile(document);
            ApplyUserDataRecords(document);
        } catch (const std::exception& error) {
            DebugUtils::Error(std::string("The stored profile cannot be read: ") + error.what());
        }
    if (a_proceed) PostUserDataLoadComplete();
}
void GameProgram::PostUserDataLoadComplete() { StorageManager::Instance().LoadLatestDailyObjectives(); }

void GameProgram::SetUserProfile(const JSON& document) {
    if (!document.ContainsKey("pro2")) return;
    std::string line = document["pro2"].AsString();
    std::erase_if(line, [](char letter) { return letter == ';' || letter == '"'; });
    std::vector<std::string> values;
    for (size_t from = 0; from <= line.size();) {
        const size_t end = std::min(line.find(',', from), line.size());
        values.push_back(line.substr(from, end - from));
        from = end + 1;
    }
    auto& profile = CUserProfileJW::Instance().JWProfileData();
    const std::string uid = document.ContainsKey("uid") ? document["uid"].AsString() : "";
    const auto whole = [](int& place) {
        return [&place](const std::string& text) { place = CUtilities::ParseInteger<int>(text); };
    };
    const std::vector<std::function<void(const std::string&)>> places{
        // the experience points are assigned directly, because their setter only works in the world tour
        whole(profile.m_iGameXP),
        whole(profile.m_iMatchWin),
        whole(profile.m_iMatchLose),
        whole(profile.m_iMatchDraw),
        [&](const std::string& text) { profile.m_strTeamName = !text.empty()  ? text
                                                               : !uid.empty() ? uid
                                                                              : "ZenTraboTeam"; },
        [&](const std::string& text) {
            const auto status = EnumMemberNamed<CFTUEManager_eFTUEStatus>(text);
            if (!status) throw std::runtime_error("there is no stage \"" + text + "\"");
            profile.SetFTUEStatus(*status);
        },
        whole(profile.m_FAVTeamID),
        [&](const std::string& text) { profile.m_CardsGranted = stringExtensions::ToBool(text); },
        [&](const std::string& text) { profile.m_iTeamLogoId = std::max(0, CUtilities::ParseInteger<int>(text)); },
        whole(m_UserHomeFavTeamsId),
        whole(profile.m_iSyncVersion),
        [&](const std::string& text) {
            // the preference changes at once, but the profile is saved more rarely
            if (Preferences::Has("UserOnlyBatsFavTeamsId")) return;
            m_UserOnlyBatsFavTeamsId = CUtilities::ParseInteger<int>(text);
            Preferences::Set("UserOnlyBatsFavTeamsId", UserOnlyBatsFavTeamsId());
        }};
    for (size_t i = 0; i < std::min(values.size(), places.size()); ++i) try {
            places[i](values[i]);
        } catch (const std::exception& error) { // an invalid value leaves the member unchanged
            DebugUtils::Error("The stored profile, value " + std::to_string(i) + ": " + error.what());
        }
}

void GameProgram::ApplyUserDataRecords(const JSON& document) {
    if (document.ContainsKey("PlayerCountryLevel_Info")) {
        m_PlayerCountryLevel = document["PlayerCountryLevel_Info"].AsString();
        Preferences::Set("PlayerCountry", m_PlayerCountryLevel);
    }
    struct Record {
        const char *Key, *PreferenceKey;
        int GameProgram::* Member;
    };
    for (const Record& record : {Record{"RemoveAds_Info", "remove_ads", &GameProgram::m_IsRemoveAdPurchased},
                                 Record{"OnlyBatting_Info", "OnlyBatting_mode", &GameProgram::m_IsOnlyBattingPurchased},
                                 Record{"OnlyBattingLevel_Info", "OnlyBattingLevel", &CGameFSM::m_OnlyBattingLevel},
                                 Record{"QuickMatchOver_2", "QuickMatchMode_2", &GameProgram::m_QuickMatch_Over_2},
                                 Record{"QuickMatchOver_5", "QuickMatchMode_5", &GameProgram::m_QuickMatch_Over_5},
                                 Record{"QuickMatchOver_20", "QuickMatchMode_20", &GameProgram::m_QuickMatch_Over_20}})
        if (document.ContainsKey(record.Key)) {
            this->*record.Member = CUtilities::ParseInteger<int>(document[record.Key].AsString());
            Preferences::Set(record.PreferenceKey, this->*record.Member);
        }
}

using Kind = StorageManager_LoadUpdateNetworkCall;
void GameProgram::SaveScoreCompleted() { StorageManager::Instance().UpdateGameCollection(Kind::UpdateUserWorldCUPDataJW, false); }
void GameProgram::UpdateZenTraboUserProfile() {
    StorageManager::Instance().UpdateGameCollection(Kind::UpdateUserProfileForJW, true);
}
void GameProgram::GrantFirst11Cards() {
    CUserProfileJW::Instance().JWProfileData().SetFTUECardsGranted(true);
    UpdateZenTraboUserProfile();
}
