// Facts about the mode, the teams and the players, for the whole game.
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBPlayerManagement.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/QWPlayerData.h"
#include "flow/CGameFSM.h"
#include "foundation/CGameManager.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "loading/CDownloadManager.h"
#include "loading/CMasterTables.h"
#include "match/SaveOnGoingMatchData.h"
#include "menus/SquadPages.h"
#include "modes/CFTUEManager.h"
#include "modes/SuperOverManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "presentation/CHashId.h"
#include "services/RemoteConfigController.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"
#include <charconv>

bool CGameFSM::IsMultiplayerGame() const { return ModeInfoOf(CurrentGameMode).IsOnline; }
bool CGameFSM::IsOfflineGame() const { return !IsMultiplayerGame(); }
bool CGameFSM::IsMultiplayerOnlineGame() const { return IsMultiplayerGame() && !CGameSettings::isMultiplayerMatchWithBot; }
bool CGameFSM::IsMultiplayerOfflineGame() const { return IsMultiplayerGame() && CGameSettings::isMultiplayerMatchWithBot; }
bool CGameFSM::IsMultiplayerMasterGame() const { return IsMultiplayerOnlineGame() && Service<Relay>().IsMaster(); }
bool CGameFSM::IsMultiplayerPeerGame() const { return IsMultiplayerOnlineGame() && !Service<Relay>().IsMaster(); }
bool CGameFSM::HasAuthority() const { return !IsMultiplayerPeerGame(); }
bool CGameFSM::IsMasterClientOfMultiplayer() const {
    return CurrentGameMode == EGameMode::Multiplayer && (CGameSettings::isMultiplayerMatchWithBot || Service<Relay>().IsMaster());
}

Ref<SuperOverManager> CGameFSM::GetCurrentSuperOverManager() const {
    const bool isSuperOver = CurrentMode().IsSuperOver;
    return isSuperOver ? m_CurrentLiveOpsChallengeManager.As<SuperOverManager>() : Ref<SuperOverManager>();
}
Ref<CFTUEManager> CGameFSM::FTUEManager() const {
    static Ref<CFTUEManager> manager;
    if (!manager)
        for (const auto& known : CGameManager::ListOfGameManagers())
            if (const auto found = known.As<CFTUEManager>()) manager = found;
    return manager;
}
int CGameFSM::UserTeamID() const { return CGameSettings::UserTeamID(); }
void CGameFSM::SetUserTeamID(int id) { CGameSettings::SetUserTeamID(id); }
int CGameFSM::OppositionTeamID() const { return CGameSettings::OppoTeamID(); }
void CGameFSM::SetOppositionTeamID(int id) { CGameSettings::SetOppoTeamID(id); }
int CGameFSM::UserHomeFavTeamsId() { return m_UserHomeFavTeamsId = CGameSettings::UserTeamID(); }
int CGameFSM::UserOnlyBatsFavTeamsId() const {
    if (m_UserOnlyBatsFavTeamsId > 0) return m_UserOnlyBatsFavTeamsId;
    const int stored = Preferences::Get("UserOnlyBatsFavTeamsId", 0);
    return stored != 0 ? stored : -1;
}
CHashId& CGameFSM::AnimationHashIDs() const {
    static CHashId ids;
    return ids;
}

