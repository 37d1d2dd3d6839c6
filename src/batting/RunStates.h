// The states that carry either batsman between the creases. The game moves him until he is near one; the clip takes him in, bat
// ahead. What happens at the crease is told to the running module, which says how it goes on.
#pragma once
#include "batting/CNonStrikerFSM.h"
#include "batting/CStrikerFSM.h"
#include "data/BattingEnums.h"

template <class Role> class Runner : public Role {
public:
    Vec3 m_vecDirection{0}, m_TargetPosition{0};
    float m_RunningSpeed = 7.5f; // metres a second
    bool isBatsmanNearTheCrease = false;

    void SetupRunningTowardsStrikerEnd() { Head(true); }
    void SetRunningTowardsNonStrikerEnd() { Head(false); }
    void SetRunningDirection();

protected:
    void Join(CBatsmanState_StateEvents event);
    void Head(bool strikerEnd);
    void StartToRun();               // at his own speed, straight for the target
    void Face(float a_fDeltaTime);   // turns him on his way
    void TurnRound();                // and at once
    bool MoveOn(float a_fDeltaTime); // a step; true as he comes near
    void Arrive();                   // his bat is home
    void BeginRun(float stands);     // on his next steps, after so many seconds
    // The clip should take him in. One that falls short must not keep him out for good.
    bool IsHome(float a_fDeltaTime);
    float m_Waited = 0;

private:
    float m_Ran = 0, m_Whole = 0, m_Stands = 0; // seconds: since he set out, of all the way, and before his first step
};

template <class Role> class RunState : public Runner<Role> {
public:
    void Initialize() override { this->Join(CBatsmanState_StateEvents::Run); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    float m_SwingsOn = 0; // seconds: the stroke is played to its end before he runs
};
template <class Role> class CompleteRunState : public Runner<Role> {
public:
    bool isRunCompleted = false;
    void Initialize() override { this->Join(CBatsmanState_StateEvents::CompleteRun); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    bool HasGrounded = false; // his bat, to turn for another run that is off now: this clip takes it out of the crease once more
};
template <class Role> class ConsecutiveRunState : public Runner<Role> { // he grounds his bat and turns
public:
    bool isConsicutiveRunCompleted = false;
    void Initialize() override { this->Join(CBatsmanState_StateEvents::ConsecutiveRun); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
};
template <class Role> class CancelRunState : public Runner<Role> { // back to where he came from
public:
    bool isCancelAnimCompleted = false;
    void Initialize() override { this->Join(CBatsmanState_StateEvents::CancelRun); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void StartRunAnimation(); // he has turned
};
template <class Role> class DiveState : public RunState<Role> {
public:
    bool isRunCompleted = false;
    void Initialize() override { this->Join(CBatsmanState_StateEvents::Dive); }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    void Slide();
};

class CNewStrikerRunState : public RunState<CStrikerState> {
public:
    void OnEnter() override; // he may call to his partner
};
class CNewStrikerCompleteRunState : public CompleteRunState<CStrikerState> {};
class CNewStrikerConsecutiveRunState : public ConsecutiveRunState<CStrikerState> {};
class CNewStrikerCancelRunState : public CancelRunState<CStrikerState> {};
class CNewStrikerDiveState : public DiveState<CStrikerState> {};
class CNewNonStrikerRunState : public RunState<CNonStrikerState> {};
class CNewNonStrikerCompleteRunState : public CompleteRunState<CNonStrikerState> {};
class CNewNonStrikerConsecutiveRunState : public ConsecutiveRunState<CNonStrikerState> {};
class CNewNonStrikerCancelRunState : public CancelRunState<CNonStrikerState> {};
class CNewNonStrikerDiveState : public DiveState<CNonStrikerState> {};
