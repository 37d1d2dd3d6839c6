// States of the non-striker during a ball and in cut-scenes.
#pragma once
#include "batting/CNonStrikerFSM.h"

// state between two balls
class CNonStrikerNone : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
// state after the bowler has cancelled a run-up
class CNonStrikerIdle : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
// state while the bowler is running up
class CNonStrikerRunAlert : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
// The non-striker moves out of the crease, ready to run, until a fielder has the ball or it hits a batsman or the stumps.
class CNonStrikerReadyToRunState : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
};
class CNonStrikerReturnToCreaseState : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CNonStrikerCutSceneState : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};
