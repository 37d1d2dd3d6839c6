/*
 * Fills the page shown after a won career match with the texts of the selected match, and leads
 * the user out of that match. OnOkClick either goes on to the reward popup or calls LeaveMatch at
 * once. LeaveMatch also serves the page that lists the collected rewards: it hands a career match
 * over to CCareerModeManager, and otherwise unloads the stadium after a short delay and then runs
 * the given step.
 */
#include "liveops/CRewardDB.h"

#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "modes/CCareerModeManager.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

void CRewardDB::Init() {
    VQ_UIPage::Init();
    const auto career = CCareerModeManager::Instance;
    if (!career) return;
    const auto write = [](const Ref<Label>& label, const std::string& text) {
        if (label) label->Text = text;
    };
    write(m_Title, career->m_SelectedMatch.m_Title);
    write(m_Objective, career->m_SelectedMatch.m_Objective);
    // An empty text is written too when no step was unlocked, so that a reward from an earlier
    // opening does not stay on the page.
    write(m_Reward, career->HasUnlockedNextStep ? career->RewardText(career->m_SelectedMatch) : "");
    write(m_Headline, career->HasJustCompletedCareer() ? "THE CAP IS YOURS" : "GOAL REACHED");
}
void CRewardDB::OnOkClick() {
    const auto career = CCareerModeManager::Instance;
    // This path does not call LeaveMatch. CRewardedCardsCollectPage does so later, when the user
    // presses its Next button.
    if (CGameSettings::m_UsePlayerUpgradeSystem && career && career->HasUnlockedNextStep) {
        VQ_UIManager::Instance()->HidePage(m_PageId);
        return CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::REWARD_POPUP_STATE);
    }
    LeaveMatch([] { CGameFSM::S_FSM->ChangeStateToCareerMode(); });
}

void CRewardDB::LeaveMatch(std::function<void()> next) {
    if (CCareerModeManager::Instance && CurrentMode().IsRunByCareer) {
        VQ_UIManager::Instance()->HidePage(EUIPageId::CAREERMODE_REWARD_DB);
        TutorialManager::CompleteStepIfCurrent("1stmatchClickPlayButton");
        // `next` is not called, because LeaveMatchAfterResult already opens the career's map
        return CCareerModeManager::Instance->LeaveMatchAfterResult(false);
    }
    CGameSettings::careerMatchPlay = true;
    const auto game = CGameFSM::S_FSM;
    for (const auto page : {EUIPageId::CAREERMODE_REWARD_DB, EUIPageId::Loading_PAGE}) VQ_UIManager::Instance()->HidePage(page);
    game->ScoreClickSkipCallback();
    // The game's object runs the timer, because this page may be destroyed before the time is over.
    Delay(&game->Object(), 0.5f, [next = std::move(next)] {
        if (const auto camera = Camera::Main()) camera->Object().SetActive(false);
        CSceneLoadingHandler::Instance()->UnloadStadiumScene();
        // This comes last, so that the following screen is opened only after the unloading has
        // been started.
        next();
    });
}

DESCRIBE(CRewardDB, m_PageId, m_Headline, m_Title, m_Objective, m_Reward)
DESCRIBE_ACTIONS(CRewardDB, OnOkClick)
