#include "fielding/CFielder.h"

void CFielder::EnableAllAttemptTriggers() { NOT_BUILT(); }
