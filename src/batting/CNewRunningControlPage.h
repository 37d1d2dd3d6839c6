#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

// The page with the buttons to run, turn back and dive, and a small pitch that shows where the batsmen are.
class CNewRunningControlPage : public VQ_UIPage {
public:
    enum class erunningState { None, One, Two, Three, Four, Five, Six, cancel };

    // if false, the batsmen's markers on the small pitch move only while the AI bats
    bool m_RunningEnabled = false;
    Ref<SceneObject> m_RunButton, m_CancelRunButton, m_DiveButton, m_Striker, m_NonStriker;
    // Converts metres on the pitch to units on the page; only y is used.
    Vec3 m_Scale{1};
    float m_YBound = 160;
    std::string m_Pitchrbw; // path of the template for the small pitch
    Ref<SceneObject> pitchobj, m_pitchCamera;
    erunningState currentRunningState = erunningState::None, PreviousRunningState = erunningState::None;
    bool m_PlayDiveOnReplay = false;
    // seconds since the lesson for a new user's first run began
    float pauseRunTutorialCounter = 0;
    bool doOnce = true, showRunForTutorial = true, IsRunCompletedTextPending = true;

    void Init() override;
    void DeInit() override;
    void SetRunButton(bool isShown);
    void SetCancelButton(bool isShown);
    void SetDiveButton(bool isShown);
    void DisableActionButtons();
    void SetRunButtonForTutorial(bool isShown);
    void SetCancelButtonForTutorial(bool isShown);
    void SetCurrentBatsmanPosition();
    void UpdateRunningBetweenWicketsHUD();
    void OnRunButtonClick();
    void OnCancelRunButtonClick();
    void OnDiveButtonClick();

protected:
    void Update() override;
    void FixedUpdate() override;
};
