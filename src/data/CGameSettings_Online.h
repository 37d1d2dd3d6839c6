// Names, pictures, result and rewards of online matches
#pragma once

enum class CGameSettings_MultiplayerTossWonStatus;
struct Sprite;

namespace CGameSettings {
// True if this device was the room's master when the match began, or if the opponent is the AI. The names and pictures in this
// file are stored from the master's point of view.
extern bool isUserPlayerOfMultiplayer;
extern bool isMultiplayerMatchWithBot, IsMultiplayerMatchNotCompleted;
extern bool isResultDeclaredForceFully; // the match ended early because a player left or was disconnected
extern std::string matchEndReasonForMultiplayer;
// shown to the batting user, who waits for the next ball meanwhile
inline constexpr const char* OpponentSetsFieldText = "Your opponent is moving his fielders";
// a value of `matchEndReasonForMultiplayer`: the server cannot be reached, so the winner is not known yet
inline constexpr const char* ServerUnreachableEndReason = "server_gone";
extern CGameSettings_MultiplayerTossWonStatus tossWonStatusOfMultiplayer;
extern bool IsAiChoose, m_ClientReachedToTossSceneForMultiplayer;
extern int m_PlayerTeamIDForMultiplayer;
extern DateTime currentHaltTimerTimeForMultiplayer; // the time at which the application was paused
extern std::string m_UserNameForMultiplayer;        // name of the room's master, on both devices
extern std::string m_OpponentNameForMultiplayer;
extern std::shared_ptr<const Sprite> m_UserProfilePicTextureForMultiplayer, m_OpponentProfilePicTextureForMultiplayer;
extern int MultiplayerInitialScore, LeaderboardMaxRecordToShow, LeaderboardChallangersMaxRecordToShow, REWARD_PRICE_WINNER;
extern int REWARD_PRICE_RUNNER_UP, REWARD_PRICE_3_TO_10, REWARD_PRICE_TOP_20_PERCENT, REWARD_PRICE_TOP_50_PERCENT;
extern int TIME_TO_NOT_ACCESS_LEAGUE;
extern bool isAnyLeagueRunning;

void ResetMultiplayerRelatedVariables();

// These functions set names and pictures for an online match. They do nothing in other matches.
std::string GetPlayerProfileName();
std::string SetPlayerProfileNameWhenBotIsPlayingInMultiplayer();
void SetOpponentProfileNameWhenBotIsPlayingInMultiplayer(std::string_view botName);
void MakeOnlineUserNamesDistinct(); // adds (1) and (2) if both players have the same name, as guests may have
std::shared_ptr<const Sprite> SetPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> defaultTexture);
void SetOpponentPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> texture);
} // namespace CGameSettings
