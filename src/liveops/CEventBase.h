// An event as it is published: when it runs, what it costs to enter, and the rewards for the ranks of its leaderboard.
#pragma once
#include "liveops/CEventRewards.h"

class JSON;

enum class EventTypes { None, Max }; // no kind of event exists yet
enum class CriteriaType { TeamTier, CardType, SpecificCards };
enum class LeaderBoardType { None, Default, Cumulative };
enum class RewardDistribution { None, Absolute, Percentile };
enum class RewardType { Currency, Inventory, CardPacks, Cards };

struct CEventEntryCriteria {
    int m_TeamTierMax = 0, m_TeamTierMin = 0;
    std::vector<int> m_SpecificCards;
    std::vector<CCurrencyType> m_EntryCost;
    std::vector<int> m_CardTiers, m_CardNationality, m_CardCounts; // parallel lists, with one entry for each kind of card

    void SetTeamTiers(int max, int min);
    int GetMinTier() const { return m_TeamTierMin; }
    int GetMaxTier() const { return m_TeamTierMax; }
    // In spite of their names, these two functions add to the list of cards instead of replacing it.
    void SetSpecificCardsRequiredForEntry(int card) { m_SpecificCards.push_back(card); }
    void SetSpecificCardsRequiredForEntry(const std::vector<int>& cards);
    const std::vector<int>& GetSpecificCards() const { return m_SpecificCards; }
    void SetEntryCost(GameCurrency currency, int amount, float probability);
    int GetCost(GameCurrency currency) const; // 0 if the event costs nothing in this currency
    void AddNewCardType(int tier, int nationality, int count);
    void AddNewCardType(const std::string& tier, const std::string& nationality, int count);
};

struct CEventLeaderBoardRewards { // the reward for the ranks from m_RangeMin (included) to m_RangeMax (excluded)
    int m_RangeMax = 0, m_RangeMin = 0;
    RewardDistribution m_DistributionType = RewardDistribution::Absolute;
    CEventRewards m_Reward;

    void SetRewardCurrency(GameCurrency currency, int amount, float probability) {
        m_Reward.AddCurrency(currency, amount, probability);
    }
    void SetRewardMiscItems(const RewardCards& cards) { m_Reward.SetMiscItems(cards); }
    const std::vector<RewardCards>& GetRewardMiscItems() const { return m_Reward.GetMiscItems(); }

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    void SetRange(int max, int min);
    int GetMax() const { return m_RangeMax; }
    int GetMin() const { return m_RangeMin; }
    void SetRewardDistribution(RewardDistribution distribution) { m_DistributionType = distribution; }
    RewardDistribution GetRewardDistribution() const { return m_DistributionType; }
    int GetRewardCurrency(GameCurrency currency) const { return m_Reward.GetCurrency(currency); }
};

struct CEventLeaderBoardData {
    std::string m_LeaderboardName;
    LeaderBoardType m_type = LeaderBoardType::Default;
    std::vector<CEventLeaderBoardRewards> m_Rewards; // one entry, called a tier, for each range of ranks

    void SetLeaderBoardName(std::string name) { m_LeaderboardName = std::move(name); }
    const std::string& GetLeaderBoardName() const { return m_LeaderboardName; }
    void SetLeaderBoardType(LeaderBoardType type) { m_type = type; }
    LeaderBoardType GetLeaderBoardType() const { return m_type; }
    // Adds a reward for the ranks from `min` to `max`. `what` is the name of a currency or of a card type, and `number` the
    // amount. If `what` contains "Specific", `number` is the id of a certain card.
    void AddReward(RewardDistribution distribution, int min, int max, RewardType type, const std::string& what, int number);
    CEventLeaderBoardRewards* FindRewardExist(int min, int max);
    const CEventLeaderBoardRewards* GetRewards(int index) const; // null if there is no tier with this index
    int GetRewardsCount() const { return static_cast<int>(m_Rewards.size()); }
    int GetRewardTier(int rank) const; // the index of the tier for this rank; -1 if the rank has no reward
};

struct CEventData {
    int m_Id = 0, m_Type = 0;
    DateTime m_StartTime, m_EndTime;
    std::vector<std::string> m_ObjectiveDescription;
    CEventEntryCriteria m_EntryCriteria;
    CEventLeaderBoardData m_LeaderBoard;
    std::vector<CEventRewardTypes> m_EventRewards;

