#include "match_screens/CNewInGameScoreHud.h"

#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "modes/CFTUEManager.h"

using MatchPages::Show, MatchPages::WriteText;

void CNewInGameScoreHud::SetPowerPlayIconOnOff() {
    const auto game = CGameFSM::S_FSM;
    const bool isPastFirstRun = game->FTUEManager() && game->FTUEManager()->GetStatus() == CFTUEManager::eFTUEStatus::Complete;
    Show(m_PowerPlayObject, (isPastFirstRun || game->IsMultiplayerOnlineGame()) && GameModuleHandler()->IsPowerPlayOn() &&
                                !CurrentMode().IsPractice);
}
