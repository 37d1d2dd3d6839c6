// The screens on which the player looks after his squad.
#pragma once
#include "flow/SmallStates.h"

PAGE_STATE(CMyTeamState);
PAGE_STATE(UpgradeBeforeMatchState);
