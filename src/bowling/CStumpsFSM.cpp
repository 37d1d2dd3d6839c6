#include "bowling/CStumpsFSM.h"
#include "foundation/CStateMachine.h"
#include "foundation/TypeText.h"
#include "platform/core/Describe.h"

template class CStateMachine<CStumpsState>;

Ref<CStumpsStrikerFSM> CStumpsStrikerFSM::s_StumpsFSM;
Ref<CStumpsNonStrikerFSM> CStumpsNonStrikerFSM::s_StumpsFSM;
void CStumpsStrikerIdleState::Initialize() { m_stateEvent = StateEvents::StrikerIdle; }
void CStumpsBowledState::Initialize() { m_stateEvent = StateEvents::StrikerBowledState; }
void CStumpsStrikerDirectHitState::Initialize() { m_stateEvent = StateEvents::StrikerDirectHitState; }
void CStumpsDRSHitState::Initialize() { m_stateEvent = StateEvents::StrikerDRSHitState; }
void CStumpsNonStrikerIdleState::Initialize() { m_stateEvent = StateEvents::NonStrikerIdle; }
void CStumpsNonStrikerDirectHitState::Initialize() { m_stateEvent = StateEvents::NonStrikerDirectHitState; }

DESCRIBE(CStumpsStrikerFSM)
DESCRIBE(CStumpsNonStrikerFSM)
