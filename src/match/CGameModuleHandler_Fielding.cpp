// The fielders' answer to a hit, boundaries, the power play, a new bowler.
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "data/CGameSettings.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

void CGameModuleHandler::FieldingChangeStateTo(CFieldingState_StateEvents a_event) {
    FieldingModuleHandler()->ChangeStateTo(a_event);
}
void CGameModuleHandler::FieldingChangeStateTo(CFieldingState_StateEvents, std::shared_ptr<QB::CFieldingAIData>) { NOT_BUILT(); }
std::shared_ptr<QB::CFieldingAIData> CGameModuleHandler::CheckIfBowlerIsFielding(std::shared_ptr<QB::CFieldingAIData>) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::CalculateRunScored(bool fromRope) {
    const Vec3 ball = BallModuleHandler()->Ball()->Object().Position();
    float away = CGameSettings::DistanceTravelled = glm::length(Vec2(ball.x, ball.z));
    const auto fielders = CFieldingFSM::Instance() ? CFieldingFSM::Instance()->m_currentState : Ref<CFieldingState>();
    const auto does = fielders ? fielders->m_stateEvent : CFieldingState_StateEvents::None;
    using enum CAnimationEnums::FielderAnimation;
    constexpr float reach = 0.17f; // the hands are farther out than the ball that they are about to hold
    if (does == CFieldingState_StateEvents::FielderCatchingState)
        away += std::abs(GetCatchFramePosition(fielder_catch_1).z) + reach;
    if (does == CFieldingState_StateEvents::FielderJumpCatchState)
        away += std::abs(GetCatchFramePosition(fielder_jump_catch).z) + reach;
    if (away < CGameSettings::m_BoundaryCheck && !fromRope) return;
    CGameSettings::m_bBoundaryHit = true;
    CGameSettings::ScoreScored = !CGameSettings::IsFirstBounce || CGameSettings::IsFirstBounceOutOfBoundry ? 6 : 4;
}
bool CGameModuleHandler::IsPowerPlayOn() {
    bowlingTeam = CGameFSM::S_FSM->MatchScoreManager->BowlingSide();
    const int perOver = CGameSettings::m_ballsPerOver;
    return bowlingTeam && (perOver > 0 ? bowlingTeam->m_BallsBowled / perOver : 0) < CGameSettings::PowerPlayOvers;
}
Ref<SceneObject> CGameModuleHandler::SwapToNewBowler(int, Ref<SceneObject>) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::CameraBallBatHit(std::optional<CCameraBallHitData> hit) {
    CameraMovementAfterBatHit = Run(WaitForShiftingCameraFromBatsman(0.2f, hit)); // the stroke is seen first
    FieldingChangeStateTo(CFieldingState_StateEvents::FielderFieldingState);
}
Routine CGameModuleHandler::WaitForShiftingCameraFromBatsman(float seconds, std::optional<CCameraBallHitData> hit) {
    co_await Seconds(seconds);
    if (const auto cameras = CameraModuleHandler()) cameras->CameraBallBatHit(hit);
}
void CGameModuleHandler::RemoveWicketKeeperFromFielderList() { NOT_BUILT(); }
std::shared_ptr<QB::CFieldingAIData> CGameModuleHandler::GetFieldingAIData() { return FieldingModuleHandler()->m_FieldingAIData; }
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
std::vector<Ref<CFielder>> CGameModuleHandler::GetFieldersList() { return FieldingModuleHandler()->ListOfFielder(); }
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
void CGameModuleHandler::GetProjectileSpeedAndGravity(float distance, bool isRunOut, float& speed, float& gravity) {
    BallModuleHandler()->GetProjectileSpeedAndGravity(distance, isRunOut, speed, gravity);
}
