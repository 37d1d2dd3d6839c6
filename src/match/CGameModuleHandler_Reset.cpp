// The ball's action is over, everybody returns to rest.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::SetGameReadyForReset(bool) { NOT_BUILT(); }
void CGameModuleHandler::CheckScoreHUDAndShowUmpire() { NOT_BUILT(); }
Routine CGameModuleHandler::DelayResetOfBallBy(float) {
    NOT_BUILT();
    co_return;
}
void CGameModuleHandler::PlayRunCommentary() { NOT_BUILT(); }
void CGameModuleHandler::ResetGamePlayBall() { NOT_BUILT(); }
void CGameModuleHandler::ResetGamePlayBall_ReplayState() { NOT_BUILT(); }
void CGameModuleHandler::ResetGameSettingAllVariables() { NOT_BUILT(); }
void CGameModuleHandler::AfterEveryBallWicketKeeperRest() { NOT_BUILT(); }
void CGameModuleHandler::AfterEveryBallBowlerRest() { NOT_BUILT(); }
void CGameModuleHandler::AfterEveryBall_BallRest() { NOT_BUILT(); }
void CGameModuleHandler::AfterEveryBallBatsmanRest() { NOT_BUILT(); }
void CGameModuleHandler::AfterEveryBallFielderRest() { NOT_BUILT(); }
void CGameModuleHandler::AfterEveryBallUmpireRest() { NOT_BUILT(); }
void CGameModuleHandler::AfterEveryBallStumpRest() { NOT_BUILT(); }
void CGameModuleHandler::RemoveBowlerFromFielderList() { NOT_BUILT(); }
void CGameModuleHandler::AfterOverComplete_MoveToNextBallLogic() { NOT_BUILT(); }
