#include "batting/CStrikerFSM.h"

#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"

Ref<CStrikerFSM> CStrikerFSM::Instance;

void CStrikerNone::Initialize() {
    CStrikerState::Initialize();
    m_stateEvent = StateEvents::None;
}
void CStrikerNone::OnEnter() { GameFSM()->OnStrikerNoneStateInitialization(); }

DESCRIBE(CStrikerFSM)
DESCRIBE(CStrikerNone)
