/*
 * Chooses the next screen by the country of the current event, where -1 leads to the team
 * selection; TournamentOverSanityCheck runs first, so that the country is read from a save that
 * has been checked.
 */
#include "liveops/CEventsProgressState.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "liveops/CEventsManager.h"
#include "platform/core/Describe.h"

void CEventsProgressState::ProceedToNextScreen() {
    CGameState::ProceedToNextScreen();
    const auto events = CEventsManager::Instance();
    events->TournamentOverSanityCheck();
    CGameFSM::S_FSM->TransitionTo(events->GetPlayingCountryId() == -1 ? StateEvents::EVENTS_WDS_TEAM_SELECT_STATE
                                                                      : StateEvents::EVENTS_WDS_FIXTURES_STATE);
}
void CEventsProgressState::Initialize() { m_stateEvent = StateEvents::EVENTS_PROGRESS_STATE; }

DESCRIBE(CEventsProgressState)
