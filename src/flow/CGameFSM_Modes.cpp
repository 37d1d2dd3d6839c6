// The same for super overs, tournaments and scripted matches.
#include "flow/CGameFSM.h"

void CGameFSM::FlashBackSuperOverButtonClicked() { NOT_BUILT(); }
void CGameFSM::ChangeStateToFlashBackSuperOver() { NOT_BUILT(); }
void CGameFSM::CustomSuperOverButtonClicked() { NOT_BUILT(); }
void CGameFSM::SetCustomSuperOverState() { NOT_BUILT(); }
void CGameFSM::ChangeStateToCustomSuperOver() { NOT_BUILT(); }
void CGameFSM::SetSuperOverBattingAndBowlingList() { NOT_BUILT(); }
void CGameFSM::OnAcademySeasonButtonClicked() { NOT_BUILT(); }
void CGameFSM::LaunchLiveChallenge() { NOT_BUILT(); }
void CGameFSM::QuickMatchMainMenuPageBowlOutButtonPressed() { NOT_BUILT(); }
void CGameFSM::QuickMatchSuperOverButtonPressed() { NOT_BUILT(); }
