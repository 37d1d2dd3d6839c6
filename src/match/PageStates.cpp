#include "match/PageStates.h"
#include "data/CGameSettings_Innings.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameStateEnums.h"
#include "match_screens/CNewScorePage.h"
#include "platform/core/Describe.h"

using Page = VQ_UIPage_EUIPageId;

void CPauseState::OnEnter() {
    CInGameState::OnEnter();
    setUpUI();
}
void CPauseState::OnExit() {
    CInGameState::OnExit();
    destroyUI();
}
void CPauseState::setUpUI() { VQ_UIManager::Instance()->ShowPage(Page::PAUSE_PAGE); }
void CPauseState::destroyUI() { VQ_UIManager::Instance()->HidePage(Page::PAUSE_PAGE); }

void CScoreState::OnEnter() {
    CInGameState::OnEnter();
    setUpUI();
}
void CScoreState::OnExit() {
    CInGameState::OnExit();
    destroyUI();
}
void CScoreState::setUpUI() {
    if (!CGameSettings::m_userPlayedTutorial) return;
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(Page::INGAME_SCORE_HUD_PAGE);
    pages->ShowPage(Page::SCORE_CARD_PAGE);
    if (const auto page = pages->GetPage<CNewScorePage>(Page::SCORE_CARD_PAGE)) page->isShowing = true;
}
void CScoreState::destroyUI() {
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(Page::SCORE_CARD_PAGE);
    if (const auto page = pages->GetPage<CNewScorePage>(Page::SCORE_CARD_PAGE)) page->isShowing = false;
}
void CPauseState::Initialize() { m_stateEvent = StateEvents::PauseState; }
void CScoreState::Initialize() { m_stateEvent = StateEvents::ScoreState; }

DESCRIBE(CPauseState)
DESCRIBE(CScoreState)
