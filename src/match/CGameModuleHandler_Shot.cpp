// Whether and how the bat meets the ball.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::OnShotTappedForBatting(Vec3, Vec3, bool) { NOT_BUILT(); }
void CGameModuleHandler::BallInBatZone(bool) { NOT_BUILT(); }
void CGameModuleHandler::CalculateEdgeProbability() { NOT_BUILT(); }
void CGameModuleHandler::PlayInLineShot() { NOT_BUILT(); }
void CGameModuleHandler::PlayEdgeShot(float) { NOT_BUILT(); }
void CGameModuleHandler::PlayMissShot() { NOT_BUILT(); }
void CGameModuleHandler::UpdateBallPositionInBattingGrid() { NOT_BUILT(); }
void CGameModuleHandler::SetBallTargetPosition() { NOT_BUILT(); }
void CGameModuleHandler::CheckIfWideBall() { NOT_BUILT(); }
Vec3 CGameModuleHandler::GetBatsmanPosition() {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::SetShotInline() { NOT_BUILT(); }
void CGameModuleHandler::SetShotTrajectoryType() { NOT_BUILT(); }
Vec3 CGameModuleHandler::CalculateLaunchVectorForSimulation(Vec3, Vec3, float) {
    NOT_BUILT();
    return {};
}
