#pragma once
#include "economy/ConsumableItem.h"

class AudioSource;

struct AdsConfig { // which way a request takes
    bool m_UseIronSourceForAdmob = false, m_CallIronSourceFirstForInterstitalAd = true;
    bool m_UseIronSourceForRewardedAd = false, m_CallIronSourceFirstForRewardedVideoAd = true;
};

// The one place to ask for an advert. While one covers the game, time stands still and nothing is heard.
class CAdsController : public Behaviour, public IItemConsumeService {
public:
    static Ref<CAdsController> Instance;
    static constexpr const char* m_AdsConfigKey = "AdsConfig";
    std::string m_DefaultAdsConfig = R"({"m_UseIronSourceForAdmob":false,"m_CallIronSourceFirstForInterstitalAd":true,)"
                                     R"("m_UseIronSourceForRewardedAd":false,"m_CallIronSourceFirstForRewardedVideoAd":true})";
    std::optional<AdsConfig> m_AdsConfig; // once the remote configuration has come

    void ShowInterstitialAd(std::string placement); // if there is one, and the player has not paid for its absence
    // Whether the reward was earned: one answer for each request, in a later frame.
    void ShowRewardedVideoAd(std::string key, std::function<void(bool)> result);
    void ConsumeItem(const ConsumableItem& item, std::function<void(bool)> callback) override;

    void OnPlayAudioAfterAdComplete(); // time and sound as they were before
    void OnInterstitialAdLoadFail() { OnPlayAudioAfterAdComplete(); }
    void OnRemoteConfigFetchComplete();

protected:
    void Awake() override { Instance = this; }
    void Start() override;

private:
    struct Interruption {
        float TimeScale = 1;
        std::vector<Ref<AudioSource>> Heard;
    };
    std::optional<Interruption> Interrupted;
    void InterruptWhileShown();
};
