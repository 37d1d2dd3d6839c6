/*
 * Ties each of the two squad screens to its state event and its page.
 */
#include "flow/SquadStates.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "platform/core/Describe.h"

DESCRIBE_PAGE_STATE(CMyTeamState, MY_TEAM_STATE, MY_TEAM_PAGE)
DESCRIBE_PAGE_STATE(UpgradeBeforeMatchState, UPGRADE_BEFORE_MATCH, UPGRADE_BEFORE_MATCH)
