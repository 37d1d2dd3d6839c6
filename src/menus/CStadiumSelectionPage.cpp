/*
 * Runs the menu page on which the user picks a ground, pitch and time of day, pays for a locked
 * ground and starts the match. ActivateOnInit builds one StadiumButtonData for each ground and
 * gives it a lock entry for the current mode. A selection goes through counter and refreshUI to
 * OnStadiumButtonClick, which copies a playable ground into the fields for the match. Renting and
 * buying end in UnlockRentedStadium, which opens the ground and selects it. OnClickPlay completes
 * the saved match set-up, takes the entry fee and, once that is paid, lets GoToToss change the
 * game's state.
 */
#include "menus/CStadiumSelectionPage.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Tournaments.h"
#include "economy/CAdsController.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CatalogItemType.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match_screens/MatchPages.h"
#include "menus/UnfinishedMatches.h"
#include "modes/QuickMatch.h"
#include "platform/accounts/Records.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "presentation/StadiumDataSO.h"
#include "presentation/StadiumEnums.h"
#include "presentation/ground/GroundPlan.h"
#include "presentation/ground/Grounds.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "store/CNewStorePanel.h"
#include "store/StorePurchase.h"
#include "tournaments/Tournaments.h"

using MatchPages::Show, MatchPages::WriteText;
using Tavmo::Framework::PlatformServices::PlatformServices;
using Tavmo::Framework::PlatformServices::InventoryAndStoreService::IInventoryService;
namespace S = CGameSettings;
using Lock = StadiumLockedType;
using Mode = CGameFSM_EGameMode;

namespace {
// The first key holds the location of the ground to select when the page opens.
// UnlockRentedStadium writes it after a rental or a purchase.
constexpr const char *PreselectedGroundKey = "DefaultStadium", *LastBoughtGroundKey = "LastBuyedStadium";

// Gives an empty text outside the tournament mode, so that other payments are not reported under
// an old tournament.
GenericAnalyticsEvents::Text Tournament() {
    if (CGameFSM::S_FSM->CurrentGameMode != Mode::QPLTournament) return {};
    return S::m_CurrentTournamentID;
}
// The balance must be the one before the payment, because the price is subtracted here: 500 with a
// price of 120 is reported as 380.
void ReportPayment(const char* event, int price, const char* kind, const std::string& what, int balance, bool isInCoins) {
    GenericAnalyticsEvents::EconomyBIeventsEntry(event, S::m_CurrentTeamIdMode, std::to_string(price), {}, "sink", kind, what,
                                                 std::to_string(balance - price), isInCoins, Tournament());
}

// Keeps the amount together with its currency, so that Balance() is compared with the fee in the
// same currency.
struct EntryFee {
    int Amount = 0;
    bool IsInCash = false;
    int Balance() const { return IsInCash ? S::GetUserPremiumCurrency() : S::GetUserCurrency(); }
};
// The balance is a parameter so that AskToRentGround can ask what the match would cost after the
// rent is paid. A current cup takes priority, and its fee does not depend on this balance. A mode
// without an entry fee item costs nothing.
EntryFee MatchEntryFee(int balance = S::GetUserCurrency()) {
    if (Tournaments::CurrentCup()) return {S::m_LastConfirmedEntryFeeForTournament, Tournaments::DoMatchesCostCash()};
    if (CurrentMode().EntryFeeItem.empty()) return {};
    // A user who cannot pay even for the shortest match plays it for nothing, so that nobody is locked out of the game.
    constexpr int shortest = 100;
    const int fee = S::m_Match_Entry_Fee_GC;
    // With 60 coins, a fee of 100 becomes 0, but a fee of 250 stays 250 and cannot be paid. With
    // 100 coins, the fee of 100 is charged in full.
    return {fee <= shortest && balance < fee ? 0 : fee, false};
}
// A match without a saved set-up counts as unpaid.
bool IsFeePaid() {
    const auto point = S::LoadCurrentMatchSetUp();
    return point && point->m_EntryFeeAlreadyDeducted;
}
} // namespace

// --- Opening the page

