#include "match/CInGameModuleHandler.h"
#include "platform/core/Describe.h"

void CInGameModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    if (m_InGameFSM) m_InGameFSM->Init();
}
void CInGameModuleHandler::OnStop() {
    RevokeAllInvokes();
    CBaseModuleHandler::OnStop();
}
void CInGameModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    if (m_InGameFSM) m_InGameFSM->GameUpdate(a_fDeltaTime);
}
void CInGameModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    if (m_InGameFSM) m_InGameFSM->LateGameUpdate(a_fDeltaTime);
}
void CInGameModuleHandler::RevokeAllInvokes() {
    for (const auto& state : CInGameFSM::ListOfGameState())
        if (state) state->CancelInvokes();
    CancelInvokes();
}

DESCRIBE(CInGameModuleHandler, m_InGameFSM)
