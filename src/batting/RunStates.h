// States that move either batsman between the creases. The code moves the batsman until he is near a crease; from there an
// animation clip brings the bat over the line. CBatsmenRunningModuleHandler is notified at the crease and chooses the next state.
#pragma once
#include "batting/CNonStrikerFSM.h"
#include "batting/CStrikerFSM.h"
#include "data/BattingEnums.h"

template <class Role> class Runner : public Role {
public:
    Vec3 m_vecDirection{0}, m_TargetPosition{0};
    float m_RunningSpeed = 7.5f; // metres per second
    bool isBatsmanNearTheCrease = false;

    void SetupRunningTowardsStrikerEnd() { SetTargetEnd(true); }
    void SetRunningTowardsNonStrikerEnd() { SetTargetEnd(false); }
    void SetRunningDirection();

protected:
    void InitializeState(CBatsmanState_StateEvents event);
    void SetTargetEnd(bool strikerEnd);
    void SetSpeedAndDirection(); // takes the speed from the batsman's skill and stamina, and the direction from the target
    // turns the batsman by at most 720 degrees a second
    void TurnTowardsRunDirection(float a_fDeltaTime);
    void TurnAtOnce();
    // moves the batsman by one fixed step; true if the crease is near, where an animation clip takes over
    bool MoveOneStep(float a_fDeltaTime);
    void MarkEndReached();
    // starts the run: the batsman stands still for the given number of seconds, and then accelerates
    void StartAcceleration(float startDelay);
    // Whether the bat is over the crease line. The clip should bring it there; if it falls short, the batsman is moved on after
    // 2.5 seconds, so that the run always ends.
    bool HasReachedCreaseOrTimedOut(float a_fDeltaTime);
    float m_SecondsWaitedAtCrease = 0;

private:
    // All in seconds: the time since the run began, the time that the whole run takes, and the time of standing before the first
    // step.
    float m_TimeSinceRunStart = 0, m_RunDuration = 0, m_StartDelay = 0;
};

template <class Role> class RunState : public Runner<Role> {
public:
    void Initialize() override { this->InitializeState(CBatsmanState_StateEvents::Run); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    // seconds until the striker has finished the stroke and begins to run
    float m_SecondsUntilStrokeFinished = 0;
};
template <class Role> class CompleteRunState : public Runner<Role> {
public:
    bool isRunCompleted = false;
    void Initialize() override { this->InitializeState(CBatsmanState_StateEvents::CompleteRun); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    // True if the bat was over the line when this state began: the batsman had turned for another run, which was then
    // cancelled. The run before it counts at once, because the clip moves the bat out of the crease again.
    bool WasBatInCreaseOnEnter = false;
};
// the batsman touches the ground behind the line with the bat, and turns for the next run
template <class Role> class TurnForNextRunState : public Runner<Role> {
public:
    bool isConsicutiveRunCompleted = false;
    void Initialize() override { this->InitializeState(CBatsmanState_StateEvents::ConsecutiveRun); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
};
// the batsman turns back to the crease that he came from
template <class Role> class CancelRunState : public Runner<Role> {
public:
    bool isCancelAnimCompleted = false;
    void Initialize() override { this->InitializeState(CBatsmanState_StateEvents::CancelRun); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    // Called when the batsman has turned round: starts the run back.
    void StartRunAnimation();
};
template <class Role> class BatsmanDiveState : public RunState<Role> {
public:
    bool isRunCompleted = false;
    void Initialize() override { this->InitializeState(CBatsmanState_StateEvents::Dive); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    void SlideOverCrease();
};

class CNewStrikerRunState : public RunState<CStrikerState> {
public:
    void OnEnter() override; // now and then the striker also shouts to the partner
};
class CNewStrikerCompleteRunState : public CompleteRunState<CStrikerState> {};
class CNewStrikerConsecutiveRunState : public TurnForNextRunState<CStrikerState> {};
class CNewStrikerCancelRunState : public CancelRunState<CStrikerState> {};
class CNewStrikerDiveState : public BatsmanDiveState<CStrikerState> {};
class CNewNonStrikerRunState : public RunState<CNonStrikerState> {};
class CNewNonStrikerCompleteRunState : public CompleteRunState<CNonStrikerState> {};
class CNewNonStrikerConsecutiveRunState : public TurnForNextRunState<CNonStrikerState> {};
class CNewNonStrikerCancelRunState : public CancelRunState<CNonStrikerState> {};
class CNewNonStrikerDiveState : public BatsmanDiveState<CNonStrikerState> {};
