// Entry costs and rewards of events: amounts of the events' own currencies (silver and gold), and player cards.
#pragma once
#include "liveops/EventRewards.h"

enum class GameCurrency { NONE, SILVER, GOLD };
enum class eEventRewardsTypes { None, MatchWin, TournamentWin, MainEventWin, NthMatchWin, NthTournamentWin, Max };

struct CCurrencyType { // an amount of one currency, with the probability of getting it
    GameCurrency m_Currency{};
    RewardProbability m_Reward;

    CCurrencyType() = default;
    CCurrencyType(GameCurrency currency, int amount, float probability) : m_Currency(currency), m_Reward{amount, probability} {}
    int Currency() const { return static_cast<int>(m_Currency); }
    int Value() const { return m_Reward.m_Quantity; }
    void SetValue(int amount) { m_Reward.m_Quantity = amount; }
    float Probability() const { return m_Reward.m_Probability; }
    std::string ToString() const;

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    int CurrencyType() const { return static_cast<int>(m_Currency); }
    void SetCurrencyType(GameCurrency currency) { m_Currency = currency; }
    void SetProbability(float probability) { m_Reward.m_Probability = probability; }
};

struct CEventRewards { // all rewards for one win, or for one range of ranks
    std::vector<CCurrencyType> m_Currency;
    RewardProbability m_InventorySlot;
    std::vector<RewardProbability> m_CardPacks;
    std::vector<RewardCards> m_MiscItems;

    const std::vector<CCurrencyType>& Currency() const { return m_Currency; }
    void SetCurrency(std::vector<CCurrencyType> amounts) { m_Currency = std::move(amounts); }
    const std::vector<RewardProbability>& CardPacks() const { return m_CardPacks; }

    void AddCurrency(GameCurrency currency, int amount, float probability) {
        m_Currency.emplace_back(currency, amount, probability);
    }
    // the sum of all entries in this currency
    int GetCurrency(GameCurrency currency) const;
    // In spite of their names, these two functions add to the list instead of replacing it.
    void SetMiscItems(const RewardCards& cards) { m_MiscItems.push_back(cards); }
    void SetMiscItems(const std::vector<RewardCards>& cards) {
        m_MiscItems.insert(m_MiscItems.end(), cards.begin(), cards.end());
    }
    const std::vector<RewardCards>& GetMiscItems() const { return m_MiscItems; }
    int GetMiscItemCount() const { return static_cast<int>(m_MiscItems.size()); }
    void Reset(); // keeps m_InventorySlot, clears everything else

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    const RewardProbability& InventorySlot() const { return m_InventorySlot; }
    void SetInventorySlot(RewardProbability slot) { m_InventorySlot = slot; }
    void SetCardPacks(std::vector<RewardProbability> packs) { m_CardPacks = std::move(packs); }
    const std::vector<RewardCards>& MiscItems() const { return m_MiscItems; }
    float GetCurrencyProbability(GameCurrency currency) const;
};

struct CEventRewardTypes { // the rewards for one kind of win, such as the third match won
    int m_Type = 0;        // a value of eEventRewardsTypes
    int m_NthWinCount = 0;
    CEventRewards m_Rewards;

    int Type() const { return m_Type; }
    void SetType(eEventRewardsTypes kind) { m_Type = static_cast<int>(kind); }
    const CEventRewards& Rewards() const { return m_Rewards; }

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    int WinCount() const { return m_NthWinCount; }
    void AddCount(int wins) { m_NthWinCount += wins; }
};
