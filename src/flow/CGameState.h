#pragma once
#include "foundation/CState.h"
#include "platform/core/NamedEnum.h"

enum class CGameState_StateEvents;

// A screen, a step of the start-up or a phase around a match. Each state registers itself with `CGameFSM` when its scene is
// loaded.
class CGameState : public CState {
public:
    using StateEvents = CGameState_StateEvents;
    Ref<CGameFSM> m_fsm;
    Ref<CGameState> m_parentState;
    StateEvents m_stateEvent{};
    Ref<CGameState> m_lastState;  // the state to which the back button of this state's screen returns
    bool HasUserComeBack = false; // see the function of this name; true until the user leaves the screen

    void OnEnter() override;
    void OnExit() override {}
    virtual void Initialize() {} // derived classes set `m_stateEvent` here
    virtual Routine ExecuteLoading() { co_return; }
    virtual void LoadingComplete() {}
    virtual void ProceedToNextScreen();
    virtual void ProceedToNextScreen(const std::vector<std::string>&) {}
    virtual void ShephertzDataCallBackRecived();

    using CState::Init;
    void Init(CGameFSM& a_fsm);
    void Init(CGameFSM& a_fsm, StateEvents a_event); // also registers the state under this id
    void SetFSM(Ref<CGameFSM> a_fsm);
    Ref<CGameFSM> GetFSM() const { return m_fsm; }
    void TransitionTo(StateEvents a_event, bool a_useLoading = false);
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<CGameState> RevertBackToParent();
    Ref<CGameState> ParentState() const { return m_parentState; }
    void SetParentState(Ref<CGameState> state) { m_parentState = state; }
    StateEvents TransitionEvent() const { return m_stateEvent; }

protected:
    void Awake() override;
};

// Whether the back button has led the user to the current screen, from one that he had opened there: the store, the settings or
// the next page of a match's set-up. The page then keeps what he had chosen.
bool HasUserComeBack();

class CNoneGameState : public CGameState {
public:
    void Initialize() override;
};
