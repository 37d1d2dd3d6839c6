/*
 * Gives states access to the shared game and match objects through static members.
 */
#include "foundation/CState.h"

#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"

Ref<CGameFSM> CState::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameModuleHandler> CState::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }
