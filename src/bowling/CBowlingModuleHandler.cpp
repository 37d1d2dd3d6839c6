#include "bowling/CBowlingModuleHandler.h"

void CBowlingModuleHandler::ChangeStateTo(CBowlingState_EStateEvents) { NOT_BUILT(); }
