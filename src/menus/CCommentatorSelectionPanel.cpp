/*
 * Runs the page on which the user listens to commentator voices, rents or buys them, and applies
 * one. Selecting and applying are separate: a tap moves m_CurrentSelectedCommentaryData, while the
 * saved language, which tells the voice in use, changes in SetupAfterLoadingComplete. Applying
 * marks the voice in CommentatorBeingLoaded, loads its files if needed, and then saves the choice
 * or keeps the old one after a failure. Renting and buying first unlock the selected row, so that
 * CanUseVoice lets it through. Init rebuilds the rows' state at each opening from saved flags and
 * the inventory.
 */
#include "menus/CCommentatorSelectionPanel.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/DataManager.h"
#include "economy/Inventory.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/Choices.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Services.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"
#include "presentation/CommentaryManagerEnums.h"
#include "presentation/MenuSounds.h"
#include "services/GenericAnalyticsEvents.h"
#include "store/IAPController.h"
#include "store/StorePurchase.h"

using MatchPages::Show, MatchPages::WriteText;
using enum CCommentatorSelectionPanel_CommentaryLockedType;
namespace S = CGameSettings;

namespace {
using Commentator = CommentaryManager_Commentator;
using Language = CommentaryManager_LanguageType;
// Keyed by the name of the row's panel object. A key must also equal the language's name in
// capitals, as "HINDI" does for Hindi, or IsSelectedCommentator will not recognise the voice after
// it was applied.
const std::map<std::string, std::pair<Commentator, Language>> VoicesByPanelName{
    {"ENGLISH", {Commentator::Default, Language::English}},
    {"HINDI", {Commentator::Default, Language::Hindi}},
    {"EZRO_ENGLISH", {Commentator::Ezro_Quarnel, Language::EZRO_English}},
    {"VAREK_MOLTZ_ENGLISH", {Commentator::Varek_Moltz, Language::Varek_Moltz_English}},
    {"VAREK_MOLTZ_HINDI", {Commentator::Varek_Moltz, Language::Varek_Moltz_Hindi}}};

// Accepts a null control, so rows without a certain button need no check at the call.
void SetUsable(const Ref<Touchable>& control, bool isUsable) {
    if (control) control->IsUsable = isUsable;
}
} // namespace

// --- The state of a voice

bool CCommentatorSelectionPanel::IsSelectedCommentator(const CommentaryButtonData& data) {
    // The saved language decides, not the user's last tap, so a selected row need not be the one
    // in use.
    return data.m_CommentaryPanel->Name == CUtilities::ToUpper(NameOf(S::GetSelectedCommentryLanguage()));
}
// The account's inventory tells which voices are bought. Until it is loaded, a flag in the user's data is used.
bool CCommentatorSelectionPanel::IsBought(const CommentaryButtonData& data) {
    // A voice without a product cannot be bought; it has to be usable through its lock status.
    if (data.productId.empty()) return false;
    const auto owned = FindFirstInScenes<Inventory>();
    return Inventory::isLoaded && owned ? owned->Has(data.productId) : S::GetCommentatorPurchased(data.productId);
}
// The first value is the kind of lock, the second its present state. A rentable voice goes from
// RENTONCE/RENTONCE to RENTONCE/OPEN when it is paid for; a bought voice passes whatever its
// status.
bool CCommentatorSelectionPanel::CanUseVoice(const CommentaryButtonData& data) {
    const auto [kind, now] = data.m_CommentaryUnlockStatus;
    return (kind == FREE && now == FREE) || (kind == RENTONCE && now == OPEN) || IsBought(data);
}
void CCommentatorSelectionPanel::ShowSelection(CommentaryButtonData& data, bool isSelected) {
    const auto& look = data.m_UiUpdateButtonElements;
    isSelected ? look->OnSelect(false) : look->OnUnselect(false);
    SetUsable(data.m_DemoSoundButton, isSelected);
    // Hidden for selected rows too. A caller that wants the rent button must show it after this
    // call, as OnCommentaryButtonClick does.
    Show(data.m_RentOnceVideoButton, false);
    Show(data.m_AppliedTag, IsSelectedCommentator(data));
}

// --- Opening the page

