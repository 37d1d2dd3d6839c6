// The tabs of the store: coins, cash, stadiums, music and bundles.
#pragma once
#include "store/CStoreSubPanel.h"

class AudioSource;
class BundleContent;
class CoinCashContent;
struct AudioClip;

class CoinsPanel : public CStoreSubPanel { // the tab that sells coins for cash, and gives one pack away for watching an advert
public:
    Ref<SceneObject> m_UpperContentTransform, m_LowerContentTransform;
    Ref<CoinCashContent> m_FreeCoinsContent;
    void SetPanel(const std::vector<StoreEntry>& entries) override;
};

class CashPanel : public CStoreSubPanel { // the tab that sells cash for real money
public:
    Ref<SceneObject> m_UpperContentContentTransform, m_LowerContentContentTransform;
    Ref<CoinCashContent> m_MostPopularContent;
    void SetPanel(const std::vector<StoreEntry>& entries) override;
};

class StadiumSubPanel : public CStoreSubPanel {
public:
    Ref<SceneObject> m_ContentParentTransform;
    void SetPanel(const std::vector<StoreEntry>& entries) override;
};

class MusicPanel : public CStoreSubPanel {
public:
    Ref<SceneObject> m_ContentParent;
    Ref<AudioSource> m_AudioSource;
    void SetPanel(const std::vector<StoreEntry>& entries) override;
    void PlayPreview(std::shared_ptr<const AudioClip> clip); // plays 30 seconds of the track; the menu's music pauses meanwhile
    void StopPreviewAfterComplete();
    void StopAllPreview();

protected:
    void OnDisable() override;

private:
    bool HasPausedMenuMusic = false;
};

class BundlesPanel : public CStoreSubPanel { // not used yet: the store offers no bundles
public:
    std::vector<Ref<BundleContent>> Contents;
    void ContentSelected(Ref<BundleContent> selected);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    int BundleSelectionListenerId = 0;
};

class Button;
class Label;
class BundleContent : public Behaviour {
public:
    Ref<Label> m_Header, m_CashAmountText, m_CoinAmountText, m_PriceText;
    Ref<Button> m_BuyButton;
    static Listeners<Ref<BundleContent>> Selected;
    void SetBundleContent(std::string header, int cash, int coins, int price);
    void OnBundleSelected();
    void IsSelected(bool isSelected);
};
