// The user's settings and some small counters, saved on this device.
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "platform/services/Relay.h"
#include "platform/storage/Storage.h"
#include "presentation/CommentaryManager.h"
#include "presentation/CommentaryManagerEnums.h"
#include "services/PlatformServices.h"

namespace {
// Counters are saved as text. A text that is not a number is ignored and replaced by the next write.
int ReadCounter(const char* key) { return stringExtensions::ToInt(Preferences::Get(key, "")); }
} // namespace

using DifficultySettings = CGameSettings::DifficultySettings;

namespace {
void SaveDifficulty(DifficultySettings level) {
    Preferences::Set("DifficultySettings", static_cast<int>(level));
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->SetDifficultySettingConfig(static_cast<int>(level));
}
} // namespace

DifficultySettings CGameSettings::DifficultySetting() {
    if (!m_EnableDifficultySettings || !CurrentMode().HasDifficultyLevels) SaveDifficulty(DifficultySettings::PRO);
    return static_cast<DifficultySettings>(Preferences::Get("DifficultySettings", static_cast<int>(DifficultySettings::PRO)));
}
void CGameSettings::SetDifficultySetting(DifficultySettings level) {
    SaveDifficulty(m_EnableDifficultySettings ? level : DifficultySettings::PRO);
}

// --- Sound, commentary, vibration
bool CGameSettings::IsHapticFeedBackOn() { return Preferences::Get("IsHapticFeedBackOn", true); }
void CGameSettings::SetIsHapticFeedBackOn(bool on) { Preferences::Set("IsHapticFeedBackOn", on); }
bool CGameSettings::m_CanPlaySfx() { return Preferences::Get("SoundOn", true); }
void CGameSettings::SetCanPlaySfx(bool on) {
    Preferences::Set("SoundOn", on);
    m_SFXStatusChanged(on);
}
bool CGameSettings::m_CanPlayMusic() { return Preferences::Get("MusicOn", true); }
void CGameSettings::SetCanPlayMusic(bool on) {
    Preferences::Set("MusicOn", on);
    m_MusicStatusChanged(on);
}
bool CGameSettings::m_IsMusicShuffleToggleOn() { return Preferences::Get("MusicToggleOn", false); }
void CGameSettings::SetIsMusicShuffleToggleOn(bool on) { Preferences::Set("MusicToggleOn", on); }
bool CGameSettings::m_CanPlayCommentary() { return Preferences::Get("Commentary", true); }
void CGameSettings::SetCanPlayCommentary(bool on) { Preferences::Set("Commentary", on); }
CommentaryManager_Commentator CGameSettings::GetSelectedCommentator() {
    constexpr auto otherwise = CommentaryManager_Commentator::Varek_Moltz;
    return static_cast<CommentaryManager_Commentator>(Preferences::Get("Commentator", static_cast<int>(otherwise)));
}
CommentaryManager_LanguageType CGameSettings::GetSelectedCommentryLanguage() {
    constexpr auto otherwise = CommentaryManager_LanguageType::Varek_Moltz_English;
    return static_cast<CommentaryManager_LanguageType>(Preferences::Get("CommentryLanguage", static_cast<int>(otherwise)));
}
void CGameSettings::SetCommentaryData(CommentaryManager_Commentator commentator, CommentaryManager_LanguageType language) {
    Preferences::Set("Commentator", static_cast<int>(commentator));
    Preferences::Set("CommentryLanguage", static_cast<int>(language));
}
void CGameSettings::CallBiEventForCommentator() {
    if (Preferences::Has("AppInstalled")) return;
    Preferences::Set("AppInstalled", "true");
    CommentaryManager::CommentarySelectionBiEvent("Installed");
}

