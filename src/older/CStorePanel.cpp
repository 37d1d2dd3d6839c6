/*
 * Runs a store with two tabs, players for coins and packs for real money. A player's purchase goes
 * from the tile to `confirmBuy`, which remembers the tile and opens a pop-up, and from there to
 * `onClickBuy`, which asks for the deduction. Only when that succeeds is the player marked as
 * owned and the tile removed. Filling the list waits for data between tiles, so a rebuild can
 * overtake an earlier one.
 */
#include "older/CStorePanel.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Progress.h"
#include "economy/Catalog.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/accounts/Records.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"
#include "store/StorePurchase.h"

using MatchPages::Show;
using MatchPages::WriteText;

void CStoreState::Initialize() {
    m_stateEvent = StateEvents::STORE_STATE;
    m_StartPage = StartPage::HotDeal;
}

// The price is divided as a whole number, so 1250000 is shown as 12 L.
void CStorePlayerTile::initialize() { WriteText(m_playerCost, PriceText()); }
void CStorePlayerTile::onClickBuy() {
    // The tile does not take payment itself; without a panel the press has no effect.
    if (_cStorepanelRef) _cStorepanelRef->confirmBuy(this);
}
void CStorePlayerTile::Update() {
    // Ownership is read on each update, so the tile follows a purchase without being told about
    // it.
    const bool isOwned = CGameSettings::GetPlayerOwn(m_ID);
    buyButton->IsUsable = !isOwned;
    Show(coinImage, !isOwned);
    Show(greyedOutImage, isOwned);
    WriteText(buttonText, isOwned ? "PLAYER IN TEAM" : PriceText());
    if (!buttonText) return;
    buttonText->Tint = isOwned ? Colour{1, 1, 1, 1} : Colour{1, 0.8901961f, 0, 1};
    if (isOwned) buttonText->Size = 40;
}

void CStoreCoinsTile::Start() {
    const auto shop = IAPController::Instance();
    const auto* product = shop ? shop->GetProductByID(m_ProductId) : nullptr;
    // With no shop or an unknown product, the labels keep the text they had.
    if (!product) return;
    m_Product = *product;
    const auto catalogue = Tavmo::Framework::PlatformServices::PlatformServices::Instance()->m_Catalog;
    // the catalogue tells how much premium cash the product brings
    const auto* item = catalogue ? catalogue->GetCatalogItemByItemID(m_ProductId) : nullptr;
    // The payout quantity is used only if the catalogue has no such item. A catalogue amount of 0
    // does not fall back to it, and an amount of 0 leaves the label as it is.
    if (const int amount = item ? item->BundledAmount(ZRTCurrency::PC) : static_cast<int>(product->PayoutQuantity))
        WriteText(coinsText1, amount);
    WriteText(buttonText, product->LocalizedPrice);
}
void CStoreCoinsTile::onClickBuy() {
    StoreCoinsTile::onClickBuy();
    StorePurchase::StartPurchase({m_ProductId, "RM", 0, true, {}, [] { StorePurchase::FreezeDisplayedBalances(false); }});
}

const std::vector<int>& CStorePanel::PlayerIds() const { return CGameFSM::S_FSM->PlayerIds; }

void CStorePanel::Init() {
    VQ_UIPage::Init();
    // Both toggles are set before `ShowTab`, which reads `playerToggle`, so the panel opens on the
    // players.
    playerToggle->SetSilently(true);
    coinToggle->SetSilently(false);
    ShowTab();
    Run(setCStorePlayerTiles());
    Show(storePopUp, false);
}
void CStorePanel::ShowTab() {
    // Both panels depend on the same toggle, so exactly one is requested to show.
    Show(playerPanel, playerToggle->Value());
    Show(coinsPanel, !playerToggle->Value());
}

Routine CStorePanel::setCStorePlayerTiles() {
    // Each rebuild takes its own number. If rebuild 1 is waiting when rebuild 2 clears the list,
    // rebuild 1 wakes up with 1 against a count of 2 and stops, so its tiles are not mixed into
    // the new list.
    const int filling = ++TileRebuildCount;
    SquadPages::DestroyChildren(playerTileContent);
    _cStorePlayerTileRef.clear();
    // The loop runs over a copy, because the ids could change while the routine is waiting.
    for (const int id : std::vector(PlayerIds())) {
        if (CGameSettings::GetPlayerOwn(id)) continue;
        const float level = co_await CGameSettings::GetPlayerCurrentLevel(id);
        // Must stay between the wait and the creation of the tile, since the wait is where a newer
        // rebuild can begin.
        if (filling != TileRebuildCount) co_return;
        const auto tile = MatchPages::AddRow<CStorePlayerTile>(storePlayerTile, playerTileContent);
        tile->Object().Name = SquadPages::NameOf(id);
        tile->_cStorepanelRef = this;
        tile->m_ID = id;
        tile->playerCost = CGameFSM::S_FSM->GetPlayerCostById(id);
        Show(tile->airplaneImage, false);
        WriteText(tile->m_playerOverall, static_cast<int>(Round(level)));
        SquadPages::ShowPlayer(id, tile->m_playerImage, tile->m_playerType, tile->m_playerFirstName, tile->m_playerLastName);
        // Comes after `playerCost` is set, because the price text is made from it.
        tile->initialize();
        _cStorePlayerTileRef.push_back(tile);
    }
}

