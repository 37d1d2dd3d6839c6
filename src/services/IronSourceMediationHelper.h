#pragma once

// Shows adverts, loads the next interstitial in advance, and notifies the game when an advert has ended.
class IronSourceMediationHelper : public Behaviour {
public:
    static Ref<IronSourceMediationHelper> Instance;
    static constexpr int maxRetry = 3;

    bool m_IsShowingInterstitialAd = false, m_IsShowingRewardedVideoAd = false;
    int curretnRetryCount = 0;              // retries in a row after an interstitial advert could not be loaded
    Listeners<> OnPlayAudioAfterAdComplete; // called when an advert has ended, before its result is reported

    void ShowInterstitialAd(std::string placement, std::function<void()> failure = {});
    // Calls back exactly once, in a later frame. A second request while the video is playing takes over the reward: the first
    // request gets none.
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
