// Pages on which the coach introduces himself before the user's first innings, and later asks whether his help is still wanted.
#pragma once
#include "foundation/VQ_UIPage.h"

class GameAssistIntroPage : public VQ_UIPage {
public:
    std::vector<Ref<SceneObject>> m_PopupQueue;    // one hint before each of the first balls that the user faces
    std::vector<Ref<SceneObject>> m_BowlingPopups; // before the user's first over as a bowler; only the first entry is shown
    void Init() override;
    void DeInit() override;
    void OnClickContinue();
    static void ShowNextHint(); // shows the next batting hint before the next ball, if one is left

private:
    void ExecuteStepsAfterPopupQueueIsOver();
    const std::vector<Ref<SceneObject>>& Popups() const;
    size_t NextHintIndex() const; // index in `Popups()`; always 0 while the user bowls
};

class NpcGameAssistReminderPage : public VQ_UIPage {
public:
    Ref<SceneObject> IntermediatePopup, FinalPopup, continueButton;
    Ref<SceneObject> m_UnsurePopup; // asks the same question in other words while the user wins fewer than half of the matches
    void Init() override;
    void DeInit() override;
    void OnClickContinue(); // closes the last reminder, which ends the coach's help
    void OnClickYes();      // yes, the user can play without the coach's help
    void OnClickNo();

private:
    void SwitchCoachOff();
    void ExecuteStepsAfterButtonClick();
};
