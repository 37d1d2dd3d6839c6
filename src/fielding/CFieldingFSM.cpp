#include "fielding/CFieldingFSM.h"

Ref<CFieldingFSM> CFieldingFSM::S_FSM;
