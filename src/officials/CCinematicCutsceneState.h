#pragma once
#include "match/CInGameFSM.h"

// Plays the one scene that fits the moment: an over, innings, day or match has ended, somebody is out or has reached a milestone.
class CCinematicCutsceneState : public CInGameState {
public:
    bool IsCinematicStopped = false; // or there was none
    void Initialize() override { m_stateEvent = StateEvents::CinematicCutsceneState; }
};
