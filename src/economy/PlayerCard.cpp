#include "economy/PlayerCard.h"

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBPlayerManagement.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/PlayerProgress.h"
#include "data/QWPlayerData.h"
#include "platform/core/Describe.h"

DESCRIBE(PlayerCard, m_PlayerId, m_PlayerName, m_PlayerOrder, m_playerType, m_IsInPlaying11, m_IsCaptain)

std::optional<CPlayerAttributes> FindSkills(int playerId, bool isInUsersSide) {
    const auto players = CQBPlayerManagement::Current();
    if (!players) return {};
    for (const auto& player : players->ListOfPlayers())
        if (player->m_iID == playerId) return isInUsersSide ? PlayerProgress::Attributes(*player) : player->m_PlayerAttributes;
    return {};
}

namespace {
std::optional<CPlayerAttributes> AttributesOf(int playerId) {
    const auto data = DataManager::Instance();
    const auto record = data ? data->GetPlayerDataById(playerId) : nullptr;
    return FindSkills(playerId, record && record->TeamID == CGameSettings::UserTeamID());
}
} // namespace

int PlayerCard::GetOverAllScore() const {
    auto attributes = AttributesOf(m_PlayerId);
    return attributes ? static_cast<int>(attributes->CalculateOverallScore()) : 0;
}
int16_t PlayerCard::GetBattingScore() const {
    auto attributes = AttributesOf(m_PlayerId);
    return attributes ? attributes->m_Batting.GetOverAllBatting() : 0;
}
int16_t PlayerCard::GetBowlingScore() const {
    auto attributes = AttributesOf(m_PlayerId);
    return attributes ? attributes->m_Bowling.GetOverAllBowling() : 0;
}
int16_t PlayerCard::GetFieldingScore() const {
    auto attributes = AttributesOf(m_PlayerId);
    return attributes ? attributes->m_Fielding.GetOverAllFielding() : 0;
}
