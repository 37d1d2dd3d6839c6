#pragma once

struct RewardedAdInformation {
    std::string m_AdUnitName; // the place in the game where the advertisement is shown
    std::string m_adUnitId, m_iOSAdUnitId;
    bool m_RewardedAd = false; // whether an advertisement is loaded
};
struct InterstitialAdInformation {
    std::string m_AdUnitName, m_adUnitId, m_iOSAdUnitId;
    bool m_InterstitialAd = false;
};

// Shows advertisements with a separate unit for each place in the game. Nothing starts this class, because the game uses
// `IronSourceMediationHelper`.
class GoogleMobileAdsController : public Behaviour {
public:
    static Ref<GoogleMobileAdsController> m_Instance;
    Listeners<> OnPlayAudioAfterAdComplete; // called when an advertisement has ended, before its result is reported
    bool isRewardedEarned = false, m_IsShowingInterstitialAd = false, m_IsShowingRewardedVideoAd = false;
    bool m_UseTestUnitId = false;
    std::string m_TestUnitIdForRewardedVideoAd, m_TestUnitIdForInterstialVideoAd;
    std::vector<RewardedAdInformation> m_RewardedAdsList;
    std::vector<InterstitialAdInformation> m_InterstitialAdsList;

    void InitializeAds(); // loads all advertisements that are not loaded yet
    void ShowInterstitialAd(const std::string& key, std::function<void()> failure = {});
    // `result` is called exactly once, in a later frame
    void ShowRewardedVideoAd(const std::string& key, std::function<void(bool)> result);
    std::string AdUnitIdFor(const RewardedAdInformation& advert) const;
    std::string AdUnitIdFor(const InterstitialAdInformation& advert) const;

protected:
    void Awake() override { m_Instance = this; }

private:
    std::function<void(bool)> a_RewardedVideoAdResult;
    void LoadRewardedAds();
    Routine FinishRewardedVideo(bool isRewarded);
};
