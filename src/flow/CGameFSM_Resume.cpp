// Interrupted matches and set-ups.
#include "flow/CGameFSM.h"

void CGameFSM::OnResumeMatchClick() { NOT_BUILT(); }
void CGameFSM::ResumeMatch_QPLTournament() { NOT_BUILT(); }
void CGameFSM::ResumeCheckPoint(const CCheckPointData&) { NOT_BUILT(); }
