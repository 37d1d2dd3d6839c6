// From the batsman who is ready to the ball that leaves the hand.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::OnBatsmanReadyEvent() { NOT_BUILT(); }
void CGameModuleHandler::StartBowling() { NOT_BUILT(); }
void CGameModuleHandler::CancelInvoke_StartBowling() { NOT_BUILT(); }
void CGameModuleHandler::SetBowlingData() { NOT_BUILT(); }
void CGameModuleHandler::StartBallDelivery() { NOT_BUILT(); }
void CGameModuleHandler::SetBowlerSide() { NOT_BUILT(); }
void CGameModuleHandler::SetBowlerPositionRegion(CAnimationEnums::BowlerAnimation, Vec3) { NOT_BUILT(); }
void CGameModuleHandler::SetBowlingSpeed(float) { NOT_BUILT(); }
void CGameModuleHandler::ChangeToNewBowler() { NOT_BUILT(); }
void CGameModuleHandler::SetBowlerExtermeSpeed(float&, float&) { NOT_BUILT(); }
Vec3 CGameModuleHandler::GetBowlerFootPosition() {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::BowlerPictchData(Vec3&, Vec3&) { NOT_BUILT(); }
Vec3 CGameModuleHandler::GetPositionByDirectionAndDistance(Vec3, Vec3, float) {
    NOT_BUILT();
    return {};
}
CBallPositionNTime CGameModuleHandler::GetBallPointInTrajectoryForZ(float) {
    NOT_BUILT();
    return {};
}
Vec3 CGameModuleHandler::GetBallPositionAsPerBatingGrid(float) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::SetBowlingTrajectoryPositions(std::shared_ptr<BallPath>) { NOT_BUILT(); }
Vec3 CGameModuleHandler::GetVelocityAfterBounce(Vec3, Vec3, Vec3, float) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::ResetBallParent() { NOT_BUILT(); }
