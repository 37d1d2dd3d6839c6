/*
 * Ties the screens of the world tour to the introduction for new users. A step is shown once the
 * step before it is Complete, and removed when the user acts or leaves the screen while it is
 * Executing. These checks go through FindManagerAtStep, so the handlers raise nothing for a user
 * who is not at that point. The results state stands apart: it updates the objectives and resets
 * what the match left behind.
 */
#include "modes/WorldTourProgressionStates.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameProgram.h"
#include "modes/CFTUEManager.h"
#include "platform/core/Describe.h"

using Step = CFTUEManager_eFTUEState;
using enum CFTUEManager_eFTUEStateStatus;

namespace {
// Returns the manager of the introduction for new users if it is at this step, otherwise null.
Ref<CFTUEManager> FindManagerAtStep(Step step, CFTUEManager_eFTUEStateStatus status) {
    // The state machine and its manager may both be null here, so callers need to test only the
    // returned reference.
    const auto manager = CGameFSM::S_FSM ? CGameFSM::S_FSM->FTUEManager() : Ref<CFTUEManager>();
    return manager && manager->TestConditions(CFTUEManager_eFTUEStatus::MainMenuWorldCupMatch, step, status)
               ? manager
               : Ref<CFTUEManager>();
}
// `step` is the step before the one to be shown: passing WorldMapHighlight brings up what follows
// the map's highlight.
void ShowNextStepAfter(Step step) {
    if (const auto manager = FindManagerAtStep(step, Complete)) manager->EventRaiseForShow();
}
// Does nothing unless the step is Executing, so it may be called on each exit, even if the step
// was never shown.
void FinishIntroductionStep(Step step) {
    if (const auto manager = FindManagerAtStep(step, Executing)) manager->EventRaiseForRemoval();
}
void HideLoadingScene() { CSceneLoadingHandler::Instance()->DeletionOfLoadingScene(); }
} // namespace

void CWorldTourProgressionMainMapState::OnEnter() {
    CGameState::OnEnter();
    SetFTUEIfUserWasAlreadyLoggedIn();
}
void CWorldTourProgressionMainMapState::SetFTUEIfUserWasAlreadyLoggedIn() {
    // `left` falls by one for each step passed over, so it depends on the order of the list: a
    // user who has completed WorldTourRegister gets SkipFTUESteps(3), and one who has completed
    // WorldTourOpenAllCards gets SkipFTUESteps(1). A step added to the list needs a higher start
    // value.
    int left = 4;
    for (const auto step : {Step::MainMenuWorldTourHighlight, Step::WorldTourRegister, Step::WorldTourTapTeamCardPack,
                            Step::WorldTourOpenAllCards}) {
        if (const auto manager = FindManagerAtStep(step, Complete)) {
            // Of the four steps, only the first also resets the current fixture.
            if (step == Step::MainMenuWorldTourHighlight) GameProgram::Instance()->ResetCurrentFixture();
            return manager->SkipFTUESteps(left);
        }
        --left;
    }
}
void CWorldTourProgressionMainMapState::OnPageLoaded(CUIPage&) {
    if (const auto manager = FindManagerAtStep(Step::WorldTourSelectTeamLogo, Complete)) {
        // The fixture is reset before the next step is raised, so that step starts without the old
        // one.
        GameProgram::Instance()->ResetCurrentFixture();
        manager->EventRaiseForShow();
    }
    // Stands outside the condition because the loading scene must go for users without the
    // introduction too.
    HideLoadingScene();
}
void CWorldTourProgressionMainMapState::OnCountrySelected(int) { FinishIntroductionStep(Step::WorldMapHighlight); }

Routine CWorldTourProgressionTrophySelectState::RaiseFTUEEvent() {
    // Puts the check off by a frame, so the step's status is read after the page's load call has
    // returned.
    co_await NextFrame();
    ShowNextStepAfter(Step::WorldMapHighlight);
}
void CWorldTourProgressionTrophySelectState::OnExit() {
    CGameState::OnExit();
    // Removes the highlight also when the user leaves without choosing a trophy.
    destroyUI();
}
void CWorldTourProgressionTrophySelectState::destroyUI() { FinishIntroductionStep(Step::WorldTrophyHighlight); }

void CWorldTourProgressionTrophyFixturesState::OnPageLoaded(CUIPage&) {
    HideLoadingScene();
    Run(FTUEEventRaiseForShowInNextFrame());
}
Routine CWorldTourProgressionTrophyFixturesState::FTUEEventRaiseForShowInNextFrame() {
    // Waits for the end of the frame, while the trophy page waits for the next one.
    co_await EndOfFrame();
    ShowNextStepAfter(Step::WorldTrophyHighlight);
}
void CWorldTourProgressionTrophyFixturesState::OnExit() {
    CGameState::OnExit();
    destroyUI();
}
void CWorldTourProgressionTrophyFixturesState::destroyUI() { FinishIntroductionStep(Step::WorldFixtureHightlight); }

void CWorldTourProgressionTeamSelectState::OnPageLoaded(CUIPage&) { ShowNextStepAfter(Step::WorldFixtureHightlight); }
// Reached from the play button as well as from a card, so either action ends the step.
void CWorldTourProgressionTeamSelectState::PlayerCardSelected() { FinishIntroductionStep(Step::WorldTourSelectTeamForMatch); }

void CWorldTourProgressionResultsState::OnEnter() {
    CGameState::OnEnter();
    // The flag is read on entry, so SetUpdateProfileAtWorldTour has to be called before the state
    // is entered.
    if (m_UpdateProfile) CGameFSM::S_FSM->SetObjectiveAfterMatch();
    CGameSettings::ComingFromResultPage = false;
}
void CWorldTourProgressionResultsState::OnExit() {
    CGameState::OnExit();
    CGameFSM::S_FSM->ResetIsUserInGameBool();
}
void CWorldTourProgressionResultsState::OnWorldTourResultPageLoaded(CUIPage&) { HideLoadingScene(); }
void CWorldTourProgressionResultsState::OnNextPressed() {
    // The inning is a global setting; putting it back to the first keeps the finished match's
    // value out of the next one.
    CGameSettings::ECurrentInning = CGameSettings::EMatchInnings::FirstInning;
}
void CWorldTourProgressionMainMapState::Initialize() { m_stateEvent = StateEvents::WORLD_TOUR_MAIN_MAP_STATE; }
void CWorldTourProgressionTrophySelectState::Initialize() { m_stateEvent = StateEvents::WORLD_TOUR_TROPHY_SELECT_STATE; }
void CWorldTourProgressionTrophyFixturesState::Initialize() { m_stateEvent = StateEvents::WORLD_TOUR_TROPHY_FIXTURE_STATE; }
void CWorldTourProgressionTeamSelectState::Initialize() { m_stateEvent = StateEvents::WORLD_TOUR_TEAM_SELECT_STATE; }
void CWorldTourProgressionResultsState::Initialize() { m_stateEvent = StateEvents::WORLD_TOUR_RESULTS_STATE; }

DESCRIBE(CWorldTourProgressionMainMapState)
DESCRIBE(CWorldTourProgressionTrophySelectState)
DESCRIBE(CWorldTourProgressionTrophyFixturesState)
DESCRIBE(CWorldTourProgressionTeamSelectState)
DESCRIBE(CWorldTourProgressionResultsState)