void CStadiumSelectionPage::CreateGroundTiles() {
    // The list is filled once and must not grow or be reordered later: the click handlers and the
    // pointers to the current and previous selection refer to its elements directly.
    for (const auto& ground : Grounds::All()) {
        const auto tile = Instantiate(*m_Tile, &m_Content->Object());
        const std::string name = CUtilities::ToLower(ground->Key);
        tile->Name = ground->Key;
        WriteText(tile->Find("Name")->Get<Label>(), ground->Name);
        WriteText(tile->Find("Line")->Get<Label>(), ground->Line);
        const auto icon = tile->Get<CPreviewStadiumIcon>();
        icon->m_Morning = ground->Picture("morning");
        icon->m_Afternoon = ground->Picture("afternoon");
        icon->m_Evening = ground->Picture("evening");
        icon->m_Night = ground->Picture("night");
        icon->ChangeStadiumPreview(static_cast<int>(DayMode::Afternoon));
        auto& stadium = m_StadiumButtonsData.emplace_back();
        stadium.m_PreviewStadiumIcon = icon;
        stadium.m_GameScene = ground->Scene;
        stadium.m_StadiumLocation = ground->Key;
        // The advert's id is built from the key in lower case, so a ground with the key "Oval"
        // gets "stadium_oval".
        stadium.m_StadiumUnlockAdId = "stadium_" + name;
        stadium.RentAmd = ground->Rent;
        stadium.FreeBtn = tile->Find("Free");
        stadium.RentBtn = tile->Find("Rent");
        stadium.OwnBtn = tile->Find("Own");
        stadium.AdsBtn = tile->Find("Video");
        stadium.RentForCash = stadium.RentBtn->Get<Button>();
        stadium.OwnNow = stadium.OwnBtn->Get<Button>();
        stadium.RentOnceButton = stadium.AdsBtn->Get<Button>();
        stadium.RentCoin = tile->Find("Rent/Price")->Get<Label>();
        stadium.OwnCash = tile->Find("Own/Price")->Get<Label>();
    }
    // The first ground is the fallback when the preselected one is unknown or locked.
    if (!m_StadiumButtonsData.empty()) m_DefaultStadiumButton = m_StadiumButtonsData.front().m_PreviewStadiumIcon;
}
void CStadiumSelectionPage::ActivateOnInit() {
    VQ_UIPage::ActivateOnInit();
    if (m_StadiumButtonsData.empty()) CreateGroundTiles();
    // The fees belong to one visit to the page, so amounts from an earlier match are cleared
    // before a new rental or purchase can fill them.
    S::m_StadiumSelectionFeeGC = S::m_StadiumSelectionFeePC = S::m_StadiumSelectionFeeRM = "";
    for (auto& stadium : m_StadiumButtonsData) {
        // Lock entries are kept per mode, and an existing one is left alone on later visits. A
        // ground with a rent of 0 starts as FREE and OPEN, one with a rent of 50 as RENTONCE in
        // both fields. This must come before UpdateGroundTile, which hides a ground without an
        // entry.
        if (!stadium.UnlockStatusInCurrentMode())
            stadium.m_StadiumUnlockStatus.push_back({S::m_CurrentTeamIdMode, stadium.RentAmd ? Lock::RENTONCE : Lock::FREE,
                                                     stadium.RentAmd ? Lock::RENTONCE : Lock::OPEN});
        UpdateGroundTile(stadium);
    }
    // Prices come late if a request was lost at the sign-in, and a ground that is paid for, if one was lost after the payment.
    Inventory::InventoryLoaded.Connect(this, &CStadiumSelectionPage::OnInventoryLoaded);
    // The tiles are drawn again when the inventory changes, so a ground found in the account opens
    // without leaving the page.
    if (const auto owned = PlatformServices::Current<IInventoryService>())
        owned->OnInventoryUpdated().Connect(this, &CStadiumSelectionPage::OnInventoryFetched);
    const auto isAt = [this](const std::string& location) {
        return std::ranges::find(m_StadiumButtonsData, location, &StadiumButtonData::m_StadiumLocation);
    };
    const std::string preselected = Preferences::Get(PreselectedGroundKey, "");
    // The ground of the last match may be locked again, because it was only rented.
    const auto last = isAt(preselected);
    // IsOpen is asked after the loop above, which has brought the lock entries up to date with the
    // account.
    const bool canPlayThere = last != m_StadiumButtonsData.end() && last->IsOpen();
    const bool isBack = HasUserComeBack();
    // A returning user keeps the earlier selection, unless the stored ground differs from the one
    // noted in DeInit. That difference shows that another ground was unlocked in the meantime.
    if (!isBack || preselected != PreselectedGroundWhenClosed) // who has just bought a ground in the store wants to play there
        OnStadiumTapped(canPlayThere ? last->m_PreviewStadiumIcon : m_DefaultStadiumButton);
    // A returning user also keeps the pitch and time of day, so the defaults below are for a fresh
    // visit.
    if (isBack) return refreshUI();

    for (const auto& toggle : {m_PitchToggleGreen, m_AfternoonToggle})
        if (toggle) toggle->Set(true);
    // The defaults are applied directly as well as through the toggles, so they hold even if a
    // toggle is not set. A ground has to be selected by now, because OnSelectDayMode changes the
    // preview of the current one.
    OnSelectDayMode(static_cast<int>(DayMode::Afternoon));
    SetPitchType(static_cast<int>(PitchType::Green));
    SetPitchLabelBold(0);
    refreshUI();
    if (CGameFSM::S_FSM->CurrentGameMode == Mode::MatchOfTheDay)
        // the match of the day has a fixed ground, pitch and time, so this page is skipped
        Invoke(&CStadiumSelectionPage::OnClickPlay, 0);
}
void CStadiumSelectionPage::DeInit() {
    VQ_UIPage::DeInit();
    // Notes the stored ground at closing, for the comparison in ActivateOnInit.
    PreselectedGroundWhenClosed = Preferences::Get(PreselectedGroundKey, "");
}
void CStadiumSelectionPage::OnInventoryLoaded() { OnInventoryFetched(true); }
void CStadiumSelectionPage::OnInventoryFetched(bool success) {
    if (!success || !Active) return; // behind a match, a rented ground would stay open after the match has used it up
    for (auto& stadium : m_StadiumButtonsData) UpdateGroundTile(stadium);
    // The lock state of the selected ground may have changed, so the selection is run again to
    // make the play button match it.
    refreshUI();
}
// Brings one tile into line with the account. The lock is first drawn from the entry, and then a
// ground the user holds is opened, which also removes the lock.
void CStadiumSelectionPage::UpdateGroundTile(StadiumButtonData& stadium) {
    const auto icon = stadium.m_PreviewStadiumIcon;
    const auto* entry = stadium.UnlockStatusInCurrentMode();
    CheckForLockStatus(stadium);
    // A ground counts as held through its in-app purchase or through its store item. The empty id
    // is excluded, because such a ground has no in-app purchase to look up.
    const bool isHeld = (!stadium.m_IAPStadiumID.empty() && S::IsIAPItemInInventory(stadium.m_IAPStadiumID)) ||
                        S::GetStadiumUnlockState(stadium.m_StadiumItemID());
    const Lock kind = entry ? entry->m_StadiumLockType : Lock::NOT_AVAILABLE;
    // A ground without an entry for this mode is treated as NOT_AVAILABLE. One sold through in-app
    // purchase appears just for users who already hold it.
    const bool isHidden = kind == Lock::NOT_AVAILABLE || (kind == Lock::COMINGSOON && m_DeactivateComingSoonStadium) ||
                          (stadium.m_IsPurchaseThroughIAP && !isHeld);
    Show(&icon->Object(), !isHidden);
    if (isHidden) return;
    // This has to come before the buttons are shown, because they depend on the lock status set
    // here.
    if (isHeld) UnlockOwnStadium(stadium);
    ShowRentAndBuyButtons(stadium);
}
void CStadiumSelectionPage::ShowRentAndBuyButtons(StadiumButtonData& stadium) {
    const auto* entry = stadium.UnlockStatusInCurrentMode();
    // A ground that has been rented or bought is OPEN and no longer offered, although its lock
    // type stays RENTONCE.
    const bool isForRent = entry && entry->m_StadiumLockType == Lock::RENTONCE && entry->m_CurrentLockStatus != Lock::OPEN;
    const auto shop = Catalog::Current();
    // The price in the catalog replaces the ground's own one. Without a catalog or a matching
    // rental, the earlier value stays.
    if (const auto* rental = shop ? shop->GetRentableItemByItemID(stadium.m_StadiumItemID()) : nullptr)
        stadium.RentAmd = rental->PriceInCoins();
    // The rent decides between the two offers: with 50 coins the rent button appears, with 0 the
    // advert button takes its place.
    Show(stadium.RentBtn, isForRent && stadium.RentAmd != 0);
    Show(stadium.AdsBtn, isForRent && stadium.RentAmd == 0 && !stadium.ShowOwnNowButtonOnly);
    const auto* item = Catalog::Find(stadium.m_StadiumItemID());
    // A ground missing from the catalog gets a price of 0, which hides the button for buying it.
    stadium.OwnCashAmd = item ? static_cast<int>(item->CashPrice) : 0;
    Show(stadium.OwnBtn, isForRent && stadium.OwnCashAmd > 0);
    Show(stadium.FreeBtn, stadium.IsOpen());
    if (!isForRent) return;
    WriteText(stadium.RentCoin, stadium.RentAmd);
    WriteText(stadium.OwnCash, stadium.OwnCashAmd);
    const auto offer = [&](const Ref<Button>& button, void (CStadiumSelectionPage::*ask)(StadiumButtonData&)) {
        if (!button) return;
        button->IsUsable = true;
        // This method runs again on each refresh of the tile. Without clearing, the handlers would
        // pile up and one click would ask several times.
        button->Clicked.Clear();
        button->Clicked.Add(this, [this, ask, &stadium] {
            MenuSounds::PlayClick();
            // The account is checked at the moment of the click, not when the button was set up,
            // so that a ground already held is not paid for twice.
            if (S::GetStadiumUnlockState(stadium.m_StadiumItemID()))
                UnlockRentedStadium(stadium); // the ground is already paid for, but the server's answer was lost
            else if (!stadium.IsOpen())
                (this->*ask)(stadium);
        });
    };
    offer(stadium.RentOnceButton, &CStadiumSelectionPage::RentByWatchingAdvert);
    offer(stadium.OwnNow, &CStadiumSelectionPage::AskToBuyGround);
    offer(stadium.RentForCash, &CStadiumSelectionPage::AskToRentGround);
}

