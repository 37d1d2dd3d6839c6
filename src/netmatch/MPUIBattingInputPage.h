// Controls for the user who bats in the one-over online match. These pages only pass the input on to callbacks.
#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class Button;
class Rectangle;
class Thumbstick;

namespace tAvmo::CricketGame {
namespace Entities {
class PlayerEntity;
}

class MPUIBattingInputPage : public VQ_UIPage {
public:
    Ref<Button> m_GroundShotButton, m_LoftShotButton;
    Ref<SceneObject> Arrow, m_StrikerMovement;
    Ref<Thumbstick> m_Joystick;
    // Shows how far the striker has stepped to either side: `m_OneSideDistance2d` layout units stand for `m_OneSideDistance3d`
    // metres.
    Ref<Rectangle> m_BatsManIcon;
    float m_OneSideDistance3d = 1.4f, m_OneSideDistance2d = 200;
    std::function<void(bool isGroundShot, float direction)> OnShot;
    std::function<void(int direction)> OnMoveSideways;
    // Where the stick points, in turns: 0.25 left, 0.5 up, 0.75 right, 1 down (back past the bowler).
    float shotAngle = 1;

    void Init() override;
    void EnableInput();
    void SetShotInputEnabled(bool isEnabled);
    void OnClick_Ground() { PlayShot(true); }
    void OnClick_Loft() { PlayShot(false); }
    void OnClick_MoveLeft() { StepSideways(-1); }
    void OnClick_MoveRight() { StepSideways(1); }
    void OnJoystickDrag(Vec2 direction);
    // Returns nothing if the stick has been released: the last aim stays.
    static std::optional<float> TurnAimArrow(Vec2 direction, SceneObject& arrow);

protected:
    void Awake() override;
    void Update() override;

private:
    Ref<Entities::PlayerEntity> Striker() const;
    void PlayShot(bool isGroundShot);
    void StepSideways(int direction);
    void ShowControls(bool areShown);
    bool IsBallReleased = false, IsShotInputEnabled = false;
};

class MPUIRunningInputPage : public VQ_UIPage {
public:
    Ref<Button> m_RunButton, m_CancelRunButton;
    std::function<void()> OnRun, OnCancelRun;
    void Init() override { SetRunInputEnabled(false); }
    void SetRunInputEnabled(bool isEnabled) { ShowButtons(isEnabled, false); }
    void ResetRunningPanel() { SetRunInputEnabled(true); }
    void OnClick_Run();
    void OnClick_CancelRun();

private:
    void ShowButtons(bool mayRun, bool mayTurnBack);
};
} // namespace tAvmo::CricketGame