void CCommentatorSelectionPanel::Awake() { m_commentaryAudioSource = Object().Get<AudioSource>(); }
void CCommentatorSelectionPanel::Init() {
    CLoadingBarPage::Init();
    // he may have switched the commentary off in the settings
    auto* const tapped = HasUserComeBack() && S::m_CanPlayCommentary() ? m_CurrentSelectedCommentaryData : nullptr;
    m_PrevSelectedCommentaryData = m_CurrentSelectedCommentaryData = nullptr;
    m_CurrentSelectedCommentaryKey.clear();
    WriteText(m_FailureText, "");
    LoadCommentaryData();
    // Must come before the tapped voice is selected again below, because that decides on the rent
    // and apply buttons from these lock states.
    LockRentedCommentaryForCurrentTeamIdMode();
    for (auto& data : m_CommentaryButtonData)
        data.m_UiUpdateButtonElements->ButtonSelected = [this](const std::string& key) { SelectCommentary(key); };
    StopDemo();
    // Selects the voice in use, which is the starting point for the comparison with the tapped
    // voice.
    OnCommentaryPlayToggleButtonClicked(S::m_CanPlayCommentary());
    if (tapped && tapped != m_CurrentSelectedCommentaryData) OnCommentaryButtonClick(*tapped);
}
void CCommentatorSelectionPanel::DeInit() {
    CLoadingBarPage::DeInit();
    StopDemo();
    // The handlers set in Init hold a bare pointer to this page, so they are dropped when it
    // closes.
    for (auto& data : m_CommentaryButtonData) data.m_UiUpdateButtonElements->ButtonSelected = {};
}
void CCommentatorSelectionPanel::LoadCommentaryData() {
    int index = 0;
    for (auto& data : m_CommentaryButtonData) {
        data.m_CommentaryIndex = index++;
        Show(data.m_CommentaryPanel, data.m_IsActive);
        if (!data.m_IsActive) continue;
        // Keeps a reference to the list's element, as the selection pointers do. The list must
        // therefore not grow, shrink or be reordered while the page is in use.
        if (const auto button = data.m_UiUpdateButtonElements->Object().Get<CUiButton>())
            button->OnClickCallback = [this, &data](const std::any&) { OnCommentaryButtonClick(data); };
        // Init comes here at each opening. Without removing the earlier listeners, one tap would
        // start the demo once for every visit.
        data.m_DemoSoundButton->Changed.RemoveListenersExceptBoundAction();
        data.m_DemoSoundButton->Changed.Add(this,
                                            [this, toggle = data.m_DemoSoundButton](bool) { OnToggleCommentarySound(toggle); });
        if (!data.m_RentOnceVideoButton) continue;
        data.m_RentOnceVideoButton->Clicked.RemoveListenersExceptBoundAction();
        data.m_RentOnceVideoButton->Clicked.Add(this, [] {
            MenuSounds::PlayClick();
            VQ_UIManager::Instance()->ShowPage(EUIPageId::COMMENTARY_RENTONCE_POPUP_PAGE);
        });
    }
    Show(m_ProgressBar, CommentatorBeingLoaded); // a voice chosen on an earlier visit may still be loading
}
// The saved rented flag outlives the choice of the voice. A rented voice that is not in use
// becomes OPEN, and one already in use goes back to RENTONCE, since its rental has been spent.
void CCommentatorSelectionPanel::LockRentedCommentaryForCurrentTeamIdMode() {
    // A voice that was rented, but not chosen before the game was closed, can still be chosen.
    for (auto& data : m_CommentaryButtonData)
        if (data.m_CommentaryUnlockStatus.m_CommentaryLockType == RENTONCE)
            data.m_CommentaryUnlockStatus.m_CurrentLockStatus =
                S::GetCommentatorRented(data.productId) && !IsSelectedCommentator(data) ? OPEN : RENTONCE;
}
// With commentary on, the row in use becomes the selected one. With it off, the rows are
// unselected, covered and cannot be tapped. Inactive rows are visited too, so they also need a
// demo button and m_UiUpdateButtonElements.
void CCommentatorSelectionPanel::OnCommentaryPlayToggleButtonClicked(bool isOn) {
    for (auto& data : m_CommentaryButtonData) {
        const bool isChosen = isOn && IsSelectedCommentator(data);
        ShowSelection(data, isChosen);
        data.m_DemoSoundButton->SetSilently(false);
        SetUsable(data.m_UiUpdateButtonElements->Object().Get<CUiButton>(), isOn);
        // Also stored as the previous selection, so that the next tap knows which row to unselect.
        if (isChosen) m_PrevSelectedCommentaryData = m_CurrentSelectedCommentaryData = &data;
    }
    // The selected voice is the one in use, so there is nothing to apply yet.
    SetApplyButtonStatus(false, false);
    ChangeCommentaryPanelToggleState(!isOn);
    ShowPrice();
}
void CCommentatorSelectionPanel::ChangeCommentaryPanelToggleState(bool isCovered) {
    for (auto& data : m_CommentaryButtonData)
        if (data.m_DisabledImage) data.m_DisabledImage->Object().SetActive(isCovered);
}
void CCommentatorSelectionPanel::SetApplyButtonStatus(bool canApply, bool) { SetUsable(m_CommentaryApplyButton, canApply); }
void CCommentatorSelectionPanel::ShowPrice() {
    const auto* data = m_CurrentSelectedCommentaryData;
    // The product is null with no selection, no store controller or an id the store does not know.
    // The buy button is then hidden and its old price text stays unseen.
    const auto* product =
        data && IAPController::Instance() ? IAPController::Instance()->GetProductByID(data->productId) : nullptr;
    Show(m_CommentaryBuyButton, product && !IsBought(*data));
    if (product) WriteText(m_CommentaryBuyButton_AmountText, product->LocalizedPrice);
}

