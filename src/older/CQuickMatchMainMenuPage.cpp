#include "older/CQuickMatchMainMenuPage.h"
#include "flow/GameProgram.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"

namespace {
void Go(void (CGameFSM::*where)()) {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(CSFX::Type::old_button_over_effect);
    (*CGameFSM::S_FSM.*where)();
}
} // namespace

void CQuickMatchMainMenuPage::BackButtonPressed() {
    MenuSounds::Button();
    GameProgram::Instance()->QuickMatcheBackButtonPressed();
}
void CQuickMatchMainMenuPage::ODIButtonPressed() { Go(&CGameFSM::QuickMatchODIButonPressed); }
void CQuickMatchMainMenuPage::BowlOutButtonPressed() { Go(&CGameFSM::QuickMatchMainMenuPageBowlOutButtonPressed); }
void CQuickMatchMainMenuPage::SuperOverButtonPressed() { Go(&CGameFSM::QuickMatchSuperOverButtonPressed); }
void CQuickMatchMainMenuPage::NetsButtonClicked() { Go(&CGameFSM::QuickMatchNetsButtonClicked); }
void CQuickMatchMainMenuPage::DailyObjectiveKeyPressed() { Go(&CGameFSM::QuickMatchDailyObjectiveKeyPressed); }

DESCRIBE(CQuickMatchMainMenuPage)
DESCRIBE_ACTIONS(CQuickMatchMainMenuPage, BackButtonPressed, ODIButtonPressed, BowlOutButtonPressed, SuperOverButtonPressed,
                 NetsButtonClicked, DailyObjectiveKeyPressed)
