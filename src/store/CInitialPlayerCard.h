#pragma once
#include "economy/PlayerCard.h"

class Button;
class Label;
class Picture;
struct Sprite;

class CInitialPlayerCard : public Behaviour { // small card with a player's name, picture and score
public:
    Ref<Label> m_TxtPlayerName, m_TxtPlayerRank, m_TxtPlayerOverallScore;
    Ref<Picture> m_PlayerImage, m_PlayerTypeImage;
    void SetPlayerCardInfo(const std::string& name, std::shared_ptr<const Sprite> picture, std::shared_ptr<const Sprite> type);
    void SetPlayerCardInfo(const PlayerCard& card);
};

class CRewardedPlayerCard : public CInitialPlayerCard { // a player's card that the user has received as a reward
public:
    Ref<Button> m_UpgradeButton;
    Ref<Label> m_TxtCollectedCards;
    std::function<void(const PlayerCard&)> OnUpgradeClickCallback;
    PlayerCard m_PlayerCard;
    void OnUpgradeClick();
};
