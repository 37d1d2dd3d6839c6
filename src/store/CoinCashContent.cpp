/*
 * Runs a tile for a pack of coins or cash that is bought or earned with an advert. SetContent
 * comes first, because the later steps read the id, price, reward and currencies it stores. A
 * purchase goes through StorePurchase and is only reported here, whereas the reward for an advert
 * is credited from here. Both ways use OnBuyDenied to finish: it plays the coin animation if a
 * flag records a success, then resets the tile.
 */
#include "store/CoinCashContent.h"

#include "data/CGameSettings_Cards.h"
#include "economy/CAdsController.h"
#include "economy/ZRTCurrency.h"
#include "foundation/WaitingCover.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"
#include "store/CoinParticlePlacementController.h"
#include "store/IAPController.h"
#include "store/StorePurchase.h"

using Events = GenericAnalyticsEvents;
using MatchPages::Show;
using MatchPages::WriteText;

void CoinCashContent::SetContent(std::string itemID, int reward, int ExtraReward, int price, std::string currencyType,
                                 std::string rewardCurrencyType, bool isMostPopular) {
    m_ItemID = std::move(itemID);
    m_Reward = reward;
    m_ExtraReward = ExtraReward;
    m_Price = price;
    m_ItemCurrencyType = std::move(currencyType);
    m_RewardCurrencyType = std::move(rewardCurrencyType);
    WriteText(m_RewardText, reward);
    if (m_ItemCurrencyType == "RM" || m_ItemCurrencyType == ZRTCurrency::PC)
        WriteText(m_PriceText, StorePurchase::PriceText(m_ItemID, m_ItemCurrencyType, price));
    Show(m_MostPopularLabel, isMostPopular);
    if (m_MainSprite && !m_SpritesListAccordingToAmount.empty()) {
        // The lower bound is excluded and the upper one included: with ranges of 0 to 100 and 100
        // to 500, a reward of 100 gets the first picture. An amount that fits no range gets the
        // last picture.
        const auto fits = [reward](const auto& entry) { return entry.LowerAmount < reward && reward <= entry.UpperAmount; };
        const auto found = std::ranges::find_if(m_SpritesListAccordingToAmount, fits);
        m_MainSprite->Shown =
            (found == m_SpritesListAccordingToAmount.end() ? m_SpritesListAccordingToAmount.back() : *found).CoinsSprite;
    }
    Show(m_CrossImage, false);
    // A reward of 0 has to be ruled out, because the percentage below divides by it.
    const bool isMore = ExtraReward >= 1 && reward > 0;
    Show(m_TotalRewardGO, isMore);
    if (m_ExtraRewardPercentageText) m_ExtraRewardPercentageText->Object().SetActive(isMore);
    if (!isMore) return;
    WriteText(m_TotalRewardText, "");
    // Replaces the plain reward written above. A reward of 300 with 50 extra shows 350 and "+ 16%
    // EXTRA", as the cast cuts 16.67 down to 16.
    WriteText(m_RewardText, reward + ExtraReward);
    WriteText(m_ExtraRewardPercentageText, "+ " + std::to_string(static_cast<int>(100.0 * ExtraReward / reward)) + "% EXTRA");
}

void CoinCashContent::Update() { // prices in real money may arrive after the page has opened
    // Asks again only while the label is empty, so the first price that arrives ends the
    // repetition.
    if (m_ItemCurrencyType == "RM" && m_PriceText && m_PriceText->Text.empty())
        WriteText(m_PriceText, StorePurchase::PriceText(m_ItemID, m_ItemCurrencyType, m_Price));
}

void CoinCashContent::BuyButtonPressed() {
    // The callbacks test this reference, because the tile may be gone when the purchase ends.
    const Ref<CoinCashContent> self(this);
    StorePurchase::StartPurchase({m_ItemID, m_ItemCurrencyType, m_Price, true,
                                  [self] {
                                      if (self) self->ReportPurchase();
                                  },
                                  [self] {
                                      if (self) self->OnBuyDenied();
                                  }});
}