// --- Selecting a ground

void CStadiumSelectionPage::OnStadiumTapped(Ref<CPreviewStadiumIcon> icon) {
    // An icon that belongs to no tile leaves the selection unchanged.
    const auto stadium = std::ranges::find(m_StadiumButtonsData, icon, &StadiumButtonData::m_PreviewStadiumIcon);
    if (stadium == m_StadiumButtonsData.end()) return;
    counter = static_cast<int>(stadium - m_StadiumButtonsData.begin());
    refreshUI();
}
// A locked ground can be selected, too, so that its offers can be looked at. The fields for the
// match then still hold the last playable ground, which is why the play button is switched off.
void CStadiumSelectionPage::OnStadiumButtonClick(StadiumButtonData& stadium) {
    m_CurrentSelectedStadiumData = &stadium;
    const auto* entry = stadium.UnlockStatusInCurrentMode();
    const Lock kind = entry ? entry->m_StadiumLockType : Lock::NOT_AVAILABLE;
    const bool isPlayable = stadium.IsOpen() || kind == Lock::FREE || kind == Lock::OPEN;
    if (isPlayable)
        SetSelectedStadiumData(stadium);
    else if (m_PlayButton)
        m_PlayButton->IsUsable = false;
    // The return comes after the play button is handled: when the selected ground has just been
    // rented, it is the same ground as before, but it has become playable.
    if (&stadium == m_PrevSelectedStadiumData) return;
    if (m_PrevSelectedStadiumData) {
        m_PrevSelectedStadiumData->m_PreviewStadiumIcon->OnUnselect(false);
        // Grounds that are not selected are shown in the afternoon, whatever time is chosen for
        // the match.
        m_PrevSelectedStadiumData->m_PreviewStadiumIcon->ChangeStadiumPreview(static_cast<int>(DayMode::Afternoon));
    }
    m_PrevSelectedStadiumData = &stadium;
    stadium.m_PreviewStadiumIcon->OnSelect(false);
    stadium.m_PreviewStadiumIcon->ChangeStadiumPreview(m_SelectedDayMode);
}
// These three fields must change together: the scene and location go into the match conditions,
// and the location and item id decide in FinishMatchSetUp whether a rental is noted.
void CStadiumSelectionPage::SetSelectedStadiumData(const StadiumButtonData& stadium) {
    if (m_PlayButton) m_PlayButton->IsUsable = true;
    m_SelectedStadiumScene = stadium.m_GameScene;
    m_selectedLocation = stadium.m_StadiumLocation;
    m_SelectedStadiumID = stadium.m_StadiumItemID();
}
void CStadiumSelectionPage::SelectNeighbourGround(int steps) {
    const int at = counter + steps;
    // The row does not wrap around: a step beyond either end is ignored, without a click sound.
    if (at < 0 || at >= static_cast<int>(m_StadiumButtonsData.size())) return;
    MenuSounds::PlayClick();
    counter = at;
    refreshUI();
}
// Scrolls the row of grounds so that the selected one is as close to the middle as possible.
void CStadiumSelectionPage::refreshUI() {
    // With no grounds in the list there is nothing to select. The check also keeps the index below
    // within the list.
    if (counter < 0 || static_cast<size_t>(counter) >= m_StadiumButtonsData.size()) return;
    auto& stadium = m_StadiumButtonsData[static_cast<size_t>(counter)];
    OnStadiumButtonClick(stadium);
    if (!m_Content || !m_Window) return;
    // The areas are read right after this, so the layout has to be up to date first, for instance
    // after tiles have been hidden.
    m_Window->Relayout();
    const auto place = stadium.m_PreviewStadiumIcon->Object().Get<Rectangle>()->ScreenArea();
    const auto row = m_Content->ScreenArea(), window = m_Window->ScreenArea();
    // Converts between screen and layout sizes: a row 2000 wide on the screen with an extent of
    // 1000 gives 2. The lower bound of 1 prevents a division by zero.
    const float scale = row.Width / std::max(1.0f, m_Content->Extent().x);
    // Half of what does not fit is the furthest the row may move to either side. A row of 2000 in
    // a window of 1200 gives 400, and a row that fits gives 0 and stays in place.
    const float room = std::max(0.0f, row.Width - window.Width) / 2;
    const float fromMiddle = place.X + place.Width / 2 - (row.X + row.Width / 2);
    // With the numbers above, a ground 700 right of the row's middle asks for -700, is held at
    // -400 and ends up as -200 in layout units. The limit keeps the row from leaving a gap at its
    // ends.
    m_Content->Place.x = std::clamp(-fromMiddle, -room, room) / scale;
    // The arrows appear when the row is wider than the window and there is a neighbour on that
    // side.
    Show(m_Previous, room > 0 && counter > 0);
    Show(m_Next, room > 0 && counter + 1 < static_cast<int>(m_StadiumButtonsData.size()));
}

