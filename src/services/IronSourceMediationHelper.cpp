/*
 * Loads and shows interstitial adverts, and shows rewarded videos and banners. Interstitials form
 * a cycle: when one ends, the next is loaded, and failures are retried up to a limit. Rewarded
 * videos are only checked for readiness and shown, with their result going to a stored callback.
 * One flag for each of these two kinds prevents a second show while one is running.
 */
#include "services/IronSourceMediationHelper.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"

Ref<IronSourceMediationHelper> IronSourceMediationHelper::Instance;

void IronSourceMediationHelper::LoadInterstitial() {
    Service<Adverts>().Load(Advert::Interstitial).Then([self = Ref(this)](const Task<bool>& load) {
        // The component may be destroyed while the advert loads, so the reference is checked
        // before use.
        if (!self) return;
        if (load.Result()) {
            DebugUtils::Log("[Ads] Interstail Ad Ready");
            self->curretnRetryCount = 0;
        } else {
            DebugUtils::Log("[Ads] Interstail Ad Load Failed");
            self->ReLoadInterstialAd();
        }
    });
}
// With `maxRetry` at 3, a load that keeps failing is made four times: the first and three retries.
// The count returns to zero only after a successful load or show.
void IronSourceMediationHelper::ReLoadInterstialAd() {
    if (curretnRetryCount >= maxRetry)
        return DebugUtils::Log("[Ads] Retry count exceeded ,Cannot load interstial Ad now" + std::to_string(curretnRetryCount));
    DebugUtils::Log("[Ads] retrying to load interstialAd currentCount = " + std::to_string(curretnRetryCount) + " / " +
                    std::to_string(maxRetry));
    ++curretnRetryCount;
    LoadInterstitial();
}

void IronSourceMediationHelper::ShowInterstitialAd(std::string placement, std::function<void()> failure) {
    if (m_IsShowingInterstitialAd || !Service<Adverts>().IsReady(Advert::Interstitial)) {
        DebugUtils::Log("[Ads] Needed Interstial Ad but not reay yet so requesting again");
        // While an advert is showing, no load is requested, because its end triggers one.
        if (!m_IsShowingInterstitialAd) ReLoadInterstialAd();
        if (failure) ServiceRequestQueue::Enqueue(std::move(failure));
        return;
    }
    // Set before `Show`, so that an advert that ends at once cannot leave the flag set.
    m_IsShowingInterstitialAd = true;
    Service<Adverts>().Show(Advert::Interstitial, std::move(placement)).Then([self = Ref(this)](const Task<bool>& show) {
        if (self) self->OnInterstitialEnded(show.Result());
    });
}
void IronSourceMediationHelper::OnInterstitialEnded(bool wasShown) {
    m_IsShowingInterstitialAd = false;
    DebugUtils::Log(wasShown ? "[Ads] Interstail Ad Closed" : "[Ads] Interstail Ad Show Failed");
    if (wasShown) {
        curretnRetryCount = 0;
        LoadInterstitial();
    } else
        ReLoadInterstialAd();
    OnPlayAudioAfterAdComplete();
}

bool IronSourceMediationHelper::isVideoAvailable() const {
    return !m_IsShowingRewardedVideoAd && Service<Adverts>().IsReady(Advert::Rewarded);
}
void IronSourceMediationHelper::ShowRewardedVideoAd(std::string key, std::function<void(bool)> result) {
    const auto refuse = [](std::function<void(bool)> answer) {
        if (answer) ServiceRequestQueue::Enqueue([answer = std::move(answer)] { answer(false); });
    };
    // The newest caller takes over the running video: its callback will get the result, and the
    // earlier one is answered with `false`.
    if (m_IsShowingRewardedVideoAd) return refuse(std::exchange(_OnAdResult, std::move(result)));
    if (!isVideoAvailable()) {
        DebugUtils::Warning("Advertisement: [REWARDED-VIDEO-AD-FAIL-TO-LOAD] for Key: " + key);
        return refuse(std::move(result));
    }
    _OnAdResult = std::move(result);
    m_IsShowingRewardedVideoAd = true;
    Service<Adverts>().Show(Advert::Rewarded, std::move(key)).Then([self = Ref(this)](const Task<bool>& show) {
        if (self) self->OnVideoEnded(show.Result());
    });
}
void IronSourceMediationHelper::OnVideoEnded(bool isRewarded) {
    m_IsShowingRewardedVideoAd = false;
    OnPlayAudioAfterAdComplete();
    // The callback is taken out before it is called, so it can start another video and store a new
    // callback without losing it.
    if (const auto result = std::exchange(_OnAdResult, {})) result(isRewarded);
}

void IronSourceMediationHelper::ShowBannerAd(std::string placement) { Service<Adverts>().ShowBanner(std::move(placement)); }
void IronSourceMediationHelper::HideBannerAd() { Service<Adverts>().HideBanner(); }

DESCRIBE(IronSourceMediationHelper)
