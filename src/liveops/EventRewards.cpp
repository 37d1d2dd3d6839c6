#include "liveops/EventRewards.h"

#include "platform/core/Describe.h"

std::string RewardProbability::ToString() const {
    return "[RewardProbability: Probability=" + Describing::NumberToText(static_cast<double>(m_Probability)) +
           ", Quantity=" + std::to_string(m_Quantity) + "]";
}
std::string RewardCards::ToString() const {
    return "[RewardCards: RewardValue=" + m_RewardValue.ToString() + ", PlayerType=" + std::to_string(m_PlayerType) +
           ", PlayerTier=" + std::to_string(m_PlayerTier) + ", Team=" + std::to_string(m_Team) +
           ", CardID=" + std::to_string(m_CardID) + ", cardLevel:" + std::to_string(m_CardLevel) + "]";
}

DESCRIBE(RewardProbability, m_Quantity, m_Probability)
DESCRIBE(RewardCards, m_RewardValue, m_PlayerType, m_PlayerTier, m_Team, m_CardID, m_CardLevel)
