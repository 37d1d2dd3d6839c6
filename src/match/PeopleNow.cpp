#include "match/PeopleNow.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "match/CGameModuleHandler.h"

Ref<CBowler> BowlerNow() {
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    return bowling ? bowling->Bowler() : Ref<CBowler>();
}
Ref<CWicketKeeper> KeeperNow() {
    const auto keepers = CGameModuleHandler::Instance()->WicketKeeperModuleHandler();
    return keepers ? keepers->m_WicketKeeperInstance : Ref<CWicketKeeper>();
}
