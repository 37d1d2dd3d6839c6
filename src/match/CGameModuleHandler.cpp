#include "match/CGameModuleHandler.h"

#include "platform/core/Describe.h"

DESCRIBE(CGameModuleHandler)

Ref<CGameModuleHandler> CGameModuleHandler::m_ModuleHandler;
Ref<CLevelingModule> CGameModuleHandler::m_LevelModule;