// Only reports the purchase: the backend has already credited the whole pack, including the extra amount.
void CoinCashContent::ReportPurchase() {
    // Lets OnBuyDenied tell a completed purchase from a refused one.
    isPurchase = true;
    const int amount = m_Reward + m_ExtraReward;
    const bool isCash = m_RewardCurrencyType == ZRTCurrency::PC;
    const auto shop = IAPController::Instance();
    if (m_ItemCurrencyType == "RM") {
        Events::IAPBIEvents(isCash ? "c_iap_success_pc_pack" : "c_iap_success_gc_pack", {}, {}, m_ItemID,
                            shop->GetCurrencyCode(m_ItemID), shop->GetCostOfProduct(m_ItemID));
        return Report(isCash ? "c_credit_pc" : "c_credit_gc", amount, "iap", isCash ? "iap_pc_pack" : "iap_gc_pack");
    }
    // Any other purchase is treated as cash changed into coins and reported as two events, a debit
    // of the price and a credit of the coins.
    Events::EconomyBIeventsEntry("c_debit_pc", "", std::to_string(m_Price), {}, "sink", "convert_gc", m_ItemID,
                                 std::to_string(CGameSettings::GetUserPremiumCurrency() - m_Price), false);
    Report("c_credit_gc", amount, "convert_pc", m_ItemID);
}
void CoinCashContent::Report(const char* event, int amount, const char* kind, const std::string& detail) const {
    const bool isCash = m_RewardCurrencyType == ZRTCurrency::PC;
    const int balance = (isCash ? CGameSettings::GetUserPremiumCurrency() : CGameSettings::GetUserCurrency()) + amount;
    Events::EconomyBIeventsEntry(event, "", std::to_string(amount), {}, "source", kind, detail, std::to_string(balance), !isCash);
}

void CoinCashContent::ShowAddButton() {
    const Ref<CoinCashContent> self(this);
    CAdsController::Instance->ShowRewardedVideoAd(m_AdsKey, [self](bool isWatched) {
        if (self) self->RewardWithAd(isWatched);
    });
}
void CoinCashContent::RewardWithAd(bool isWatched) {
    if (!isWatched) return StorePurchase::ShowMessage("NO REWARD", "The video was not watched to its end.");
    // The shown balance is held before the reward is credited, so that it does not run ahead of
    // the animation; endOfParticle releases it.
    StorePurchase::FreezeDisplayedBalances(true);
    const Ref<CoinCashContent> self(this);
    const int amount = m_Reward + m_ExtraReward;
    // The callback owns the cover, which therefore stays at least until the answer is handled. It
    // also keeps its own amount, so a later SetContent does not alter what is reported.
    ZRTCurrency::Instance()->AddCurrency(
        m_RewardCurrencyType, amount, [self, amount, cover = WaitingCover::Hold()](bool isCredited) {
            if (!self) return;
            const auto close = [self] {
                if (self) self->OnBuyDenied();
            };
            // isAds stays false here, so closing the message releases the balance without an
            // animation.
            if (!isCredited)
                return StorePurchase::ShowMessage("STILL TO COME", "Your coins are noted, and come by themselves.", close);
            self->isAds = true;
            StorePurchase::ShowMessage("CONGRATULATIONS!", "Your reward is here.", close);
            Events::rewardAdsEvent("c_reward_ad", "watch_earn", "watch_earn");
            self->Report("c_credit_gc", amount, "reward", "watch_ads");
        });
}

// Also the end of a success, despite its name. The flags have to be read before endOfParticle
// clears them.
void CoinCashContent::OnBuyDenied() {
    if (isAds || isPurchase)
        CoinParticlePlacementController::AnimateCoins(SponCoinORCash, m_RewardCurrencyType, m_Reward + m_ExtraReward, isPurchase);
    endOfParticle();
}
void CoinCashContent::endOfParticle() {
    StorePurchase::FreezeDisplayedBalances(false);
    // A flag left set would make a later refusal play the animation again.
    isAds = isPurchase = false;
    Show(hideObj, true);
}

DESCRIBE(SpritesAccordingToAmount, LowerAmount, UpperAmount, CoinsSprite)
DESCRIBE(CoinCashContent, m_RewardText, m_PriceText, m_MostPopularLabel, m_CrossImage, m_TotalRewardGO, m_TotalRewardText,
         m_ExtraRewardPercentageText, m_MainSprite, m_SpritesListAccordingToAmount, m_AdsKey, SponCoinORCash, hideObj)
DESCRIBE_ACTIONS(CoinCashContent, BuyButtonPressed, ShowAddButton)
