#include "batting/CBattingSelectionState.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameStateEnums.h"
#include "match_screens/CNewBattingSelection.h"
#include "platform/core/Describe.h"

using PageId = VQ_UIPage_EUIPageId;

void CBattingSelectionState::OnEnter() {
    CInGameState::OnEnter();
    auto& pages = *VQ_UIManager::Instance();
    CGameSettings::m_BattingOrderSelection = CGameSettings::EOrderSelectionLocation::FALL_OF_WICKET;
    if (const auto page = pages.GetPage<CNewBattingSelectionPage>(PageId::BATTING_ORDER_SELECTION_PAGE))
        page->_callBackReceiver = &CBattingSelectionState::NextCallBackReciver;
    pages.ShowPage(PageId::BATTING_ORDER_SELECTION_PAGE);
    pages.HidePage(PageId::PAUSE_BUTTON_PAGE);
}
void CBattingSelectionState::NextCallBackReciver(int first, int second) {
    CGameFSM::S_FSM->BattingSelectionNextButtonClicked(first, second);
}
void CBattingSelectionState::OnExit() {
    CInGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(PageId::BATTING_ORDER_SELECTION_PAGE);
}
void CBattingSelectionState::Initialize() { m_stateEvent = StateEvents::BattingSelectionState; }

DESCRIBE(CBattingSelectionState)
