#include "liveops/CEventRewards.h"

float CEventRewards::GetCurrencyProbability(GameCurrency currency) const {
    const auto first = std::ranges::find(m_Currency, currency, &CCurrencyType::m_Currency);
    return first == m_Currency.end() ? 0 : first->Probability();
}
