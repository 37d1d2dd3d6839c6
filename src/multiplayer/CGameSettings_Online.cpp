#include "data/CGameSettings_Online.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "data/Facts.h"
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

// Forgotten when another match begins
MATCH_FACT(matchEndReasonForMultiplayer);
} // namespace CGameSettings

void CGameSettings::ResetMultiplayerRelatedVariables() {
    m_ClientReachedToTossSceneForMultiplayer = false;
    m_PlayerTeamIDForMultiplayer = -1;
    isUserPlayerOfMultiplayer = isMultiplayerMatchWithBot = isResultDeclaredForceFully = false;
    tossWonStatusOfMultiplayer = MultiplayerTossWonStatus::None;
    m_UserNameForMultiplayer.clear();
    m_OpponentNameForMultiplayer.clear();
    m_UserProfilePicTextureForMultiplayer = m_OpponentProfilePicTextureForMultiplayer = nullptr;
    // Not through the properties: the main menu calls this, and the player's choice for quick matches is to stay.
    m_UserTeamId = 40009;
    m_OpponentTeamId = 40010;
    Preferences::Set("MultiplayerMatchUserTeamId", m_UserTeamId);
    Preferences::Set("MultiplayerMatchOpponentTeamId", m_OpponentTeamId);
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->m_matchdata = nullptr;
}

// Names and pictures of an online match
namespace {
bool IsWithPlatformAccount() {
    const auto services = PlatformServices::Instance();
    return services && services->IsUserLoggedIn() && services->LoggedInType() == PlatformServices::GPG;
}

// The room's master has the first slot on both devices; so has the user against the computer.
bool HasFirstSlot() { return CGameSettings::isMultiplayerMatchWithBot || Service<Relay>().IsMaster(); }

std::string ShownName(std::string_view name) { // as the other device shows it
    const std::string plain = PlainName(name);
    return CUtilities::Truncate(CUtilities::ToUpper(IsBlank(plain) ? "USER X" : plain), CGameSettings::mPlayerNameNeededLength);
}
} // namespace

std::string CGameSettings::GetPlayerProfileName() {
    const auto name =
        Preferences::Get(IsWithPlatformAccount() ? PlatformServices::GPG_USER_NAME : PlatformServices::GUEST_USER_NAME, "");
    return ShownName(name);
}
std::string CGameSettings::SetPlayerProfileNameWhenBotIsPlayingInMultiplayer() {
    if (!IsMultiplayer()) return {};
    return (HasFirstSlot() ? m_UserNameForMultiplayer : m_OpponentNameForMultiplayer) = GetPlayerProfileName();
}
void CGameSettings::SetOpponentProfileNameWhenBotIsPlayingInMultiplayer(std::string_view botName) {
    if (IsMultiplayer()) (HasFirstSlot() ? m_OpponentNameForMultiplayer : m_UserNameForMultiplayer) = ShownName(botName);
}
void CGameSettings::TellPlayersApart() {
    const std::string name = PlainName(m_UserNameForMultiplayer); // cut short, it may end with a space
    if (name != PlainName(m_OpponentNameForMultiplayer)) return;
    m_UserNameForMultiplayer = name + " (1)";
    m_OpponentNameForMultiplayer = name + " (2)";
}
std::shared_ptr<const Sprite>
CGameSettings::SetPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> defaultTexture) {
    if (!IsMultiplayer()) return {};
    if (IsWithPlatformAccount() && PlatformServices::Instance()->gpgUserProfilePic)
        defaultTexture = PlatformServices::Instance()->gpgUserProfilePic;
    return (HasFirstSlot() ? m_UserProfilePicTextureForMultiplayer : m_OpponentProfilePicTextureForMultiplayer) = defaultTexture;
}
void CGameSettings::SetOpponentPlayerProfilePicTextureForMultiplayer(std::shared_ptr<const Sprite> texture) {
    if (IsMultiplayer())
        (HasFirstSlot() ? m_OpponentProfilePicTextureForMultiplayer : m_UserProfilePicTextureForMultiplayer) = std::move(texture);
}
