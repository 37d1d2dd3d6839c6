#pragma once

class Label;
class Picture;
struct Sprite;

struct SpritesAccordingToAmount { // the picture for a pack of more than `LowerAmount` and at most `UpperAmount` coins
    int LowerAmount = 0, UpperAmount = 0;
    std::shared_ptr<const Sprite> CoinsSprite;
};

// The tile of a pack of coins or cash in the store.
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
    // Currency that the pack contains: "GC" (coins) or "PC" (cash). Currency of its price: "PC" or "RM" (real money).
    std::string m_RewardCurrencyType, m_ItemCurrencyType;
    // The coins fly out of `SponCoinORCash`. `hideObj` is shown when they start.
    Ref<SceneObject> SponCoinORCash, hideObj;
    bool isAds = false, isPurchase = false; // true after a watched advert or a purchase, until the user closes the message

    void SetContent(std::string itemID, int reward, int ExtraReward, int price, std::string currencyType,
                    std::string rewardCurrencyType, bool isMostPopular);
    void BuyButtonPressed();
    void ShowAddButton(); // starts an advert; the user gets the pack for watching it
    void RewardWithAd(bool isWatched);
    void OnBuyDenied(); // called when the user closes the message about the purchase, even about a successful one
    void endOfParticle();

protected:
    void Update() override;

private:
    void ReportPurchase();
    void Report(const char* event, int amount, const char* kind, const std::string& detail) const;
};
