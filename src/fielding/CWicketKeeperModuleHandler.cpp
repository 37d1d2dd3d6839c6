#include "fielding/CWicketKeeperModuleHandler.h"

void CWicketKeeperModuleHandler::ChangeStateTo(CWicketKeeperState_EStateEvents) { NOT_BUILT(); }
