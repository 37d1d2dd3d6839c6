/*
 * Fills and shows one shared dialog box, and keeps further requests in a queue while a question is
 * open. A request first checks `QueueDialogIfOneIsOpen`; otherwise it replaces the texts, buttons
 * and callbacks at once, and the caller then shows the page. A click goes through `HideAndCall`,
 * which ends the question, hides the page and runs the stored callback. `HidePage` then schedules
 * `ShowNextQueuedDialog`, which replays the oldest stored request. `IsWaitingForUserAnswer`
 * together with `Active` decides whether a new request has to wait, so both paths depend on it
 * being cleared before the callback runs.
 */
#include "foundation/CGenericDB.h"

#include "foundation/BackKey.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CatalogItemType.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

namespace {
void Show(const Ref<SceneObject>& button, bool isShown) {
    if (button) button->SetActive(isShown);
}
void SetText(const Ref<Label>& label, const std::string& text) {
    if (label) label->Text = text;
}
} // namespace

// If the dialog is waiting for an answer, stores the new request for later and returns true.
bool CGenericDB::QueueDialogIfOneIsOpen(std::function<void()> setUp) {
    // Both conditions are needed: a dialog that is set up but not yet shown, or shown without any
    // button to answer, is simply replaced by the new request.
    if (!Active || !IsWaitingForUserAnswer) return false;
    QueuedDialogs.push_back(std::move(setUp));
    return true;
}
// Changes the dialog that was requested last, which may still be waiting behind another one.
void CGenericDB::ChangeLastDialog(std::function<void()> change) {
    if (QueuedDialogs.empty()) return change();
    // The capture copies the stored function before the assignment overwrites it, so several
    // changes can be stacked on one request and run in the order in which they were made.
    QueuedDialogs.back() = [setUp = QueuedDialogs.back(), change] {
        setUp();
        change();
    };
}
void CGenericDB::LetBackKeyAnswer(bool isAnswered) {
    if (const auto mark = m_BtnNo ? m_BtnNo->Get<BackKey>() : Ref<BackKey>()) mark->SetEnabled(isAnswered);
}

// A button is shown only if its callback is set, so a caller that wants a button without an effect
// has to pass an empty function such as `[] {}`. An empty title or description leaves the previous
// text in place.
void CGenericDB::SetUpDb(std::string title, std::string description, Callback okCallBack, Callback yesCallback,
                         Callback noCallback, std::optional<std::string> ConfirmBtnTxt, std::optional<std::string> OkBtnTxt) {
    // The arguments are copied into the stored function, which calls `SetUpDb` again when its turn
    // comes. By then the dialog is hidden, so the request is not queued a second time.
    if (QueueDialogIfOneIsOpen(
            [=, this] { SetUpDb(title, description, okCallBack, yesCallback, noCallback, ConfirmBtnTxt, OkBtnTxt); }))
        return;
    DisableAllButtons();
    if (!title.empty()) SetText(m_TxtTitle, title);
    if (!description.empty()) SetText(m_TxtDescription, CUtilities::ToUpper(description));
    onOkCallback = std::move(okCallBack);
    onYesCallback = std::move(yesCallback);
    onNoCallback = std::move(noCallback);
    Show(m_BtnOk, static_cast<bool>(onOkCallback));
    SetText(m_BtnTxtOk, OkBtnTxt.value_or("OK"));
    Show(m_BtnYes, static_cast<bool>(onYesCallback));
    SetText(m_BtnTxtYes, ConfirmBtnTxt.value_or("YES"));
    Show(m_BtnNo, static_cast<bool>(onNoCallback));
    // Undoes what `AskToDecide` or a payment offer did to the same NO button earlier.
    LetBackKeyAnswer(true);
    // Without any callback nobody can answer, so such a dialog does not hold up later requests.
    IsWaitingForUserAnswer = onOkCallback || onYesCallback || onNoCallback;
}