    void SetId(int id) { m_Id = id; }
    int GetId() const { return m_Id; }
    void SetType(int type) { m_Type = type; }
    int GetType() const { return m_Type; }
    void SetStartTime(DateTime start) { m_StartTime = start; }
    DateTime GetStartTime() const { return m_StartTime; }
    void SetEndTime(DateTime end) { m_EndTime = end; }
    DateTime GetEndTime() const { return m_EndTime; }

    void SetTeamTiers(int max, int min) { m_EntryCriteria.SetTeamTiers(max, min); }
    int GetMinTier() const { return m_EntryCriteria.GetMinTier(); }
    int GetMaxTier() const { return m_EntryCriteria.GetMaxTier(); }
    void SetSpecificCardsRequiredForEntry(int card) { m_EntryCriteria.SetSpecificCardsRequiredForEntry(card); }
    void SetSpecificCardsRequiredForEntry(const std::vector<int>& cards) {
        m_EntryCriteria.SetSpecificCardsRequiredForEntry(cards);
    }
    const std::vector<int>& GetSpecificCards() const { return m_EntryCriteria.GetSpecificCards(); }
    void AddNewCardType(int tier, int nationality, int count) { m_EntryCriteria.AddNewCardType(tier, nationality, count); }
    void SetEntryCost(GameCurrency currency, int amount, float probability) {
        m_EntryCriteria.SetEntryCost(currency, amount, probability);
    }
    int GetCost(GameCurrency currency) const { return m_EntryCriteria.GetCost(currency); }
    // does nothing, because no kind of event uses entry criteria yet
    void AddEntryCriteria(CriteriaType, const std::string&, const std::string&, int) {}

    void SetLeaderBoardName(std::string name) { m_LeaderBoard.SetLeaderBoardName(std::move(name)); }
    const std::string& GetLeaderBoardName() const { return m_LeaderBoard.GetLeaderBoardName(); }
    void SetLeaderBoardType(LeaderBoardType type) { m_LeaderBoard.SetLeaderBoardType(type); }
    LeaderBoardType GetLeaderBoardType() const { return m_LeaderBoard.GetLeaderBoardType(); }
    void AddReward(RewardDistribution distribution, int min, int max, RewardType type, const std::string& what, int number) {
        m_LeaderBoard.AddReward(distribution, min, max, type, what, number);
    }
    const CEventLeaderBoardData& GetLeaderboardData() const { return m_LeaderBoard; }
    const CEventLeaderBoardRewards* GetLeaderboardRewards(int index) const { return m_LeaderBoard.GetRewards(index); }
    int GetRewardsCount() const { return m_LeaderBoard.GetRewardsCount(); }

    // null if there is no reward for this kind of win
    const CEventRewards* GetReward(eEventRewardsTypes kind, int winCount) const;

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    void AddEventRewards(eEventRewardsTypes kind, int winCount, CEventRewards rewards);
};

class CEventBase {
public:
    CEventData m_EventData;
    virtual ~CEventBase() = default;
    virtual std::string ToString() const;
    virtual void Initilise(const JSON& definition); // throws an exception if the definition has a mistake

    int GetId() const { return m_EventData.GetId(); }
    int GetType() const { return m_EventData.GetType(); }
    DateTime GetStartTime() const { return m_EventData.GetStartTime(); }
    DateTime GetEndTime() const { return m_EventData.GetEndTime(); }
    int GetMinTier() const { return m_EventData.GetMinTier(); }
    int GetMaxTier() const { return m_EventData.GetMaxTier(); }
    const std::vector<int>& GetSpecificCards() const { return m_EventData.GetSpecificCards(); }
    int GetCost(GameCurrency currency) const { return m_EventData.GetCost(currency); }
    const std::string& GetLeaderBoardName() const { return m_EventData.GetLeaderBoardName(); }
    LeaderBoardType GetLeaderBoardType() const { return m_EventData.GetLeaderBoardType(); }
    const CEventLeaderBoardData& GetLeaderboardData() const { return m_EventData.GetLeaderboardData(); }
    const CEventLeaderBoardRewards* GetRewards(int index) const { return m_EventData.GetLeaderboardRewards(index); }
    int GetRewardsCount() const { return m_EventData.GetRewardsCount(); }
    const CEventRewards* GetEventRewards(eEventRewardsTypes kind, int winCount) const {
        return m_EventData.GetReward(kind, winCount);
    }
};
