#pragma once

struct RewardedAdInformation {
    std::string m_AdUnitName; // the placement that it serves
    std::string m_adUnitId, m_iOSAdUnitId;
    bool m_RewardedAd = false; // one is loaded
};
struct InterstitialAdInformation {
    std::string m_AdUnitName, m_adUnitId, m_iOSAdUnitId;
    bool m_InterstitialAd = false;
};

// Adverts by units of their own, a placement each. Nothing starts it: the mediation serves the game.
class GoogleMobileAdsController : public Behaviour {
public:
    static Ref<GoogleMobileAdsController> m_Instance;
    Listeners<> OnPlayAudioAfterAdComplete; // the advert is over; before its result is told
    bool isRewardedEarned = false, m_IsShowingInterstitialAd = false, m_IsShowingRewardedVideoAd = false;
    bool m_UseTestUnitId = false;
    std::string m_TestUnitIdForRewardedVideoAd, m_TestUnitIdForInterstialVideoAd;
    std::vector<RewardedAdInformation> m_RewardedAdsList;
    std::vector<InterstitialAdInformation> m_InterstitialAdsList;

    void InitializeAds(); // loads what is not loaded
    void ShowInterstitialAd(const std::string& key, std::function<void()> failure = {});
    void ShowRewardedVideoAd(const std::string& key, std::function<void(bool)> result); // one answer, in a later frame
    std::string UnitFor(const RewardedAdInformation& advert) const;
    std::string UnitFor(const InterstitialAdInformation& advert) const;

protected:
    void Awake() override { m_Instance = this; }

private:
    std::function<void(bool)> a_RewardedVideoAdResult;
    void LoadRewardedAds();
    Routine EndVideo(bool isRewarded);
};
