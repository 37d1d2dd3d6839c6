#include "match/CGameModuleHandler.h"

#include "bowling/CBowlingData.h"
#include "platform/core/Describe.h"

DESCRIBE(CGameModuleHandler)

Ref<CGameModuleHandler> CGameModuleHandler::m_ModuleHandler;
Ref<CLevelingModule> CGameModuleHandler::m_LevelModule;

std::shared_ptr<CBowlingData> CGameModuleHandler::BowlingData() {
    if (!m_bowlingData) m_bowlingData = std::make_shared<CBowlingData>();
    return m_bowlingData;
}
