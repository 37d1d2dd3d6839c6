#include "bowling/CBallModuleHandler.h"

void CBallModuleHandler::ChangeStateTo(CBallState_StateEvents) { NOT_BUILT(); }
void CBallModuleHandler::ShotSelected() { NOT_BUILT(); }
