// From the toss to the first ball, and every new batsman and bowler.
#include "flow/CGameFSM.h"

void CGameFSM::TossPlayerSelectedBattingCallback() { NOT_BUILT(); }
void CGameFSM::TossPlayerSelectedBowlingCallback() { NOT_BUILT(); }
void CGameFSM::BattingSelectionNextButtonClicked(int, int) { NOT_BUILT(); }
void CGameFSM::ProcessAfterBattingSelection(int, int) { NOT_BUILT(); }
void CGameFSM::OnBattingSelectionNext() { NOT_BUILT(); }
void CGameFSM::OnBattingSelectionBack() { NOT_BUILT(); }
void CGameFSM::OnBowlerSelectionByUser(int) { NOT_BUILT(); }
void CGameFSM::ProcessBowlerSelectionByUser(int) { NOT_BUILT(); }
void CGameFSM::ProcessOnBowlerSelectionByUser(int) { NOT_BUILT(); }
void CGameFSM::OnBowlingSelectionNext() { NOT_BUILT(); }
void CGameFSM::ChangeToUpgradeBeforeMatch() { NOT_BUILT(); }
Task<int> CGameFSM::GetFatiugePlayerIDFromPlayingEleven() {
    NOT_BUILT();
    return {};
}
void CGameFSM::SetOpponentPlayerPicForMultiplayer(Picture) { NOT_BUILT(); }
void CGameFSM::RPC_SetOpponentPlayerPicForMultiplayer(const Message&) { NOT_BUILT(); }
void CGameFSM::RPC_BattingSelectionNextButtonClicked(const Message&) { NOT_BUILT(); }
void CGameFSM::RPC_OnBowlerSelectionByUser(const Message&) { NOT_BUILT(); }