// --- Selecting a voice and playing its demo

void CCommentatorSelectionPanel::OnCommentaryButtonClick(CommentaryButtonData& data) {
    if (CommentatorBeingLoaded) return; // the files of the voice chosen last are still being loaded
    MenuSounds::PlayClick();
    StopDemo();
    // The old row is unselected before the new one is selected. When the same row is tapped twice
    // both are one row, and the other order would leave it unselected.
    if (m_PrevSelectedCommentaryData) ShowSelection(*m_PrevSelectedCommentaryData, false);
    m_CurrentSelectedCommentaryData = m_PrevSelectedCommentaryData = &data;
    ShowSelection(data, true);
    // A voice without a rent button counts as available here; OnClickApplyCommentary still checks
    // CanUseVoice.
    const bool isInUse = IsSelectedCommentator(data), canHave = !data.m_RentOnceVideoButton || CanUseVoice(data);
    // A rented voice in use has the status RENTONCE after reopening, so canHave is false. This
    // flag keeps the page from offering the same rental again.
    const bool isRented = isInUse && S::GetCommentatorRented(data.productId);
    Show(data.m_RentOnceVideoButton, !canHave && !isRented);
    SetApplyButtonStatus(canHave && !isInUse, false);
    ShowPrice();
}
void CCommentatorSelectionPanel::StopDemo() {
    Stop(VoiceDemoRoutine);
    // Silent, because an ordinary change would call OnToggleCommentarySound from within the stop.
    for (auto& data : m_CommentaryButtonData) data.m_DemoSoundButton->SetSilently(false);
    if (!m_commentaryAudioSource) return;
    m_commentaryAudioSource->Stop();
    m_commentaryAudioSource->Sound = nullptr;
}
void CCommentatorSelectionPanel::OnToggleCommentarySound(Ref<Toggle> toggle) {
    // Ends the wait for an earlier demo first; otherwise it could switch off the toggle of the new
    // one.
    Stop(VoiceDemoRoutine);
    if (!m_commentaryAudioSource || !m_CurrentSelectedCommentaryData) return;
    m_commentaryAudioSource->Stop();
    m_commentaryAudioSource->Sound = m_CurrentSelectedCommentaryData->m_CommentaryDemoClip;
    // Switching the toggle off ends here, with the sound already stopped.
    if (!toggle->Value()) return;
    // Silences running commentary so that two voices do not speak over each other.
    Commentary::Stop();
    m_commentaryAudioSource->Volume = 1;
    m_commentaryAudioSource->Play();
    VoiceDemoRoutine = Run(WaitForDemoEnd());
}
Routine CCommentatorSelectionPanel::WaitForDemoEnd() {
    co_await Until([this] { return !m_commentaryAudioSource->IsPlaying(); });
    // Puts the toggle back when the clip has run out, without triggering its listener.
    if (m_CurrentSelectedCommentaryData) m_CurrentSelectedCommentaryData->m_DemoSoundButton->SetSilently(false);
}

