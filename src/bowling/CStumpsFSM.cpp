#include "bowling/CStumpsFSM.h"
#include "foundation/CStateMachine.h"
#include "platform/core/Describe.h"

template class CStateMachine<CStumpsState>;

Ref<CStumpsStrikerFSM> CStumpsStrikerFSM::s_StumpsFSM;
Ref<CStumpsNonStrikerFSM> CStumpsNonStrikerFSM::s_StumpsFSM;

DESCRIBE(CStumpsStrikerFSM)
DESCRIBE(CStumpsNonStrikerFSM)
