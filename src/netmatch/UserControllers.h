// Sends what the local user presses to the master device.
#pragma once
#include "netmatch/BowlingLogic.h"

namespace tAvmo::CricketGame::Match {
class BattingUserController : public Behaviour {
public:
    // `direction`, as a share of a full turn: 0 back past the bowler, 0.25 off side, 0.5 behind the wicket, 0.75 leg side
    void OnShot(bool isGroundShot, float direction);
    void OnRun();
    void OnCancelRun();
    void OnMoveSideways(int direction);
    void SetShotInputEnabled(bool isEnabled);
    void SetRunInputEnabled(bool isEnabled);
    void OnBallReleased();
    void OnRunCompleted();
    void ResetControlPages(); // prepares the controls for the next ball

protected:
    void OnEnable() override;
    void OnDisable() override;
};

class BowlingUserController : public Behaviour {
public:
    void OnDoBowling(const GameLogic::BowlerInput& input);

protected:
    void Start() override;
    void OnEnable() override;
    void OnDisable() override;
};
} // namespace tAvmo::CricketGame::Match