// --- Applying the selected voice

bool CCommentatorSelectionPanel::CheckIfCommentaryGOInstantiated(const std::string& key) const {
    const auto speaker = Commentary::Manager();
    // True also means that nothing can be loaded: the voice has no key, or there is no manager to
    // hold its files. The choice is then completed at once.
    if (key.empty() || !speaker) return true;
    const auto pack = speaker->m_CommentaryPackObjects.find(key);
    return pack != speaker->m_CommentaryPackObjects.end() && pack->second;
}
void CCommentatorSelectionPanel::OnClickApplyCommentary() {
    MenuSounds::PlayClick();
    // Checked again here because OnRentOnceSuccessCallback calls this method without going through
    // the button.
    if (CommentatorBeingLoaded || !m_CurrentSelectedCommentaryData || !CanUseVoice(*m_CurrentSelectedCommentaryData)) return;
    // Set before both ways below, since SetupAfterLoadingComplete does nothing without it. While
    // it is set, taps on voices and further applies are ignored.
    CommentatorBeingLoaded = m_CurrentSelectedCommentaryData;
    HasVoiceLoadingFailed = false;
    WriteText(m_FailureText, "");
    SetApplyButtonStatus(false, false);
    const std::string key = CommentatorBeingLoaded->m_UiUpdateButtonElements->m_ItemKey;
    if (CheckIfCommentaryGOInstantiated(key)) return SetupAfterLoadingComplete();
    // The callback just stores the loaded files under the voice's key. The saved commentator does
    // not change until SetupAfterLoadingComplete runs.
    DataManager::Instance()->LoadSelectedAddressableGameObject(
        key, EUIPageId::COMMENTATOR_SELECTION_PAGE, "Commentary Files Failed To Load", [key](Ref<SceneObject> pack) {
            const auto speaker = Commentary::Manager();
            if (!speaker) return;
            pack->SetParent(&speaker->Object()); // keeps the voice's files loaded as long as the commentary manager exists
            speaker->m_CommentaryPackObjects[key] = pack;
        });
}
void CCommentatorSelectionPanel::SetupAfterLoadingComplete() {
    // Cleared before the outcome is examined, so the page accepts taps again after success and
    // failure alike. A second call finds null and returns.
    auto* const data = std::exchange(CommentatorBeingLoaded, nullptr);
    if (!data) return;
    // If the new voice could not be loaded, the previous commentator stays.
    if (HasVoiceLoadingFailed) return SetApplyButtonStatus(Active, false);
    // Saved before the rows are redrawn, because their applied tags follow the saved language. A
    // panel name that is not in the table leaves the saved voice as it was.
    if (const auto voice = VoicesByPanelName.find(data->m_CommentaryPanel->Name); voice != VoicesByPanelName.end())
        S::SetCommentaryData(voice->second.first, voice->second.second);
    // Applying a voice ends the rentals of the others. If voice A is rented and B is applied, A's
    // saved flag is cleared, while B's own flag stays.
    for (auto& other : m_CommentaryButtonData) {
        ShowSelection(other, &other == data);
        if (&other != data && !other.productId.empty() && S::GetCommentatorRented(other.productId))
            S::ReSetCommentatorRented(other.productId);
    }
    m_PrevSelectedCommentaryData = m_CurrentSelectedCommentaryData = data; // the page may have been closed and opened meanwhile
    ShowPrice();
    SetApplyButtonStatus(false, false);
    SetCommentarySelection();
}
void CCommentatorSelectionPanel::SetCommentarySelection() {
    using enum CGameState_StateEvents;
    static const std::map<CGameState_StateEvents, const char*> pages{{MAINMENU_STATE, "setting_main_menu"},
                                                                     {TEAMSELECTION_STATE, "quickmatch_team_selection"},
                                                                     {STORE_STATE, "shop"},
                                                                     {QPL_TOURNAMENT_STATE, "qpl_tournament"},
                                                                     {NEW_TEAM_SELECTION_STATE, "new_team_selection"},
                                                                     {STADIUM_SELECTION_STATE, "stadium_selection"},
                                                                     {MULTIPAYER_TEAM_SELECT_STATE, "multiplayer_team_selection"},
                                                                     {WORLD_TOUR_TEAM_SELECT_STATE, "world_tour_team_selection"}};
    const auto settings = CGameFSM::S_FSM->GetStateByTransitionEvent(SETTINGS_STATE);
    // The name reported depends on the state from which the settings were opened: STORE_STATE
    // gives "shop". An unknown or missing state falls back to "main_menu".
    const auto from = settings && settings->m_lastState ? settings->m_lastState->m_stateEvent : NONE_STATE;
    const auto page = pages.find(from);
    const char* name = page != pages.end() ? page->second : "main_menu";
    // This state is not in the table because one state serves several modes, and the team mode has
    // to tell them apart.
    if (from == TOURNAMENT_MODE_SELECTION_STATE)
        name = S::m_CurrentTeamIdMode == S::TeamIdMode::WorldCup2019RR      ? "round_robin_team_selection"
               : S::m_CurrentTeamIdMode == S::TeamIdMode::T20WorldCup2016GM ? "group_tournament_team_selection"
                                                                            : "tournament_mode_selection";
    CommentaryManager::CommentarySelectionBiEvent(name);
}
void CCommentatorSelectionPanel::ShowOrHideLoadingBar(bool isShown) {
    // Emptied before it is shown, so a new load does not begin with the progress of the last one.
    if (isShown && m_ProgressBarFill) m_ProgressBarFill->Fill = 0;
    Show(m_ProgressBar, isShown);
}
void CCommentatorSelectionPanel::SetLoadingBarProgress(float progress) {
    if (m_ProgressBarFill) m_ProgressBarFill->Fill = progress;
}
void CCommentatorSelectionPanel::SetAlertTextIfLoadingFails(std::string_view text) {
    // SetupAfterLoadingComplete reads this to keep the previous voice, so a failure must be
    // reported before that call. The next apply clears it.
    HasVoiceLoadingFailed = true;
    Show(m_ProgressBar, false);
    WriteText(m_FailureText, std::string(text));
}

