#include "batting/CNonStrikerFSM.h"

#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"

Ref<CNonStrikerFSM> CNonStrikerFSM::Instance;

void CNonStrikerNone::Initialize() {
    CNonStrikerState::Initialize();
    m_stateEvent = StateEvents::None;
}
void CNonStrikerNone::OnEnter() { GameFSM()->OnNonStrikerNoneStateInitialization(); }

DESCRIBE(CNonStrikerFSM)
DESCRIBE(CNonStrikerNone)
