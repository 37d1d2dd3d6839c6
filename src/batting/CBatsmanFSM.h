#pragma once
#include "foundation/CFSM.h"
#include "foundation/CState.h"
#include "platform/maths/Maths.h"

class CBatsman;
class CBatsmanFSM;
enum class CBatsmanState_StateEvents;

// A state of the striker or the non-striker, such as running or walking in.
class CBatsmanState : public CState {
public:
    using StateEvents = CBatsmanState_StateEvents;
    Ref<CBatsmanFSM> BatsmanFSM, m_BatsmanFSM; // the state belongs to m_BatsmanFSM; BatsmanFSM is unused
    Ref<CBatsmanState> m_parentState;
    StateEvents m_stateEvent{};

    virtual void Initialize() {} // adds the state to its state machine and sets m_stateEvent
    using CState::Init;
    void Init(CBatsmanFSM& a_fsm);
    // Also registers this state, so that the machine enters it on `a_event`.
    void Init(CBatsmanFSM& a_fsm, StateEvents a_event);
    void SetFSM(Ref<CBatsmanFSM> a_fsm);
    Ref<CBatsmanFSM> GetFSM() const { return m_BatsmanFSM; }
    void TransitionTo(StateEvents a_event);
    bool HasParent() const { return static_cast<bool>(m_parentState); }
    Ref<CBatsmanState> RevertBackToParent();
    Ref<CBatsmanState> ParentState() const { return m_parentState; }
    void SetParentState(Ref<CBatsmanState> state) { m_parentState = state; }
    StateEvents TransitionEvent() const { return m_stateEvent; }
    void SetTransitionEvent(StateEvents event) { m_stateEvent = event; }

    // The ends of the run. Each batsman runs on a different side of the pitch, so that they do not collide.
    Vec3 m_StrikerEndPosition{0}, m_NonStrikerEndPosition{0};
    virtual Ref<CBatsman> Batsman() const { return {}; }
    // IsBatsmanNearTheCrease and IsBatReachedInsideCrease test the end that the batsman runs to; IsBatsmanOutOfCrease tests both
    // ends.
    bool IsBatsmanNearTheCrease() const;
    bool IsBatReachedInsideCrease() const;
    bool IsBatsmanOutOfCrease() const;

protected:
    // Moves the batsman to the scene object with this tag. Each ground has such markers for cut-scenes.
    void MoveToSceneMarker(std::string_view tag, bool turns) const;
    Routine PlayReviewDiscussion(Vec3 place);
    void Awake() override { Initialize(); }
};

extern template class CStateMachine<CBatsmanState>;

// The state machine of one batsman; the striker and the non-striker have one each. States add themselves when they awake, and
// Init registers them when a match begins. A transition to the current state leaves it and enters it again.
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
    void TransitionTo(StateEvents a_event) override; // does nothing before a match has begun
    void ChangeStateTo(StateEvents a_event) { TransitionTo(a_event); }
    template <class T = CBatsmanState> Ref<T> GetCurrentState() const { return m_currentState.template As<T>(); }
    template <class T = CBatsmanState> Ref<T> GetStateByTransitionEvent(StateEvents a_event) const {
        return GetState(a_event).template As<T>();
    }

private:
    bool m_IsInitialised = false;
};
