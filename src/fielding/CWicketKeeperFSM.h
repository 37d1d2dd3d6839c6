// What the wicketkeeper does. Other modules request most changes of state. Each state is an object in the match's scene.
#pragma once
#include "foundation/CFSM.h"
#include "foundation/CState.h"

class CWicketKeeper;
class CWicketKeeperFSM;
class CWicketKeeperModuleHandler;
enum class CWicketKeeperState_EStateEvents;

class CWicketKeeperState : public CState {
public:
    using EStateEvents = CWicketKeeperState_EStateEvents;
    using StateEvents = EStateEvents;
    Ref<CWicketKeeperFSM> m_fsm;
    EStateEvents m_stateEvent{};
    virtual void Initialize() {} // each state sets its own `m_stateEvent` here
    void SetFSM(Ref<CWicketKeeperFSM> a_fsm);

protected:
    void Awake() override;
    static Ref<CWicketKeeperModuleHandler> Module();
    static Ref<CWicketKeeper> Keeper();
};
extern template class CStateMachine<CWicketKeeperState>;

class CWicketKeeperFSM : public CStateMachine<CWicketKeeperState> {
public:
    using EStateEvents = CWicketKeeperState_EStateEvents;
    static Ref<CWicketKeeperFSM> s_WicketKeeperFSM; // the state machine of the running match
    static Ref<CWicketKeeperFSM> Instance() { return s_WicketKeeperFSM; }
    static std::vector<Ref<CWicketKeeperState>> m_listOfWicketKeeperStates;
    static const std::vector<Ref<CWicketKeeperState>>& WicketKeeperStatesList() { return m_listOfWicketKeeperStates; }

    static void AddState(Ref<CWicketKeeperState> a_state);
    void Init() override;
    void ChangeStateTo(EStateEvents a_event);                    // does nothing if the match has no wicketkeeper
    void TransitionTo(EStateEvents a_event) override;            // a state that the match does not have is only logged
    void TransitionTo(Ref<CWicketKeeperState> a_state) override; // does nothing if the state is already active
    bool IsInState(EStateEvents a_event) const { return m_currentState && m_currentState->m_stateEvent == a_event; }

protected:
    void Awake() override { s_WicketKeeperFSM = this; }
};
