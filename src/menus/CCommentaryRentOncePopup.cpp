/*
 * Offers one rental of the commentator voice selected on the selection page, paid with a rewarded
 * video or with coins. Both ways end in OnRented, which leaves the unlocking to that page and
 * closes the popup. The popup keeps no voice of its own, so the selection page must exist and have
 * a voice selected.
 */
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "menus/CCommentatorSelectionPanel.h"
#include "menus/SquadPages.h"
#include "platform/accounts/Records.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "presentation/CommentaryManager.h"
#include "presentation/MenuSounds.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlayfabManager.h"

namespace {
constexpr int CommentatorRentInCoins = 200;
}

void CCommentaryRentOncePopup::Init() {
    VQ_UIPage::Init();
    // Checked at each Init, so an advert that becomes ready while the popup is open does not bring
    // the button up.
    m_RentOnceVideoButton->Object().SetActive(Service<Adverts>().IsReady(Advert::Rewarded));
}
void CCommentaryRentOncePopup::Start() {
    m_RentOnceVideoButton->Clicked.Add(this, [self = Ref<CCommentaryRentOncePopup>(this)] {
        MenuSounds::PlayClick();
        if (!CAdsController::Instance) return;
        // The answer comes later, when the popup may be gone, hence the reference that is tested
        // first. The message about missing adverts does not need the popup and is shown either
        // way.
        CAdsController::Instance->ShowRewardedVideoAd("Unlock_commentator", [self](bool isEarned) {
            if (isEarned && self)
                self->OnRented();
            else if (!isEarned)
                CGameFSM::S_FSM->ShowCommentaryNoAdsPopup();
        });
    });
}
void CCommentaryRentOncePopup::OnRented() {
    // The page applies the rental to its currently selected voice, so this must run before
    // anything changes that selection.
    if (const auto page = VQ_UIManager::Instance()->GetPage<CCommentatorSelectionPanel>(EUIPageId::COMMENTATOR_SELECTION_PAGE))
        page->OnRentOnceSuccessCallback();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}
void CCommentaryRentOncePopup::OnUseCoinsClick() {
    MenuSounds::PlayClick();
    const auto voices = VQ_UIManager::Instance()->GetPage<CCommentatorSelectionPanel>(EUIPageId::COMMENTATOR_SELECTION_PAGE);
    const auto* voice = voices ? voices->m_CurrentSelectedCommentaryData : nullptr;
    // No page or no selected voice means there is nothing to rent, and no coins are taken.
    if (!voice) return;
    if (CGameSettings::GetCommentatorRented(voice->productId)) return OnRented(); // a payment whose answer was lost
    // A balance of exactly 200 is enough; 199 brings up the message instead.
    if (CGameSettings::GetUserCurrency() < CommentatorRentInCoins) return SquadPages::ShowNotEnoughCoins();
    // The voice's rented flag is handed over together with the debit, so a payment can be
    // recognised by the flag check above if its answer never arrives.
    CGameSettings::DeductUserCurrency(CommentatorRentInCoins,
                                      [self = Ref<CCommentaryRentOncePopup>(this)](bool isPaid) {
                                          // If the popup is gone, the result is not shown and the
                                          // voice is not applied here.
                                          if (!self) return;
                                          if (!isPaid)
                                              return CGenericDB::ShowMessage("NOT PAID", PlayfabManager::PaymentErrorText());
                                          self->OnRented();
                                          GenericAnalyticsEvents::EconomyBIeventsEntry(
                                              "c_debit_gc", GenericAnalyticsEvents::Mode::DefaultMode,
                                              std::to_string(CommentatorRentInCoins), "null", "sink", "commentator",
                                              NameOf(CGameSettings::GetSelectedCommentator()),
                                              std::to_string(CGameSettings::GetUserCurrency() - CommentatorRentInCoins), true);
                                      },
                                      {{CGameSettings::CommentatorRentedKey(voice->productId), "True"}});
}
void CCommentaryRentOncePopup::OnBackClick() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

DESCRIBE(CCommentaryRentOncePopup, m_PageId, m_RentOnceVideoButton)
DESCRIBE_ACTIONS(CCommentaryRentOncePopup, OnUseCoinsClick, OnBackClick)
