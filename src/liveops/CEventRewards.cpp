/*
 * Gives the text form of a currency amount, and sums or clears the contents of a set of rewards.
 */
#include "liveops/CEventRewards.h"
#include "platform/core/Describe.h"

std::string CCurrencyType::ToString() const {
    return "[CCurrencyType: Currency=" + NameOf(m_Currency) + ", Value=" + std::to_string(Value()) +
           ",Probability:" + Describing::NumberToText(static_cast<double>(Probability())) + "]";
}
int CEventRewards::GetCurrency(GameCurrency currency) const {
    // Probabilities are ignored: entries of 50 GOLD at 0.5 and 20 GOLD at 1 give 70. A currency
    // without entries gives 0.
    int sum = 0;
    for (const CCurrencyType& amount : m_Currency)
        if (amount.m_Currency == currency) sum += amount.Value();
    return sum;
}
void CEventRewards::Reset() {
    m_Currency.clear();
    m_CardPacks.clear();
    m_MiscItems.clear();
}

DESCRIBE_ENUM(GameCurrency, NONE, SILVER, GOLD)
DESCRIBE_ENUM(eEventRewardsTypes, None, MatchWin, TournamentWin, MainEventWin, NthMatchWin, NthTournamentWin, Max)
DESCRIBE(CCurrencyType, m_Currency, m_Reward)
DESCRIBE(CEventRewards, m_Currency, m_InventorySlot, m_CardPacks, m_MiscItems)
DESCRIBE(CEventRewardTypes, m_Type, m_NthWinCount, m_Rewards)
