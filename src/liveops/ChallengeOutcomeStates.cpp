#include "liveops/ChallengeOutcomeStates.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/storage/Storage.h"
#include "services/GenericAnalyticsEvents.h"

#include <charconv>
#include <fmt/format.h>

namespace {
void ShowPageIfSet(VQ_UIPage_EUIPageId page) {
    if (page != VQ_UIPage_EUIPageId::NONE_PAGE) VQ_UIManager::Instance()->ShowPage(page);
}
Ref<LiveOpsChallengeManager> CurrentChallengeManager() { return CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager; }
void RetryChallenge() {
    if (const auto series = CurrentChallengeManager()) series->Retry();
}
void ExitChallenge() {
    if (const auto series = CurrentChallengeManager()) series->Exit();
}
} // namespace

void ChallengeRewardState::OnEnter() {
    CInGameState::OnEnter();
    ShowPageIfSet(m_RewardPageId);
}
void ChallengeRewardState::OnOkClick() { ExitChallenge(); }

void ChallengeRetryWatchAdState::OnEnter() {
    CInGameState::OnEnter();
    ShowPageIfSet(m_WatchAdPopupPageId);
}
void ChallengeRetryWatchAdState::OnExit() {
    CInGameState::OnExit();
    if (m_WatchAdPopupPageId != VQ_UIPage_EUIPageId::NONE_PAGE) VQ_UIManager::Instance()->HidePage(m_WatchAdPopupPageId);
}
void ChallengeRetryWatchAdState::OnClickWatchAd() {
    const auto answer = [self = Ref<ChallengeRetryWatchAdState>(this)](bool isCompleted) {
        OnWatchAdComplete(isCompleted);
        // If the advert was not watched to its end, show the popup again, so that the user can still leave.
        if (!isCompleted && self && self->m_fsm->IsCurrentState(self->m_stateEvent)) self->OnEnter();
    };
    if (CAdsController::Instance)
        CAdsController::Instance->ShowRewardedVideoAd(m_AdsKey, answer);
    else
        answer(false);
}
void ChallengeRetryWatchAdState::OnWatchAdComplete(bool isCompleted) {
    if (!isCompleted) return;
    RetryChallenge();
    GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "entry_fee", "entry_zrt_live_turningpoint");
}
void ChallengeRetryWatchAdState::OnClickExit() { ExitChallenge(); }

void ChallengeNoWatchAdRetryState::OnEnter() {
    CInGameState::OnEnter();
    ShowPageIfSet(m_PageId);
}
void ChallengeNoWatchAdRetryState::OnRetryClick() { RetryChallenge(); }
void ChallengeNoWatchAdRetryState::OnExitClick() { ExitChallenge(); }

std::string GenericZRTUtils::GenerateKey(int length) {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789abcdefghijklmnopqrstuvwxyz";
    std::string key;
    for (int i = 0; i < length; ++i)
        key += letters[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(letters.size())))];
    return key;
}
int GenericZRTUtils::ToInt(const std::string& text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size()) return number;
    DebugUtils::Warning("Can't parse this string: " + text);
    return 0;
}
std::string GenericZRTUtils::Md5Sum(const std::string& text) { return CUtilities::ToUpper(Md5(text)); }
std::string GenericZRTUtils::TimeFormat(float seconds) {
    const auto whole = static_cast<int64_t>(seconds);
    return fmt::format("{:02}h:{:02}m", whole / 3600 % 24, whole / 60 % 60);
}

DESCRIBE(ChallengeRewardState, m_RewardPageId)
DESCRIBE(ChallengeRetryWatchAdState, m_AdsKey, m_WatchAdPopupPageId)
DESCRIBE(ChallengeNoWatchAdRetryState, m_PageId)
