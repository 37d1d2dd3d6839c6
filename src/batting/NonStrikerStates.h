// What the batsman at the bowler's end does from ball to ball.
#pragma once
#include "batting/CNonStrikerFSM.h"

class CNonStrikerNone : public CNonStrikerState { // between two balls
public:
    void Initialize() override;
    void OnEnter() override;
};
class CNonStrikerIdle : public CNonStrikerState { // the bowler has broken off
public:
    void Initialize() override;
    void OnEnter() override;
};
class CNonStrikerRunAlert : public CNonStrikerState { // the bowler comes
public:
    void Initialize() override;
    void OnEnter() override;
};
class CNonStrikerReadyToRunState : public CNonStrikerState { // backs up until the ball is dead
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
