/*
 * Draws a random reward for a match from a table that is searched by level, match type and result.
 * GetReward picks the kind of reward with one random number against cumulative rates, and asks
 * GetCardLevel for a second draw if the kind is a card. If nothing fits, the reward is None with
 * the value 0.
 */
#include "liveops/CRewardValues.h"

#include "platform/core/Describe.h"
#include "platform/core/Random.h"

CReturnReward CRewardValues::GetReward(int level, int matchType, Result result) {
    CReturnReward drawn;
    for (const CRewardForMatch& match : m_ListOfMatch) {
        if (match.m_Level != level || match.m_MatchType != matchType) continue;
        const auto reward = std::ranges::find(match.m_listOfReward, result, &CProbabilityReward::m_Type);
        if (reward == match.m_listOfReward.end()) continue;
        const CRateOfReward& rates = reward->m_RewardRate;
        const CValueOfReward& values = reward->m_ValueOfReward;
        // The order must follow ERewardType without None, because the index plus 1 is cast to that
        // type.
        const std::pair<int, int> kinds[]{{rates.m_iSliverRate, values.m_iSliverReward},
                                          {rates.m_iGoldRate, values.m_iGoldReward},
                                          {rates.m_iInventoryRate, values.m_iInventoryReward},
                                          {rates.m_iCardPackRate, 0},
                                          {rates.m_iCardRate, 0}};
        // Gives 1 to 100, since the upper bound is excluded.
        const int n = Random::Shared().Between(1, 101);
        // If several entries match, each draws anew and the last one counts, even if it draws
        // nothing.
        drawn = {};
        // A kind wins if n lies above the previous rate and not above its own. With rates 40, 70,
        // 90, 95, 100 and n = 75, the third range, 71 to 90, gives Inventory. A number above all
        // rates gives None.
        for (int kind = 0, from = 0; kind < 5; from = kinds[kind++].first)
            if (kinds[kind].first >= 1 && from < n && n <= kinds[kind].first) {
                drawn = {static_cast<ERewardType>(kind + 1), kinds[kind].second};
                break;
            }
        if (drawn.m_type == ERewardType::Card) drawn.m_iValue = GetCardLevel(values.m_iCardReward);
    }
    rewardType = drawn.m_type;
    return drawn;
}
int CRewardValues::GetCardLevel(const std::vector<int>& weights) {
    const int n = Random::Shared().Between(1, 100);
    int total = 0;
    // Adds up the weights until they reach n. With weights 50, 30, 20 and n = 65 the sums are 50
    // and 80, so the level is 1. If the sum never reaches n, or the list is empty, the level is 0.
    for (size_t level = 0; level < weights.size(); ++level)
        if ((total += weights[level]) >= n) return static_cast<int>(level);
    return 0;
}

DESCRIBE_ENUM(CProbabilityReward_ERewardType, WIN, LOSE, DRAW, SERIES)
DESCRIBE(CRateOfReward, m_iSliverRate, m_iGoldRate, m_iInventoryRate, m_iCardPackRate, m_iCardRate)
DESCRIBE(CValueOfReward, m_iSliverReward, m_iGoldReward, m_iInventoryReward, m_iCardReward)
DESCRIBE(CProbabilityReward, m_Type, m_RewardRate, m_ValueOfReward)
DESCRIBE(CRewardForMatch, m_MatchType, m_Level, m_listOfReward)
DESCRIBE(CRewardValues, m_ListOfMatch)
