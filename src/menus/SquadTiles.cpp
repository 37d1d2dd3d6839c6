/*
 * Fills a player's tile and passes taps on to the page in `_cTeamManagementRef`. A tap changes
 * nothing in the tile itself: it hands itself to the page, which can read from it which player is
 * meant. `m_id` and `m_PlayerCard` must both be set before `Show`, which does not check that they
 * belong together.
 */
#include "menus/SquadTiles.h"
#include "data/CGameSettings_Players.h"
#include "flow/CGameFSM.h"
#include "match_screens/MatchPages.h"
#include "menus/CTeamManagement.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

// Photo, name, role, fatigue and the overseas mark come from `m_id`, but the ratings come from
// `m_PlayerCard`. Call it again after changing either.
void CPlayerTileTeamManagement::Show() {
    SquadPages::ShowPlayer(m_id, m_Image, m_playerType, m_playerFirstName, m_playerLastName);
    MatchPages::WriteText(m_playerOverall, m_PlayerCard.GetOverAllScore());
    MatchPages::WriteText(m_TxtBatting, m_PlayerCard.GetBattingScore());
    MatchPages::WriteText(m_TxtBowling, m_PlayerCard.GetBowlingScore());
    MatchPages::WriteText(m_TxtFielding, m_PlayerCard.GetFieldingScore());
    const bool isTired = CGameSettings::GetIsPlayerFatigue(m_id);
    // The empty text removes the word left by an earlier call, once the player has rested.
    MatchPages::WriteText(m_TxtEnergy, isTired ? "<color=bad>TIRED</color>" : "");
    MatchPages::Show(m_Skills, !isTired);
    MatchPages::Show(airplaneImage, CGameFSM::S_FSM->IsPlayerOverSeas(m_id));
}
void CPlayerTileTeamManagement::onClickTile() {
    // A tile that has no page ignores the tap.
    if (_cTeamManagementRef) _cTeamManagementRef->OnClickTile(*this);
}
void CPlayerTileTeamManagement::OnClickUpgrade() {
    if (_cTeamManagementRef) _cTeamManagementRef->onClickUpgradePlayer(*this);
}
void CPlayerTileTeamManagement::OnClickSwap() {
    if (_cTeamManagementRef) _cTeamManagementRef->onClickSwap(*this);
}

void CPlayerTileSubstituteManagement::OnClickUpgrade() {
    if (_cTeamManagementRef) _cTeamManagementRef->onClickUpgradePlayer(*this);
}
void CPlayerTileSubstituteManagement::onClickStore() {
    if (_cTeamManagementRef) _cTeamManagementRef->onClickStore();
}

DESCRIBE(CPlayerTileTeamManagement, buttonHolder, swapButton, airplaneImage, m_Image, m_playerType, m_TxtEnergy,
         m_playerFirstName, m_playerLastName, m_playerOverall, m_TxtBatting, m_TxtBowling, m_TxtFielding, m_Skills, m_BtnUpgrade)
DESCRIBE_ACTIONS(CPlayerTileTeamManagement, onClickTile, OnClickUpgrade, OnClickSwap)
DESCRIBE(CPlayerTileSubstituteManagement, m_Image, m_playerName, m_ImageName)
DESCRIBE_ACTIONS(CPlayerTileSubstituteManagement, OnClickUpgrade, onClickStore)
DESCRIBE(CPlayerDetailsTeamManagement, m_PlayerName, m_playerScore, m_playerRarity, m_playerLevel, m_playerType,
         m_playerRarityType)
