// Functions that only call `CGameModuleHandler`, which the game does itself.
#include "bowling/BallPath.h"
#include "fielding/CFieldingSetting.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Time.h"
#include "presentation/CAnimationEnums.h"

void CGameFSM::InGameChangeStateTo(CInGameState_StateEvents a_event) { ModuleHandler()->InGameChangeStateTo(a_event); }
void CGameFSM::StrikerChangeStateTo(CBatsmanState_StateEvents a_event) { ModuleHandler()->StrikerChangeStateTo(a_event); }
void CGameFSM::NonStrikerChangeStateTo(CBatsmanState_StateEvents a_event) { ModuleHandler()->NonStrikerChangeStateTo(a_event); }
void CGameFSM::FieldingChangeStateTo(CFieldingState_StateEvents a_event) { ModuleHandler()->FieldingChangeStateTo(a_event); }
Ref<CBatsman> CGameFSM::GetStriker() const { return ModuleHandler()->GetStriker(); }
Ref<CBatsman> CGameFSM::GetNonStriker() const { return ModuleHandler()->GetNonStriker(); }
CBatsmanState_StateEvents CGameFSM::GetStrikerFSMCurrentState() const { return ModuleHandler()->GetStrikerFSMCurrentState(); }
CBatsmanState_StateEvents CGameFSM::GetNonStrikerFSMCurrentState() const {
    return ModuleHandler()->GetNonStrikerFSMCurrentState();
}
float CGameFSM::GetStrikerStrength() const { return ModuleHandler() ? ModuleHandler()->GetStrikerStrength() : 0; }
float CGameFSM::GetStrikerElevationAngle() const { return ModuleHandler()->GetStrikerElevationAngle(); }
void CGameFSM::OnStrikerNoneStateInitialization() { ModuleHandler()->OnStrikerNoneStateInitialization(); }
void CGameFSM::OnNonStrikerNoneStateInitialization() { ModuleHandler()->OnNonStrikerNoneStateInitialization(); }
void CGameFSM::OnNonStrikerIdleStateInitialization() { ModuleHandler()->OnNonStrikerIdleStateInitialization(); }
void CGameFSM::OnNonStrikerRunAlertStateInitialization() { ModuleHandler()->OnNonStrikerRunAlertStateInitialization(); }
void CGameFSM::OnNonStrikerRunReadyToRunStateInitialization() { ModuleHandler()->OnNonStrikerRunReadyToRunStateInitialization(); }
void CGameFSM::OnNonStrikerRunReturnToCreaseStateInitialization() {
    ModuleHandler()->OnNonStrikerRunReturnToCreaseStateInitialization();
}
void CGameFSM::OnNonStrikerEntry() { ModuleHandler()->OnNonStrikerEntry(); }
void CGameFSM::OnBatsmanEntry() {
    ModuleHandler()->OnBatsmanEntry();
    ModuleHandler()->ChangeStateForBatsmanEntry();
}
void CGameFSM::OnBatsmanExit() {
    ModuleHandler()->OnBatsmanExit();
    ModuleHandler()->ChangeStateForBatsmanExit();
}
void CGameFSM::OnBatsmanGameEntry() { ModuleHandler()->OnBatsmanGameEntry(); }
void CGameFSM::OnBatsmanReadyEvent() { ModuleHandler()->OnBatsmanReadyEvent(); }
void CGameFSM::GamePlayStartHandler() { ModuleHandler()->GamePlayStartHandler(); }
void CGameFSM::LoadBattingAttributesIfTweaked() { ModuleHandler()->LoadBattingAttributesIfTweaked(); }
void CGameFSM::ChangeBatsmanAttributesOnShotType() {
    ModuleHandler()->ChangeBatsmanAttributes();
    ModuleHandler()->SetShotTiming();
}
void CGameFSM::SetGroundShot(bool grounded) { ModuleHandler()->SetGroundShot(grounded); }
void CGameFSM::SetBallTargetPosition() { ModuleHandler()->SetBallTargetPosition(); }
void CGameFSM::InitiateBattingAIShots() { ModuleHandler()->InitiateBattingAIShots(); }
void CGameFSM::OnShotTappedForBatting(Vec3 ballPosition, Vec3 swipe, bool updateBallPositionInBattingGrid) {
    if (ModuleHandler()) ModuleHandler()->OnShotTappedForBatting(ballPosition, swipe, updateBallPositionInBattingGrid);
}
void CGameFSM::CameraBallBatHit(std::optional<CCameraBallHitData> hit) { ModuleHandler()->CameraBallBatHit(hit); }
void CGameFSM::SetBallBatHitData(const CProjectileDataWithDirectionElevation& shot) { ModuleHandler()->SetBallBatHitdata(shot); }
CProjectileDataWithDirectionElevation CGameFSM::GetBallBatHitData() const { return ModuleHandler()->GetBallBatHitdata(); }
void CGameFSM::GetBallValuesInSimulationForFieldingAI(const CProjectileDataWithDirectionElevation& shot) {
    ModuleHandler()->GetBallValuesInSimulationForFieldingAI(shot);
}
void CGameFSM::GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall() {
    CFieldingSetting::m_AICalculationTime = Time::SinceSceneLoad();
    ModuleHandler()->GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall();
}
void CGameFSM::ChangeFieldingPositions() { ModuleHandler()->ChangeFieldingPositions(); }
void CGameFSM::setThrowPosition(Ref<CFielder> fielder) { ModuleHandler()->setThrowPosition(fielder); }
Ref<SceneObject> CGameFSM::getThrowTargetTransform() const { return ModuleHandler()->getThrowTargetTransform(); }
void CGameFSM::PlayFielderAnimation(CAnimationEnums::FielderAnimation animation, const std::vector<int>& fielders) {
    ModuleHandler()->PlayFielderAnimation(animation, fielders);
}
void CGameFSM::PlayFielderAnimationWithSpeed(CAnimationEnums::FielderAnimation animation, const std::vector<int>& fielders,
                                             float speed) {
    ModuleHandler()->PlayFielderAnimationWithSpeed(animation, fielders, speed);
}
void CGameFSM::PlayFielderAnimationInAnimator(int hash, const std::vector<int>& fielders) {
    ModuleHandler()->PlayFielderAnimationInAnimator(hash, fielders);
}
Vec3 CGameFSM::GetBallPositionAsPerBatingGrid(float z) const { return ModuleHandler()->GetBallPositionAsPerBatingGrid(z); }
