// Ends a new user's first match, after its last ball or when the user skips it. The choice of a first team follows.
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "modes/CFTUEManager.h"
#include "modes/LessonCard.h"
#include "modes/NewUserIntroduction.h"
#include "scoring/CMatchScoreManager.h"
#include "services/GenericAnalyticsEvents.h"

namespace {
void LeaveTutorial(CGameModuleHandler& hub, bool isSkipped) {
    LessonCard::Hide();
    CGameSettings::bMatchEnded = true;
    hub.ResetScore();
    const auto score = hub.MatchScoreManager();
    score->ResetThisOverData(true);
    if (score->m_lstOfPartnership) score->m_lstOfPartnership->clear();
    NewUserIntroduction::SetStage(NewUserIntroduction::Stage::QuickMatchResult);
    CGameFSM::S_FSM->SetupMatchExit(); // leaves the match in the usual way, because a ball may still be in play
    hub.m_matchdata = nullptr;
    CGameSettings::SetUserPlayerTutorial(true);
    CGameSettings::TutorialSkipped = isSkipped;
}
} // namespace

void CGameModuleHandler::skipTutorial() {
    NavigateToMainmenuAfterskipTutorial();
    GenericAnalyticsEvents::TutorialEvent("c_tutorial_skip_tutorial", CGameSettings::GetUserGameName(), Tutorial_skipId);
}
void CGameModuleHandler::NavigateToMainmenuAfterskipTutorial() { LeaveTutorial(*this, true); }
void CGameModuleHandler::NavigateToMainmenuAfterCompletingTutorial() { LeaveTutorial(*this, false); }
void CGameModuleHandler::DisplayWelcomePopUp() { CGameFSM::S_FSM->DisplayWelcomePopUp(); }
