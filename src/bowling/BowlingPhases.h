// What the player does while his side bowls: phases of a match.
#pragma once
#include "match/CInGameFSM.h"
#include "platform/maths/Maths.h"

class CBowlingSelectionState : public CInGameState { // chooses who bowls the next over
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    static void NextPressed(int bowlerId);
};

class CBowlingControlState : public CInGameState { // bowls
public:
    void Initialize() override;
    void Init() override;
    void OnEnter() override;
    void OnExit() override;
    static bool GoesOnWithBall(); // after a pause in the middle of it, on either side

private:
    void LetTheComputerBowl();
};

class CBowlingNoBallControlState : public CInGameState { // lets go before the front foot passes the crease; no match uses it now
public:
    enum class InternalState { DeActive, Green, Red, DeadZone, CancelZone, Idle }; // how far the foot has come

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
    float GetPercentage(int zone, float depth) const; // of the way through it
};