void CStorePanel::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    for (const auto& label : {player, coins})
        if (label) label->Tint = {1, 1, 1, 1};
    // Without a stored value the default 1 ends the method here. Index 4 needs at least five
    // tiles.
    if (Preferences::Get("DisplayAd", 1) != 0 || _cStoreCoinsTileRef.size() < 5) return;
    const auto& adverts = _cStoreCoinsTileRef[4]; // the tile for the removal of adverts, which the user has already bought
    WriteText(adverts->buttonText, "PURCHASED");
    if (const auto button = adverts->Object().InChildren<Button>(); !button.empty()) button.front()->IsUsable = false;
    if (adverts->coinsImage) adverts->coinsImage->Tint = {0.5f, 0.5f, 0.5f, 1};
}

void CStorePanel::confirmBuy(Ref<CStorePlayerTile> tile) {
    if (IsPaymentInProgress) return;
    // Coins equal to the price are enough. Nothing is deducted yet; this only decides whether the
    // pop-up opens.
    if (CGameSettings::GetUserCurrency() < tile->playerCost) return SquadPages::ShowFloatingText("INSUFFICIENT COINS");
    _cStorePlayerRef = std::move(tile);
    Show(storePopUp, true);
}
void CStorePanel::onClickBuy() {
    MenuSounds::PlayClick();
    Show(storePopUp, false);
    const auto tile = std::exchange(_cStorePlayerRef, {}); // cleared, so that a second press of the button buys nothing
    if (!tile) return;
    // Set before the deduction is requested, so that an answer arriving during that call can still
    // clear it afterwards.
    IsPaymentInProgress = true;
    const Ref<CStorePanel> self(this);
    // The id is copied because the tile may be gone when the answer comes. Ownership is recorded
    // even if the panel has closed, while the flag and the tile are touched only if the panel
    // remains.
    const auto paid = [self, tile, id = tile->m_ID](bool isPaid) {
        if (self) self->IsPaymentInProgress = false;
        if (!isPaid) return StorePurchase::ShowMessage("NOT BOUGHT", "YOUR PURCHASE DID NOT GO THROUGH.");
        CGameSettings::SetPlayerOwn(id, true);
        if (self) self->OnPlayerBought(tile);
    };
    ZRTCurrency::Instance()->DeductMoney(ZRTCurrency::GC, tile->playerCost, paid,
                                         {{std::to_string(tile->m_ID) + "_Owned", "True"}});
}
void CStorePanel::OnPlayerBought(const Ref<CStorePlayerTile>& tile) {
    SquadPages::ShowFloatingText("PURCHASED SUCCESSFULLY");
    if (!tile) return; // the list has been rebuilt since the purchase began
    Show(tile->tickImage, true);
    // The tile leaves the list before its object is destroyed, so the list keeps no reference to
    // it.
    std::erase(_cStorePlayerTileRef, tile);
    Destroy(Ref<SceneObject>(&tile->Object()));
}
void CStorePanel::onClickCancel() {
    MenuSounds::PlayClick();
    // Forgetting the tile makes a later `onClickBuy` end without a purchase.
    _cStorePlayerRef = {};
    Show(storePopUp, false);
}
void CStorePanel::onClickBack() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->OnStoreBackClick();
}

DESCRIBE(CStoreState)
DESCRIBE(CStorePlayerTile, m_playerFirstName, m_playerLastName, m_playerOverall, m_playerCost, buttonText, m_playerImage,
         m_playerType, buyButton, coinImage, greyedOutImage, airplaneImage, tickImage)
DESCRIBE_ACTIONS(CStorePlayerTile, onClickBuy)
DESCRIBE(CStoreCoinsTile, _cStorepanelRef)
DESCRIBE(CStorePanel, _cStoreCoinsTileRef, playerTileContent, coinTileContent, storePlayerTile, storeCoinTile, storePopUp,
         coinsImage1, coinsImage2, coinsImage3, coinsImage4, noAdsImage, playerToggle, coinToggle, player, coins, playerPanel,
         coinsPanel)
DESCRIBE_ACTIONS(CStorePanel, ShowTab, onClickBack, onClickBuy, onClickCancel)
