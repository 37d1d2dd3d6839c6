// The same for tournaments and scripted matches.
#include "flow/CGameFSM.h"

void CGameFSM::OnAcademySeasonButtonClicked() { NOT_BUILT(); }
void CGameFSM::LaunchLiveChallenge() { NOT_BUILT(); }
void CGameFSM::QuickMatchMainMenuPageBowlOutButtonPressed() { NOT_BUILT(); }
void CGameFSM::QuickMatchSuperOverButtonPressed() { NOT_BUILT(); }
