// Match phases in which the user bowls or chooses a bowler.
#pragma once
#include "match/CInGameFSM.h"
#include "platform/maths/Maths.h"

class CBowlingSelectionState : public CInGameState { // the user (or the AI) chooses who bowls the next over
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    static void NextPressed(int bowlerId);
};

class CBowlingControlState : public CInGameState { // phase of a match in which the user or the AI bowls
public:
    void Initialize() override;
    void Init() override;
    void OnEnter() override;
    void OnExit() override;
    static bool IsResumingPausedDelivery(); // true if a paused match is resumed while the bowler is already running up or bowling

private:
    void StartAIBowling();
};

// Unused now: a phase in which the user must release the ball before the bowler's front foot passes the crease.
class CBowlingNoBallControlState : public CInGameState {
public:
    // zone that the bowler's front foot has reached
    enum class InternalState { DeActive, Green, Red, DeadZone, CancelZone, Idle };

    float m_startDepth = 0, m_deadZoneStartDepth = 0, m_greenStartDepth = -12.3f, m_greenEndDepth = -10.5f, m_endDepth = -7.5f;
    bool m_bStopUpdate = false;
    float m_percentDeadZone = 20;
    InternalState m_state = InternalState::Idle;
    Vec3 m_BowlerPosition{0};

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void NoBallControlPressed();
    // how far the front foot (`depth`) has come within this zone (1 to 4), in per cent
    float GetPercentage(int zone, float depth) const;
};
