// State machine of the umpires: standing ready, giving signals, moving aside.
#pragma once
#include "foundation/CMatchStateMachine.h"

class CUmpire;
class CUmpireFSM;
class CUmpireModuleHandler;
enum class CAnimationEnums_UmpireAnimation;
enum class CUmpireState_StateEvents;

class CUmpireState : public CMachineState<CUmpireState, CUmpireFSM, CUmpireState_StateEvents> {
public:
    std::vector<Ref<CUmpire>> m_lstOfUmpire;
    void OnEnter() override;
    void OnExit() override;

protected:
    void Awake() override;
    static Ref<CUmpireModuleHandler> Umpires();
    void Play(CAnimationEnums_UmpireAnimation animation);
};

extern template class CStateMachine<CUmpireState>;

class CUmpireFSM : public CMatchStateMachine<CUmpireFSM, CUmpireState> {
public:
    static Ref<CUmpireFSM> S_FSM;
    static Ref<CUmpireFSM> Instance() { return S_FSM; }
    static std::vector<Ref<CUmpireState>> m_lstUmpireStates;
    std::map<StateEvents, Ref<CUmpireState>>& m_DictUmpireStates = m_dicOfStates;
    Ref<SceneObject> m_ParentTransform;

    CUmpireFSM() : CMatchStateMachine(Reentry::Ignore) {}
    static void AddState(Ref<CUmpireState> a_state) { AddStateToList(m_lstUmpireStates, a_state); }
    void Init() override { SetupStates(); }
    void SetupStates() { Bind(m_lstUmpireStates); }
    using CMatchStateMachine::ChangeStateTo;
    void ChangeStateTo(StateEvents a_event, Ref<SceneObject> a_parent);

protected:
    void Awake() override { S_FSM = this; }
};
