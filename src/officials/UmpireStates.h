// States of the umpires. Signals that only play an animation are defined in the source file.
#pragma once
#include "officials/CUmpireFSM.h"
#include "officials/UmpireSignals.h"

// a signal; plays its animation on entering
class CUmpireSignalState : public CUmpireState {
public:
    void Initialize() override { m_stateEvent = Event; }
    void OnEnter() override;

protected:
    using Move = CAnimationEnums_UmpireAnimation;
    CUmpireSignalState(StateEvents event, Move move) : Event(event), SignalAnimation(move) {}

private:
    StateEvents Event;
    Move SignalAnimation;
};

class CUmpireNoBallState : public CUmpireSignalState {
public:
    CUmpireNoBallState() : CUmpireSignalState(StateEvents::NoBall, Move::UM_tumpire_no_ball) {}
    void OnEnter() override;
};
class CUmpireFreeHitState : public CUmpireSignalState {
public:
    CUmpireFreeHitState() : CUmpireSignalState(StateEvents::FreeHit, Move::UM_tumpire_free_hit) {}
    void OnEnter() override;
    // does not remove the skip button, unlike other signals
    void OnExit() override {}
};
// the signal for "not out"; also takes back the wicket
class CUmpireNotOutState : public CUmpireSignalState {
public:
    CUmpireNotOutState() : CUmpireSignalState(StateEvents::NotOut, Move::UM_tumpire_not_out) {}
    void OnEnter() override;
};
class CUmpireCallOnWalkieTalkieState : public CUmpireSignalState {
public:
    CUmpireCallOnWalkieTalkieState()
        : CUmpireSignalState(StateEvents::UmpireWalkieTalkie, Move::UM_tumpire_third_umpire_call_on_walkie_talkie) {}
    void OnExit() override;
};
// the umpire moves aside for a batsman who runs to the bowler's end
class CUmpireMove : public CUmpireState {
public:
    void Initialize() override { m_stateEvent = StateEvents::Move; }
    void OnEnter() override;
};
// an umpire walks off the field at the end of an innings or a day
class CUmpireCutSceneState : public CUmpireState {
public:
    void Initialize() override { m_stateEvent = StateEvents::CutScene; }
    void OnEnter() override;
};

// the umpire asks the third umpire to decide
class CUmpireThirdUmpireState : public CUmpireSignalState {
public:
    Ref<CUmpire> Umpire;
    Vec3 MoveToPosition{0};
    bool UmpireDecisionOut = false;
    CUmpireThirdUmpireState() : CUmpireSignalState(StateEvents::ThirdUmpire, Move::UM_tumpire_third_umpire_required) {}
    void OnEnter() override;
    void OnExit() override;
    Routine ScanScenario(); // waits for half a second and then sets UmpireDecisionOut
    Routine MoveUmpire();
};
