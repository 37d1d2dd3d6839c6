/*
 * Fills the store tiles of stadiums and music, sells these items and records what was bought.
 * Content is set in a fixed order: first the prices, then the choice between buttons and banner,
 * because that choice depends on the prices. A press on either button leads to one purchase
 * function, which hands the order to StorePurchase together with a callback. When the callback
 * runs, it marks the tile as owned and lets the derived class do its own bookkeeping and
 * reporting.
 */
#include "store/StoreGoods.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "economy/Catalog.h"
#include "economy/ZRTCurrency.h"
#include "foundation/CUtilities_Text.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "services/GenericAnalyticsEvents.h"
#include "store/CStoreSubPanel.h"
#include "store/IAPController.h"
#include "store/StoreOffers.h"
#include "store/StorePurchase.h"

using Events = GenericAnalyticsEvents;
using MatchPages::Show;
using MatchPages::WriteText;

// Real money takes precedence over cash: prices of 5 in real money and 50 in cash give 5 and the
// real currency, and the cash price counts only if the other is below 1. If the chosen currency is
// an empty text, the price becomes 0, so no button is offered for it.
void CStoreGoods::SetProductAndPrice(const StoreEntry& entry) {
    m_ProductID = entry.ItemId;
    m_ItemCurrencyType = entry.RealMoneyPrice >= 1 ? entry.RealCurrencyType : entry.CashPrice >= 1 ? entry.CashCurrencyType : "";
    m_Price = static_cast<int>(m_ItemCurrencyType.empty()  ? 0
                               : entry.RealMoneyPrice >= 1 ? entry.RealMoneyPrice
                                                           : entry.CashPrice);
    Show(m_CashIconGO, m_ItemCurrencyType == ZRTCurrency::PC);
    WriteText(m_PriceText, StorePurchase::PriceText(m_ProductID, m_ItemCurrencyType, m_Price));
    SetCoinPrice(entry);
}
// Also used on its own to refresh the price in coins just before a purchase, so the label and the
// sale sign change along with the amount.
void CStoreGoods::SetCoinPrice(const CStoreItem& item) {
    m_CoinPrice = item.PriceInCoins();
    WriteText(m_CoinPriceText, m_CoinPrice);
    const std::string sale = StoreOffers::SaleText(item);
    WriteText(m_SaleText, sale);
    Show(m_SaleSign, !sale.empty());
}
// An item without a price gets the banner even if it isn't owned, since it can't be bought. With a
// price of 0 and a coin price of 300, only the button for coins is shown.
void CStoreGoods::SetAsAquired(bool isAquired, const char* banner) {
    Show(m_BuyButton, !isAquired && m_Price >= 1);
    Show(m_CoinButton, !isAquired && m_CoinPrice >= 1);
    Show(m_OwnedBanner, isAquired || (m_Price < 1 && m_CoinPrice < 1));
    WriteText(m_AquiredText, banner);
}
void CStoreGoods::BuyButtonPressed() { Buy(m_ItemCurrencyType, m_Price); }
void CStoreGoods::BuyForCoins() {
    // Reads the price again, because the sale may have ended while the page was open.
    if (const auto* item = Catalog::Find(m_ProductID)) SetCoinPrice(*item);
    // If the catalog no longer has the item, the last known price is used.
    Buy(ZRTCurrency::GC, m_CoinPrice);
}
void CStoreGoods::Buy(const std::string& currency, int price) {
    // The purchase may end after the tile is gone, so the callback checks this reference first.
    // Currency and price are captured as copies, because the tile's own fields can change in the
    // meantime.
    const Ref<CStoreGoods> self(this);
    StorePurchase::StartPurchase({m_ProductID,
                                  currency,
                                  price,
                                  false,
                                  [self, currency, price] {
                                      if (!self) return;
                                      self->SetAsAquired(true);
                                      self->OnBought(currency, price);
                                  },
                                  {}});
}

