#include "liveops/CEventBase.h"

void CEventLeaderBoardRewards::SetRange(int max, int min) {
    m_RangeMax = max;
    m_RangeMin = min;
}

void CEventData::AddEventRewards(eEventRewardsTypes kind, int winCount, CEventRewards rewards) {
    m_EventRewards.emplace_back(static_cast<int>(kind), winCount, std::move(rewards));
}