// --- Pitch and time

void CStadiumSelectionPage::OnTimeToggle(Ref<Toggle> toggle) {
    // The position in this array is used as the DayMode value, so the order must match that
    // enumeration. A toggle that is being switched off is ignored, because the one switched on
    // reports the new time.
    const std::array toggles{m_MorningToggle, m_AfternoonToggle, m_EveningToggle, m_NightToggle};
    if (toggle->Value()) OnSelectDayMode(static_cast<int>(std::ranges::find(toggles, toggle) - toggles.begin()));
}
void CStadiumSelectionPage::OnSelectDayMode(int dayMode) {
    // The time is stored before the checks, so it counts for the match even if no preview can be
    // changed. A locked ground keeps its current picture.
    m_SelectedDayMode = dayMode;
    if (!m_CurrentSelectedStadiumData) return DebugUtils::Error("Current Selected Stadium Data is null on select day mode");
    const auto* entry = m_CurrentSelectedStadiumData->UnlockStatusInCurrentMode();
    if (entry && (entry->m_CurrentLockStatus == Lock::OPEN || entry->m_StadiumLockType == Lock::FREE))
        m_CurrentSelectedStadiumData->m_PreviewStadiumIcon->ChangeStadiumPreview(dayMode);
}
void CStadiumSelectionPage::OnPitchToggle(Ref<Toggle> toggle) {
    if (!toggle->Value()) return;
    const std::array toggles{m_PitchToggleGreen, m_PitchToggleHard, m_PitchToggleDusty};
    // The two arrays belong together by position. The hard pitch is at 1 in both, and the same 1
    // picks the label to make bold, so the order of the labels must match as well.
    const std::array types{PitchType::Green, PitchType::Hard, PitchType::Dusty};
    const auto at = static_cast<size_t>(std::ranges::find(toggles, toggle) - toggles.begin());
    // A toggle that is not in the list gives 3 and is ignored.
    if (at >= types.size()) return;
    SetPitchType(static_cast<int>(types[at]));
    SetPitchLabelBold(static_cast<int>(at));
}
void CStadiumSelectionPage::SetPitchType(int pitchType) { S::PitchType = static_cast<::PitchType>(pitchType); }
void CStadiumSelectionPage::SetPitchLabelBold(int index) {
    // An index outside the list leaves every label at medium weight.
    for (size_t i = 0; i < m_PitchLabel.size(); ++i)
        m_PitchLabel[i]->Weight = static_cast<int>(i) == index ? Weight::Black : Weight::Medium;
}

