// The user's settings and some small counters, stored on this device
#pragma once

enum class CGameSettings_DifficultySettings;
enum class CommentaryManager_Commentator;
enum class CommentaryManager_LanguageType;

namespace CGameSettings {
CGameSettings_DifficultySettings DifficultySetting(); // where the user cannot choose a difficulty: saves and returns `PRO`
void SetDifficultySetting(CGameSettings_DifficultySettings level);
bool IsHapticFeedBackOn();
void SetIsHapticFeedBackOn(bool on);
bool m_CanPlaySfx();
void SetCanPlaySfx(bool on);
bool m_CanPlayMusic();
void SetCanPlayMusic(bool on);
bool m_IsMusicShuffleToggleOn();
void SetIsMusicShuffleToggleOn(bool on);
bool m_CanPlayCommentary();
void SetCanPlayCommentary(bool on);
CommentaryManager_Commentator GetSelectedCommentator();
CommentaryManager_LanguageType GetSelectedCommentryLanguage();
void SetCommentaryData(CommentaryManager_Commentator commentator, CommentaryManager_LanguageType language);
void CallBiEventForCommentator();
bool shouldAssistGame();
void SetShouldAssistGame(bool assist);
bool remindOfGameAssist();
void SetRemindOfGameAssist(bool remind);
bool hasShownGameAssistIntro(); // despite its name, true as long as the introduction has not been shown
void SetShouldShowGameAssistIntro(bool toBeShown);
int totalMatchesPlayed();
void SetTotalMatchesPlayed(int count);
bool isGDPRTermsAccepted();
void SetIsGDPRTermsAccepted(bool accepted);
bool HasUserSelectedTeam();
void SetHasUserSelectedTeam(bool selected);
bool StadiumLayoutCutscenePlayed();
void SetStadiumLayoutCutscenePlayed(bool played);
bool GetUserPlayerTutorial();
void SetUserPlayerTutorial(bool played);
void AddXpLocally(int xp);
void ResetMatchXpToZero();
bool IsControlsChangedFromSettings();
void SetControlsChangedFromSettings(const std::string& text);
int GetTouchTutorialPopupDisplayCount();
void SetTouchTutorialPopupDisplayCount(int count);
std::string GetTouchControlPopupDisplayTime();
void SetTouchControlPopupDisplayTime(const std::string& time);
bool IsCommentaryChangedFromSettings();
void SetCommentaryPopupDisplayCount(int count);
std::string GetCommentaryPopupDisplayTime();
void SetCommentaryPopupDisplayTime(const std::string& time);
std::string ZRTAcademyLastPlayedSeason();
void SetZRTAcademyLastPlayedSeason(const std::string& season);
int ZRTAcademyLastSeasonCount();
void SetZRTAcademySeenSeasonCount(int count);
std::string ZRTVaultLastPlayedSeason();
void SetZRTVaultLastPlayedSeason(const std::string& season);
int ZRTVaultLastSeasonCount();
void SetZRTVaultSeenSeasonCount(int count);
} // namespace CGameSettings