// --- Renting and buying

void CCommentatorSelectionPanel::OnRentOnceSuccessCallback() {
    if (!m_CurrentSelectedCommentaryData) return;
    SetApplyButtonStatus(true, false);
    // Saved before the voice is applied. If the game closes while the files load, the next opening
    // finds the flag and offers the voice as OPEN.
    S::SetCommentatorRented(m_CurrentSelectedCommentaryData->productId);
    Show(m_CurrentSelectedCommentaryData->m_RentOnceVideoButton, false);
    // Must precede the apply call below, which refuses a voice that CanUseVoice does not accept.
    UnlockRentedCommentary(*m_CurrentSelectedCommentaryData);
    OnClickApplyCommentary(); // the voice is chosen at once: a user who left the page now would have paid for nothing
}
void CCommentatorSelectionPanel::UnlockRentedCommentary(CommentaryButtonData& data) {
    // Voices of another kind keep their status; for them a purchase counts through IsBought.
    if (data.m_CommentaryUnlockStatus.m_CommentaryLockType == RENTONCE) data.m_CommentaryUnlockStatus.m_CurrentLockStatus = OPEN;
}
void CCommentatorSelectionPanel::OnClickBuyCommentary() {
    MenuSounds::PlayClick();
    const auto* data = m_CurrentSelectedCommentaryData;
    if (!data || data->productId.empty() || IsBought(*data) || !IAPController::Instance()) return;
    // The id is copied into the callback, because the user may select another voice before
    // confirming. Each later step also checks that the page still exists.
    StorePurchase::AskForConfirmation({.Id = data->productId, .Currency = "RM"},
                                      [self = Ref<CCommentatorSelectionPanel>(this), id = data->productId] {
                                          if (!self) return;
                                          IAPController::Instance()->BuyProduct(
                                              id,
                                              [self](const std::string& product) {
                                                  if (self) self->OnPurchaseSuccess(product);
                                              },
                                              [self](const std::string& product) {
                                                  if (self) self->OnPurchaseFailed(product);
                                              });
                                      });
}
void CCommentatorSelectionPanel::OnPurchaseSuccess(const std::string& purchasedProduct) {
    // Saved for the product that was paid for, even if another voice is selected by now. The
    // buttons below change just when the bought voice is still the selected one.
    S::SetCommentatorPurchased(purchasedProduct);
    auto* const data = m_CurrentSelectedCommentaryData;
    if (!data || data->productId != purchasedProduct) return;
    DebugUtils::Log("last purchase was successful...." + purchasedProduct);
    UnlockRentedCommentary(*data); // the voice is unlocked at once, because the inventory is updated later
    Show(data->m_RentOnceVideoButton, false);
    Show(m_CommentaryBuyButton, false);
    // A bought voice is not applied by itself: the user still presses apply, unless it is already
    // in use.
    SetApplyButtonStatus(!IsSelectedCommentator(*data), false);
    const auto shop = IAPController::Instance();
    GenericAnalyticsEvents::IAPBIEvents("c_iap_success_commentary", {}, {}, purchasedProduct,
                                        shop->GetCurrencyCode(purchasedProduct), shop->GetCostOfProduct(purchasedProduct));
}
void CCommentatorSelectionPanel::OnPurchaseFailed(const std::string& failedPurchasedProduct) {
    DebugUtils::Error("last purchase was failed...." + failedPurchasedProduct);
}
// Takes back the rental of the selected voice and saves a fixed default commentator. A voice that
// is bought or not rented stays as it is; one without a product goes straight to the default.
void CCommentatorSelectionPanel::ResetCommentator() {
    auto* const data = m_CurrentSelectedCommentaryData;
    if (!data) return;
    if (!data->productId.empty()) {
        DebugUtils::Log("ResetCommentator()" + data->productId);
        const auto [kind, now] = data->m_CommentaryUnlockStatus;
        // The status alone does not show a spent rental: after reopening, a rented voice in use
        // reads RENTONCE/RENTONCE. The saved flag decides, and that voice is locked again.
        if (IsBought(*data) || !S::GetCommentatorRented(data->productId) || (kind != RENTONCE && now != OPEN)) return;
        data->m_CommentaryUnlockStatus.m_CurrentLockStatus = RENTONCE;
        Show(data->m_RentOnceVideoButton, true);
        SetApplyButtonStatus(false, false);
        S::ReSetCommentatorRented(data->productId);
    }
    // Changes the saved choice but redraws no row, so the applied tags follow at the next
    // ShowSelection.
    S::SetCommentaryData(Commentator::Varek_Moltz, Language::Varek_Moltz_English);
}

