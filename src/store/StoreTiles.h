// Former tiles of the store, which a layout fills in. The current store page creates its tiles from the catalogue.
#pragma once

class Button;
class CNewStorePanel;
class Label;
class Picture;

class StoreInfoTile : public Behaviour { // has a button that shows more information for a few seconds
public:
    float tweenTime = 0.25f, popupHideTime = 3; // seconds for opening or closing the information, and until it closes by itself
    bool canClickInfo = true;
    Ref<Label> title, infoText, cost;
    Ref<Button> infoButton;
    Ref<SceneObject> infoPopup;
    void OnInfoClicked();
    void HideInfoPopup();
};
class PackTile : public StoreInfoTile {};
class CashTile : public StoreInfoTile {
public:
    int m_id = 0;
    std::string m_ProductId;
    Ref<CNewStorePanel> _cStorepanelRef;
};

class StoreCoinsTile : public Behaviour {
public:
    Ref<Label> coinsText1, coinsText2, buttonText;
    Ref<Picture> coinsImage;
    int m_id = 0;
    std::string m_ProductId;
    virtual void onClickBuy(); // only reports the click to analytics
};
class CNewStoreCoinsTile : public StoreCoinsTile {
public:
    Ref<CNewStorePanel> _cStorepanelRef;
};

class CoinsCashContentTile : public Behaviour { // holds two packs, one above the other
public:
    Ref<SceneObject> m_UpperContentGO, m_LowerContentGO;
    template <class... A> void SetUpperContent(A&&... content) { Set(m_UpperContentGO, std::forward<A>(content)...); }
    template <class... A> void SetLowerContent(A&&... content) { Set(m_LowerContentGO, std::forward<A>(content)...); }

private:
    void Set(const Ref<SceneObject>& pack, std::string itemID, int reward, int ExtraReward, int price, std::string currencyType,
             std::string rewardCurrencyType, bool isMostPopular);
};