// --- Buying and renting grounds

void CStadiumSelectionPage::CheckForLockStatus(StadiumButtonData& stadium) {
    // Without lock entries the icon keeps its present look.
    if (!stadium.m_StadiumUnlockStatus.empty()) stadium.m_PreviewStadiumIcon->ShowLockStatus(!stadium.IsOpen());
}
// Opens the ground for the current mode on this page alone. Nothing is saved here: after the page
// is rebuilt, UpdateGroundTile works it out again from the account.
void CStadiumSelectionPage::UnlockOwnStadium(StadiumButtonData& stadium) {
    if (auto* entry = stadium.UnlockStatusInCurrentMode()) entry->m_CurrentLockStatus = Lock::OPEN;
    stadium.m_PreviewStadiumIcon->ShowLockStatus(false);
}
// Called after purchases as well as rentals. The ground must be open before the buttons are drawn
// and the tile is tapped, because both read the lock status, and the tap is what makes the ground
// ready to play.
void CStadiumSelectionPage::UnlockRentedStadium(StadiumButtonData& stadium) {
    if (const auto* entry = stadium.UnlockStatusInCurrentMode(); entry && entry->m_StadiumLockType == Lock::RENTONCE) {
        UnlockOwnStadium(stadium);
        ShowRentAndBuyButtons(stadium);
        OnStadiumTapped(stadium.m_PreviewStadiumIcon);
        stadium.m_PreviewStadiumIcon->ChangeStadiumPreview(m_SelectedDayMode);
    }
    // Remembers the ground, so that the page selects it on the next visit if it is open then.
    Preferences::Set(PreselectedGroundKey, stadium.m_StadiumLocation);
}
void CStadiumSelectionPage::LockRentedStadiumForCurrentTeamIdMode() {
    // Locks the ground that is about to be played on, as a rental lasts for one match. It is found
    // through the scene in CGameSettings, so SetConditions has to run first. A ground that was
    // bought is locked here as well, and UpdateGroundTile opens it again from the account.
    for (auto& stadium : m_StadiumButtonsData)
        if (auto* entry = stadium.UnlockStatusInCurrentMode(); entry && entry->m_StadiumLockType == Lock::RENTONCE &&
                                                               stadium.IsOpen() &&
                                                               stadium.m_GameScene == S::m_SelectedStadiumScene)
            entry->m_CurrentLockStatus = Lock::RENTONCE;
}

