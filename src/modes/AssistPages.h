// The coach speaks: before the player's first innings, and now and then whether he is still wanted.
#pragma once
#include "foundation/VQ_UIPage.h"

class GameAssistIntroPage : public VQ_UIPage {
public:
    std::vector<Ref<SceneObject>> m_PopupQueue;    // one before each of the first balls that he faces
    std::vector<Ref<SceneObject>> m_BowlingPopups; // the same of those that he bowls
    void Init() override;
    void DeInit() override;
    void OnClickContinue();
    static void GoOn(); // before the next ball, where he has more to say

private:
    void ExecuteStepsAfterPopupQueueIsOver();
    const std::vector<Ref<SceneObject>>& Popups() const;
    size_t Told() const; // of them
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
