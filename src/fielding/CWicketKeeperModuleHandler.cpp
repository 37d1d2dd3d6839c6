#include "fielding/CWicketKeeperModuleHandler.h"
#include "platform/core/Describe.h"

void CWicketKeeperModuleHandler::ChangeStateTo(CWicketKeeperState_EStateEvents) { NOT_BUILT(); }
void CWicketKeeperModuleHandler::InitiateWicketkeeping() { NOT_BUILT(); }
Vec3 CWicketKeeperModuleHandler::GetWicketKeeperThrowCatchPosition() const {
    NOT_BUILT();
    return {};
}
void CWicketKeeperModuleHandler::SetBallThrowTime(float) { NOT_BUILT(); }
void CWicketKeeperModuleHandler::CalculateWicketkeeperGrid(Vec3) { NOT_BUILT(); }
void CWicketKeeperModuleHandler::StayWhereHeIs() { NOT_BUILT(); }
void CWicketKeeperModuleHandler::CancelCollectingMissedBall() { NOT_BUILT(); }

DESCRIBE(CWicketKeeperModuleHandler)
void CWicketKeeperModuleHandler::PlayCatchAnimation() { NOT_BUILT(); }
