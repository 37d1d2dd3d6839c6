// State machines for the wicket at each end: standing or broken.
#pragma once
#include "bowling/BowlingEnums.h"
#include "foundation/CMatchStateMachine.h"

class CStumpsFSM;
enum class CAnimationEnums_StumpsAnimation;

class CStumpsState : public CMachineState<CStumpsState, CStumpsFSM, CStumpsState_StateEvents> {};
extern template class CStateMachine<CStumpsState>;

class CStumpsFSM : public CMatchStateMachine<CStumpsFSM, CStumpsState> {
public:
    std::map<StateEvents, Ref<CStumpsState>>& m_DictGameStates = m_dicOfStates;
    std::vector<Ref<CStumpsState>> m_lstGameStates;
    Ref<CStumpsState>& m_currentStumpsState = m_currentState;

    CStumpsFSM() : CMatchStateMachine(Reentry::Restart) {}
    void Init() override { Bind(m_lstGameStates); }
    void AddState(Ref<CStumpsState> a_state) { m_lstGameStates.push_back(a_state); }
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
    void Initialize() override;
    void OnEnter() override;
};
class CStumpsBowledState : public CStumpsStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CStumpsStrikerDirectHitState : public CStumpsStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CStumpsDRSHitState : public CStumpsStrikerState { // the ball hits the wicket in the replay of a review
public:
    void Initialize() override;
    void OnEnter() override;
};
class CStumpsNonStrikerIdleState : public CStumpsNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CStumpsNonStrikerDirectHitState : public CStumpsNonStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
