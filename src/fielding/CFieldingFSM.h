// What the fielding side does. One machine moves them all; most states act on the fielder who was chosen for the ball.
#pragma once
#include "fielding/FieldingEnums.h"
#include "foundation/CFSM.h"

class CFielder;
class CFieldingFSM;
class CFieldingModuleHandler;
namespace QB {
class CFieldingAIData;
}

class CFieldingState : public CState {
public:
    using StateEvents = CFieldingState_StateEvents;
    Ref<CFieldingFSM> m_fsm;
    Ref<CFieldingState> m_parentState;
    StateEvents m_stateEvent{};

    virtual void Initialize() {} // sets the id
    using CState::Init;
    void Init(CFieldingFSM& a_fsm);
    void Init(CFieldingFSM& a_fsm, StateEvents a_event); // binds it too
    void SetFSM(Ref<CFieldingFSM> a_fsm);
    Ref<CFieldingFSM> GetFSM() const { return m_fsm; }
    void TransitionTo(StateEvents a_event);
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<CFieldingState> RevertBackToParent();

protected:
    void Awake() override;
    static Ref<CFieldingModuleHandler> Module();
    static Ref<CFielder> FielderAt(int index); // none beyond the list
};

class CFieldingFSM : public CFSM {
public:
    using StateEvents = CFieldingState_StateEvents;
    using Decision = std::shared_ptr<QB::CFieldingAIData>;
    static std::map<StateEvents, Ref<CFieldingState>> m_DictFieldingStates;
    static std::vector<Ref<CFieldingState>> m_lstFieldingStates;
    static std::vector<Ref<CFieldingState>>& ListOfFieldingState() { return m_lstFieldingStates; }
    static Ref<CFieldingFSM> S_FSM; // of the running match
    static Ref<CFieldingFSM> Instance() { return S_FSM; }
    Ref<CFieldingState> m_currentState, m_previousState;

    static void AddState(Ref<CFieldingState> a_state);
    void Init() override;
    void InitialiseState(Ref<CFieldingState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
    void AddTransition(Ref<CFieldingState> a_state, StateEvents a_event);
    void TransitionTo(Ref<CFieldingState> a_state); // to the current one: it exits and stays
    virtual void TransitionTo(StateEvents a_event); // nothing where the match has no such state
    void ChangeStateTo(StateEvents a_event) { TransitionTo(a_event); }
    void ChangeStateTo(StateEvents a_event, Decision a_decision); // somebody runs for the ball, and so may the computer's batsmen
    bool IsIn(StateEvents a_event) const { return m_currentState && m_currentState->m_stateEvent == a_event; }
    template <class T = CFieldingState> Ref<T> GetCurrentState() const { return m_currentState.template As<T>(); }
    template <class T = CFieldingState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const {
        const auto found = m_DictFieldingStates.find(a_event);
        return found == m_DictFieldingStates.end() ? Ref<T>() : found->second.template As<T>();
    }
    std::vector<Ref<CFielder>> ListOfFielder() const;
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;

    Routine StartBattingAIRuns(float secondsToFieldAndThrow);
    static int RunsWithin(float seconds, float secondsForOne);
    static void CheckIfAIIsWinningTheMatchWithinTheseRuns();

protected:
    void Awake() override { S_FSM = this; }
};
