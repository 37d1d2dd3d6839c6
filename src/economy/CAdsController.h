#pragma once
#include "economy/ConsumableItem.h"

class AudioSource;

struct AdsConfig { // which advertising network is asked for an advert, and in which order
    bool m_UseIronSourceForAdmob = false, m_CallIronSourceFirstForInterstitalAd = true;
    bool m_UseIronSourceForRewardedAd = false, m_CallIronSourceFirstForRewardedVideoAd = true;
};

// Shows adverts. While an advert is visible, the game is paused and muted.
class CAdsController : public Behaviour, public IItemConsumeService {
public:
    static Ref<CAdsController> Instance;
    static constexpr const char* m_AdsConfigKey = "AdsConfig";
    std::string m_DefaultAdsConfig = R"({"m_UseIronSourceForAdmob":false,"m_CallIronSourceFirstForInterstitalAd":true,)"
                                     R"("m_UseIronSourceForRewardedAd":false,"m_CallIronSourceFirstForRewardedVideoAd":true})";
    std::optional<AdsConfig> m_AdsConfig; // empty until the remote configuration has been loaded

    // Does nothing in online matches, without an available advert, or if the user has paid for the removal of adverts.
    void ShowInterstitialAd(std::string placement);
    // `result` receives whether the user has earned the reward. It is called exactly once, in a later frame.
    void ShowRewardedVideoAd(std::string key, std::function<void(bool)> result);
    void ConsumeItem(const ConsumableItem& item, std::function<void(bool)> callback) override;

    void OnPlayAudioAfterAdComplete(); // restores game speed and sound
    void OnInterstitialAdLoadFail() { OnPlayAudioAfterAdComplete(); }
    void OnRemoteConfigFetchComplete();

protected:
    void Awake() override { Instance = this; }
    void Start() override;

private:
    struct StateBeforeAdvert {
        float TimeScaleBeforeAdvert = 1;
        std::vector<Ref<AudioSource>> SourcesToUnmute;
    };
    std::optional<StateBeforeAdvert> BeforeAdvert;
    void PauseWhileAdvertIsShown();
};
