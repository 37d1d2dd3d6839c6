#include "match/CInGameModuleHandler.h"
#include "foundation/DebugUtils.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CStadiumControl.h"
#include "platform/core/Describe.h"

void CInGameModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    if (m_InGameFSM) m_InGameFSM->Init();
}
void CInGameModuleHandler::OnStop() {
    RevokeAllInvokes();
    // If the opponent has left an online match, a routine may still wait for the last ball. It would go on in the next match.
    if (m_BeforeResetForNextBallstate) m_BeforeResetForNextBallstate->StopRoutines();
    CBaseModuleHandler::OnStop();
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
void CInGameModuleHandler::RevokeAllInvokes() {
    for (const auto& state : CInGameFSM::ListOfGameState())
        if (state) state->CancelInvokes();
    CancelInvokes();
}
void CInGameModuleHandler::RotateStadium() {
    if (m_stadium)
        m_stadium->RotateStadium();
    else
        DebugUtils::Log("There is no stadium to turn yet");
}

DESCRIBE(CInGameModuleHandler, m_InGameFSM)
