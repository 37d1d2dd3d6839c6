#include "bowling/CBowlingFSM.h"

#include "platform/core/Describe.h"

Ref<CBowlingFSM> CBowlingFSM::s_BowlerFSM;

void CBowlingFSM::TransitionTo(CBowlingState_EStateEvents) { NOT_BUILT(); }

DESCRIBE(CBowlingFSM)
