#include "batting/CBatsmenRunningModuleHandler.h"

void CBatsmenRunningModuleHandler::ResetTime() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::StartActionReplay() { NOT_BUILT(); }
