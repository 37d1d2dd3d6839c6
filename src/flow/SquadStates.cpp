#include "flow/SquadStates.h"
#include "platform/core/Describe.h"

DESCRIBE(CMyTeamState)
DESCRIBE(UpgradeBeforeMatchState)
