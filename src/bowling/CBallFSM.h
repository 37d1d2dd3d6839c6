// What the ball does: it lies in a hand, goes down the pitch, flies off the bat, is thrown ...
#pragma once
#include "bowling/BowlingEnums.h"
#include "foundation/CFSM.h"

class CBall;
class CBallFSM;
class CBallModuleHandler;
class Collider;

class CBallState : public CState {
public:
    using StateEvents = CBallState_StateEvents;
    Listeners<StateEvents> OnStateEnter;
    Ref<CBallFSM> m_fsm;
    Ref<CBallState> m_parentState;
    StateEvents m_stateEvent{};

    virtual void Initialize() {} // sets the id
    virtual void TriggerEnter(Collider&) {}
    virtual void TriggerExit(Collider&) {}
    virtual void CollisionEnter(Collider&) {}
    virtual void CollisionExit(Collider&) {}
    using CState::Init;
    void Init(CBallFSM& a_fsm);
    void Init(CBallFSM& a_fsm, StateEvents a_event); // binds it too
    void OnEnter() override;
    void SetFSM(Ref<CBallFSM> a_fsm);
    Ref<CBallFSM> GetFSM() const { return m_fsm; }
    Ref<CBall> GetBall() const;
    void TransitionTo(StateEvents a_event);
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<CBallState> RevertBackToParent();

protected:
    void Awake() override;
    static Ref<CBallModuleHandler> Balls();
};

class CBallFSM : public CFSM {
public:
    using StateEvents = CBallState_StateEvents;
    static std::map<StateEvents, Ref<CBallState>> m_DictBallStates;
    static std::vector<Ref<CBallState>> m_lstBallStates;
    static Ref<CBallFSM> S_FSM;
    static Ref<CBallFSM> Instance() { return S_FSM; }
    Ref<CBallState> m_currentState, m_previousState;
    Ref<SceneObject> m_ParentTransform; // the hand that has caught the ball

    Ref<CBallState> CurrentState() const { return m_currentState; }
    bool IsIn(StateEvents a_event) const { return m_currentState && m_currentState->m_stateEvent == a_event; }
    static void AddState(Ref<CBallState> a_state);
    void Init() override;
    void SetupStates();
    void InitialiseState(Ref<CBallState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
    void AddTransition(Ref<CBallState> a_state, StateEvents a_event);
    void TransitionTo(Ref<CBallState> a_state); // not to the current one
    virtual void TransitionTo(StateEvents a_event);
    void ChangeStateTo(StateEvents a_event) { TransitionTo(a_event); }
    void ChangeStateTo(StateEvents a_event, Ref<SceneObject> a_parent);
    template <class T = CBallState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const {
        const auto found = m_DictBallStates.find(a_event);
        return found == m_DictBallStates.end() ? Ref<T>() : found->second.template As<T>();
    }
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void TriggerEnter(Collider& other);
    void TriggerExit(Collider& other);

protected:
    void Awake() override { S_FSM = this; }
};
