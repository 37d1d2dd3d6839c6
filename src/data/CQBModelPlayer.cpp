#include "data/CQBModelPlayer.h"

#include "data/CGameSettings_Players.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/Upgrade.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"

namespace {
using EPlayerTier = CQBModelPlayer::EPlayerTier;
using EPlayerLevel = CQBModelPlayer::EPlayerLevel;

// Each tier has three levels. An invalid level leaves `tier` unchanged.
void SetPlayerTierFromLevel(EPlayerTier& tier, EPlayerLevel level) {
    if (level >= EPlayerLevel::Level1 && level <= EPlayerLevel::Level15)
        tier = static_cast<EPlayerTier>(static_cast<int>(level) / 3);
}

// In the nets and in career matches the user chooses the tier, whatever the player's level is.
bool IsPlayerTierChosenByUser() {
    return CurrentMode().IsPractice || CurrentMode().Mode == CGameFSM_EGameMode::CareerModeCompleteMatch;
}

template <class T> int FindReachedUpgradeStep(const std::vector<T>& steps, int value) {
    int index = 0;
    for (size_t i = 0; i < steps.size(); ++i)
        if (steps[i].UpgradeValue <= value) index = static_cast<int>(i);
    return index;
}
} // namespace

CQBModelPlayer::CQBModelPlayer(const CQBModelPlayer& aPlayer) {
    *this = aPlayer;
    m_strPlayerName = CGameSettings::GetPlayerName(m_iID, m_strPlayerName);
    m_strPlayerDisplayName = CGameSettings::GetPlayerName(m_iID, m_strPlayerDisplayName);
}

EPlayerTier CQBModelPlayer::BattingTier() {
    if (!IsPlayerTierChosenByUser()) SetPlayerTierFromLevel(m_eBattingTier, m_eBattingLevel);
    return m_eBattingTier;
}
EPlayerTier CQBModelPlayer::BowlingTier() {
    if (!IsPlayerTierChosenByUser()) SetPlayerTierFromLevel(m_eBowlingTier, m_eBowlingLevel);
    return m_eBowlingTier;
}
void CQBModelPlayer::SetBattingLevelType(EPlayerLevel level) {
    m_eBattingLevel = level;
    SetPlayerTierFromLevel(m_eBattingTier, level);
}
void CQBModelPlayer::SetBowlingLevelType(EPlayerLevel level) {
    m_eBowlingLevel = level;
    SetPlayerTierFromLevel(m_eBowlingTier, level);
}
int CQBModelPlayer::CurrentBattingLevel() const { return std::max(0, static_cast<int>(m_eBattingLevel)); }
int CQBModelPlayer::CurrentBowlingLevel() const { return std::max(0, static_cast<int>(m_eBowlingLevel)); }

void CQBModelPlayer::SetTierData(const CQBModelPlayer& player) {
    m_PlayerBowlerType = player.m_PlayerBowlerType;
    m_eBattingTier = player.m_eBattingTier;
    m_eBowlingTier = player.m_eBowlingTier;
    m_eBattingLevel = player.m_eBattingLevel;
    m_eBowlingLevel = player.m_eBowlingLevel;
    m_BowlingStyle = player.m_BowlingStyle;
    PlayerType = player.PlayerType;
}

void CQBModelPlayer::SetPlayerAttributes(const CPlayerAttributes& attributes, int playerId, bool isUserTeam,
                                         bool isForMultiplayerBattingTeam) {
    m_PlayerAttributes.SetPlayerAttributes(attributes, playerId, isUserTeam, isForMultiplayerBattingTeam);
}
void CQBModelPlayer::SetPlayerAttributeByTier() { m_PlayerAttributes.SetPlayerAttributesByTier(m_eBattingLevel); }
void CQBModelPlayer::SetBodyEnums(std::shared_ptr<CPlayerModel> model) { PlayerModelDetail = std::move(model); }

int CQBModelPlayer::GetIndex_Batting(int value) const { return FindReachedUpgradeStep(ListOfBattingUpgrade, value); }
int CQBModelPlayer::GetIndex_Bowling(int value) const { return FindReachedUpgradeStep(ListOfBowlingUpgrade, value); }
int CQBModelPlayer::GetIndex_Fielding(int value) const { return FindReachedUpgradeStep(ListOfFieldingUpgrade, value); }
