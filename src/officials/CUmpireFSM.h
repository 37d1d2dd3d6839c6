// What the umpires do: stand ready, signal, step out of the way.
#pragma once
#include "foundation/CFSM.h"

class CUmpire;
class CUmpireFSM;
class CUmpireModuleHandler;
enum class CAnimationEnums_UmpireAnimation;
enum class CUmpireState_StateEvents;

class CUmpireState : public CState {
public:
    using StateEvents = CUmpireState_StateEvents;
    Ref<CUmpireFSM> m_fsm;
    Ref<CUmpireState> m_parentState;
    StateEvents m_stateEvent{};
    std::vector<Ref<CUmpire>> m_lstOfUmpire;

    virtual void Initialize() {} // sets the id
    using CState::Init;
    void Init(CUmpireFSM& a_fsm);
    void Init(CUmpireFSM& a_fsm, StateEvents a_event); // binds it too
    void SetFSM(Ref<CUmpireFSM> a_fsm);
    Ref<CUmpireFSM> GetFSM() const { return m_fsm; }
    void OnEnter() override;
    void OnExit() override;
    void TransitionTo(StateEvents a_stateEvent);
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<CUmpireState> RevertBackToParent();

protected:
    void Awake() override;
    static Ref<CUmpireModuleHandler> Umpires();
    void Play(CAnimationEnums_UmpireAnimation animation);
};

class CUmpireFSM : public CFSM {
public:
    using StateEvents = CUmpireState_StateEvents;
    static Ref<CUmpireFSM> S_FSM;
    static Ref<CUmpireFSM> Instance() { return S_FSM; }
    static std::map<StateEvents, Ref<CUmpireState>> m_DictUmpireStates;
    static std::vector<Ref<CUmpireState>> m_lstUmpireStates;
    Ref<CUmpireState> m_currentState, m_previousState;
    Ref<SceneObject> m_ParentTransform;

    static void AddState(Ref<CUmpireState> a_state);
    void Init() override;
    void SetupStates();
    void AddTransition(Ref<CUmpireState> a_state, StateEvents a_stateEvent);
    void InitialiseState(Ref<CUmpireState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
    virtual void TransitionTo(StateEvents a_stateEvent);
    void TransitionTo(Ref<CUmpireState> a_state);
    void ChangeStateTo(StateEvents a_event) { TransitionTo(a_event); }
    void ChangeStateTo(StateEvents a_event, Ref<SceneObject> a_parent);
    template <class T = CUmpireState> Ref<T> GetCurrentState() const { return m_currentState.template As<T>(); }
    template <class T = CUmpireState> Ref<T> GetStateByTransitionEvent(StateEvents a_transitionEvent) const {
        const auto found = m_DictUmpireStates.find(a_transitionEvent);
        return found == m_DictUmpireStates.end() ? Ref<T>() : found->second.template As<T>();
    }
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;

protected:
    void Awake() override { S_FSM = this; }
};
