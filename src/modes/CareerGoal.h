#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
enum class CCameraState_StateEvents;

// Shows the goal of a scripted career match while it is played.
class CCareerModeDynamicGoal : public VQ_UIPage {
public:
    Ref<Label> m_TxtGoal;
    Ref<SceneObject> m_TxtGoalTemplate, m_Content, m_GoalPanel;
    std::vector<Ref<SceneObject>> m_TxtGoalList;
    // The goal panel can only be open with these cameras. All others close it, because it would cover the picture.
    std::vector<CCameraState_StateEvents> m_CameraStatesForGoalDisplay;
    int m_CurrentScore = 0, m_TargetScore = 0, m_RemainingScore = 0, m_RemainingBalls = 0;

    void Init() override;
    void DeInit() override;
    void OnBallResetDone();
    void SetCustomGoalText(const std::vector<std::string>& texts);
    void Clear();
    void OnClickShow();

private:
    void HideGoal();
    int BallResetSubscription = 0;
};
// The game is paused while this message is shown.
class CCareerModePopUp : public Behaviour {
public:
    Ref<Button> ok;

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
};
