#pragma once
#include "foundation/CFSM.h"
#include "foundation/CState.h"
#include "platform/maths/Maths.h"

class CBatsman;
class CBatsmanFSM;
enum class CBatsmanState_StateEvents;

class CBatsmanState : public CState { // what one of the two batsmen does
public:
    using StateEvents = CBatsmanState_StateEvents;
    Ref<CBatsmanFSM> BatsmanFSM, m_BatsmanFSM; // the second one is the machine that it belongs to
    Ref<CBatsmanState> m_parentState;
    StateEvents m_stateEvent{};

    virtual void Initialize() {} // joins its machine and sets the event
    using CState::Init;
    void Init(CBatsmanFSM& a_fsm);
    void Init(CBatsmanFSM& a_fsm, StateEvents a_event); // binds it too
    void SetFSM(Ref<CBatsmanFSM> a_fsm);
    Ref<CBatsmanFSM> GetFSM() const { return m_BatsmanFSM; }
    void TransitionTo(StateEvents a_event);
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<CBatsmanState> RevertBackToParent();
    Ref<CBatsmanState> ParentState() const { return m_parentState; }
    void SetParentState(Ref<CBatsmanState> state) { m_parentState = state; }
    StateEvents TransitionEvent() const { return m_stateEvent; }
    void SetTransitionEvent(StateEvents event) { m_stateEvent = event; }

    // Either batsman has a side of the pitch to run on.
    Vec3 m_StrikerEndPosition{0}, m_NonStrikerEndPosition{0};
    virtual Ref<CBatsman> Batsman() const { return {}; }
    bool IsBatsmanNearTheCrease() const; // these two: at the end that he runs to
    bool IsBatReachedInsideCrease() const;
    bool IsBatsmanOutOfCrease() const;

protected:
    void StandAtMark(std::string_view tag, bool turns) const; // that the ground has for a scene between two balls
    Routine DiscussReview(Vec3 place);
    void Awake() override { Initialize(); }
};

extern template class CStateMachine<CBatsmanState>;

// The striker and the non-striker have one each. Their states join on waking; a match binds them when it begins. A request for
// the current state leaves it and enters it again.
class CBatsmanFSM : public CStateMachine<CBatsmanState> {
public:
    std::vector<Ref<CBatsmanState>> m_lstBatsmanStates;
    const std::vector<Ref<CBatsmanState>>& ListOfBastmanState() const { return m_lstBatsmanStates; }
    const std::map<StateEvents, Ref<CBatsmanState>>& DictOfBastmanState() const { return m_dicOfStates; }

    void Init() override;
    void SetupStates();
    void AddState(Ref<CBatsmanState> a_state);
    void InitialiseState(Ref<CBatsmanState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
    using CStateMachine::TransitionTo;
    void TransitionTo(StateEvents a_event) override; // nothing before a match has begun
    void ChangeStateTo(StateEvents a_event) { TransitionTo(a_event); }
    template <class T = CBatsmanState> Ref<T> GetCurrentState() const { return m_currentState.template As<T>(); }
    template <class T = CBatsmanState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const {
        return GetState(a_event).template As<T>();
    }

private:
    bool m_IsInitialised = false;
};
