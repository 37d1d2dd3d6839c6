#include "fielding/CFielder.h"

void CFielder::EnableAllAttemptTriggers() { NOT_BUILT(); }
void CFielder::DisableAllAttemptTriggers() { NOT_BUILT(); }
