// Who may bowl the next over.
#include "bowling/CBowlingModuleHandler.h"

bool CBowlingModuleHandler::TestMaxOver(const CTeamDataVO&) {
    NOT_BUILT();
    return false;
}
bool CBowlingModuleHandler::SuperOverRulesCheck(const Players&, const CTeamDataVO&) {
    NOT_BUILT();
    return true;
}
bool CBowlingModuleHandler::IsValidBowlerSelected(const CTeamDataVO&, const CMatchDataVO&) {
    NOT_BUILT();
    return true;
}
void CBowlingModuleHandler::SortTeamByBowlingData(CMatchDataVO&) { NOT_BUILT(); }
Task<int> CBowlingModuleHandler::GetNewAiBowlerIdFromSelection() {
    NOT_BUILT();
    co_return -1;
}
void CBowlingModuleHandler::SetNewAIBowler() { NOT_BUILT(); }
