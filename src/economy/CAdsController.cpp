#include "economy/CAdsController.h"
#include "data/CGameSettings_Progress.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "foundation/WaitingCover.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/services/ServiceRequestQueue.h"
#include "services/IronSourceMediationHelper.h"
#include "services/LocalRemoteConfigHandler.h"
#include "services/RemoteConfigController.h"

Ref<CAdsController> CAdsController::Instance;

void CAdsController::Start() {
    LocalRemoteConfigHandler::Register_OnRemoteConfigDataLoaded(this, [this] { OnRemoteConfigFetchComplete(); });
    if (const auto mediation = IronSourceMediationHelper::Instance)
        mediation->OnPlayAudioAfterAdComplete.Add(this, [this] { OnPlayAudioAfterAdComplete(); });
}
void CAdsController::OnRemoteConfigFetchComplete() {
    const auto remote = RemoteConfigController::Instance;
    const std::string text = remote ? remote->GetValue(m_AdsConfigKey, m_DefaultAdsConfig) : m_DefaultAdsConfig;
    AdsConfig read;
    if (text.empty())
        m_AdsConfig.reset();
    else if (ReadJson(text, read))
        m_AdsConfig = read;
    else
        DebugUtils::Error("The routing of adverts cannot be read: the one before stays");
}

void CAdsController::ShowInterstitialAd(std::string placement) {
    const auto mediation = IronSourceMediationHelper::Instance;
    const auto remote = RemoteConfigController::Instance;
    const bool isUnwanted = CurrentMode().IsOnline || (remote && remote->GetBoolValue("DisableInterstitialAd_Android", false)) ||
                            CGameSettings::GetAdsRemovalStatus() == "OWN";
    if (!mediation || isUnwanted) return;
    if (!m_AdsConfig || m_AdsConfig->m_UseIronSourceForAdmob)
        mediation->ShowInterstitialAd(std::move(placement));
    else if (m_AdsConfig->m_CallIronSourceFirstForInterstitalAd)
        mediation->ShowInterstitialAd(std::move(placement), [self = Ref(this)] {
            if (self) self->OnInterstitialAdLoadFail();
        });
    PauseWhileAdvertIsShown();
}

void CAdsController::ShowRewardedVideoAd(std::string key, std::function<void(bool)> result) {
    result = [result = std::move(result), cover = WaitingCover::Hold()](bool isRewarded) {
        if (result) result(isRewarded);
    };
    const auto mediation = IronSourceMediationHelper::Instance;
    const bool isDirect = !m_AdsConfig || m_AdsConfig->m_UseIronSourceForRewardedAd;
    // Without an advertising network there is no video, and no reward.
    if (!mediation || (!isDirect && !m_AdsConfig->m_CallIronSourceFirstForRewardedVideoAd)) {
        ServiceRequestQueue::Enqueue([result = std::move(result)] { result(false); });
        return;
    }
    if (isDirect || mediation->IsShowingAd() || mediation->isVideoAvailable())
        mediation->ShowRewardedVideoAd(std::move(key), std::move(result));
    else // no video is available now: request one, and try again once the network has answered
        mediation->ShowRewardedVideoAd(key, [self = Ref(this), mediation, key, result = std::move(result)](bool) {
            if (!self || !mediation) return result(false);
            mediation->ShowRewardedVideoAd(key, result);
            self->PauseWhileAdvertIsShown();
        });
    PauseWhileAdvertIsShown();
}

void CAdsController::ConsumeItem(const ConsumableItem& item, std::function<void(bool)> callback) {
    if (item.consumeType == eConsumeItemType::VIDEO_AD) return ShowRewardedVideoAd(item.itemName, std::move(callback));
    if (item.consumeType != eConsumeItemType::INTERSTITIAL_AD) return;
    ShowInterstitialAd(item.itemName);
    const auto mediation = IronSourceMediationHelper::Instance;
    if (callback && mediation && mediation->m_IsShowingInterstitialAd)
        ServiceRequestQueue::Enqueue([callback = std::move(callback)] { callback(true); });
}

void CAdsController::PauseWhileAdvertIsShown() {
    if (BeforeAdvert || !IronSourceMediationHelper::Instance->IsShowingAd()) return;
    BeforeAdvert.emplace(Time::Scale());
    Time::SetScale(0);
    for (const auto& source : FindAllInScenes<AudioSource>(Search::Active))
        if (!std::exchange(source->IsMuted, true)) BeforeAdvert->SourcesToUnmute.push_back(source);
}
void CAdsController::OnPlayAudioAfterAdComplete() {
    if (!BeforeAdvert || IronSourceMediationHelper::Instance->IsShowingAd()) return;
    const StateBeforeAdvert before = *std::exchange(BeforeAdvert, std::nullopt);
    // if another part of the game has set a speed during the advert, that speed stays
    if (Time::Scale() == 0) Time::SetScale(before.TimeScaleBeforeAdvert);
    for (const auto& source : before.SourcesToUnmute)
        if (source) source->IsMuted = false;
}

DESCRIBE(AdsConfig, m_UseIronSourceForAdmob, m_CallIronSourceFirstForInterstitalAd, m_UseIronSourceForRewardedAd,
         m_CallIronSourceFirstForRewardedVideoAd)
DESCRIBE(CAdsController, m_DefaultAdsConfig)
