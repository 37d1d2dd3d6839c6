#include "match/CurrentPlayers.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "match/CGameModuleHandler.h"

Ref<CBowler> CurrentBowler() {
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    return bowling ? bowling->Bowler() : Ref<CBowler>();
}
Ref<CWicketKeeper> CurrentWicketKeeper() {
    const auto keepers = CGameModuleHandler::Instance()->WicketKeeperModuleHandler();
    return keepers ? keepers->m_WicketKeeperInstance : Ref<CWicketKeeper>();
}
