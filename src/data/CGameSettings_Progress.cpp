#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"

using Tavmo::Framework::PlatformServices::IUserDataService;

namespace {
// User data that are set before anybody has signed in are stored on the device, and sent to the first account that signs in.
constexpr const char* UnsentUserDataKey = "UnsentUserData";
using Texts = std::map<std::string, std::string>;

Texts LoadUnsentUserData() {
    Texts texts;
    if (Preferences::Has(UnsentUserDataKey)) ReadJson(Preferences::Get(UnsentUserDataKey, "{}"), texts);
    return texts;
}

std::shared_ptr<IUserDataService> SendUnsentDataAndGetService() {
    auto service = PlatformServices::Current<IUserDataService>();
    if (service && Preferences::Has(UnsentUserDataKey)) {
        service->SetUserData(LoadUnsentUserData());
        Preferences::Delete(UnsentUserDataKey);
    }
    return service;
}

// A text that is not a number or a truth value counts as absent, because it would otherwise block its feature for ever. It is
// logged once.
void WarnUnreadableOnce(const std::string& key) {
    static std::set<std::string> reported;
    if (reported.insert(key).second) DebugUtils::Warning("The user data under " + key + " cannot be read; it counts as absent");
}
int GetUserDataNumber(const std::string& key) {
    const std::string text = CGameSettings::GetData(key);
    if (text.empty()) return 0;
    if (stringExtensions::ToInt(text, 0) != stringExtensions::ToInt(text, 1)) WarnUnreadableOnce(key);
    return stringExtensions::ToInt(text);
}
bool GetUserDataFlag(const std::string& key) {
    const std::string text = CGameSettings::GetData(key);
    if (text.empty()) return false;
    if (stringExtensions::ToBool(text, false) != stringExtensions::ToBool(text, true)) WarnUnreadableOnce(key);
    return stringExtensions::ToBool(text);
}

// Waits until the account's data are loaded: before that every number reads as 0, and adding to it would overwrite the real one.
Task<> AddToUserNumber(std::string key, int amount) {
    co_await Until(PlatformServices::HasLoadedUserData);
    CGameSettings::SetData(key, GetUserDataNumber(key) + amount);
}

std::string UserDataKeyForOwnTeam(const char* what) { return std::to_string(CGameSettings::UserTeamID()) + what; }
} // namespace

void CGameSettings::SetData(const std::string& key, const std::string& value) {
    if (const auto service = SendUnsentDataAndGetService()) return service->SetUserData(key, value);
    Texts texts = LoadUnsentUserData();
    texts[key] = value;
    Preferences::Set(UnsentUserDataKey, WriteJson(texts));
}
void CGameSettings::SetData(const std::string& key, const char* value) { SetData(key, std::string(value)); }
void CGameSettings::SetData(const std::string& key, bool value) { SetData(key, value ? "True" : "False"); }
void CGameSettings::SetData(const std::string& key, int value) { SetData(key, std::to_string(value)); }
std::string CGameSettings::GetData(const std::string& key) {
    if (const auto service = SendUnsentDataAndGetService()) return service->GetUserData(key);
    return LoadUnsentUserData()[key];
}

bool CGameSettings::GetPlayerOwn(int playerId) { return GetUserDataFlag(std::to_string(playerId) + "_Owned"); }
void CGameSettings::SetPlayerOwn(int playerId, bool owned) { SetData(std::to_string(playerId) + "_Owned", owned); }
bool CGameSettings::GetCommentatorPurchased(const std::string& productId) {
    return GetUserDataFlag(productId + "_commentator_purchased");
}
void CGameSettings::SetCommentatorPurchased(const std::string& productId) { SetData(productId + "_commentator_purchased", true); }
std::string CGameSettings::CommentatorRentedKey(const std::string& productId) { return productId + "_commentator_rented"; }
bool CGameSettings::GetCommentatorRented(const std::string& productId) {
    return GetUserDataFlag(CommentatorRentedKey(productId));
}
void CGameSettings::SetCommentatorRented(const std::string& productId) { SetData(CommentatorRentedKey(productId), true); }
void CGameSettings::ReSetCommentatorRented(const std::string& productId) { SetData(CommentatorRentedKey(productId), false); }
std::string CGameSettings::IsTournamentPurchased(const std::string& tournamentName) { return GetData(tournamentName); }
void CGameSettings::SetTournamentPurchased(const std::string& tournamentName) {
    Preferences::Set(tournamentName, true);
    SetData(tournamentName, true);
}
std::string CGameSettings::GetAdsRemovalStatus() { return GetData("REMOVE_ADS"); }
void CGameSettings::SetAdsRemovalStatus() { SetData("REMOVE_ADS", "OWN"); }

std::string CGameSettings::GetCareermodeProgressData() { return GetData("m_CareerModeProgressKey"); }
void CGameSettings::SetCareermodeProgressData(const std::string& progress) { SetData("m_CareerModeProgressKey", progress); }
int CGameSettings::GetPlayerXp() { return GetUserDataNumber("PlayerXp"); }
Listeners<int> CGameSettings::m_XpGained;
void CGameSettings::SetPlayerXp(int gained) {
    if (!m_UsePlayerUpgradeSystem) return;
    AddToUserNumber("PlayerXp", gained);
    m_XpGained(gained);
}
int CGameSettings::GetToken(eTokenType tokenType) {
    if (GetData(NameOf(tokenType)).empty()) AddToken(tokenType, 0);
    return GetUserDataNumber(NameOf(tokenType));
}
void CGameSettings::AddToken(eTokenType tokenType, int value) {
    if (m_UsePlayerUpgradeSystem) AddToUserNumber(NameOf(tokenType), value);
}
std::string CGameSettings::GetUserGameName() { return GetData("PlayerName"); }
void CGameSettings::SetUserGameName(const std::string& name) {
    DebugUtils::Log("c_sess_playername"); // the name is private and must not be logged
    SetData("PlayerName", name);
}

int CGameSettings::GetTeamTotalMatchesPlayed() { return GetUserDataNumber(UserDataKeyForOwnTeam("_TotalMatchesPlayed")); }
void CGameSettings::SetTeamTotalMatchesPlayed() { AddToUserNumber(UserDataKeyForOwnTeam("_TotalMatchesPlayed"), 1); }
int CGameSettings::GetTeamTotalMatchesWon() { return GetUserDataNumber(UserDataKeyForOwnTeam("_TotalMatchesWon")); }
void CGameSettings::SetTeamTotalMatchesWon() { AddToUserNumber(UserDataKeyForOwnTeam("_TotalMatchesWon"), 1); }
int CGameSettings::CalculateTeamWinPercentage() {
    const int played = std::max(GetTeamTotalMatchesPlayed(), GetTeamTotalMatchesWon()); // older versions counted only victories
    return played == 0 ? 0 : static_cast<int>(Round(GetTeamTotalMatchesWon() * 100.0 / played));
}
bool CGameSettings::ShowTournamentTeamSelection() { return GetUserDataFlag(NameOf(m_CurrentTeamIdMode)); }
void CGameSettings::SetTournamentTeamSelection(bool isChosen) { SetData(NameOf(m_CurrentTeamIdMode), isChosen); }
void CGameSettings::SetTeamIdfor(const std::string& key, int teamId) { SetData(key, teamId); }