const std::vector<RemoteTimerValues>& CGameFSM::RemoteTimerValuesList() {
    if (!TimersFromRemoteConfig) {
        TimersFromRemoteConfig = std::make_shared<std::vector<RemoteTimerValues>>();
        const std::string text = RemoteConfigController::Instance->GetValue(RemoteConfigKey::RemoteTimerValuesList, "");
        if (!text.empty()) ReadJson(text, *TimersFromRemoteConfig);
    }
    return *TimersFromRemoteConfig;
}
int CGameFSM::m_MaxAcceptablePingRate() const {
    int& rate = CGameSettings::m_MaxAccetablePingRate;
    if (!std::exchange(CGameSettings::m_PingRateRemoteValueFetched, true)) {
        const std::string text =
            RemoteConfigController::Instance->GetValue(RemoteConfigKey::MaxAcceptablePingRate, std::to_string(rate));
        int remote = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), remote);
        if (error == std::errc() && end == text.data() + text.size()) rate = remote;
    }
    return rate;
}
void CGameFSM::SetDifficultySettingConfig(int level) {
    m_DifficultyConfig = std::make_shared<PlayerAttributeDifficultyConfig>(); // neutral values, for levels without an entry
    for (const auto& config : DataManager::Instance()->playerAttributeDifficultyConfig)
        if (config.DifficultyType == level) {
            *m_DifficultyConfig = config;
            return;
        }
}

CGameFSM::Picture CGameFSM::GetAlternatingButtonBackground(int index) const {
    return alternatingButtonBackground.at(static_cast<size_t>(index & 1));
}
CGameFSM::Picture CGameFSM::GetPlayerTypeIcon(CQBModelPlayer_EPlayerType type) const {
    using enum CQBModelPlayer_EPlayerType;
    return playerImagesType.at(type == AllRounder ? 0 : type == Batsman ? 1 : type == Bowler ? 2 : 3);
}
CGameFSM::Picture CGameFSM::GetPlayerType(int playerId) const {
    const auto role = SquadPages::RoleOf(playerId);
    return role == CQBModelPlayer_EPlayerType::None ? nullptr : GetPlayerTypeIcon(role);
}
int CGameFSM::GetPlayerCostById(int playerId) const {
    const auto player = DataManager::Instance()->GetPlayerDataById(playerId);
    return player ? player->BuyValue : 0;
}
bool CGameFSM::IsPlayerOverSeas(int playerId) const {
    const auto player = DataManager::Instance()->GetPlayerDataById(playerId);
    return player && player->IsOverseas;
}
CGameFSM::Picture CGameFSM::GetPlayerImageById(int playerId) const {
    return DataManager::Instance()->GetPlayerIconByID(playerId);
}
std::string CGameFSM::getPlayerBio(int playerId) const { return DataManager::Instance()->GetPlayerBioDetailsByID(playerId); }

void CGameFSM::SetNetsData(int batsmanHand, int batsmanTier, int bowlerHand, int bowlerTier, int bowlerType) {
    m_NetsBatsmanHanded = batsmanHand;
    m_NetsBatsmanTier = batsmanTier;
    m_NetsBowlerHanded = bowlerHand;
    m_NetsBowlerTier = bowlerTier;
    m_NetsBowlerType = bowlerType;
}
std::shared_ptr<CQBModelPlayer> CGameFSM::GetBowlerModelForNets() const {
    const auto player =
        DataManager::Instance()->GetBowlerOfTypeFromTeam(static_cast<CQWBowlerType>(m_NetsBowlerType), m_NetsTeamID);
    if (!player) return nullptr;
    // a team may lack a bowler of the chosen type: another bowler then bowls this type
    auto bowler = *player;
    bowler.BowlerType = static_cast<CQWBowlerType>(m_NetsBowlerType);
    // The drill chooses the hand. It is set in a copy, because the player's own hand must not change for later matches.
    bowler.ModelData = std::make_shared<CPlayerModel>(*bowler.ModelData);
    bowler.ModelData->BowlingHand = static_cast<CPlayerModel::EPlayerHandness>(m_NetsBowlerHanded);
    return ExtensionMethods::CreateCQBModelPlayer(bowler);
}
std::shared_ptr<CQBModelPlayer> CGameFSM::GetFielderModelForNets(int playerId) const {
    const auto player = DataManager::Instance()->GetPlayerDataById(playerId);
    return player ? ExtensionMethods::CreateCQBModelPlayer(*player) : nullptr;
}

bool CGameFSM::IsLiveOpsModeMatchSetupBasedOnDisplayOrder() const { return CurrentGameMode == EGameMode::FlashbackSuperOver; }
