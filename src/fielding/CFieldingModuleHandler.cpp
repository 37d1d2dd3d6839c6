#include "fielding/CFieldingModuleHandler.h"

void CFieldingModuleHandler::ResetFieldSetWithBackUp() { NOT_BUILT(); }
