#include "modes/CGameAssistModuleHandler.h"
#include "platform/core/Log.h"

void CGameAssistModuleHandler::LogBattingAssistToggleEvent(AssistAnalytics, bool, bool) { NOT_BUILT(); }
