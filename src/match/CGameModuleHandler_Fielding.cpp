// The fielders' answer to a hit, boundaries, the power play, a new bowler.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::FieldingChangeStateTo(CFieldingState_StateEvents) { NOT_BUILT(); }
void CGameModuleHandler::FieldingChangeStateTo(CFieldingState_StateEvents, std::shared_ptr<QB::CFieldingAIData>) { NOT_BUILT(); }
std::shared_ptr<QB::CFieldingAIData> CGameModuleHandler::CheckIfBowlerIsFielding(std::shared_ptr<QB::CFieldingAIData>) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::CalculateRunScored(bool) { NOT_BUILT(); }
bool CGameModuleHandler::IsPowerPlayOn() {
    NOT_BUILT();
    return {};
}
Ref<SceneObject> CGameModuleHandler::SwapToNewBowler(int, Ref<SceneObject>) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::CameraBallBatHit(std::optional<CCameraBallHitData>) { NOT_BUILT(); }
Routine CGameModuleHandler::WaitForShiftingCameraFromBatsman(float, std::optional<CCameraBallHitData>) {
    NOT_BUILT();
    co_return;
}
void CGameModuleHandler::RemoveWicketKeeperFromFielderList() { NOT_BUILT(); }
std::shared_ptr<QB::CFieldingAIData> CGameModuleHandler::GetFieldingAIData() {
    NOT_BUILT();
    return {};
}
float CGameModuleHandler::GetCatchTimeOfAnimation() {
    NOT_BUILT();
    return {};
}
Ref<SceneObject> CGameModuleHandler::GetTransformInRunAnimation() {
    NOT_BUILT();
    return {};
}
Ref<SceneObject> CGameModuleHandler::GetDummyBallInstance() {
    NOT_BUILT();
    return {};
}
std::vector<Ref<CFielder>> CGameModuleHandler::GetFieldersList() {
    NOT_BUILT();
    return {};
}
std::vector<Ref<SceneObject>> CGameModuleHandler::getFieldersTransform() {
    NOT_BUILT();
    return {};
}
Ref<SceneObject> CGameModuleHandler::getThrowTargetTransform() {
    NOT_BUILT();
    return {};
}
CFieldingState_StateEvents CGameModuleHandler::GetPreviousFieldingState() {
    NOT_BUILT();
    return {};
}
Vec3 CGameModuleHandler::GetCatchFramePosition(CAnimationEnums::FielderAnimation) {
    NOT_BUILT();
    return {};
}
int CGameModuleHandler::GetCatchFrame(CAnimationEnums::FielderAnimation) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::GetBallValuesInSimulationForFieldingAI(const CProjectileDataWithDirectionElevation&) { NOT_BUILT(); }
void CGameModuleHandler::GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall() { NOT_BUILT(); }
void CGameModuleHandler::CreateDummyBall() { NOT_BUILT(); }
void CGameModuleHandler::SendBowlerToNonStrikerStumps(std::shared_ptr<QB::CFieldingAIData>) { NOT_BUILT(); }
void CGameModuleHandler::SendFielderToStrikerStumps(std::shared_ptr<QB::CFieldingAIData>) { NOT_BUILT(); }
void CGameModuleHandler::PutFieldersNotFieldingInIdleAndMakeThemLookAtTheBall(std::shared_ptr<QB::CFieldingAIData>) {
    NOT_BUILT();
}
void CGameModuleHandler::SendStumpingFielderToIdle() { NOT_BUILT(); }
void CGameModuleHandler::SetBallNonStrikerEndFielderReachTime(float) { NOT_BUILT(); }
void CGameModuleHandler::SetBallStrikerEndFielderReachTime(float) { NOT_BUILT(); }
void CGameModuleHandler::ResetFielderPositions() { NOT_BUILT(); }
void CGameModuleHandler::StopFieldersLookAtBall() { NOT_BUILT(); }
void CGameModuleHandler::ChangeFieldingPositions() { NOT_BUILT(); }
void CGameModuleHandler::setThrowPosition(Ref<CFielder>) { NOT_BUILT(); }
void CGameModuleHandler::PlayFielderAnimation(CAnimationEnums::FielderAnimation, const std::vector<int>&) { NOT_BUILT(); }
void CGameModuleHandler::PlayFielderAnimationWithSpeed(CAnimationEnums::FielderAnimation, const std::vector<int>&, float) {
    NOT_BUILT();
}
void CGameModuleHandler::PlayFielderAnimationInAnimator(int, const std::vector<int>&) { NOT_BUILT(); }
float CGameModuleHandler::GetNormalisedFielderRunningSpeed(float) {
    NOT_BUILT();
    return {};
}
float CGameModuleHandler::GetNormalisedFielderRunningAnimationSpeed(float) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::GetProjectileSpeedAndGravity(float, bool, float&, float&) { NOT_BUILT(); }
