#include "services/RateUS.h"
#include "platform/core/Log.h"

void RateUS::addContinuousLogin() { NOT_BUILT(); }
void RateUS::ShowRateUsScreen() { NOT_BUILT(); }
void RateUS::completeMatch(CGameFSM_EGameMode, bool) { NOT_BUILT(); }
