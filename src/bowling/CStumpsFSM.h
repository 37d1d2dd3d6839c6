// What happens to the wicket at each end: it stands, or something has broken it.
#pragma once
#include "bowling/BowlingEnums.h"
#include "foundation/CFSM.h"

class CStumps;
class CStumpsFSM;
enum class CAnimationEnums_StumpsAnimation;

class CStumpsState : public CState {
public:
    using StateEvents = CStumpsState_StateEvents;
    Ref<CStumpsFSM> m_fsm;
    Ref<CStumpsState> m_parentState;
    StateEvents m_stateEvent{};

    virtual void Initialize() {} // sets the id
    using CState::Init;
    void Init(CStumpsFSM& a_fsm);
    void Init(CStumpsFSM& a_fsm, StateEvents a_event); // binds it too
    void SetFSM(Ref<CStumpsFSM> a_fsm);
    Ref<CStumpsFSM> GetFSM() const { return m_fsm; }
    void TransitionTo(StateEvents a_event);
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<CStumpsState> RevertBackToParent();
};

class CStumpsFSM : public CFSM {
public:
    using StateEvents = CStumpsState_StateEvents;
    std::map<StateEvents, Ref<CStumpsState>> m_DictGameStates;
    std::vector<Ref<CStumpsState>> m_lstGameStates;
    Ref<CStumpsState> m_currentStumpsState;

    void Init() override;
    void AddState(Ref<CStumpsState> a_state) { m_lstGameStates.push_back(a_state); }
    void AddTransition(Ref<CStumpsState> a_state, StateEvents a_event);
    virtual void TransitionTo(StateEvents a_event);
    void TransitionTo(Ref<CStumpsState> a_state); // also to the current one, which begins anew
    template <class T = CStumpsState> Ref<T> GetCurrentState() const { return m_currentStumpsState.template As<T>(); }
    template <class T = CStumpsState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const {
        const auto found = m_DictGameStates.find(a_event);
        return found == m_DictGameStates.end() ? Ref<T>() : found->second.template As<T>();
    }
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
};
class CStumpsStrikerFSM : public CStumpsFSM {
public:
    static Ref<CStumpsStrikerFSM> s_StumpsFSM;
    static Ref<CStumpsStrikerFSM> StumpsFSM() { return s_StumpsFSM; }

protected:
    void Awake() override { s_StumpsFSM = this; }
};
class CStumpsNonStrikerFSM : public CStumpsFSM {
public:
    static Ref<CStumpsNonStrikerFSM> s_StumpsFSM;
    static Ref<CStumpsNonStrikerFSM> StumpsFSM() { return s_StumpsFSM; }

protected:
    void Awake() override { s_StumpsFSM = this; }
};

class CStumpsStrikerState : public CStumpsState {
protected:
    void Start() override;
    static void Play(CAnimationEnums_StumpsAnimation animation);
};
class CStumpsNonStrikerState : public CStumpsState {
protected:
    void Start() override;
    static void Play(CAnimationEnums_StumpsAnimation animation);
};
class CStumpsStrikerIdleState : public CStumpsStrikerState {
public:
    void Initialize() override { m_stateEvent = StateEvents::StrikerIdle; }
    void OnEnter() override;
};
class CStumpsBowledState : public CStumpsStrikerState {
public:
    void Initialize() override { m_stateEvent = StateEvents::StrikerBowledState; }
    void OnEnter() override;
};
class CStumpsStrikerDirectHitState : public CStumpsStrikerState {
public:
    void Initialize() override { m_stateEvent = StateEvents::StrikerDirectHitState; }
    void OnEnter() override;
};
class CStumpsDRSHitState : public CStumpsStrikerState { // the ball of a review
public:
    void Initialize() override { m_stateEvent = StateEvents::StrikerDRSHitState; }
    void OnEnter() override;
};
class CStumpsNonStrikerIdleState : public CStumpsNonStrikerState {
public:
    void Initialize() override { m_stateEvent = StateEvents::NonStrikerIdle; }
    void OnEnter() override;
};
class CStumpsNonStrikerDirectHitState : public CStumpsNonStrikerState {
public:
    void Initialize() override { m_stateEvent = StateEvents::NonStrikerDirectHitState; }
    void OnEnter() override;
};
