// What a replay or a review leads to.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::ShowReplay() { NOT_BUILT(); }
void CGameModuleHandler::AfterReplayCompleted() { NOT_BUILT(); }
void CGameModuleHandler::ShowCheerLeader() { NOT_BUILT(); }

// A leg-before that the umpire has given is in the side's wickets since the ball was booked: a lost or declined review adds none,
// and an overturned decision takes it back.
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