// --- Help for new users
bool CGameSettings::shouldAssistGame() { return Preferences::Get("GameAssistOn", true); }
void CGameSettings::SetShouldAssistGame(bool assist) { Preferences::Set("GameAssistOn", assist); }
bool CGameSettings::remindOfGameAssist() { return Preferences::Get("RemindOfGameAssist", true); }
void CGameSettings::SetRemindOfGameAssist(bool remind) { Preferences::Set("RemindOfGameAssist", remind); }
bool CGameSettings::hasShownGameAssistIntro() { return Preferences::Get("HasShownGameAssistIntro", true); }
void CGameSettings::SetShouldShowGameAssistIntro(bool toBeShown) { Preferences::Set("HasShownGameAssistIntro", toBeShown); }
int CGameSettings::totalMatchesPlayed() { return Preferences::Get("TotalMatchesPlayed", 0); }
void CGameSettings::SetTotalMatchesPlayed(int count) { Preferences::Set("TotalMatchesPlayed", count); }
bool CGameSettings::isGDPRTermsAccepted() { return Preferences::Get("IsGDPRTermsAccepted", false); }
void CGameSettings::SetIsGDPRTermsAccepted(bool accepted) { Preferences::Set("IsGDPRTermsAccepted", accepted); }
bool CGameSettings::HasUserSelectedTeam() { return Preferences::Get("HasUserSelectedTeam", false); }
void CGameSettings::SetHasUserSelectedTeam(bool selected) { Preferences::Set("HasUserSelectedTeam", selected); }
bool CGameSettings::StadiumLayoutCutscenePlayed() { return Preferences::Get("StadiumLayoutCutscenePlayed", false); }
void CGameSettings::SetStadiumLayoutCutscenePlayed(bool played) { Preferences::Set("StadiumLayoutCutscenePlayed", played); }
bool CGameSettings::GetUserPlayerTutorial() { return Preferences::Get("Tutorial", false); }
void CGameSettings::SetUserPlayerTutorial(bool played) {
    Preferences::Set("Tutorial", played);
    m_userPlayedTutorial = played;
}
void CGameSettings::AddXpLocally(int xp) {
    m_TotalMatchXp = Preferences::Get("TotalMatchXp", 0) + xp;
    Preferences::Set("TotalMatchXp", m_TotalMatchXp);
    DebugUtils::Log("MatchXP: " + std::to_string(m_TotalMatchXp));
}
void CGameSettings::ResetMatchXpToZero() { Preferences::Set("TotalMatchXp", 0); }

// --- When popups were shown last, and how often
bool CGameSettings::IsControlsChangedFromSettings() { return !Preferences::Get("controls_changed", "").empty(); }
void CGameSettings::SetControlsChangedFromSettings(const std::string& text) { Preferences::Set("controls_changed", text); }
int CGameSettings::GetTouchTutorialPopupDisplayCount() { return ReadCounter("touchcontrolpopupdisplayCount"); }
void CGameSettings::SetTouchTutorialPopupDisplayCount(int count) {
    Preferences::Set("touchcontrolpopupdisplayCount", std::to_string(count));
}
std::string CGameSettings::GetTouchControlPopupDisplayTime() { return Preferences::Get("TouchControlPopupDisplayTime", ""); }
void CGameSettings::SetTouchControlPopupDisplayTime(const std::string& time) {
    Preferences::Set("TouchControlPopupDisplayTime", time);
}
bool CGameSettings::IsCommentaryChangedFromSettings() {
    return !Preferences::Get("commentary_changed_from_settings", "").empty();
}
void CGameSettings::SetCommentaryPopupDisplayCount(int count) {
    Preferences::Set("commentarypopupdisplayCount", std::to_string(count));
}
std::string CGameSettings::GetCommentaryPopupDisplayTime() { return Preferences::Get("CommentaryPopupDisplayTime", ""); }
void CGameSettings::SetCommentaryPopupDisplayTime(const std::string& time) {
    Preferences::Set("CommentaryPopupDisplayTime", time);
}

// --- Seasons of the academy and the vault
std::string CGameSettings::ZRTAcademyLastPlayedSeason() { return Preferences::Get("LastPlayedAcademySeason", ""); }
void CGameSettings::SetZRTAcademyLastPlayedSeason(const std::string& season) {
    Preferences::Set("LastPlayedAcademySeason", season);
}
int CGameSettings::ZRTAcademyLastSeasonCount() { return Preferences::Get("LastAcademySeasonCount", 0); }
void CGameSettings::SetZRTAcademySeenSeasonCount(int count) { Preferences::Set("LastAcademySeasonCount", count); }
std::string CGameSettings::ZRTVaultLastPlayedSeason() { return Preferences::Get("LastPlayedVaultSeason", ""); }
void CGameSettings::SetZRTVaultLastPlayedSeason(const std::string& season) { Preferences::Set("LastPlayedVaultSeason", season); }
int CGameSettings::ZRTVaultLastSeasonCount() { return Preferences::Get("LastVaultSeasonCount", 0); }
void CGameSettings::SetZRTVaultSeenSeasonCount(int count) { Preferences::Set("LastVaultSeasonCount", count); }
