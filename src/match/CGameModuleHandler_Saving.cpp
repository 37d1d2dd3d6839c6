// The running match is saved after every ball.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::SavingLogic() { NOT_BUILT(); }
void CGameModuleHandler::SaveOnGoingMatchData(std::shared_ptr<CWorldTourTeam>, TeamStats, TeamStats) { NOT_BUILT(); }
void CGameModuleHandler::DeleteMatchData(const std::string&) { NOT_BUILT(); }
void CGameModuleHandler::DeleteQuickMatchData() { NOT_BUILT(); }
void CGameModuleHandler::DeleteTournamentMatchData() { NOT_BUILT(); }
