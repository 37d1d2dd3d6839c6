/*
 * Ends a career match on screen: the state clears away the match and its controls, then opens the
 * reward page after a success or the result page after a failure. Both classes read the outcome
 * and the texts from `CCareerModeManager`, so its result must be recorded before the state is
 * entered. The buttons of the result page lead back to the manager, which leaves the match.
 */
#include "modes/CareerResult.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameStateEnums.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/Crowd.h"
#include "presentation/MenuSounds.h"

using Page = VQ_UIPage_EUIPageId;

// Only shows the result, which has already been recorded.
void CCareerModeResultState::OnEnter() {
    CInGameState::OnEnter();
    CGameFSM::S_FSM->DestroyGameRelatedAssets();
    CUtilities::ReleaseMemory();
    Crowd::Stop();
    MenuSounds::PlayMusic(true);
    const auto pages = VQ_UIManager::Instance();
    for (const auto page :
         {Page::INGAME_SCORE_HUD_PAGE, Page::BOWLING_CONTROL_PAGE, Page::BATTING_CONTROL_PAGE, Page::BATTING_PRECISION_TIMER_PAGE,
          Page::RUNNING_CONTROL_PAGE, Page::Nets_Mode_HUD, Page::PAUSE_BUTTON_PAGE, Page::DEBUG_PAGE})
        pages->HidePage(page);
    // A success returns here, so the result page below is only opened for a failure and always
    // gets `false`.
    if (CCareerModeManager::Instance->IsSuccess) return pages->ShowPage(Page::CAREERMODE_REWARD_DB);
    pages->ShowPage(Page::CAREERMODE_RESULT_PAGE);
    if (const auto page = pages->GetPage<CCareerModeResultPage>(Page::CAREERMODE_RESULT_PAGE)) page->SetData(false);
}
void CCareerModeResultState::GameUpdate(float a_fDeltaTime) {
    CInGameState::GameUpdate(a_fDeltaTime);
    for (const auto page : {Page::INGAME_SCORE_HUD_PAGE, Page::BOWLING_CONTROL_PAGE, Page::BATTING_CONTROL_PAGE})
        VQ_UIManager::Instance()->HidePage(page); // a delayed call from the last ball may open these pages again
}
void CCareerModeResultState::OnExit() {
    VQ_UIManager::Instance()->HidePage(Page::RESULT_PAGE);
    CInGameState::OnExit();
}

// Exactly one of the two panels is visible. The labels are optional, but both panels must be set.
void CCareerModeResultPage::SetData(bool isSuccess) {
    successPanel->SetActive(isSuccess);
    failedPanel->SetActive(!isSuccess);
    const auto& step = CCareerModeManager::Instance->m_SelectedMatch;
    if (m_Title) m_Title->Text = step.m_Title;
    if (m_Objective) m_Objective->Text = step.m_Objective;
}
// All three buttons end here; only the retry button passes `true`.
void CCareerModeResultPage::LeaveResultPage(bool toTryAgain) {
    VQ_UIManager::Instance()->HidePage(Page::CAREERMODE_RESULT_PAGE);
    CCareerModeManager::Instance->LeaveMatchAfterResult(toTryAgain);
}
// `CareerSeries` names this event when it changes the match phase, and that is how this state is
// reached.
void CCareerModeResultState::Initialize() { m_stateEvent = StateEvents::CareerModeResultState; }

DESCRIBE(CCareerModeResultState)
DESCRIBE(CCareerModeResultPage, m_PageId, successPanel, failedPanel, m_Title, m_Objective)
DESCRIBE_ACTIONS(CCareerModeResultPage, OnOkButtonClicked, OnExitButtonClick, OnRetryButtonClick)
