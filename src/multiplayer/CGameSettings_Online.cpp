#include "data/CGameSettings_Online.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "data/ResettableVariables.h"
#include "foundation/CUtilities_Text.h"
#include "match/CGameModuleHandler.h"
#include "platform/accounts/PlayerName.h"
#include "platform/interface/Text.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"

namespace CGameSettings {
bool isUserPlayerOfMultiplayer, isMultiplayerMatchWithBot, IsMultiplayerMatchNotCompleted, isResultDeclaredForceFully;
MultiplayerTossWonStatus tossWonStatusOfMultiplayer = MultiplayerTossWonStatus::None;
bool IsAiChoose, m_ClientReachedToTossSceneForMultiplayer;
int m_PlayerTeamIDForMultiplayer = -1;
DateTime currentHaltTimerTimeForMultiplayer;
std::string m_UserNameForMultiplayer, m_OpponentNameForMultiplayer;
std::shared_ptr<const Sprite> m_UserProfilePicTextureForMultiplayer, m_OpponentProfilePicTextureForMultiplayer;
int MultiplayerInitialScore = 500;
int LeaderboardMaxRecordToShow = 20;
int LeaderboardChallangersMaxRecordToShow = 5;
int REWARD_PRICE_WINNER = 10000;
int REWARD_PRICE_RUNNER_UP = 7500;
int REWARD_PRICE_3_TO_10 = 5000;
int REWARD_PRICE_TOP_20_PERCENT = 2000;
int REWARD_PRICE_TOP_50_PERCENT = 750;
int TIME_TO_NOT_ACCESS_LEAGUE = 30;
bool isAnyLeagueRunning;

PER_MATCH_VARIABLE(matchEndReasonForMultiplayer);
} // namespace CGameSettings

void CGameSettings::ResetMultiplayerRelatedVariables() {
    m_ClientReachedToTossSceneForMultiplayer = false;
    m_PlayerTeamIDForMultiplayer = -1;
    isUserPlayerOfMultiplayer = isMultiplayerMatchWithBot = isResultDeclaredForceFully = false;
    tossWonStatusOfMultiplayer = MultiplayerTossWonStatus::None;
    m_UserNameForMultiplayer.clear();
    m_OpponentNameForMultiplayer.clear();
    m_UserProfilePicTextureForMultiplayer = m_OpponentProfilePicTextureForMultiplayer = nullptr;
    // Does not call `SetUserTeamID` and `SetOppoTeamID`, because they would also overwrite the teams that the user has chosen for
    // quick matches.
    m_UserTeamId = 40009;
    m_OpponentTeamId = 40010;
    Preferences::Set("MultiplayerMatchUserTeamId", m_UserTeamId);
    Preferences::Set("MultiplayerMatchOpponentTeamId", m_OpponentTeamId);
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->m_matchdata = nullptr;
}

// Names and profile pictures of the two users in an online match
namespace {
bool IsSignedInToGooglePlayGames() {
    const auto services = PlatformServices::Instance();
    return services && services->IsUserLoggedIn() && services->LoggedInType() == PlatformServices::GPG;
}

// Settings with "User" in their names belong to player A, the user of the room's master device, and those with "Opponent" to
// player B. This is the same on both devices. In a match against the AI, the user of this device is player A.
bool IsLocalUserPlayerA() { return CGameSettings::isMultiplayerMatchWithBot || Service<Relay>().IsMaster(); }

// Returns the name in capitals and cut to the length that both devices can show.
std::string DisplayName(std::string_view name) {
    const std::string plain = CleanName(name);
    return CUtilities::Truncate(CUtilities::ToUpper(HasNoLettersInFont(plain) ? "USER X" : plain),
                                CGameSettings::mPlayerNameNeededLength);
}
} // namespace

std::string CGameSettings::GetPlayerProfileName() {
    const auto name =
        Preferences::Get(IsSignedInToGooglePlayGames() ? PlatformServices::GPG_USER_NAME : PlatformServices::GUEST_USER_NAME, "");
    return DisplayName(name);
}
std::string CGameSettings::SetPlayerProfileNameWhenBotIsPlayingInMultiplayer() {
    if (!IsMultiplayer()) return {};
    return (IsLocalUserPlayerA() ? m_UserNameForMultiplayer : m_OpponentNameForMultiplayer) = GetPlayerProfileName();
}
void CGameSettings::SetOpponentProfileNameWhenBotIsPlayingInMultiplayer(std::string_view botName) {
    if (IsMultiplayer()) (IsLocalUserPlayerA() ? m_OpponentNameForMultiplayer : m_UserNameForMultiplayer) = DisplayName(botName);
}
void CGameSettings::MakeOnlineUserNamesDistinct() {
    // a name that was cut short may end with a space, which `CleanName` removes
    const std::string name = CleanName(m_UserNameForMultiplayer);
    if (name != CleanName(m_OpponentNameForMultiplayer)) return;
    m_UserNameForMultiplayer = name + " (1)";
    m_OpponentNameForMultiplayer = name + " (2)";
}
std::shared_ptr<const Sprite>
CGameSettings::SetPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> defaultTexture) {
    if (!IsMultiplayer()) return {};
    if (IsSignedInToGooglePlayGames() && PlatformServices::Instance()->gpgUserProfilePic)
        defaultTexture = PlatformServices::Instance()->gpgUserProfilePic;
    return (IsLocalUserPlayerA() ? m_UserProfilePicTextureForMultiplayer : m_OpponentProfilePicTextureForMultiplayer) =
               defaultTexture;
}
void CGameSettings::SetOpponentPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> texture) {
    if (IsMultiplayer())
        (IsLocalUserPlayerA() ? m_OpponentProfilePicTextureForMultiplayer : m_UserProfilePicTextureForMultiplayer) =
            std::move(texture);
}
