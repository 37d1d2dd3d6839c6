// Building blocks of the rewards for events: an amount with a probability, and player cards.
#pragma once

struct RewardProbability {
    int m_Quantity = 0;
    float m_Probability = 0;
    int Quantity() const { return m_Quantity; }
    float Probability() const { return m_Probability; }
    std::string ToString() const;
};
struct RewardCards { // player cards as a reward; a field that is -1 allows any value
    RewardProbability m_RewardValue;
    int m_PlayerType = -1, m_PlayerTier = -1, m_Team = -1, m_CardID = -1, m_CardLevel = -1;
    RewardCards() = default;
    RewardCards(int quantity, float probability, int playerType, int tier, int team, int cardId, int cardLevel)
        : m_RewardValue{quantity, probability}, m_PlayerType(playerType), m_PlayerTier(tier), m_Team(team), m_CardID(cardId),
          m_CardLevel(cardLevel) {}
    std::string ToString() const;
};
