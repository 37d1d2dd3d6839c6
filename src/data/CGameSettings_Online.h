// Online matches.
#pragma once

enum class CGameSettings_MultiplayerTossWonStatus;
struct Sprite;

namespace CGameSettings {
extern bool isUserPlayerOfMultiplayer; // this device was the room's master when the match began, or plays the computer
extern bool isMultiplayerMatchWithBot, IsMultiplayerMatchNotCompleted;
extern bool isResultDeclaredForceFully; // a player left
extern std::string matchEndReasonForMultiplayer;
inline constexpr const char* MovesFielders = "Your opponent is moving his fielders"; // said to who waits for the ball
inline constexpr const char* ServerGone = "server_gone"; // such a reason: who has won is not known yet
extern CGameSettings_MultiplayerTossWonStatus tossWonStatusOfMultiplayer;
extern bool IsAiChoose, m_ClientReachedToTossSceneForMultiplayer;
extern int m_PlayerTeamIDForMultiplayer;
extern DateTime currentHaltTimerTimeForMultiplayer; // when the application was paused
extern std::string m_UserNameForMultiplayer;        // the room master's, on both devices
extern std::string m_OpponentNameForMultiplayer;
extern std::shared_ptr<const Sprite> m_UserProfilePicTextureForMultiplayer, m_OpponentProfilePicTextureForMultiplayer;
extern int MultiplayerInitialScore, LeaderboardMaxRecordToShow, LeaderboardChallangersMaxRecordToShow, REWARD_PRICE_WINNER;
extern int REWARD_PRICE_RUNNER_UP, REWARD_PRICE_3_TO_10, REWARD_PRICE_TOP_20_PERCENT, REWARD_PRICE_TOP_50_PERCENT;
extern int TIME_TO_NOT_ACCESS_LEAGUE;
extern bool isAnyLeagueRunning;

void ResetMultiplayerRelatedVariables();

// Names and pictures of an online match; outside one these do nothing.
std::string GetPlayerProfileName();
std::string SetPlayerProfileNameWhenBotIsPlayingInMultiplayer();
void SetOpponentProfileNameWhenBotIsPlayingInMultiplayer(std::string_view botName);
void TellPlayersApart(); // when both are called the same, as guests may be
std::shared_ptr<const Sprite> SetPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> defaultTexture);
void SetOpponentPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> texture);
} // namespace CGameSettings
