#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
class Picture;
enum class CatalogItemType;
struct Sprite;

// The dialog box of the game: shows a message with OK, asks a yes-no question, or offers to pay a price. If the dialog is already
// waiting for an answer, further requests are shown after it.
class CGenericDB : public VQ_UIPage {
public:
    using Callback = std::function<void()>;

    Ref<Label> m_TxtTitle, m_TxtDescription;
    Ref<SceneObject> m_BtnOk, m_BtnYes, m_BtnNo;
    Ref<Picture> m_BG;
    std::shared_ptr<const Sprite> m_StadiumBG, m_TransparentBG;
    Colour m_StadiumBGColor, m_TransparentBGColor;
    Ref<Label> m_BtnTxtYes, m_BtnTxtOk;
    Callback onOkCallback, onYesCallback, onNoCallback, onPayCallback;
    Ref<Button> m_BtnPay;
    Ref<Label> m_TxtPayAmount;
    Ref<Picture> m_CurrencyImage;
    std::shared_ptr<const Sprite> m_GCSprite, m_PCSprite;

    virtual void SetUpDb(std::string title, std::string description, Callback okCallBack = {}, Callback yesCallback = {},
                         Callback noCallback = {}, std::optional<std::string> ConfirmBtnTxt = {},
                         std::optional<std::string> OkBtnTxt = {});
    virtual void SetUpDbForPayAndRetry(std::string title, std::string description, std::string buyAmountBtnTxt,
                                       CatalogItemType itemType, Callback payCallBack, Callback noCallback);
    void SetBackground(bool gameLaunchFirstTime);
    void UpdateButtonsInteractability(bool shouldUpdateOkButton, bool shouldUpdateYesButton, bool shouldUpdateNoButton,
                                      bool interactabilityCheck);
    void DisableAllButtons();
    void OnOkClick();
    void OnYesClick();
    void OnNoClick();
    void OnPayButtonClick();
    void HidePage() override;
    bool IsOpen() const { return Active && IsWaitingForUserAnswer; }
    void ReopenQuestion(); // for pages that hide all others: shows the unanswered question again

    static Ref<CGenericDB> Get(); // the shared dialog box, or null if no scene with it is loaded
    // These functions fill the shared dialog box and show it.
    static void ShowMessage(
        std::string title, std::string description, Callback okCallBack = [] {}, std::optional<std::string> OkBtnTxt = {});
    static void AskYesNo(std::string title, std::string description, Callback yesCallback, Callback noCallback = [] {});
    // For questions whose NO costs the user something. The back key does not answer them.
    static void AskToDecide(std::string title, std::string description, Callback yesCallback, Callback noCallback);

private:
    std::vector<std::function<void()>> QueuedDialogs;
    bool IsWaitingForUserAnswer = false;
    bool QueueDialogIfOneIsOpen(std::function<void()> setUp);
    void ChangeLastDialog(std::function<void()> change);
    void LetBackKeyAnswer(bool isAnswered);
    void HideAndCall(Callback callback);
    void ShowNextQueuedDialog();
};
