#pragma once
#include "match/CInGameFSM.h"

// phase of a match in which the user bats
class CBattingControlState : public CInGameState {
public:
    float timeAfterClickOnControls = 0; // seconds since the user got ready for this ball
    bool m_startTimer = false;

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void OnStartTimer();
    // Called when the user plays the stroke; saves the time since the user was ready.
    void OnStopTimer();
};
