#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "match/CGameModuleHandler.h"

#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"

Ref<CGameModuleHandler> CBatsman::GameModuleHandler() const {
    NOT_BUILT();
    return {};
}
Ref<CBatsmanModuleHandler> CBatsman::BatsmanModuleHandler() const {
    NOT_BUILT();
    return {};
}
void CBatsman::OnStart() { CQBPlayer::OnStart(); }
void CBatsman::OnFixGameUpdate(float) {}
void CBatsman::CreateControllerAndAvatar() { NOT_BUILT(); }
void CBatsman::SetBasicValues() { NOT_BUILT(); }
void CBatsman::SetDefaultResourceForBatsman() { NOT_BUILT(); }
float CBatsman::GetStrikerRange() const {
    NOT_BUILT();
    return {};
}
float CBatsman::GetStrikerTiming() const {
    NOT_BUILT();
    return {};
}
float CBatsman::GetStrikerElevationAngle() {
    NOT_BUILT();
    return {};
}
void CBatsman::ResetStriker() { NOT_BUILT(); }
void CBatsman::ResetNonStriker() { NOT_BUILT(); }
bool CBatsman::IsLeftHanded() const {
    NOT_BUILT();
    return {};
}
void CBatsman::ActivateIK(float) { NOT_BUILT(); }
void CBatsman::SetIKLerpTime(float) { NOT_BUILT(); }
void CBatsman::ResetIKParameters() { NOT_BUILT(); }
void CBatsman::DeActivakeIK() { NOT_BUILT(); }
void CBatsman::RegisterRunAction(const BatsmenInput&) { NOT_BUILT(); }
void CBatsman::RegisterCancelAction(const BatsmenInput&) { NOT_BUILT(); }
void CBatsman::RegisterDiveAction(const BatsmenInput&) { NOT_BUILT(); }
void CBatsman::ProcessInput() { NOT_BUILT(); }
void CBatsman::TakeRun() { NOT_BUILT(); }
void CBatsman::CancelRun() { NOT_BUILT(); }
void CBatsman::Dive() { NOT_BUILT(); }
void CBatsman::OnRunCompleteAnimComplete() { NOT_BUILT(); }
void CBatsman::AboutToConsecutiveRunOrComplete() { NOT_BUILT(); }
void CBatsman::CheckForConsecutiveOrCompleteRun() { NOT_BUILT(); }
void CBatsman::OnCancelAnimComplete() { NOT_BUILT(); }
void CBatsman::OnDiveAnimComplete() { NOT_BUILT(); }
void CBatsman::ResetRunningThings() { NOT_BUILT(); }
void CBatsman::AssignControllerAndAvatar(bool) { NOT_BUILT(); }
std::shared_ptr<const AnimationController> CBatsman::GetAnimationController(const std::string&) {
    NOT_BUILT();
    return {};
}
void CBatsman::DetroyAnimationControllers(bool) { NOT_BUILT(); }
void CBatsman::PlayAnimation(BatsmanAnimation, bool) { NOT_BUILT(); }
void CBatsman::ResetAllAnimations(bool) { NOT_BUILT(); }
void CBatsman::SetBatsmanAnimation(int) { NOT_BUILT(); }
int CBatsman::GetRandomBatsmanIdleAnimation() {
    NOT_BUILT();
    return {};
}
void CBatsman::ResetAnimatorBoolean(BatsmanAnimation) { NOT_BUILT(); }
float CBatsman::GetAnimationClipLength() {
    NOT_BUILT();
    return {};
}
void CBatsman::AnimEventOnBatsmanEntryCompleted() { NOT_BUILT(); }
void CBatsman::AnimEventOnBatsmanExitCompleted() { NOT_BUILT(); }
void CBatsman::AnimEventStrikerBatsmanGameEntry() { NOT_BUILT(); }
void CBatsman::AnimEventAddEntrySkipPage() { NOT_BUILT(); }
void CBatsman::AnimEventAddExitSkipPage() { NOT_BUILT(); }
void CBatsman::AnimEventChangeHand() { NOT_BUILT(); }
void CBatsman::AnimEventDanceAnimationCompleted() { NOT_BUILT(); }
void CBatsman::AnimEventWaitForDRSInput() { NOT_BUILT(); }
void CBatsman::AnimEventOnDRSActionComplete() { NOT_BUILT(); }
void CBatsman::AnimEventOnDRSDecisionMade() { NOT_BUILT(); }
void CBatsman::AnimEventOnGuard() { NOT_BUILT(); }
void CBatsman::PlaySlideSFX() { NOT_BUILT(); }
void CBatsman::OnPose(Animator&) {}
Routine CBatsman::StartPlayAfterGameEntry() {
    NOT_BUILT();
    co_return;
}
void CBatsman::ChangeStateTo(CBatsmanState_StateEvents) { NOT_BUILT(); }
bool CBatsman::HasPendingRun() const {
    NOT_BUILT();
    return {};
}

static void SwitchColliders(const CBatsman& batsman, bool isOn) {
    for (const Ref<Collider> part :
         std::initializer_list<Ref<Collider>>{batsman.m_Box1, batsman.m_Box2, batsman.m_Box3, batsman.m_Box4, batsman.m_Box5,
                                              batsman.m_capsule1, batsman.m_capsule2})
        if (part) part->SetEnabled(isOn);
}
void CBatsman::EnableAllColliders() { SwitchColliders(*this, true); }
void CBatsman::DisableAllColliders() { SwitchColliders(*this, false); }

DESCRIBE(CBatsman, m_FootSteps, m_RightHandBone, m_LeftHandBone, m_Box1, m_Box2, m_Box3, m_Box4, m_Box5, m_capsule1, m_capsule2)
