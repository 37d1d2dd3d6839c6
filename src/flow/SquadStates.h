// The screens on which the player looks after his squad.
#pragma once
#include "flow/SmallStates.h"

PAGE_STATE(CMyTeamState, StateEvents::MY_TEAM_STATE, VQ_UIPage_EUIPageId::MY_TEAM_PAGE);
PAGE_STATE(UpgradeBeforeMatchState, StateEvents::UPGRADE_BEFORE_MATCH, VQ_UIPage_EUIPageId::UPGRADE_BEFORE_MATCH);
