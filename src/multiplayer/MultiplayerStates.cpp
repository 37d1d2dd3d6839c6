/*
 * Ties the game's states before an online match to the pages they show. Three of them build on
 * CPageState and extend its OnEnter or OnExit where needed, while the matchmaking state builds on
 * CGameState and therefore sets its own event and shows its own page. The descriptions at the end
 * give the page states their events and pages; team selection names no page there, because
 * CurrentPage picks it by mode.
 */
#include "multiplayer/MultiplayerStates.h"

#include "data/CGameSettings_Match.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "multiplayer/MPMatchMakingPage.h"
#include "platform/core/Describe.h"

using EPage = VQ_UIPage_EUIPageId;

// Hides the other pages first: after the base call, this would also hide the page of this state.
void CMultiplayerMainMenuState::OnEnter() {
    VQ_UIManager::Instance()->HideAllpages();
    CPageState::OnEnter();
}
// The single match and the league have different team pages. Hides both, because the mode may have changed.
void CMultiplayerMainMenuState::OnExit() {
    CPageState::OnExit();
    for (const EPage page : {EPage::MP_TEAM_SELECTION_PANEL, EPage::VPL_MP_TEAM_SELECTION_PAGE})
        VQ_UIManager::Instance()->HidePage(page);
}
EPage CMultiplayerMainMenuState::CurrentPage() const {
    switch (CGameSettings::m_CurrentTeamIdMode) {
    case CGameSettings::TeamIdMode::VPLMultiplayer: return EPage::VPL_MP_TEAM_SELECTION_PAGE;
    case CGameSettings::TeamIdMode::Multiplayer: return EPage::MP_TEAM_SELECTION_PANEL;
    default: return EPage::NONE_PAGE;
    }
}
void CMultiplayerMatchMakingState::OnEnter() {
    CGameState::OnEnter();
    VQ_UIManager::Instance()->ShowPage(EPage::MP_MATCH_MAKING_PAGE);
    const auto page = VQ_UIManager::Instance()->GetPage<MPMatchMakingPage>(EPage::MP_MATCH_MAKING_PAGE);
    // If a match has already been created when the state is entered, the page appears without a
    // new countdown.
    if (page && !page->isMatchCreated) page->StartTimerCountdown();
}
void CMultiplayerMatchStartState::OnEnter() {
    CPageState::OnEnter();
    CSceneLoadingHandler::Instance()->DeletionOfLoadingScene();
}
void CMultiplayerMatchMakingState::Initialize() { m_stateEvent = StateEvents::MULTIPLAYER_MATCH_MAKING_STATE; }

DESCRIBE_PAGE_STATE(CMultiplayerModeSelection, MULTIPLAYER_MODE_SELECTION_STATE, MP_MODE_SELECTION)
DESCRIBE_PAGE_STATE(CMultiplayerMainMenuState, MULTI_PLAYER_TEAM_SELECTION_STATE)
DESCRIBE(CMultiplayerMatchMakingState)
DESCRIBE_PAGE_STATE(CMultiplayerMatchStartState, MULTIPAYER_MATCH_START_STATE, MP_MATCH_START_PAGE)
