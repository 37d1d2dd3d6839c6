#include "liveops/CRewardValues.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(CProbabilityReward_ERewardType, WIN, LOSE, DRAW, SERIES)
DESCRIBE(CRateOfReward, m_iSliverRate, m_iGoldRate, m_iInventoryRate, m_iCardPackRate, m_iCardRate)
DESCRIBE(CValueOfReward, m_iSliverReward, m_iGoldReward, m_iInventoryReward, m_iCardReward)
DESCRIBE(CProbabilityReward, m_Type, m_RewardRate, m_ValueOfReward)
DESCRIBE(CRewardForMatch, m_MatchType, m_Level, m_listOfReward)
DESCRIBE(CRewardValues, m_ListOfMatch)
