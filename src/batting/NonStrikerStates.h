// States of the non-striker during a ball and in cut-scenes.
#pragma once
#include "batting/CNonStrikerFSM.h"

// between two balls
class CNonStrikerNone : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
// the bowler has cancelled the run-up
class CNonStrikerIdle : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
// the bowler is running up
class CNonStrikerRunAlert : public CNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
// the non-striker moves out of the crease, ready to run, until a fielder has the ball or it hits a batsman or the stumps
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
