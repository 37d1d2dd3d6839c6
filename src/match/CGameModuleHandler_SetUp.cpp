// Play opens, a new batsman comes in, the match is taken down.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::GamePlayStartHandler() { NOT_BUILT(); }
void CGameModuleHandler::CleanUpAfterMatch() { NOT_BUILT(); }
void CGameModuleHandler::AssignStrikerAndNonStriker(int, int, bool) { NOT_BUILT(); }
void CGameModuleHandler::AssignGameCharacterInformation() { NOT_BUILT(); }
void CGameModuleHandler::InitBatsmanDataOnScoreBoard() { NOT_BUILT(); }
void CGameModuleHandler::UpdateScore() { NOT_BUILT(); }
void CGameModuleHandler::ResetScore() { NOT_BUILT(); }
Ref<CMatchScoreManager> CGameModuleHandler::MatchScoreManager() const {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::AddWicketKeeperToFieldingList() { NOT_BUILT(); }