// Unlike in `SetUpDb`, an empty title or description clears the old text here. The OK and YES
// buttons stay hidden, and an item type other than `CASH` or `COINS` keeps the currency picture of
// the previous offer.
void CGenericDB::SetUpDbForPayAndRetry(std::string title, std::string description, std::string buyAmountBtnTxt,
                                       CatalogItemType itemType, Callback payCallBack, Callback noCallback) {
    if (QueueDialogIfOneIsOpen(
            [=, this] { SetUpDbForPayAndRetry(title, description, buyAmountBtnTxt, itemType, payCallBack, noCallback); }))
        return;
    DisableAllButtons();
    SetText(m_TxtTitle, title);
    SetText(m_TxtDescription, CUtilities::ToUpper(description));
    onNoCallback = std::move(noCallback);
    Show(m_BtnNo, static_cast<bool>(onNoCallback));
    onPayCallback = std::move(payCallBack);
    if (m_BtnPay) {
        // Makes the button usable again after `OnPayButtonClick` has switched it off for the
        // previous offer.
        m_BtnPay->IsUsable = static_cast<bool>(onPayCallback);
        m_BtnPay->Object().SetActive(static_cast<bool>(onPayCallback));
    }
    SetText(m_TxtPayAmount, buyAmountBtnTxt);
    if (m_CurrencyImage && itemType == CatalogItemType::CASH) m_CurrencyImage->Shown = m_PCSprite;
    if (m_CurrencyImage && itemType == CatalogItemType::COINS) m_CurrencyImage->Shown = m_GCSprite;
    LetBackKeyAnswer(false); // after NO, the offer is gone
    IsWaitingForUserAnswer = onPayCallback || onNoCallback;
}

void CGenericDB::SetBackground(bool gameLaunchFirstTime) {
    if (!m_BG) return;
    m_BG->Shown = gameLaunchFirstTime ? m_StadiumBG : m_TransparentBG;
    m_BG->Tint = gameLaunchFirstTime ? m_StadiumBGColor : m_TransparentBGColor;
}

void CGenericDB::UpdateButtonsInteractability(bool shouldUpdateOkButton, bool shouldUpdateYesButton, bool shouldUpdateNoButton,
                                              bool interactabilityCheck) {
    // Runs after the set-up of the dialog it belongs to, so for a queued request `IsActive` sees
    // the buttons of that request and not those of the dialog now on screen.
    ChangeLastDialog([=, this] {
        const auto update = [interactabilityCheck](const Ref<SceneObject>& object, bool shouldUpdate) {
            const auto button = object ? object->Get<Button>() : Ref<Button>();
            // Only a button that is both selected and shown follows `interactabilityCheck`; the
            // others become usable. With `true, false, false, false` and OK shown, OK is blocked
            // while YES and NO can be clicked.
            if (button) button->IsUsable = !shouldUpdate || !object->IsActive() || interactabilityCheck;
        };
        update(m_BtnOk, shouldUpdateOkButton);
        update(m_BtnYes, shouldUpdateYesButton);
        update(m_BtnNo, shouldUpdateNoButton);
    });
}

void CGenericDB::DisableAllButtons() {
    for (const auto& button : {m_BtnNo, m_BtnOk, m_BtnYes}) Show(button, false);
    if (m_BtnPay) m_BtnPay->Object().SetActive(false);
}

// Hides the dialog before it calls the callback, because the callback may open the next dialog.
void CGenericDB::HideAndCall(Callback callback) {
    // Cleared first, so that a request made by the callback is set up at once instead of being
    // queued.
    IsWaitingForUserAnswer = false;
    // Goes through the page manager if this dialog is registered there under its id; a dialog
    // outside the manager hides itself.
    if (const auto pages = VQ_UIManager::Instance(); pages && pages->GetPagebyID(m_PageId) == Ref<VQ_UIPage>(this))
        pages->HidePage(m_PageId);
    else
        HidePage();
    if (callback) callback();
}

