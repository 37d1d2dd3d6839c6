#pragma once

class Label;
class Picture;
struct Sprite;

struct SpritesAccordingToAmount { // for amounts above the lower one, up to the upper one
    int LowerAmount = 0, UpperAmount = 0;
    std::shared_ptr<const Sprite> CoinsSprite;
};

// A pack of coins or cash in the store.
class CoinCashContent : public Behaviour {
public:
    Ref<Label> m_RewardText, m_PriceText;
    Ref<SceneObject> m_MostPopularLabel, m_CrossImage, m_TotalRewardGO;
    Ref<Label> m_TotalRewardText, m_ExtraRewardPercentageText;
    Ref<Picture> m_MainSprite;
    std::vector<SpritesAccordingToAmount> m_SpritesListAccordingToAmount;
    std::string m_AdsKey = "earn_free_coins";
    std::string m_ItemID;
    int m_Reward = 0, m_ExtraReward = 0, m_Price = 0;
    std::string m_RewardCurrencyType, m_ItemCurrencyType; // what it gives; what it costs: "PC" or "RM"
    Ref<SceneObject> SponCoinORCash, hideObj;             // where the coins come out; what is back after them
    bool isAds = false, isPurchase = false;               // what has just succeeded

    void SetContent(std::string itemID, int reward, int ExtraReward, int price, std::string currencyType,
                    std::string rewardCurrencyType, bool isMostPopular);
    void BuyButtonPressed();
    void ShowAddButton(); // the pack that a video pays for
    void RewardWithAd(bool isWatched);
    void OnBuyDenied(); // whatever was shown is read
    void endOfParticle();

protected:
    void Update() override;

private:
    void OnBought();
    void Report(const char* event, int amount, const char* kind, const std::string& detail) const;
};
