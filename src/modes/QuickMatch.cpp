#include "modes/QuickMatch.h"
#include "platform/core/Describe.h"

void QuickMatch::InitiateGamePlay() { NOT_BUILT(); }

DESCRIBE(QuickMatch, m_PageId)
