// A new player's first match.
#include "flow/CGameFSM.h"

// If control passes the macro, callers receive the status whose value is zero, whatever its name.
CFTUEManager_eFTUEStatus CGameFSM::CheckForFTUEStatus() {
    NOT_BUILT();
    return {};
}
void CGameFSM::SetGameToStartOfFTUE(int) { NOT_BUILT(); }
void CGameFSM::OnCrossPromotionLoginBackClicked() { NOT_BUILT(); }
void CGameFSM::OnSkipFTUEClicked() { NOT_BUILT(); }
