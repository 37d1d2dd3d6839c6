/*
 * Passes animation requests on to the avatar's animator. Each function checks m_Animator first, so
 * calls made before a derived class has set it are dropped, not stored for later.
 */
#include "presentation/CQBPlayer.h"

#include "platform/animation/Animator.h"

void CQBPlayer::SetRuntimeAnimator(std::shared_ptr<const AnimationController> a_Controller) {
    if (m_Animator) m_Animator->SetController(std::move(a_Controller));
}
// The type of the value chooses between SetBool here and SetFloat below. An int or a double
// converts equally well to both, so such a call is ambiguous and does not compile: write 1.0f or
// true, not 1.
void CQBPlayer::SetAnimatorParameter(int a_Hash, bool a_Value) {
    if (m_Animator) m_Animator->SetBool(a_Hash, a_Value);
}
void CQBPlayer::SetAnimatorParameter(const std::string& a_Name, bool a_Value) {
    if (m_Animator) m_Animator->SetBool(a_Name, a_Value);
}
void CQBPlayer::SetAnimatorParameter(int a_Hash, float a_Value) {
    if (m_Animator) m_Animator->SetFloat(a_Hash, a_Value);
}
void CQBPlayer::SetAnimatorParameter(const std::string& a_Name, float a_Value) {
    if (m_Animator) m_Animator->SetFloat(a_Name, a_Value);
}
void CQBPlayer::SetAnimatorTrigger(int a_Hash) {
    if (m_Animator) m_Animator->SetTrigger(a_Hash);
}
// Same effect as ResetTriggerInAnimator, under a second name.
void CQBPlayer::ReSetAnimatorTrigger(int a_Hash) { ResetTriggerInAnimator(a_Hash); }
void CQBPlayer::ResetTriggerInAnimator(int a_Hash) {
    if (m_Animator) m_Animator->ResetTrigger(a_Hash);
}
void CQBPlayer::PlayAnimationInAnimator(int a_StateHash) {
    if (m_Animator) m_Animator->Play(a_StateHash);
}
void CQBPlayer::SetRootMotionInAnimator(bool a_On) {
    if (m_Animator) m_Animator->RootMotion = a_On;
}
// Sets just the target; the weight of the limb is set separately by SetIKPositionWeightInAnimator.
void CQBPlayer::SetIKPositionInAnimator(Limb a_Goal, float a_X, float a_Y, float a_Z) {
    if (m_Animator) m_Animator->SetLimbTarget(a_Goal, {a_X, a_Y, a_Z});
}
void CQBPlayer::SetIKPositionWeightInAnimator(Limb a_Goal, float a_Weight) {
    if (m_Animator) m_Animator->SetLimbWeight(a_Goal, a_Weight);
}
void CQBPlayer::SetAnimatorSpeed(float a_Speed) {
    if (m_Animator) m_Animator->Speed = a_Speed;
}
void CQBPlayer::SetLookAtPositionInAnimator(float a_X, float a_Y, float a_Z) {
    if (m_Animator) m_Animator->LookAt({a_X, a_Y, a_Z});
}
void CQBPlayer::SetLookAtWeightInAnimator(float a_Weight, float a_BodyWeight, float a_HeadWeight, float a_EyesWeight,
                                          float a_ClampWeight) {
    if (m_Animator) m_Animator->SetLookWeights(a_Weight, a_BodyWeight, a_HeadWeight, a_EyesWeight, a_ClampWeight);
}
// The result is 0 without an animator, so check it before dividing by it.
float CQBPlayer::GetCurrentAnimationClipLength() { return m_Animator ? m_Animator->Length() : 0; }
