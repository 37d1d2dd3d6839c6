/*
 * Handles what the user sees after a match of a live series: a popup with the reward, or an offer
 * to retry for coins or for watching an ad. On entry each state first runs its base class, then
 * fetches its popup from VQ_UIManager and fills it with texts and callbacks. The match, the
 * rewards and the fee come from the challenge manager that CGameFSM currently holds. A paid retry
 * goes on only once PayEntryFee has reported success. The classes at the end add nothing but their
 * event and texts.
 */
#include "liveops/SeriesOutcomes.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameStateEnums.h"
#include "match_screens/MatchPages.h"
#include "menus/RateUS.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlayfabManager.h"
#include "store/CoinParticlePlacementController.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

namespace {
// Asked anew each time, not stored, because the current manager can change. It can also be empty,
// which LiveOpsRewardState::OnEnter and RetryFee check.
Ref<LiveOpsChallengeManager> CurrentChallengeManager() { return CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager; }
constexpr const char* MatchLostText = "BETTER LUCK NEXT TIME\nRETRY MATCH?";
constexpr const char* ChallengeLostText = "BETTER LUCK NEXT TIME CHAMP, YOU PLAYED WELL\nWOULD YOU LIKE TO RETRY?";
} // namespace

void SeriesOutcomes::ReportPayment(const char* event, int amount, const std::string& matchId, const char* type,
                                   const char* detail, bool isCoins) {
    // A free retry or an empty reward moves no money, so it is not reported.
    if (amount <= 0) return;
    // Compares the text; == on two plain char pointers would compare addresses. Any type other
    // than "reward" is reported as a sink, and its amount is subtracted from the balance.
    const bool isReward = std::string_view(type) == "reward";
    const int64_t balance = isCoins ? S::GetUserCurrency() : S::GetUserPremiumCurrency();
    GenericAnalyticsEvents::EconomyBIeventsEntry(
        event, S::m_CurrentTeamIdMode, std::to_string(amount), matchId, isReward ? "source" : "sink", type,
        GenericAnalyticsEvents::GetGameModeNameForBIEvent(S::m_CurrentTeamIdMode) + detail,
        std::to_string(isReward ? balance + amount : balance - amount), isCoins);
}
void SeriesOutcomes::CountMatchForRatingPrompt(bool isWon) {
    // Without a RateUS object in the scenes the match is simply not counted.
    if (const auto rating = FindFirstInScenes<RateUS>()) rating->completeMatch(CGameFSM::S_FSM->CurrentGameMode, isWon);
}

void ChallengeRewardPopup::DisplayReward(int coins, int cash) {
    // Kept for CollectReward, which needs the amounts for its animation.
    RewardedCoins = coins;
    RewardedCash = cash;
    Show(m_Coins, coins > 0);
    Show(m_Cash, cash > 0);
    WriteText(m_CoinsText, "X" + std::to_string(coins));
    WriteText(m_CashText, "X" + std::to_string(cash));
    // The label depends on the sum: 0 coins and 5 cash give "COLLECT", and only a reward with
    // nothing in it gives "OK".
    if (const auto text = m_BtnOk ? m_BtnOk->Find("Text") : Ref<SceneObject>())
        WriteText(text->Get<Label>(), coins + cash > 0 ? "COLLECT" : "OK");
}
void ChallengeRewardPopup::CollectReward() {
    const auto collect = m_BtnOk->Get<Button>();
    if (!collect->IsUsable) return; // the reward is already flying to the user's balance
    collect->IsUsable = false;
    CoinParticlePlacementController::AnimateReward(m_Cash, RewardedCash, m_Coins, RewardedCoins,
                                                   [self = Ref<ChallengeRewardPopup>(this), collect](bool) {
                                                       // The popup may be destroyed while the animation
                                                       // runs.
                                                       if (!self) return;
                                                       // Without this, the next call of CollectReward on
                                                       // this popup would return at once. The popup then
                                                       // closes whatever value the callback was given.
                                                       collect->IsUsable = true;
                                                       self->OnOkClick();
                                                   });
}

void LiveOpsRewardState::OnEnter() {
    ChallengeRewardState::OnEnter();
    const auto series = CurrentChallengeManager();
    if (!series) return;
    const std::string match = series->m_CurrentMatchId;
    const int coins = series->GetSoftCurrencyReward(match), cash = series->GetCashCurrencyReward(match);
    const auto popup = VQ_UIManager::Instance()->GetPage<ChallengeRewardPopup>(m_RewardPageId);
    // Without the popup there would be no button to leave this state, so it goes on as if OK had
    // been pressed.
    if (!popup) return OnOkClick();
    popup->DisplayReward(coins, cash);
    popup->SetUpDb(Title, Text, [self = Ref<LiveOpsRewardState>(this)] {
        if (self) self->OnOkClick();
    });
}

