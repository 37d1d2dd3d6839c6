/*
 * Loads advertisements for named places and shows them on request. Each place has a flag that
 * loading sets and showing clears, so one load serves one show. Answers from the advert service
 * arrive later, and their handlers first check that the controller still exists. A rewarded video
 * ends in `FinishRewardedVideo`, which reports the result and then loads again; interstitials are
 * loaded only by `InitializeAds`.
 */
#include "older/GoogleMobileAdsController.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"

Ref<GoogleMobileAdsController> GoogleMobileAdsController::m_Instance;

namespace {
// Text of nothing but white space becomes empty. For " ab ", `from` is 1 and the last other
// character is at 2, so 2 + 1 - 1 = 2 characters remain.
std::string Trimmed(const std::string& text) {
    const size_t from = text.find_first_not_of(" \t\r\n");
    return from == std::string::npos ? "" : text.substr(from, text.find_last_not_of(" \t\r\n") + 1 - from);
}
} // namespace

// The test id takes precedence over the advert's own id. An empty result makes the loading loop
// skip the place.
std::string GoogleMobileAdsController::AdUnitIdFor(const RewardedAdInformation& advert) const {
    return Trimmed(m_UseTestUnitId ? m_TestUnitIdForRewardedVideoAd : advert.m_adUnitId);
}
std::string GoogleMobileAdsController::AdUnitIdFor(const InterstitialAdInformation& advert) const {
    return Trimmed(m_UseTestUnitId ? m_TestUnitIdForInterstialVideoAd : advert.m_adUnitId);
}

void GoogleMobileAdsController::InitializeAds() {
    for (size_t i = 0; i < m_InterstitialAdsList.size(); ++i)
        if (!m_InterstitialAdsList[i].m_InterstitialAd && !AdUnitIdFor(m_InterstitialAdsList[i]).empty())
            Service<Adverts>().Load(Advert::Interstitial).Then([self = Ref(this), i](const Task<bool>& load) {
                // The handler finds its entry by index, because a reference could dangle if the
                // list were reallocated during loading. The order of the list must not change
                // meanwhile.
                if (self) self->m_InterstitialAdsList.at(i).m_InterstitialAd = load.Result();
            });
    LoadRewardedAds();
}
void GoogleMobileAdsController::LoadRewardedAds() {
    for (size_t i = 0; i < m_RewardedAdsList.size(); ++i)
        if (!m_RewardedAdsList[i].m_RewardedAd && !AdUnitIdFor(m_RewardedAdsList[i]).empty())
            Service<Adverts>().Load(Advert::Rewarded).Then([self = Ref(this), i](const Task<bool>& load) {
                if (self) self->m_RewardedAdsList.at(i).m_RewardedAd = load.Result();
            });
}

void GoogleMobileAdsController::ShowInterstitialAd(const std::string& key, std::function<void()> failure) {
    const auto advert = std::ranges::find(m_InterstitialAdsList, key, &InterstitialAdInformation::m_AdUnitName);
    // The flag is cleared only if the place was found, since `||` stops at the first true
    // condition.
    if (advert == m_InterstitialAdsList.end() || !std::exchange(advert->m_InterstitialAd, false)) {
        if (failure) ServiceRequestQueue::Enqueue(std::move(failure));
        return;
    }
    m_IsShowingInterstitialAd = true;
    // The outcome of the show is ignored: the flag is reset and the audio listeners are called in
    // either case.
    Service<Adverts>().Show(Advert::Interstitial, key).Then([self = Ref(this)](const Task<bool>&) {
        if (!self) return;
        self->m_IsShowingInterstitialAd = false;
        self->OnPlayAudioAfterAdComplete();
    });
}
void GoogleMobileAdsController::ShowRewardedVideoAd(const std::string& key, std::function<void(bool)> result) {
    const auto advert = std::ranges::find(m_RewardedAdsList, key, &RewardedAdInformation::m_AdUnitName);
    // The check for a running video comes first, so a second request neither uses up a loaded
    // advertisement nor replaces the callback of the first.
    if (m_IsShowingRewardedVideoAd || advert == m_RewardedAdsList.end() || !std::exchange(advert->m_RewardedAd, false)) {
        if (result) ServiceRequestQueue::Enqueue([result = std::move(result)] { result(false); });
        return;
    }
    // The callback and both flags are set before `Show`, so that its handler finds them ready.
    a_RewardedVideoAdResult = std::move(result);
    isRewardedEarned = false;
    m_IsShowingRewardedVideoAd = true;
    Service<Adverts>().Show(Advert::Rewarded, key).Then([self = Ref(this)](const Task<bool>& show) {
        if (self) self->Run(self->FinishRewardedVideo(show.Result()));
    });
}
Routine GoogleMobileAdsController::FinishRewardedVideo(bool isRewarded) {
    isRewardedEarned = isRewarded;
    m_IsShowingRewardedVideoAd = false;
    OnPlayAudioAfterAdComplete();
    co_await RealSeconds(0.25f);
    // The member is emptied before the call, so the callback runs once and may itself start
    // another video, which stores a new callback.
    if (const auto result = std::exchange(a_RewardedVideoAdResult, {})) result(isRewardedEarned);
    // Places that still have an advertisement are skipped, so this refills only the used ones and
    // those whose load failed.
    LoadRewardedAds();
}

DESCRIBE(RewardedAdInformation, m_AdUnitName, m_adUnitId, m_iOSAdUnitId)
DESCRIBE(InterstitialAdInformation, m_AdUnitName, m_adUnitId, m_iOSAdUnitId)
DESCRIBE(GoogleMobileAdsController, m_UseTestUnitId, m_TestUnitIdForRewardedVideoAd, m_TestUnitIdForInterstialVideoAd,
         m_RewardedAdsList, m_InterstitialAdsList)
