// Starts the two super-over modes, or offers to resume an unfinished match.
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "menus/UnfinishedMatches.h"
#include "modes/SuperOverManager.h"

using enum CGameState_StateEvents;

namespace {
void ClearSuperOverProgress(const CGameFSM& game) {
    const auto series = game.GetCurrentSuperOverManager();
    if (!series) return;
    series->ClearAllPlayerPrefList();
    series->ClearAllBatingAndBowlingList();
}
} // namespace
void CGameFSM::FlashBackSuperOverButtonClicked() {
    if (UnfinishedMatches::Offer()) return;
    ClearSuperOverProgress(*this);
    ChangeStateToFlashBackSuperOver();
}
void CGameFSM::ChangeStateToFlashBackSuperOver() { PushScreen(FLASHBACK_SUPER_OVER_STATE); }
void CGameFSM::CustomSuperOverButtonClicked() {
    if (!UnfinishedMatches::Offer()) SetCustomSuperOverState();
}
void CGameFSM::SetCustomSuperOverState() {
    ClearSuperOverProgress(*this);
    ChangeStateToCustomSuperOver();
}
void CGameFSM::ChangeStateToCustomSuperOver() { PushScreen(CUSTOM_SUPER_OVER_STATE); }
