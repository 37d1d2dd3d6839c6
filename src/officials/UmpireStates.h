// The umpires' signals and what else they do, one state each. Those that only show a move stand in the source.
#pragma once
#include "officials/CUmpireFSM.h"
#include "officials/UmpireSignals.h"

class CUmpireSignalState : public CUmpireState { // plays its animation when it is entered
public:
    void Initialize() override { m_stateEvent = Event; }
    void OnEnter() override;

protected:
    using Move = CAnimationEnums_UmpireAnimation;
    CUmpireSignalState(StateEvents event, Move move) : Event(event), Shown(move) {}

private:
    StateEvents Event;
    Move Shown;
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
    void OnExit() override {} // the skip button stays
};
class CUmpireNotOutState : public CUmpireSignalState { // nobody is out after all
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
class CUmpireMove : public CUmpireState { // out of the way of a batsman who runs to the bowler's end
public:
    void Initialize() override { m_stateEvent = StateEvents::Move; }
    void OnEnter() override;
};
class CUmpireCutSceneState : public CUmpireState { // off the field
public:
    void Initialize() override { m_stateEvent = StateEvents::CutScene; }
    void OnEnter() override;
};

class CUmpireThirdUmpireState : public CUmpireSignalState { // the decision is another's
public:
    Ref<CUmpire> Umpire;
    Vec3 MoveToPosition{0};
    bool UmpireDecisionOut = false;
    CUmpireThirdUmpireState() : CUmpireSignalState(StateEvents::ThirdUmpire, Move::UM_tumpire_third_umpire_required) {}
    void OnEnter() override;
    void OnExit() override;
    Routine ScanScenario(); // the verdict, half a second later
    Routine MoveUmpire();
};