void CStadiumSelectionPage::AskToBuyGround(StadiumButtonData& stadium) {
    // Too little cash does not end the purchase at once: the ground may still be affordable in
    // coins.
    if (S::GetUserPremiumCurrency() < stadium.OwnCashAmd) return AskToPayWithCoins(stadium);
    StorePurchase::AskForConfirmation({.Id = stadium.m_StadiumItemID(), .Currency = ZRTCurrency::PC, .Price = stadium.OwnCashAmd},
                                      [self = Ref<CStadiumSelectionPage>(this), &stadium] {
                                          // The page is checked first, because stadium refers to
                                          // an element of the page's own list.
                                          if (self) self->PurchaseItemPermanently(stadium);
                                      });
}
void CStadiumSelectionPage::AskToPayWithCoins(const StadiumButtonData& stadium) {
    const auto* item = Catalog::Find(stadium.m_StadiumItemID());
    const int coins = item ? item->PriceInCoins() : 0;
    const auto dialog = CGenericDB::Get();
    // The offer of coins needs a price of at least 1, enough coins and a dialog to show it in.
    // Otherwise the usual message about missing cash appears.
    if (coins < 1 || S::GetUserCurrency() < coins || !dialog) return S::InvokeInsufficientCurrencyPopup(CatalogItemType::CASH);
    dialog->SetUpDb(
        "NOT ENOUGH CASH", "The store sells this ground for coins, too: it costs " + std::to_string(coins) + ".", {},
        [] { CNewStorePanel::OpenTab(CatalogItemType::STADIUM); }, [] {}, "TO THE STORE");
    VQ_UIManager::Instance()->ShowPage(EUIPageId::GENERIC_DB);
}
void CStadiumSelectionPage::PurchaseItemPermanently(StadiumButtonData& stadium) {
    if (!Catalog::Current()) return;
    // Read before the purchase, because ReportPayment subtracts the price from it.
    const int balance = S::GetUserPremiumCurrency();
    const std::string item = stadium.m_StadiumItemID();
    // Handles both answers of the store. A failure changes nothing on the page, while a success
    // opens the ground first and then records the payment.
    const auto answered = [self = Ref<CStadiumSelectionPage>(this), &stadium, item, balance](bool isBought) {
        if (!self) return;
        if (!isBought) {
            DebugUtils::Error("Purchase is failed " + item);
            return StorePurchase::ShowPurchaseFailure();
        }
        DebugUtils::Log("Purchase transaction successful => " + item);
        self->UnlockRentedStadium(stadium);
        S::m_StadiumSelectionFeePC = std::to_string(stadium.OwnCashAmd);
        ReportPayment("c_debit_pc", stadium.OwnCashAmd, "own_stadium", stadium.m_StadiumLocation, balance, false);
        Preferences::Set(LastBoughtGroundKey, stadium.m_StadiumLocation);
    };
    Catalog::Current()->TryItemPurchase(item, [answered] { answered(true); }, [answered] { answered(false); }, true);
}
void CStadiumSelectionPage::AskToRentGround(StadiumButtonData& stadium) {
    // With 300 coins and a rent of 220, 80 are left. A match fee of 250 then stops the rental, but
    // a fee of 100 does not, because MatchEntryFee(80) lowers it to 0.
    const int left = S::GetUserCurrency() - stadium.RentAmd;
    if (left < 0) return S::InvokeInsufficientCurrencyPopup(CatalogItemType::COINS);
    // A match fee in cash is not touched by a rent in coins, and one that is already paid no
    // longer matters. In both cases the rental goes ahead.
    if (const auto fee = MatchEntryFee(left); !fee.IsInCash && fee.Amount > left && !IsFeePaid())
        return CGenericDB::ShowMessage("NOT ENOUGH COINS", "The rent would leave you " + std::to_string(left) +
                                                               " coins, and the match itself costs " +
                                                               std::to_string(fee.Amount) + ".");
    StorePurchase::AskForConfirmation({.Id = stadium.m_StadiumItemID(),
                                       .Currency = ZRTCurrency::GC,
                                       .Price = stadium.RentAmd,
                                       .ConfirmationQuestion = "Do you want to rent this ground for one match?",
                                       .IsRental = true},
                                      [self = Ref<CStadiumSelectionPage>(this), &stadium] {
                                          if (self) self->RentItemForCash(stadium);
                                      });
}
// The common path for rentals with coins and with an advert. The function done runs after a new
// rental has succeeded and the ground is open; it is skipped if the ground turns out to be held
// already, so no second payment is reported.
void CStadiumSelectionPage::RentGround(StadiumButtonData& stadium, const std::string& currency, int price,
                                       std::function<void()> done) {
    if (!Catalog::Current()) return;
    // an earlier payment without an answer may have been found in the account while the question was open
    if (S::GetStadiumUnlockState(stadium.m_StadiumItemID())) return UnlockRentedStadium(stadium);
    Catalog::Current()->TryRentStoreItem(stadium.m_StadiumItemID(), currency, price,
                                         [self = Ref<CStadiumSelectionPage>(this), &stadium, done](const CatalogItem* item) {
                                             if (!self) return;
                                             // No item means that the rental failed. The ground
                                             // stays locked.
                                             if (!item) {
                                                 DebugUtils::Error("Rent transaction failed");
                                                 return StorePurchase::ShowPurchaseFailure();
                                             }
                                             self->UnlockRentedStadium(stadium);
                                             done();
                                         });
}
void CStadiumSelectionPage::RentItemForCash(StadiumButtonData& stadium) {
    // The balance is captured before the rental starts, so the report can work out what is left
    // after it.
    RentGround(stadium, ZRTCurrency::GC, stadium.RentAmd, [&stadium, balance = S::GetUserCurrency()] {
        DebugUtils::Log("Rent transaction successful => " + stadium.m_StadiumItemID());
        S::m_StadiumSelectionFeeGC = std::to_string(stadium.RentAmd);
        ReportPayment("c_debit_gc", stadium.RentAmd, "rent_stadium", stadium.m_StadiumItemID(), balance, true);
    });
}
void CStadiumSelectionPage::RentByWatchingAdvert(StadiumButtonData& stadium) {
    if (!CAdsController::Instance) return;
    CAdsController::Instance->ShowRewardedVideoAd(
        stadium.m_StadiumUnlockAdId, [self = Ref<CStadiumSelectionPage>(this), &stadium](bool isWatched) {
            if (!self) return;
            // An advert that was not watched to the reward leaves the ground locked, and the user
            // can try again.
            if (!isWatched)
                return DebugUtils::Log("Advertisement: Failed To Load Rewarded Video Ads for: " + stadium.m_StadiumUnlockAdId);
            GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "stadium_unlock", stadium.m_StadiumLocation);
            self->RentItemByAdRewarded(stadium);
        });
}
void CStadiumSelectionPage::RentItemByAdRewarded(StadiumButtonData& stadium) {
    // The reward is redeemed as a rental with its own currency code, so the ground opens in the
    // same way as a paid one. No coins are spent, so nothing is passed to ReportPayment.
    RentGround(stadium, "FA", 1, [&stadium] {
        DebugUtils::Log("Stadium awarded from watching Ad: one time consumable transaction successful => " +
                        stadium.m_StadiumItemID());
    });
}

