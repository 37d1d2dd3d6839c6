// What a replay or a review leads to.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::ShowReplay() { NOT_BUILT(); }
void CGameModuleHandler::AfterReplayCompleted() { NOT_BUILT(); }
void CGameModuleHandler::ShowCheerLeader() { NOT_BUILT(); }
void CGameModuleHandler::AfterDRSCompleted(std::shared_ptr<CBallDataVO>, const std::string&) { NOT_BUILT(); }
void CGameModuleHandler::UmpireAfterDRS(CUmpireState_StateEvents, UmpireSignalled) { NOT_BUILT(); }
void CGameModuleHandler::UmpireWalkieTalkieCompletedCallback(CUmpireState_StateEvents) { NOT_BUILT(); }
void CGameModuleHandler::UmpireRevokeLastDecisionCompletedCallback(CUmpireState_StateEvents) { NOT_BUILT(); }
void CGameModuleHandler::UmpireAfterDRSFinalDecision() { NOT_BUILT(); }
void CGameModuleHandler::BattingTeamRefuseDRSCall() { NOT_BUILT(); }
Routine CGameModuleHandler::ExecuteCutSceneStateafterBoundary() {
    NOT_BUILT();
    co_return;
}
