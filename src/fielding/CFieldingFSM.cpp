#include "fielding/CFieldingFSM.h"
#include "platform/core/Describe.h"

Ref<CFieldingFSM> CFieldingFSM::S_FSM;

DESCRIBE(CFieldingFSM)