// --- Paying the entry fee

void CStadiumSelectionPage::SetSkyBox(int dayMode) { Load<StadiumDataSO>("StadiumData")->SetSkyBox(dayMode); }
void CStadiumSelectionPage::SetFogSettings() { Load<StadiumDataSO>("StadiumData")->SetFogSettings(); }
void CStadiumSelectionPage::SetAmbientLightsData() { Load<StadiumDataSO>("StadiumData")->SetAmbientLightsData(); }

void CStadiumSelectionPage::OnClickPlay() {
    // Without a playable ground there is nothing to start. The fee is checked before the set-up is
    // touched, so a user who cannot pay stays on the page with everything as it was.
    if (m_SelectedStadiumScene == S::EGameScenes::None || !EnsureMatchFeeIsAffordable()) return;
    MenuSounds::PlayClick();
    // The set-up is completed before the payment, because DeductCurrency sends it along with the
    // fee. GoToToss later gets the same object, including the mark that the fee is paid.
    const auto setUp = FinishMatchSetUp();
    const auto paid = [self = Ref<CStadiumSelectionPage>(this), setUp](bool isPaid) {
        if (!self) return;
        if (isPaid) return self->GoToToss(setUp);
        CGenericDB::ShowMessage("ENTRY FEE", PlayfabManager::PaymentErrorText());
    };
    DeductCurrency(paid, setUp);
}
// Used for the saved set-up and for the running match, so that a resumed match has the same
// conditions.
MatchConditions CStadiumSelectionPage::SelectedConditions() const {
    return {.m_SelectedStadiumScene = m_SelectedStadiumScene,
            .m_SelectedStadiumLocation = m_selectedLocation,
            .m_SelectedDayMode = static_cast<DayMode>(m_SelectedDayMode),
            .PitchType = S::PitchType,
            .OutfieldType = OutfieldType::Dry};
}
std::shared_ptr<CCheckPointData> CStadiumSelectionPage::FinishMatchSetUp() {
    const auto point = S::LoadCurrentMatchSetUp();
    // Without a saved set-up the match can still start: the later steps skip saving it.
    if (!point) return nullptr;
    point->m_CompletedCheckPoint = S::ECheckPoints::STADIUM_SELECTION_COMPLETED;
    // Replaces just the part of the set-up that describes the conditions and leaves the other
    // fields as they are.
    static_cast<MatchConditions&>(*point) = SelectedConditions();
    const auto ground = std::ranges::find(m_StadiumButtonsData, m_selectedLocation, &StadiumButtonData::m_StadiumLocation);
    // A ground that may be rented can also have been bought. It is then not noted as a rental, so
    // that the match does not use it up.
    const bool isRented =
        ground->UnlockStatusInCurrentMode()->m_StadiumLockType == Lock::RENTONCE && !S::IsStadiumBought(m_SelectedStadiumID);
    point->m_SelectedStadiumItemID = isRented ? m_SelectedStadiumID : ""; // a stadium rented for one match, used up at its start
    return point;
}
void CStadiumSelectionPage::GoToToss(const std::shared_ptr<CCheckPointData>& setUp) {
    const auto game = CGameFSM::S_FSM;
    if (setUp) {
        // Saved after the payment, so that the stored match contains both the chosen ground and
        // the paid fee.
        S::SaveCurrentMatchSetUp(*setUp);
        UnfinishedMatches::AddCurrentMatchToUnfinishedList();
    }
    SetSkyBox(m_SelectedDayMode);
    // A free quick match uses up the stored mark for the watched advert, so the next one does not
    // find it.
    if (game->CurrentGameMode == Mode::QuickMatch && S::m_Match_Entry_Fee_GC == 0)
        Preferences::Delete(QuickMatch::WatchedAdvertKey);
    // The conditions must be in place before the change of state, and the lock at the end of this
    // method compares with the scene set here.
    S::SetConditions(SelectedConditions());
    game->TransitionTo(CGameState_StateEvents::TOSS_STATE);
    S::QuickstartTimimg = std::to_string(Time::RealNow());
    SetFogSettings(); // set after the change of state, which may load a scene with its own fog and lights
    SetAmbientLightsData();
    LockRentedStadiumForCurrentTeamIdMode();
}

