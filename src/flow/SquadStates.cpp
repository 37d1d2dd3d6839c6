#include "flow/CGameFSMEnums.h"
#include "flow/SquadStates.h"
#include "foundation/EUIPageId.h"
#include "platform/core/Describe.h"

CMyTeamState::CMyTeamState() : CPageState(StateEvents::MY_TEAM_STATE, VQ_UIPage_EUIPageId::MY_TEAM_PAGE) {}
UpgradeBeforeMatchState::UpgradeBeforeMatchState()
    : CPageState(StateEvents::UPGRADE_BEFORE_MATCH, VQ_UIPage_EUIPageId::UPGRADE_BEFORE_MATCH) {}

DESCRIBE(CMyTeamState)
DESCRIBE(UpgradeBeforeMatchState)
