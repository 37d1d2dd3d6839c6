// Goods that the user buys once and keeps: stadiums, and music for the menus.
#pragma once

class Label;
class Picture;
struct AudioClip;
struct Sprite;
struct CStoreItem;
struct StoreEntry;

// Base class for the tiles of stadiums and music. An item has up to two prices, each with its own button.
class CStoreGoods : public Behaviour {
public:
    Ref<SceneObject> m_BuyButton, m_CoinButton, m_OwnedBanner;
    Ref<SceneObject> m_SaleSign; // on the button for coins, because sales reduce only prices in coins
    Ref<Label> m_PriceText, m_CoinPriceText, m_AquiredText, m_SaleText;
    Ref<SceneObject> m_CashIconGO;
    std::string m_ProductID, m_ItemCurrencyType;
    int m_Price = 0, m_CoinPrice = 0; // 0 if the item is not sold for this currency

    void SetProductAndPrice(const StoreEntry& entry);
    void SetCoinPrice(const CStoreItem& item);
    void SetAsAquired(bool isAquired, const char* banner = "OWNED");
    void BuyButtonPressed();
    void BuyForCoins();

protected:
    virtual void OnBought(const std::string& currency, int price) {}

private:
    void Buy(const std::string& currency, int price);
};

class StadiumContent : public CStoreGoods {
public:
    Ref<Label> m_StadiumTitleText, m_StadiumLoacationText;
    Ref<Picture> m_StadiumPreviewImage;
    std::string m_StadiumName; // the stadium's key in the list of stadiums
    void SetContent(const StoreEntry& entry, std::string titleId, std::string titleDisplayText,
                    std::shared_ptr<const Sprite> preview, bool isAquired, bool isComingSoon);

protected:
    void OnBought(const std::string& currency, int price) override;
};

class BackgroundMusicContent : public CStoreGoods {
public:
    Ref<Label> m_Title;
    Ref<Picture> m_MainSprite;
    Ref<SceneObject> m_PreviewButton;
    bool isPreviewOn = true;
    std::shared_ptr<const AudioClip> m_AudioClip;
    std::function<void(std::shared_ptr<const AudioClip>)> m_PlayPreview;
    void SetContent(const StoreEntry* entry, std::string itemID, std::string_view itemName, std::shared_ptr<const Sprite> picture,
                    bool isAquired, std::shared_ptr<const AudioClip> clip,
                    std::function<void(std::shared_ptr<const AudioClip>)> preview);
    void PlayPreview();
    void ShowWhetherOwned(bool isAquired);

protected:
    void OnBought(const std::string& currency, int price) override;
};
