#include "liveops/LiveChallengeManager.h"
#include "platform/core/Log.h"

void LiveChallengeManager::SetMatchObjectives() { NOT_BUILT(); }
void LiveChallengeManager::ResetAIBallDataList() { NOT_BUILT(); }