int LiveOpsRetryState::RetryFee() { return CurrentChallengeManager() ? CurrentChallengeManager()->GetRetryFee() : 0; }
void LiveOpsRetryState::OnEnter() {
    ChallengeNoWatchAdRetryState::OnEnter();
    const auto popup = VQ_UIManager::Instance()->GetPage<CGenericDB>(m_PageId);
    // With no popup the user could neither retry nor leave, so this counts as leaving.
    if (!popup) return OnExitClick();
    const int fee = RetryFee();
    const auto self = Ref<LiveOpsRetryState>(this);
    std::string text = Text;
    // A fee of 100 adds the line "RETRY BY SPENDING : 100 COINS"; a fee of 0 adds nothing.
    if (fee > 0) text += "\nRETRY BY SPENDING : " + std::to_string(fee) + " COINS";
    popup->SetUpDb(
        Title, text, {},
        [self] {
            if (self) self->OnRetryClick();
        },
        [self] {
            if (self) self->OnExitClick();
        },
        "RETRY");
    // The last argument is true if the balance covers the fee exactly or better: for a fee of 100,
    // 100 coins are enough and 99 are not.
    popup->UpdateButtonsInteractability(false, true, false, S::GetUserCurrency() >= fee);
}
void LiveOpsRetryState::OnRetryClick() {
    // The fee and the balance are read again, since either may have changed while the popup was
    // open.
    const int fee = RetryFee();
    if (S::GetUserCurrency() < fee) return OnEnter(); // show the popup again, so that the user can still leave
    const std::string match = CurrentChallengeManager()->m_CurrentMatchId;
    // The match and the fee are captured by value, so the report names what was really paid for,
    // even if the manager has moved on to another match before the answer arrives.
    CurrentChallengeManager()->PayEntryFee(match, fee, false, [self = Ref<LiveOpsRetryState>(this), match, fee](bool isPaid) {
        if (!self) return;
        if (!isPaid)
            return CGenericDB::ShowMessage("NOT PAID", PlayfabManager::PaymentErrorText(), [self] {
                // Once the message is closed the offer appears again, so a failed payment costs
                // the user neither the retry nor the way out.
                if (self) self->OnEnter();
            });
        SeriesOutcomes::ReportPayment("c_debit_gc", fee, match, "entry_fee", "_entry_fee", true);
        // The base class's handler starts the retry, so it is called only here, after the payment,
        // and not directly from the button.
        self->ChallengeNoWatchAdRetryState::OnRetryClick();
    });
}

void LiveOpsWatchAdRetryState::OnEnter() {
    ChallengeRetryWatchAdState::OnEnter();
    const auto popup = VQ_UIManager::Instance()->GetPage<CGenericDB>(m_WatchAdPopupPageId);
    // Leaves the state for the same reason as LiveOpsRetryState does. No fee or balance is checked
    // here, because this retry costs no coins.
    if (!popup) return OnClickExit();
    const auto self = Ref<LiveOpsWatchAdRetryState>(this);
    popup->SetUpDb(
        Title, Text, {},
        [self] {
            if (self) self->OnClickWatchAd();
        },
        [self] {
            if (self) self->OnClickExit();
        },
        "WATCH");
}
// A new kind of series needs only such a constructor: the event identifies the state, and the two
// texts become the title and the body of the popup.
LiveChallengeRewardState::LiveChallengeRewardState()
    : LiveOpsRewardState(StateEvents::LiveChallengeRewardSate, "MATCH WON", "WELL PLAYED!") {}
ZRTAcademyRewardState::ZRTAcademyRewardState()
    : LiveOpsRewardState(StateEvents::ZRTAcademyRewardState, "MATCH WON", "WELL PLAYED!") {}
ZRTVaultRewardState::ZRTVaultRewardState()
    : LiveOpsRewardState(StateEvents::ZRTVaultRewardState, "CHALLENGE COMPLETED",
                         "CONGRATULATIONS ON SUCCESSFULLY\nCOMPLETING THE CHALLENGE") {}
// Both retry states of the live challenge share one text; LiveOpsRetryState adds the price below
// it when there is a fee.
LiveChallengeWatchAdRetryState::LiveChallengeWatchAdRetryState()
    : LiveOpsWatchAdRetryState(StateEvents::LiveChallengeRetryWatchAdState, "CHALLENGE FAILED", ChallengeLostText) {}
LiveChallengeNoWatchAdRetryState::LiveChallengeNoWatchAdRetryState()
    : LiveOpsRetryState(StateEvents::LiveChallengeNoWatchAdRetryState, "CHALLENGE FAILED", ChallengeLostText) {}
ZRTAcademyWatchAdRetryState::ZRTAcademyWatchAdRetryState()
    : LiveOpsWatchAdRetryState(StateEvents::ZRTAcademyRetryWatchAdSate, "MATCH LOST", MatchLostText) {}
ZRTAcademyNoAdRetryState::ZRTAcademyNoAdRetryState()
    : LiveOpsRetryState(StateEvents::ZRTAcademyNoAdRetryState, "MATCH LOST", MatchLostText) {}
// The vault shares the academy's text for a lost match, so a change to MatchLostText shows in
// both.
ZRTVaultNoAdRetryState::ZRTVaultNoAdRetryState()
    : LiveOpsRetryState(StateEvents::ZRTVaultNoAdRetryState, "MATCH LOST", MatchLostText) {}

DESCRIBE(ChallengeRewardPopup, m_CoinsText, m_CashText, m_Coins, m_Cash)
DESCRIBE_ACTIONS(ChallengeRewardPopup, CollectReward)
DESCRIBE(LiveChallengeRewardState)
DESCRIBE(ZRTAcademyRewardState)
DESCRIBE(ZRTVaultRewardState)
DESCRIBE(LiveChallengeNoWatchAdRetryState)
DESCRIBE(LiveChallengeWatchAdRetryState)
DESCRIBE(ZRTAcademyNoAdRetryState)
DESCRIBE(ZRTAcademyWatchAdRetryState)
DESCRIBE(ZRTVaultNoAdRetryState)
