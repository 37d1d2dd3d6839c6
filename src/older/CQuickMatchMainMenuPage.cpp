/*
 * Connects the buttons of this menu with the game: each press plays a sound and then calls one
 * method elsewhere. The back button goes to `GameProgram`, the others to the game state machine,
 * and no state is kept here.
 */
#include "older/CQuickMatchMainMenuPage.h"
#include "flow/GameProgram.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"

namespace {
// The method pointer lets five buttons share this helper. A missing sound manager only means
// silence, but the state machine must exist before a button is pressed.
void PlayClickAndCall(void (CGameFSM::*where)()) {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(CSFX::Type::old_button_over_effect);
    (*CGameFSM::S_FSM.*where)();
}
} // namespace

void CQuickMatchMainMenuPage::BackButtonPressed() {
    MenuSounds::PlayClick();
    GameProgram::Instance()->QuickMatcheBackButtonPressed();
}
void CQuickMatchMainMenuPage::ODIButtonPressed() { PlayClickAndCall(&CGameFSM::QuickMatchODIButonPressed); }
void CQuickMatchMainMenuPage::BowlOutButtonPressed() { PlayClickAndCall(&CGameFSM::QuickMatchMainMenuPageBowlOutButtonPressed); }
void CQuickMatchMainMenuPage::SuperOverButtonPressed() { PlayClickAndCall(&CGameFSM::QuickMatchSuperOverButtonPressed); }
void CQuickMatchMainMenuPage::NetsButtonClicked() { PlayClickAndCall(&CGameFSM::QuickMatchNetsButtonClicked); }
void CQuickMatchMainMenuPage::DailyObjectiveKeyPressed() { PlayClickAndCall(&CGameFSM::QuickMatchDailyObjectiveKeyPressed); }

DESCRIBE(CQuickMatchMainMenuPage)
DESCRIBE_ACTIONS(CQuickMatchMainMenuPage, BackButtonPressed, ODIButtonPressed, BowlOutButtonPressed, SuperOverButtonPressed,
                 NetsButtonClicked, DailyObjectiveKeyPressed)
