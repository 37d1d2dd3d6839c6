#include "fielding/CFielderTrigger.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "fielding/CFielder.h"
#include "platform/core/Describe.h"

void CFielderTrigger::EnableCollider() { Object().SetActive(true); }
void CFielderTrigger::DisableCollider() { Object().SetActive(false); }
void CFielderTrigger::OnTriggerEnter(Collider&) {
    const auto ball = CBallFSM::Instance();
    if (ball && ball->IsInState(CBallState_StateEvents::ThirdProjectile) && m_Target) m_Target->BallInAttemptRegion(m_Side);
}

DESCRIBE(CFielderTrigger, m_Target, m_Side)
