// The player's choices and small counters on this device.
#pragma once
#include "data/CGameSettingsEnums.h"

enum class CommentaryManager_Commentator;
enum class CommentaryManager_LanguageType;

namespace CGameSettings {
DifficultySettings DifficultySetting(); // PRO where there is no choice
void SetDifficultySetting(DifficultySettings level);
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
bool hasShownGameAssistIntro(); // true while it is still to be shown
void SetHasShownGameAssistIntro(bool toBeShown);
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
void SetZRTAcademyLastSeasonCount(int count);
std::string ZRTVaultLastPlayedSeason();
void SetZRTVaultLastPlayedSeason(const std::string& season);
int ZRTVaultLastSeasonCount();
void SetZRTVaultLastSeasonCount(int count);
int UserTeamID(); // kept on the device for quick and online matches, in memory for the others
void SetUserTeamID(int teamId);
int OppoTeamID();
void SetOppoTeamID(int teamId);

bool GetPlayerID_HasKey(int playerId);
void SetPlayerID_Prefs(int playerId);
int GetPlayerBT(int playerId);
void SetPlayerBT(int playerId, int level);
int GetPlayerBO(int playerId);
void SetPlayerBO(int playerId, int level);
int GetPlayerFD(int playerId);
void SetPlayerFD(int playerId, int level);
int GetPlayerCurrentBTUpgrade(int playerId);
void SetPlayerCurrentBTUpgrade(int playerId, int value);
int GetPlayerCurrentBOUpgrade(int playerId);
void SetPlayerCurrentBOUpgrade(int playerId, int value);
int GetPlayerCurrentFDUpgrade(int playerId);
void SetPlayerCurrentFDUpgrade(int playerId, int value);
int GetPlayerSH(int playerId); // shot tier, 0 to 4
void SetPlayerSH(int playerId, int tier);
float GetPlayerCurrentFatigue(int playerId);
void SetPlayerCurrentFatigue(int playerId, float fatigue);
std::string GetPlayerStartFatigueTime(int playerId);
void SetPlayerStartFatigueTime(int playerId, const std::string& time);
std::string GetPlayerEndFatigueTime(int playerId);
void SetPlayerEndFatigueTime(int playerId, const std::string& time);
bool GetIsPlayerFatigue(int playerId);
void SetIsPlayerFatigue(int playerId, bool fatigued);
int GetPlayerFTMoney(int playerId); // coins that clear the fatigue
void SetPlayerFTMoney(int playerId, int coins);
bool GetPlayerPartofEleven(int playerId);
void SetPlayerPartofEleven(int playerId, bool isPart);
} // namespace CGameSettings
