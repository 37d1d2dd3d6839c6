// What who bats in the match between two devices presses. The pages only collect it.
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
    Ref<Rectangle> m_BatsManIcon; // on a strip as wide as he can step
    float m_OneSideDistance3d = 1.4f, m_OneSideDistance2d = 200;
    std::function<void(bool isGroundShot, float direction)> OnShot;
    std::function<void(int direction)> OnMoveSideways;
    float shotAngle = 1; // a share of a full turn, clockwise from straight down, which is back past the bowler

    void Init() override;
    void EnableInput();
    void SetShotInputEnabled(bool isEnabled);
    void OnClick_Ground() { Play(true); }
    void OnClick_Loft() { Play(false); }
    void OnClick_MoveLeft() { Step(-1); }
    void OnClick_MoveRight() { Step(1); }
    void OnJoystickDrag(Vec2 direction);
    static std::optional<float> Aim(Vec2 direction, SceneObject& arrow); // nothing when the stick was let go: the aim stays

protected:
    void Awake() override;
    void Update() override;

private:
    Ref<Entities::PlayerEntity> Striker() const;
    void Play(bool isGroundShot);
    void Step(int direction);
    void ShowControls(bool areShown);
    bool IsReleased = false, MayPlay = false;
};

class MPUIRunningInputPage : public VQ_UIPage {
public:
    Ref<Button> m_RunButton, m_CancelRunButton;
    std::function<void()> OnRun, OnCancelRun;
    void Init() override { SetRunInputEnabled(false); }
    void SetRunInputEnabled(bool isEnabled) { Show(isEnabled, false); }
    void ResetRunningPanel() { SetRunInputEnabled(true); }
    void OnClick_Run();
    void OnClick_CancelRun();

private:
    void Show(bool mayRun, bool mayTurnBack);
};
} // namespace tAvmo::CricketGame