bool CStadiumSelectionPage::EnsureMatchFeeIsAffordable() {
    const auto fee = MatchEntryFee();
    // A fee that was already deducted lets the match go on, even if the balance would no longer
    // cover it.
    if (fee.Amount <= fee.Balance() || IsFeePaid()) return true;
    S::InvokeInsufficientCurrencyPopup(fee.IsInCash ? CatalogItemType::CASH : CatalogItemType::COINS);
    return false;
}
// Calls done with the result of the payment. The fee is skipped if the set-up is marked as paid,
// or if it is 0 outside a tournament. In a tournament even a fee of 0 goes through the deduction
// and is reported.
void CStadiumSelectionPage::DeductCurrency(std::function<void(bool)> done, std::shared_ptr<CCheckPointData> setUp) {
    DebugUtils::Log("EntryFeeAlreadyPaid : Deducting Currency");
    const auto [amount, isInCash] = MatchEntryFee();
    const bool isTournament = Tournaments::CurrentCup();
    if (setUp && setUp->m_EntryFeeAlreadyDeducted) {
        DebugUtils::Log("EntryFeeAlreadyPaid , don't deduct");
        return done(true);
    }
    if (amount == 0 && !isTournament) return done(true);
    // Read before the deduction, as the report below subtracts the amount from it.
    const int balance = EntryFee{amount, isInCash}.Balance();
    const auto taken = [=, amount = amount, isInCash = isInCash](bool isPaid) {
        // A failure is passed on, and a payment outside a tournament is not reported here.
        if (!isPaid || !isTournament) return done(isPaid);
        GenericAnalyticsEvents::EconomyBIeventsEntry(
            isInCash ? "c_debit_pc" : "c_debit_gc", S::m_CurrentTeamIdMode, std::to_string(amount), S::Tournament_Match_Id,
            "sink", "entry_fee", GenericAnalyticsEvents::GetGameModeNameForBIEvent(S::m_CurrentTeamIdMode) + "_entry_fee",
            std::to_string(balance - amount), !isInCash, S::m_CurrentTournamentID);
        DebugUtils::Log((isInCash ? "Deducted PC : " : "Deducted GC : ") + std::to_string(amount));
        done(true);
    };
    std::map<std::string, std::string> bought;
    if (setUp) {
        // The mark is set before the set-up is written to text, and that text is handed over
        // together with the deduction. If it were left out, a match resumed from this text would
        // be charged again.
        setUp->m_EntryFeeAlreadyDeducted = true;
        bought[S::CurrentMatchSetUpKey()] = WriteJson(*setUp);
    }
    if (isInCash)
        S::DeductPremiumCurrency(amount, taken, bought);
    else
        S::DeductUserCurrency(amount, taken, bought);
}

DESCRIBE(CStadiumSelectionPage, m_Tile, m_DefaultStadiumButton, m_PitchToggleGreen, m_PitchToggleHard, m_PitchToggleDusty,
         m_MorningToggle, m_AfternoonToggle, m_EveningToggle, m_NightToggle, m_PitchLabel, m_PlayButton, m_Content, m_Window,
         m_Previous, m_Next, m_DeactivateComingSoonStadium)
DESCRIBE_ACTIONS(CStadiumSelectionPage, OnStadiumTapped, OnPitchToggle, OnTimeToggle, onNextBttonClicked, onPreviousBttonClicked,
                 OnClickPlay)
DESCRIBE_PAGE_STATE(CStadiumSelectionState, STADIUM_SELECTION_STATE, STADIUM_SELECTION_PAGE)
