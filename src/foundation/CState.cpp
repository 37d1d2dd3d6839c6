#include "foundation/CState.h"

#include "flow/CGameFSM.h"
#include "foundation/VQ_UIPage.h"
#include "match/CGameModuleHandler.h"

Ref<CGameFSM> CState::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameModuleHandler> CState::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }

Ref<CGameFSM> VQ_UIPage::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameModuleHandler> VQ_UIPage::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }
