#include "economy/PlayerCard.h"

#include "data/CQBModelPlayer.h"
#include "data/CQBPlayerManagement.h"
#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"

DESCRIBE(PlayerCard, m_PlayerId, m_PlayerName, m_PlayerOrder, m_playerType, m_IsInPlaying11, m_IsCaptain)

namespace {
CPlayerAttributes* AttributesOf(int playerId) {
    if (!CGameFSM::S_FSM || !CGameFSM::S_FSM->PlayerData) return nullptr;
    for (const auto& player : CGameFSM::S_FSM->PlayerData->ListOfPlayers())
        if (player->m_iID == playerId) return &player->m_PlayerAttributes;
    return nullptr;
}
} // namespace

int PlayerCard::GetOverAllScore() const {
    auto* attributes = AttributesOf(m_PlayerId);
    return attributes ? static_cast<int>(attributes->CalculateOverallScore()) : 0;
}
int16_t PlayerCard::GetBattingScore() const {
    const auto* attributes = AttributesOf(m_PlayerId);
    return attributes ? attributes->m_Batting.GetOverAllBatting() : 0;
}
int16_t PlayerCard::GetBowlingScore() const {
    const auto* attributes = AttributesOf(m_PlayerId);
    return attributes ? attributes->m_Bowling.GetOverAllBowling() : 0;
}
int16_t PlayerCard::GetFieldingScore() const {
    const auto* attributes = AttributesOf(m_PlayerId);
    return attributes ? attributes->m_Fielding.GetOverAllFielding() : 0;
}
