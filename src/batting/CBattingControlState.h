#pragma once
#include "match/CInGameFSM.h"

class CBattingControlState : public CInGameState { // the player bats
public:
    float timeAfterClickOnControls = 0; // seconds since he was ready
    bool m_startTimer = false;

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void OnStartTimer();
    void OnStopTimer(); // at the stroke
};
