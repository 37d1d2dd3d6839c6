// Pages on which the coach introduces himself before the user's first innings, and later asks whether his help is still wanted.
#pragma once
#include "foundation/VQ_UIPage.h"

class GameAssistIntroPage : public VQ_UIPage {
public:
    std::vector<Ref<SceneObject>> m_PopupQueue;    // one hint before each of the first balls that the user faces
    std::vector<Ref<SceneObject>> m_BowlingPopups; // bowling hints; only the first one is shown, before the user's first over
    std::vector<Ref<SceneObject>> m_TapTexts, m_SwipeTexts; // texts of the first hint, for either batting control
    void Init() override;
    void DeInit() override;
    void OnClickContinue();
    static void ShowNextHint(); // called between two balls; continues the batting hints if some are still unread

private:
    void ExecuteStepsAfterPopupQueueIsOver();
    const std::vector<Ref<SceneObject>>& Popups() const;
    size_t NextHintIndex() const; // index in `Popups()`; always 0 while the user bowls
};

class NpcGameAssistReminderPage : public VQ_UIPage {
public:
    Ref<SceneObject> IntermediatePopup, FinalPopup, continueButton;
    // like `IntermediatePopup`, but worded for users who have won fewer than half of their matches
    Ref<SceneObject> m_UnsurePopup;
    void Init() override;
    void DeInit() override;
    void OnClickContinue(); // closes the last reminder, which ends the coach's help
    void OnClickYes();      // the user has answered that the coach's help is no longer wanted
    void OnClickNo();

private:
    void SwitchCoachOff();
    void ExecuteStepsAfterButtonClick();
};
