#include "match/CInGameModuleHandler.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "match/CStadiumControl.h"
#include "match/GameplayManager.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "platform/core/Describe.h"

void CInGameModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    if (m_InGameFSM) m_InGameFSM->Init();
}
void CInGameModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    if (m_InGameFSM) m_InGameFSM->GameUpdate(a_fDeltaTime);
}
void CInGameModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    if (m_InGameFSM) m_InGameFSM->LateGameUpdate(a_fDeltaTime);
}
void CInGameModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    if (m_InGameFSM) m_InGameFSM->FixGameUpdate(a_fDeltaTime);
}
// Ends everything that still waits, for example for a ball of an opponent who has left. It would go on in the next match.
void CInGameModuleHandler::RevokeAllInvokes() {
    for (const auto& state : CInGameFSM::ListOfGameState()) {
        if (!state) continue;
        state->CancelInvokes();
        state->StopRoutines();
    }
    if (const auto hub = GameModuleHandler()) {
        hub->CancelInvokes();
        hub->StopRoutines();
        if (const auto online = hub->MultiplayerClientModuleHandler()) online->RevokeAllInvokes();
    }
    if (const auto manager = GameplayManager::Instance()) manager->StopRoutines();
    CancelInvokes();
}
void CInGameModuleHandler::RotateStadium() {
    if (m_stadium)
        m_stadium->RotateStadium();
    else
        DebugUtils::Log("There is no stadium to turn yet");
}

DESCRIBE(CInGameModuleHandler, m_InGameFSM)
