#include "batting/CBattingControlState.h"
#include "bowling/BowlingPhases.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/Overs.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchScoreManager.h"

using PageId = VQ_UIPage_EUIPageId;

void CBattingControlState::OnEnter() {
    CInGameState::OnEnter();
    auto& pages = *VQ_UIManager::Instance();
    auto& game = *CGameFSM::S_FSM;
    // The AI bowler's side of the wicket is chosen now. The non-striker stands on the other side, and would visibly jump there
    // if the choice came later.
    if (!CGameSettings::ReplayMode && !game.IsMultiplayerOnlineGame() && !CBowlingControlState::IsResumingPausedDelivery())
        CGameModuleHandler::Instance()->BowlingModuleHandler()->BowlingAI()->CalculateBowlerSideAI();
    pages.ShowPage(PageId::BATTING_CONTROL_PAGE);
    if (!CGameSettings::IsDRSReplay()) game.ShowPauseButton();
    GameplayManager::Instance()->isBowlerBowlling = false;
    const auto drills = CCareerModeManager::InstanceIfInNets();
    const bool mayRun = CGameSettings::m_canBatsmenRun && (!drills || drills->IsBatsmenRunningDrill());
    mayRun ? pages.ShowPage(PageId::RUNNING_CONTROL_PAGE) : pages.HidePage(PageId::RUNNING_CONTROL_PAGE);
    if (game.IsMultiplayerOfflineGame() && Overs::IsBetweenOvers(game.MatchScoreManager->GetTotalBalls()))
        CGameModuleHandler::Instance()->EnableCustomFieldingForMP();
}
void CBattingControlState::GameUpdate(float a_fDeltaTime) {
    CInGameState::GameUpdate(a_fDeltaTime);
    if (m_startTimer) timeAfterClickOnControls += a_fDeltaTime;
}
void CBattingControlState::OnExit() {
    CInGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(PageId::BATTING_CONTROL_PAGE);
}
void CBattingControlState::OnStartTimer() {
    timeAfterClickOnControls = 0;
    m_startTimer = true;
}
void CBattingControlState::OnStopTimer() {
    CGameSettings::m_flastballHitTime = timeAfterClickOnControls;
    timeAfterClickOnControls = 0;
    m_startTimer = false;
}
void CBattingControlState::Initialize() { m_stateEvent = StateEvents::BattingControlState; }

DESCRIBE(CBattingControlState)
