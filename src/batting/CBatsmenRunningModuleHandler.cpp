#include "batting/CBatsmenRunningModuleHandler.h"
#include "platform/core/Describe.h"

void CBatsmenRunningModuleHandler::ResetTime() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::StartActionReplay() { NOT_BUILT(); }

DESCRIBE(CBatsmenRunningModuleHandler)
