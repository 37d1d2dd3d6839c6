// Sends what the local user presses to the master device.
#pragma once
#include "netmatch/BowlingLogic.h"

namespace tAvmo::CricketGame::Match {
class BattingUserController : public Behaviour {
public:
    void OnShot(bool isGroundShot, float direction); // `direction`: 0 to 1 for a full turn; 0 is back past the bowler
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
