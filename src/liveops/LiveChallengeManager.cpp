#include "liveops/LiveChallengeManager.h"
#include "platform/core/Log.h"

void LiveChallengeManager::SetMatchObjectives() { NOT_BUILT(); }
void LiveChallengeManager::ResetAIBallDataList() {
    if (!m_BallDataList.empty()) m_BallDataList.erase(m_BallDataList.begin());
}