void CGenericDB::OnOkClick() { HideAndCall(onOkCallback); }
void CGenericDB::OnYesClick() { HideAndCall(onYesCallback); }
void CGenericDB::OnNoClick() { HideAndCall(onNoCallback); }

void CGenericDB::OnPayButtonClick() {
    if (m_BtnPay) m_BtnPay->IsUsable = false; // prevents a second payment for the same request
    HideAndCall(onPayCallback); // otherwise the user could still answer NO, and would see no message about the payment
}

void CGenericDB::HidePage() {
    IsWaitingForUserAnswer = false;
    VQ_UIPage::HidePage();
    // Delayed, because `HideAndCall` runs the callback only after this function returns, and a
    // dialog opened by that callback goes first.
    if (!QueuedDialogs.empty()) Delay(&Object(), 0, [this] { ShowNextQueuedDialog(); }).UsingClock(Clock::Real);
}

// `HidePage` has cleared the flag, but texts, buttons and callbacks are still those of the last
// set-up, so restoring the flag is enough to make the question count as open again.
void CGenericDB::ReopenQuestion() {
    IsWaitingForUserAnswer = true;
    ShowPage();
}

void CGenericDB::ShowNextQueuedDialog() {
    // If another dialog was opened in the meantime, the queue stays as it is, and hiding that
    // dialog schedules this function again.
    if (Active || QueuedDialogs.empty()) return;
    // Taken out of the queue before it runs, so that changes to the queue during the set-up cannot
    // destroy the running function.
    const auto setUp = std::move(QueuedDialogs.front());
    QueuedDialogs.erase(QueuedDialogs.begin());
    setUp();
    ShowPage();
}

Ref<CGenericDB> CGenericDB::Get() {
    const auto pages = VQ_UIManager::Instance();
    return pages ? pages->GetPage<CGenericDB>(EUIPageId::GENERIC_DB) : Ref<CGenericDB>();
}

void CGenericDB::ShowMessage(std::string title, std::string description, Callback okCallBack,
                             std::optional<std::string> OkBtnTxt) {
    if (const auto dialog = Get())
        dialog->SetUpDb(std::move(title), std::move(description), std::move(okCallBack), {}, {}, {}, std::move(OkBtnTxt));
    if (const auto pages = VQ_UIManager::Instance()) pages->ShowPage(EUIPageId::GENERIC_DB);
}

void CGenericDB::AskYesNo(std::string title, std::string description, Callback yesCallback, Callback noCallback) {
    if (const auto dialog = Get())
        dialog->SetUpDb(std::move(title), std::move(description), {}, std::move(yesCallback), std::move(noCallback));
    if (const auto pages = VQ_UIManager::Instance()) pages->ShowPage(EUIPageId::GENERIC_DB);
}

void CGenericDB::AskToDecide(std::string title, std::string description, Callback yesCallback, Callback noCallback) {
    AskYesNo(std::move(title), std::move(description), std::move(yesCallback), std::move(noCallback));
    // `AskYesNo` may have queued the question. `ChangeLastDialog` then adds this step to the
    // queued request, so the back key of the dialog now on screen is not affected.
    if (const auto dialog = Get()) dialog->ChangeLastDialog([dialog] { dialog->LetBackKeyAnswer(false); });
}

DESCRIBE(CGenericDB, m_TxtTitle, m_TxtDescription, m_BtnOk, m_BtnYes, m_BtnNo, m_BG, m_StadiumBG, m_TransparentBG,
         m_StadiumBGColor, m_TransparentBGColor, m_BtnTxtYes, m_BtnTxtOk, m_BtnPay, m_TxtPayAmount, m_CurrencyImage, m_GCSprite,
         m_PCSprite)
DESCRIBE_ACTIONS(CGenericDB, OnOkClick, OnYesClick, OnNoClick, OnPayButtonClick)
