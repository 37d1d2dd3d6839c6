#include "older/CNameYourTeamState.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "modes/CFTUEManager.h"
#include "platform/core/Describe.h"

using Stage = CFTUEManager::eFTUEStatus;
using Step = CFTUEManager::eFTUEState;
using Progress = CFTUEManager::eFTUEStateStatus;

void CNameYourTeamState::OnPageCreated(const CUIPage&) {
    const auto lessons = CGameFSM::S_FSM->FTUEManager();
    if (lessons && lessons->TestConditions(Stage::MainMenuWorldCupMatch, Step::WorldTourOpenAllCards, Progress::Complete))
        lessons->EventRaiseForShow();
}
void CNameYourTeamState::OnNextButtonClicked(int) {
    const auto lessons = CGameFSM::S_FSM->FTUEManager();
    if (lessons && lessons->TestConditions(Stage::MainMenuWorldCupMatch, Step::WorldTourSelectTeamLogo, Progress::Executing))
        lessons->EventRaiseForRemoval();
}
void CNameYourTeamState::Initialize() { m_stateEvent = StateEvents::NAME_YOUR_TEAM_STATE; }

DESCRIBE(CNameYourTeamState)
