// The coach speaks: before the player's first innings, and now and then whether he is still wanted.
#pragma once
#include "foundation/VQ_UIPage.h"

class GameAssistIntroPage : public VQ_UIPage {
public:
    std::vector<Ref<SceneObject>> m_PopupQueue;    // one after another, before he bats
    std::vector<Ref<SceneObject>> m_BowlingPopups; // the same before he bowls
    void Init() override;
    void DeInit() override;
    void OnClickContinue();

private:
    void ExecuteStepsAfterPopupQueueIsOver();
    std::vector<Ref<SceneObject>> Left; // of them, this time
};

class NpcGameAssistReminderPage : public VQ_UIPage {
public:
    Ref<SceneObject> IntermediatePopup, FinalPopup, continueButton;
    Ref<SceneObject> m_UnsurePopup; // the same question, for whom the help still serves
    void Init() override;
    void DeInit() override;
    void OnClickContinue(); // the last time: he goes
    void OnClickYes();      // thanks, that will do
    void OnClickNo();

private:
    void SendHimAway();
    void ExecuteStepsAfterButtonClick();
};
