#pragma once

// Shows adverts by placement, keeps an interstitial ready, and tells the game when an advert is over.
class IronSourceMediationHelper : public Behaviour {
public:
    static Ref<IronSourceMediationHelper> Instance;
    static constexpr int maxRetry = 3;

    bool m_IsShowingInterstitialAd = false, m_IsShowingRewardedVideoAd = false;
    int curretnRetryCount = 0;              // loads since an interstitial was ready or one closed
    Listeners<> OnPlayAudioAfterAdComplete; // the advert is over; before its result is told

    void ShowInterstitialAd(std::string placement, std::function<void()> failure = {});
    // One answer for each request, in a later frame. A request during a video takes its reward over.
    void ShowRewardedVideoAd(std::string key, std::function<void(bool)> result);
    bool isVideoAvailable() const;
    bool IsShowingAd() const { return m_IsShowingInterstitialAd || m_IsShowingRewardedVideoAd; }
    void ShowBannerAd(std::string placement);
    void HideBannerAd();

protected:
    void Awake() override { Instance = this; }
    void Start() override { LoadInterstitial(); }

private:
    std::function<void(bool)> _OnAdResult;

    void LoadInterstitial();
    void ReLoadInterstialAd();
    void OnInterstitialEnded(bool wasShown);
    void OnVideoEnded(bool isRewarded);
};
