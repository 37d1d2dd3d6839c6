// Batting and bowling with sliders and buttons, simpler than in the match itself. Controls called `..InputView` call the
// functions that were set, those called `UI..` fire signals. To see them: ./play --scene tests/scenes/NetPanels
#pragma once
#include "netmatch/BowlingLogic.h"

class Button;
class Slider;
class Thumbstick;

namespace tAvmo::CricketGame {
class BattingControls : public Behaviour {
public:
    // The direction of the shot, in turns: 0.25 left, 0.5 up, 0.75 right, 0 or 1 down (back past the bowler).
    Ref<Slider> m_ShotAngleSlider;
    Ref<Button> m_GroundShotButton, m_LoftShotButton, m_RunButton, m_CancelRunButton;
    void SetShotInputEnabled(bool isEnabled);
    void SetRunInputEnabled(bool isEnabled);
};
class BowlingControls : public Behaviour {
public:
    Ref<Slider> m_DistanceSlider, m_HorizontalSlider, m_PrecisionSlider, m_DragOffsetSlider, m_DragSpeedSlider;
    GameLogic::BowlerInput CurrentInput() const;
};

namespace Match::Batting {
class BattingInputView : public BattingControls {
public:
    std::function<void(bool isGroundShot, float direction)> OnShot;
    std::function<void()> OnRun, OnCancelRun;
    std::function<void(int direction)> OnMoveSideways;
    void OnClick_Loft() { PlayShot(false); }
    void OnClick_Ground() { PlayShot(true); }
    void OnClick_Run();
    void OnClick_CancelRun();
    void OnClick_MoveLeft() { RequestSidewaysMove(-1); }
    void OnClick_MoveRight() { RequestSidewaysMove(1); }

private:
    void PlayShot(bool isGroundShot);
    void RequestSidewaysMove(int direction);
};
} // namespace Match::Batting

namespace Match::Bowling {
class BowlingInputView : public BowlingControls {
public:
    std::function<void(const GameLogic::BowlerInput&)> OnDoBowling;
    void OnClick_DoBowling();
};
} // namespace Match::Bowling

namespace GameUI {
class UIBattingInput : public BattingControls {
public:
    Ref<Thumbstick> m_Joystick; // may be empty, because not every layout has a joystick
    Ref<SceneObject> Arrow;
    void OnInputUpdated();
    void OnLoftShot() { PlayShot(false); }
    void OnGroundShot() { PlayShot(true); }
    void OnRun();
    void OnCancelRun();
    void OnMoveLeft();
    void OnMoveRight();
    void OnJoystickDrag(Vec2 direction);

protected:
    void Start() override;

private:
    void PlayShot(bool isGroundShot);
};

class UIBowlingInput : public BowlingControls {
public:
    void OnInputUpdated();
    void OnExecuteBowling();

protected:
    void Start() override;
};
} // namespace GameUI
} // namespace tAvmo::CricketGame