DESCRIBE_ENUM(CCommentatorSelectionPanel_CommentaryLockedType, FREE, RENTONCE, OPEN)
using CommentaryUnlockStatus = CCommentatorSelectionPanel::CommentaryUnlockStatus;
using CommentaryButtonData = CCommentatorSelectionPanel::CommentaryButtonData;
// The row's m_CommentaryIndex is not listed below; LoadCommentaryData numbers the rows by
// position, counting inactive ones too.
DESCRIBE(CommentaryUnlockStatus, m_CommentaryLockType, m_CurrentLockStatus)
DESCRIBE(CommentaryButtonData, m_CommentaryPanel, m_UiUpdateButtonElements, m_CommentaryUnlockStatus, m_DemoSoundButton,
         m_RentOnceVideoButton, m_DisabledImage, productId, m_CommentaryDemoClip, m_IsActive, m_AppliedTag)
DESCRIBE(CCommentatorSelectionPanel, m_PageId, m_ProgressBar, m_ProgressBarFill, m_CommentaryApplyButton, m_CommentaryBuyButton,
         m_CommentaryBuyButton_AmountText, m_FailureText, m_CommentaryButtonData)
DESCRIBE_ACTIONS(CCommentatorSelectionPanel, OnClickApplyCommentary, OnClickBuyCommentary)
DESCRIBE_PAGE_STATE(CCommentatorSelectionPageState, COMMENTATOR_SELECTION_STATE, COMMENTATOR_SELECTION_PAGE)
