// State machine of the ball: in a hand, bowled, hit, thrown, at rest ...
#pragma once
#include "foundation/CMatchStateMachine.h"

class CBall;
class CBallFSM;
class CBallModuleHandler;
enum class CBallState_StateEvents;

class CBallState : public CMachineState<CBallState, CBallFSM, CBallState_StateEvents> {
public:
    Listeners<StateEvents> OnStateEnter;

    virtual void TriggerEnter(Collider&) {}
    virtual void TriggerExit(Collider&) {}
    virtual void CollisionEnter(Collider&) {}
    virtual void CollisionExit(Collider&) {}
    void OnEnter() override;
    Ref<CBall> GetBall() const;

protected:
    void Awake() override;
    static Ref<CBallModuleHandler> Balls();
};

extern template class CStateMachine<CBallState>;

class CBallFSM : public CMatchStateMachine<CBallFSM, CBallState> {
public:
    static std::vector<Ref<CBallState>> m_lstBallStates;
    static Ref<CBallFSM> S_FSM;
    static Ref<CBallFSM> Instance() { return S_FSM; }
    std::map<StateEvents, Ref<CBallState>>& m_DictBallStates = m_dicOfStates;
    Ref<SceneObject> m_ParentTransform; // the hand of the fielder who has the ball

    CBallFSM() : CMatchStateMachine(Reentry::Ignore) {}
    Ref<CBallState> CurrentState() const { return m_currentState; }
    static void AddState(Ref<CBallState> a_state) { AddStateToList(m_lstBallStates, a_state); }
    void Init() override { SetupStates(); }
    void SetupStates() { Bind(m_lstBallStates); }
    using CMatchStateMachine::ChangeStateTo;
    void ChangeStateTo(StateEvents a_event, Ref<SceneObject> a_parent);
    void TriggerEnter(Collider& other);
    void TriggerExit(Collider& other);

protected:
    void Awake() override { S_FSM = this; }
};