namespace {
// Purchases with real money go out as a store event with the product's price text and currency
// code, and `price`, `kind` and `mode` are not used for them. Others are reported as a debit of
// coins or cash.
void Report(const std::string& id, const std::string& currency, int price, const char* kind, const char* paidEvent,
            const std::string& mode) {
    if (currency == "RM")
        return Events::IAPBIEvents(paidEvent, {}, {}, id, IAPController::Instance()->GetCurrencyCode(id),
                                   IAPController::Instance()->GetCostOfProduct(id));
    // Any currency other than coins is treated as cash from here on.
    const bool isCoins = currency == ZRTCurrency::GC;
    const int balance = isCoins ? CGameSettings::GetUserCurrency() : CGameSettings::GetUserPremiumCurrency();
    // The reported balance is the one read above minus the price, for example 1000 - 300 = 700.
    Events::EconomyBIeventsEntry(isCoins ? "c_debit_gc" : "c_debit_pc", mode, std::to_string(price), {}, "sink", kind, id,
                                 std::to_string(balance - price), isCoins);
}
} // namespace

void StadiumContent::SetContent(const StoreEntry& entry, std::string titleId, std::string titleDisplayText,
                                std::shared_ptr<const Sprite> preview, bool isAquired, bool isComingSoon) {
    SetProductAndPrice(entry);
    m_StadiumName = std::move(titleId);
    WriteText(m_StadiumTitleText, CUtilities::ToUpper(titleDisplayText));
    WriteText(m_StadiumLoacationText, entry.Description);
    if (m_StadiumPreviewImage) m_StadiumPreviewImage->Shown = std::move(preview);
    // A stadium that is coming soon is treated as owned to hide both buttons; its banner text wins
    // even if it is owned as well.
    SetAsAquired(isAquired || isComingSoon, isComingSoon ? "COMING\nSOON" : "OWNED");
}
// A stadium that was just bought also becomes the default one.
void StadiumContent::OnBought(const std::string& currency, int price) {
    Preferences::Set("LastBuyedStadium", m_StadiumName);
    Preferences::Set("DefaultStadium", m_StadiumName);
    Report(m_ProductID, currency, price, "own_stadium", "c_iap_success_stadiums",
           Events::GetGameModeNameForBIEvent(CGameSettings::m_CurrentTeamIdMode));
}

void BackgroundMusicContent::SetContent(const StoreEntry* entry, std::string itemID, std::string_view itemName,
                                        std::shared_ptr<const Sprite> picture, bool isAquired,
                                        std::shared_ptr<const AudioClip> clip,
                                        std::function<void(std::shared_ptr<const AudioClip>)> preview) {
    // Without an entry the tile keeps the prices it has, which are 0 in a new tile, so it then
    // shows the banner instead of buttons.
    if (entry) SetProductAndPrice(*entry);
    // Must come after the prices, because `SetProductAndPrice` writes the entry's ID to the same
    // field.
    m_ProductID = std::move(itemID);
    WriteText(m_Title, CUtilities::ToUpper(itemName));
    // Without a new picture the present one stays.
    if (m_MainSprite && picture) m_MainSprite->Shown = std::move(picture);
    m_AudioClip = std::move(clip);
    m_PlayPreview = std::move(preview);
    ShowWhetherOwned(isAquired);
}
// Adds the preview button to the base class's choice: it is offered only for music that the user
// doesn't own yet.
void BackgroundMusicContent::ShowWhetherOwned(bool isAquired) {
    SetAsAquired(isAquired);
    Show(m_PreviewButton, !isAquired && isPreviewOn);
}
// The tile plays nothing itself; it passes its clip to the function that `SetContent` received,
// even if the clip is null.
void BackgroundMusicContent::PlayPreview() {
    if (m_PlayPreview) m_PlayPreview(m_AudioClip);
}
void BackgroundMusicContent::OnBought(const std::string& currency, int price) {
    // `Buy` has already switched the banner and the buttons; this call is needed to hide the
    // preview button too.
    ShowWhetherOwned(true);
    Report(m_ProductID, currency, price, "music_track", "c_iap_success_sound_tracks", "");
}

DESCRIBE(CStoreGoods, m_BuyButton, m_CoinButton, m_OwnedBanner, m_PriceText, m_CoinPriceText, m_AquiredText, m_SaleSign,
         m_SaleText, m_CashIconGO)
DESCRIBE_ACTIONS(CStoreGoods, BuyButtonPressed, BuyForCoins)
DESCRIBE(StadiumContent, m_StadiumTitleText, m_StadiumLoacationText, m_StadiumPreviewImage)
DESCRIBE(BackgroundMusicContent, m_Title, m_MainSprite, m_PreviewButton, isPreviewOn)
DESCRIBE_ACTIONS(BackgroundMusicContent, PlayPreview)
