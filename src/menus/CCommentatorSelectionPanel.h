#pragma once
#include "flow/CLoadingBarPage.h"
#include "flow/PageStates.h"

class AudioSource;
class Button;
class CUiUpdateButtonElements;
class Label;
class Picture;
class Toggle;
struct AudioClip;

enum class CCommentatorSelectionPanel_CommentaryLockedType { FREE, RENTONCE, OPEN };

// The page on which the user chooses the commentator. Each voice has a demo. Some have to be rented or bought first; a rented one
// can be used until another is chosen.
class CCommentatorSelectionPanel : public CLoadingBarPage {
public:
    using CommentaryLockedType = CCommentatorSelectionPanel_CommentaryLockedType;
    struct CommentaryUnlockStatus {
        CommentaryLockedType m_CommentaryLockType{}; // RENTONCE if the voice must be rented or bought, even once it is
        CommentaryLockedType m_CurrentLockStatus{};  // OPEN once the voice has been rented or bought and can be chosen
    };
    // One commentator's voice. The name of its panel is the name of its language in capital letters.
    struct CommentaryButtonData {
        Ref<SceneObject> m_CommentaryPanel;
        // `m_ItemKey` in these elements is the key of the voice's files; it is empty for a voice that is always loaded.
        Ref<CUiUpdateButtonElements> m_UiUpdateButtonElements;
        CommentaryUnlockStatus m_CommentaryUnlockStatus;
        Ref<Toggle> m_DemoSoundButton;
        Ref<Button> m_RentOnceVideoButton;
        Ref<Picture> m_DisabledImage;
        int m_CommentaryIndex = 0;
        std::string productId;
        std::shared_ptr<const AudioClip> m_CommentaryDemoClip;
        bool m_IsActive = true;
        Ref<SceneObject> m_AppliedTag;
    };

    Ref<SceneObject> m_ProgressBar;
    Ref<Picture> m_ProgressBarFill;
    Ref<Button> m_CommentaryApplyButton, m_CommentaryBuyButton;
    Ref<Label> m_CommentaryBuyButton_AmountText, m_FailureText;
    std::vector<CommentaryButtonData> m_CommentaryButtonData;
    CommentaryButtonData *m_PrevSelectedCommentaryData = nullptr, *m_CurrentSelectedCommentaryData = nullptr;
    Ref<AudioSource> m_commentaryAudioSource; // plays the demos of the voices
    std::string m_CurrentSelectedCommentaryKey;

    void Init() override;
    void DeInit() override;
    void ShowOrHideLoadingBar(bool isShown) override;
    void SetLoadingBarProgress(float progress) override;
    void SetupAfterLoadingComplete() override; // makes the chosen voice the commentator, once its files are loaded
    void SetAlertTextIfLoadingFails(std::string_view text) override;

    void LoadCommentaryData();
    void LockRentedCommentaryForCurrentTeamIdMode();
    void SelectCommentary(const std::string& newSelectedCommentaryKey) {
        m_CurrentSelectedCommentaryKey = newSelectedCommentaryKey;
    }
    void OnCommentaryPlayToggleButtonClicked(bool isOn);
    void OnCommentaryButtonClick(CommentaryButtonData& data);
    void OnToggleCommentarySound(Ref<Toggle> toggle);
    void OnClickApplyCommentary();
    bool CheckIfCommentaryGOInstantiated(const std::string& key) const;
    void SetCommentarySelection();
    void OnClickBuyCommentary();
    void OnPurchaseSuccess(const std::string& purchasedProduct);
    void OnPurchaseFailed(const std::string& failedPurchasedProduct);
    void OnRentOnceSuccessCallback();
    void UnlockRentedCommentary(CommentaryButtonData& data);
    void ChangeCommentaryPanelToggleState(bool isCovered);
    void SetApplyButtonStatus(bool canApply, bool canBuy);
    void ResetCommentator(); // ends the rental of the selected voice, and returns to the standard one

protected:
    void Awake() override;

private:
    static bool IsSelectedCommentator(const CommentaryButtonData& data);
    static bool IsBought(const CommentaryButtonData& data);
    static bool CanUseVoice(const CommentaryButtonData& data);
    void ShowSelection(CommentaryButtonData& data, bool isSelected);
    void StopDemo();
    void ShowPrice();
    Routine WaitForDemoEnd();
    CommentaryButtonData* CommentatorBeingLoaded =
        nullptr; // the voice whose files are being loaded after a tap on APPLY, else null
    bool HasVoiceLoadingFailed = false;
    RoutineHandle VoiceDemoRoutine;
};

// Rents a voice for one use: for coins, or for watching a video.
class CCommentaryRentOncePopup : public VQ_UIPage {
public:
    Ref<Button> m_RentOnceVideoButton;
    std::function<void()> onAdClickCallback;
    void Init() override;
    void OnUseCoinsClick();
    void OnBackClick();

protected:
    void Start() override;

private:
    void OnRented();
};

PAGE_STATE(CCommentatorSelectionPageState);
