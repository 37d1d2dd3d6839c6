#include "menus/CUpgradePlayerBeforeGame.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match_screens/MatchPages.h"
#include "menus/CPlayerUpgradeManagement.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;

void CPlayerTileBeforeMatch::Start() { Show(upgradeButton, false); }
void CPlayerTileBeforeMatch::onClickUpgrade() {
    if (_cUpgradePlayerBeforeGameRef) _cUpgradePlayerBeforeGameRef->onClickUpgradePlayer(*this);
}
void CPlayerTileBeforeMatch::onClickSwap() {
    if (_cUpgradePlayerBeforeGameRef) _cUpgradePlayerBeforeGameRef->onClickSwapPlayer(*this);
}
void CPlayerTileBeforeMatch::onClickTile() {
    if (_cUpgradePlayerBeforeGameRef) _cUpgradePlayerBeforeGameRef->onClickTile(upgradeButton);
}

void CUpgradePlayerBeforeGame::Init() {
    VQ_UIPage::Init();
    setTiles();
    const int id = CGameSettings::UserTeamID();
    WriteText(teamName, MatchPages::TeamName(id));
    MatchPages::ShowFlag(teamImage, id);
}
void CUpgradePlayerBeforeGame::OnEnable() { Show(ComingSoonPopup, false); }

Task<> CUpgradePlayerBeforeGame::setTiles() {
    const Ref<CUpgradePlayerBeforeGame> self(this);
    const int showing = ++TimesOpened;
    const auto isOver = [&] { return !self || showing != TimesOpened; };
    SquadPages::DestroyChildren(sixTileHolder);
    SquadPages::DestroyChildren(fiveTileHolder);
    _cPlayerTileBeforeMatchRef.clear();
    _buttonRef.clear();
    _buttonSwapRef.clear();
    _tileBGRef.clear();
    const auto eleven = SquadPages::PlayersInEleven(co_await SquadPages::LoadSquadCards());
    if (isOver()) co_return;
    for (const int id : eleven) {
        const auto tile = MatchPages::AddRow<CPlayerTileBeforeMatch>(
            tileTemplate, _cPlayerTileBeforeMatchRef.size() < 6 ? sixTileHolder : fiveTileHolder);
        tile->_cUpgradePlayerBeforeGameRef = this;
        tile->m_id = id;
        _cPlayerTileBeforeMatchRef.push_back(tile);
        _buttonRef.push_back(tile->upgradeButton);
        _buttonSwapRef.push_back(tile->swapButton);
        _tileBGRef.push_back(tile->darkBG);
        Show(tile->upgradeButton, false);
        Show(tile->darkBG, false);
        Show(tile->airplaneImage, false);
        SquadPages::ShowPlayer(id, tile->m_playerImage, tile->m_playerType, tile->m_playerFirstName, tile->m_playerLastName);
        const float level = co_await CGameSettings::GetPlayerCurrentLevel(id);
        if (isOver() || !tile) co_return;
        WriteText(tile->m_playerOverall, static_cast<int>(Round(level)));
    }
    std::array<float, 3> sums{};
    for (const int id : eleven) {
        sums[0] += co_await CGameSettings::GetPlayerBattingCurrentLevel(id);
        sums[1] += co_await CGameSettings::GetPlayerBowlingCurrentLevel(id);
        sums[2] += co_await CGameSettings::GetPlayerFieldingCurrentLevel(id);
        if (isOver()) co_return;
    }
    double rating = 0;
    for (const float sum : sums) rating += Round(sum / 11);
    CGameSettings::TeamOverall = static_cast<int>(Round(rating / 3));
    WriteText(teamOverall, CGameSettings::TeamOverall);
}

void CUpgradePlayerBeforeGame::onClickTile(const Ref<SceneObject>& upgradeButton) {
    MenuSounds::PlayClick();
    for (size_t i = 0; i < _buttonRef.size(); ++i) {
        const bool opens = _buttonRef[i] == upgradeButton && !upgradeButton->IsActive();
        for (const auto& part : {_buttonRef[i], _buttonSwapRef[i], _tileBGRef[i]}) Show(part, opens);
    }
}
void CUpgradePlayerBeforeGame::onClickUpgradePlayer(const CPlayerTileBeforeMatch& tile) {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToPlayerUpgradeState(tile.m_id);
}
void CUpgradePlayerBeforeGame::onClickSwapPlayer(const CPlayerTileBeforeMatch& tile) {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToSwapPlayerState(tile.m_id);
}
void CUpgradePlayerBeforeGame::onClickUpgradeTeam() {
    MenuSounds::PlayClick();
    if (CGameSettings::TeamUpgradeEnabled)
        CGameFSM::S_FSM->ChangeToTeamUpgradeState();
    else
        Show(ComingSoonPopup, true);
}
void CUpgradePlayerBeforeGame::onClickCloseComingSoonPopup() {
    MenuSounds::PlayClick();
    Show(ComingSoonPopup, false);
}
void CUpgradePlayerBeforeGame::onClickBack() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->OnUpgradeBeoreMatchBackClick();
}
void CUpgradePlayerBeforeGame::OnClickNext() {
    MenuSounds::PlayClick();
    const auto game = CGameFSM::S_FSM;
    SetCurrentMode(CGameFSM::EGameMode::QuickMatch);
    const auto teams = game->GetStateByTransitionEvent(CGameState_StateEvents::TEAMSELECTION_STATE);
    if (teams) teams->m_lastState = game->CurrentState;
    game->TransitionTo(CGameState_StateEvents::TEAMSELECTION_STATE);
}

DESCRIBE(CPlayerTileBeforeMatch, m_playerImage, m_playerType, airplaneImage, darkBG, upgradeButton, swapButton, m_playerOverall,
         m_playerFirstName, m_playerLastName)
DESCRIBE_ACTIONS(CPlayerTileBeforeMatch, onClickUpgrade, onClickSwap, onClickTile)
DESCRIBE(CUpgradePlayerBeforeGame, _cPlayerUpgradeRef, teamOverall, teamName, teamImage, tileTemplate, sixTileHolder,
         fiveTileHolder, ComingSoonPopup)
DESCRIBE_ACTIONS(CUpgradePlayerBeforeGame, onClickUpgradeTeam, onClickCloseComingSoonPopup, onClickBack, OnClickNext)
