/*
 * Adds buttons to the innings card for two uses. Opened during a match, the card has a back button
 * that leads to the pause page. During a simulated innings, a skip button and later a continue
 * button take its place, and pressing them only sets flags in `CGameSettings`.
 * `UpdateScoreCardData` refreshes the rows while play goes on, and `DeInit` brings back the layout
 * with the back button.
 */
#include "match_screens/CScoreCardPage.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/CScoreCardStrip.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/SoundEnums.h"
#include "scoring/CMatchDataVO.h"

using MatchPages::Show;
namespace S = CGameSettings;

void CScoreCardPage::DeInit() {
    CInningsCard::DeInit();
    Show(backButton, true);
    // The simulation's controls are hidden on closing, so that they do not show up when the card
    // is next opened in the ordinary way.
    for (const auto& object : {skipSimulationButton, continueAfterAutoplayButton, autoplayInProgressBanner}) Show(object, false);
}
void CScoreCardPage::onBackClick() {
    const auto pages = VQ_UIManager::Instance();
    const auto game = CGameFSM::S_FSM;
    pages->HidePage(m_PageId);
    game->PlayIngameEventSounds(CSFX_Type::sfx_cricket_zentrabo_button_press1_03);
    // leaving the scorecard state resumes the match, so the match is paused again below
    if (game->IsCurrentState(CGameState_StateEvents::SCORECARD_STATE)) game->OnScorecardBackClick();
    // Only an offline match can be stopped, so the flag, the time scale and the control pages are
    // left alone in an online one.
    if (game->IsOfflineGame()) {
        game->PauseGame = true;
        Time::SetScale(0);
        // The user has different controls for each side: batting uses two pages and bowling one.
        // They are hidden so that they do not stay on screen with the pause page.
        if (S::IsPlayerBatting) {
            pages->HidePage(EUIPageId::BATTING_CONTROL_PAGE);
            pages->HidePage(EUIPageId::RUNNING_CONTROL_PAGE);
        } else {
            pages->HidePage(EUIPageId::BOWLING_CONTROL_PAGE);
        }
        pages->HidePage(EUIPageId::PAUSE_BUTTON_PAGE);
    }
    pages->ShowPage(EUIPageId::PAUSE_PAGE);
}

// The back button is hidden as well, so the user cannot leave by it while the innings is
// simulated.
void CScoreCardPage::ShowSkipSimulationRelatedUI() {
    Show(backButton, false);
    Show(continueAfterAutoplayButton, false);
    Show(skipSimulationButton, true);
    Show(autoplayInProgressBanner, true);
}
void CScoreCardPage::ShowContinueAfterSimulationRelatedUI() {
    Show(backButton, false);
    Show(skipSimulationButton, false);
    Show(continueAfterAutoplayButton, true);
    Show(autoplayInProgressBanner, true);
}
// The button disappears after one press, while the banner stays.
void CScoreCardPage::SkipAutoplaySimulation() {
    S::SkipAutoPlay = true;
    Show(skipSimulationButton, false);
}
void CScoreCardPage::ContinueAfterAutoplay() {
    S::ContinueAfterAutoPlay = true;
    Show(continueAfterAutoplayButton, false);
}
// Strips and data are matched by index, so both lists must have the same order, and the data must
// be at least as long as the strips. Only the two batsmen at the crease and the current bowler are
// written again.
void CScoreCardPage::UpdateScoreCardData() {
    for (size_t i = 0; i < m_lstOfBatsmanStrips.size(); ++i)
        if (const int id = m_lstOfBatsmanStrips[i]->m_playerID;
            id == battingTeam->m_CurrentStrikerId || id == battingTeam->m_CurrentNonStrikerId)
            m_lstOfBatsmanStrips[i]->ShowBatsman(*m_BattingTeamData[i]);
    for (size_t i = 0; i < m_lstOfBowlerStrips.size(); ++i)
        if (m_lstOfBowlerStrips[i]->m_playerID == bowlingTeam->m_CurrentBowlerId)
            m_lstOfBowlerStrips[i]->ShowBowler(*m_BowlingTeamData[i]);
    ShowTotals();
}

DESCRIBE(CScoreCardPage, backButton, skipSimulationButton, continueAfterAutoplayButton, autoplayInProgressBanner)
DESCRIBE_ACTIONS(CScoreCardPage, onBackClick, SkipAutoplaySimulation, ContinueAfterAutoplay)
