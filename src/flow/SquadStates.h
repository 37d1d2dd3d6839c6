// The screens on which the user manages the squad.
#pragma once
#include "flow/PageStates.h"

PAGE_STATE(CMyTeamState);
PAGE_STATE(UpgradeBeforeMatchState);
