/*
 * Keeps the player's profile in memory and saves it in two forms: a serialized file for each
 * account, and a compact line of text in the local document store. `CUserProfileJW::Instance`
 * notices a change of account and reloads the profile through `Load`, which starts from the
 * default data. Changes to `CUserProfileData` stay in memory until `SaveAllData` writes both
 * forms, so they have to go through it to last.
 */
#include "loading/CUserProfileJW.h"
#include "data/SerializedSave.h"
#include "data/StringCipher.h"
#include "flow/GameProgram.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "loading/PlayerDefaultData.h"
#include "loading/StorageManager.h"
#include "modes/FTUEEnums.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"

// Replaces the points rather than adding to them, and ignores the call outside the World Tour
// mode.
void CUserProfileData::SetWorldTourXP(int points) {
    if (CGameFSM::S_FSM && CGameFSM::S_FSM->CurrentGameMode == CGameFSM::EGameMode::WorldTour) m_iGameXP = points;
}
void CUserProfileData::SetFTUEStatus(CFTUEManager_eFTUEStatus a_Status) {
    m_FTUEStatus = a_Status;
    DebugUtils::Log(" FTUE Status saved as : " + NameOf(a_Status));
}

// Gives twelve fields separated by commas and ended by a semicolon, such as
// "120,3,1,0,Lions,Start,7,True,2,4,1,5;". They are known only by position: points, wins, losses,
// draws, name, status, favourite team, cards granted, logo, two more favourite teams around the
// sync version. Changing the order changes the meaning of saved texts.
std::string CUserProfileData::GetString() const {
    std::string name = m_strTeamName; // written without characters that would end the field or the whole text
    std::erase_if(name, [](char letter) {
        // The test for `letter >= 0` keeps the bytes of accented and other non-ASCII letters,
        // which are negative where `char` is signed. "A,B;" becomes "AB".
        return (letter >= 0 && letter < ' ') || letter == ',' || letter == ';' || letter == '"' || letter == '\\';
    });
    const auto game = CGameFSM::S_FSM;
    std::string line;
    for (const int value : {m_iGameXP, m_iMatchWin, m_iMatchLose, m_iMatchDraw}) line += std::to_string(value) + ",";
    line +=
        name + "," + NameOf(m_FTUEStatus) + "," + std::to_string(m_FAVTeamID) + "," + (m_CardsGranted ? "True" : "False") + ",";
    line += std::to_string(m_iTeamLogoId) + "," + std::to_string(game ? game->UserHomeFavTeamsId() : 0) + ",";
    return line + std::to_string(m_iSyncVersion) + "," + std::to_string(game ? game->UserOnlyBatsFavTeamsId() : -1) + ";";
}
// Changes only the profile in memory. `m_FAVTeamID` and `m_iSyncVersion` keep their values, and a
// player at `MainMenuWorldCupMatch` keeps that status instead of going back to `Start`.
void CUserProfileData::ResetData() {
    if (!CDebugSettings::IsOn(&CDebugSettings::skipFTUE))
        SetFTUEStatus(m_FTUEStatus == CFTUEManager_eFTUEStatus::MainMenuWorldCupMatch ? m_FTUEStatus
                                                                                      : CFTUEManager_eFTUEStatus::Start);
    m_CardsGranted = false;
    m_iGameXP = m_iMatchWin = m_iMatchLose = m_iMatchDraw = 0;
    m_iTeamLogoId = -1;
    m_strTeamName = CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild) ? "YOU" : "";
}

// Compares the account at every call. A change from "A" to "B" loads the profile of "B", but if no
// account was known before, the ID is only recorded. It is stored before `Load` runs, so a nested
// call doesn't load again.
CUserProfileJW& CUserProfileJW::Instance() {
    static CUserProfileJW store;
    const std::string player = Preferences::Get(PlatformServices::PLAYER_ID, "");
    // the user has signed in to another account
    if (store.AccountId != player && !std::exchange(store.AccountId, player).empty()) store.Load();
    return store;
}
void CUserProfileJW::Load() {
    const auto program = GameProgram::Instance();
    const auto defaults = program ? program->m_PlayerDefaultData : nullptr;
    // A copy, so that neither the saved values nor later changes reach the shared default data.
    const CUserProfileData fresh = defaults && defaults->profileData ? *defaults->profileData : CUserProfileData();
    m_ProfileData = std::make_shared<CUserProfileData>(fresh);
    SerializedSave::Load(StorageManager::AccountFileName(m_UserProfileFileName), m_ProfileData);
    // `SerializedSave::Load` leaves no profile if the file is damaged
    if (!m_ProfileData) m_ProfileData = std::make_shared<CUserProfileData>(fresh);
}
void CUserProfileJW::SaveToDocument() const {
    StorageManager::Instance().SaveOrUpdateDocumentByKeyValueInLocal(
        StorageManager::GameSpecificCollection, CUtilities::DictionaryToJson({{"pro2", m_ProfileData->GetString()}}));
}
// Both forms are written from the same profile, which must not be null here; `Load` makes sure of
// that.
void CUserProfileJW::SaveAllData() {
    SerializedSave::Save(StorageManager::AccountFileName(m_UserProfileFileName), *m_ProfileData);
    SaveToDocument();
}
void CUserProfileJW::SetFTUEStatus(CFTUEManager_eFTUEStatus a_Status, bool a_ShouldSaveToFile) {
    DebugUtils::Log("SetFTUEStatus : a_Status = " + NameOf(a_Status) +
                    " : a_ShouldSaveToFile = " + (a_ShouldSaveToFile ? "True" : "False"));
    m_ProfileData->SetFTUEStatus(a_Status);
    // Without saving, the new status is lost on exit unless a later `SaveAllData` writes it.
    if (a_ShouldSaveToFile) SaveAllData();
}

// The two favourite teams that `GetString` takes from `CGameFSM` are absent here, since they
// aren't part of the profile.
DESCRIBE(CUserProfileData, m_FTUEStatus, m_FAVTeamID, m_iGameXP, m_iMatchWin, m_iMatchLose, m_iMatchDraw, m_strTeamName,
         m_iTeamLogoId, m_iSyncVersion, m_CardsGranted)
