// The umpires' signals and what else they do, one state each.
#pragma once
#include "officials/CUmpireFSM.h"
#include "officials/OfficialsEnums.h"
#include "officials/UmpireSignals.h"
#include "presentation/CAnimationEnums.h"

class CUmpireSignalState : public CUmpireState { // plays its animation when it is entered
public:
    void Initialize() override { m_stateEvent = Event; }
    void OnEnter() override;

protected:
    CUmpireSignalState(StateEvents event, CAnimationEnums::UmpireAnimation animation) : Event(event), Animation(animation) {}

private:
    StateEvents Event;
    CAnimationEnums::UmpireAnimation Animation;
};

#define UMPIRE_SIGNAL(Name, ...)                                                                                                 \
    class Name : public CUmpireSignalState {                                                                                     \
    public:                                                                                                                      \
        Name() : CUmpireSignalState(__VA_ARGS__) {}                                                                              \
    }
UMPIRE_SIGNAL(CUmpireAlertState, StateEvents::Alert, CAnimationEnums::UmpireAnimation::UM_tumpire_alert);
UMPIRE_SIGNAL(CUmpireWideBallState, StateEvents::WideBall, CAnimationEnums::UmpireAnimation::UM_tumpire_wide_ball);
UMPIRE_SIGNAL(CUmpireFourState, StateEvents::Four, CAnimationEnums::UmpireAnimation::UM_tumpire_four);
UMPIRE_SIGNAL(CUmpireSixState, StateEvents::Six, CAnimationEnums::UmpireAnimation::UM_tumpire_six);
UMPIRE_SIGNAL(CUmpireOutState, StateEvents::Out, CAnimationEnums::UmpireAnimation::UM_tumpire_out);
UMPIRE_SIGNAL(CUmpireDeadBallState, StateEvents::DeadBall, CAnimationEnums::UmpireAnimation::UM_tumpire_dead_ball);
UMPIRE_SIGNAL(CUmpireByeState, StateEvents::Bye, CAnimationEnums::UmpireAnimation::UM_tumpire_bye);
UMPIRE_SIGNAL(CUmpireRevokeLastDecision, StateEvents::RevokeLastDecision,
              CAnimationEnums::UmpireAnimation::UM_tumpire_revoke_last_decision);

class CUmpireNoBallState : public CUmpireSignalState {
public:
    CUmpireNoBallState() : CUmpireSignalState(StateEvents::NoBall, CAnimationEnums::UmpireAnimation::UM_tumpire_no_ball) {}
    void OnEnter() override;
};
class CUmpireFreeHitState : public CUmpireSignalState {
public:
    CUmpireFreeHitState() : CUmpireSignalState(StateEvents::FreeHit, CAnimationEnums::UmpireAnimation::UM_tumpire_free_hit) {}
    void OnEnter() override;
    void OnExit() override; // the skip button stays
};
class CUmpireNotOutState : public CUmpireSignalState { // nobody is out after all
public:
    CUmpireNotOutState() : CUmpireSignalState(StateEvents::NotOut, CAnimationEnums::UmpireAnimation::UM_tumpire_not_out) {}
    void OnEnter() override;
};
class CUmpireCallOnWalkieTalkieState : public CUmpireSignalState {
public:
    CUmpireCallOnWalkieTalkieState()
        : CUmpireSignalState(StateEvents::UmpireWalkieTalkie,
                             CAnimationEnums::UmpireAnimation::UM_tumpire_third_umpire_call_on_walkie_talkie) {}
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
    CUmpireThirdUmpireState()
        : CUmpireSignalState(StateEvents::ThirdUmpire, CAnimationEnums::UmpireAnimation::UM_tumpire_third_umpire_required) {}
    void OnEnter() override;
    void OnExit() override;
    Routine ScanScenario(); // the verdict, half a second later
    Routine MoveUmpire();
};
