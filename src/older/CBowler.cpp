#include "bowling/CBowler.h"
#include "platform/animation/Animator.h"

void CBowler::PauseRunningAnimation() {
    if (!m_Animator) return;
    m_lastSpeed = m_Animator->Speed;
    SetAnimatorSpeed(0);
}

void CBowler::ResumeRunningAnimation() {
    if (m_Animator) SetAnimatorSpeed(m_lastSpeed);
}
