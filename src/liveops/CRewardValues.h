// Probabilities and amounts of the rewards for a match, by its type and level. They come from the content bundle "RewardValues".
#pragma once

enum class CProbabilityReward_ERewardType { WIN, LOSE, DRAW, SERIES };

struct CRateOfReward { // cumulative probabilities in percent: each includes those before it
    int m_iSliverRate = 0, m_iGoldRate = 0, m_iInventoryRate = 0, m_iCardPackRate = 0, m_iCardRate = 0;
};
struct CValueOfReward {
    int m_iSliverReward = 0, m_iGoldReward = 0, m_iInventoryReward = 0;
    std::vector<int> m_iCardReward; // the weight of each card level, out of 100
};
struct CProbabilityReward {
    using ERewardType = CProbabilityReward_ERewardType;
    ERewardType m_Type{};
    CRateOfReward m_RewardRate;
    CValueOfReward m_ValueOfReward;
};
struct CRewardForMatch {
    int m_MatchType = 0, m_Level = 0;
    std::vector<CProbabilityReward> m_listOfReward;
};
enum class CRewardValues_ERewardType { None, Sliver, Gold, Inventory, CardPack, Card };
struct CReturnReward {
    CRewardValues_ERewardType m_type{};
    int m_iValue = 0; // an amount of currency, or the level of a card
};
class CRewardValues {
public:
    using ERewardType = CRewardValues_ERewardType;
    using Result = CProbabilityReward_ERewardType;
    std::vector<CRewardForMatch> m_ListOfMatch;
    ERewardType rewardType{}; // the type of the reward that GetReward has drawn last
    CReturnReward GetReward(int level, int matchType, Result result);
    static int GetCardLevel(const std::vector<int>& weights);
};
