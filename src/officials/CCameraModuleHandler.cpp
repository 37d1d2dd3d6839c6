#include "officials/CCameraModuleHandler.h"

void CCameraModuleHandler::ChangeStateTo(CCameraState_StateEvents) { NOT_BUILT(); }
void CCameraModuleHandler::ReParent() { NOT_BUILT(); }
void CCameraModuleHandler::SetCameraForUmpire() { NOT_BUILT(); }
