// The screens on which the user manages the squad.
#pragma once
#include "flow/SmallStates.h"

PAGE_STATE(CMyTeamState);
PAGE_STATE(UpgradeBeforeMatchState);
