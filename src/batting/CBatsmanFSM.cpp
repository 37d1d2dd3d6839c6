/*
 * Ties the batting states to the state machine that owns them and gives the states shared helpers:
 * position tests against the crease, placement at scene markers and the pose for a review
 * discussion. States gather in m_lstBatsmanStates through AddState; CBatsmanFSM::Init then empties
 * the table of registered states and hands each listed state its machine and its event. A state
 * asks for a change through its own TransitionTo, which forwards to the machine, so SetFSM has to
 * run first.
 */
#include "batting/CBatsmanFSM.h"
#include "batting/CBatsman.h"
#include "foundation/CStateMachine.h"
#include "foundation/TypeText.h"
#include "platform/animation/Animator.h"

template class CStateMachine<CBatsmanState>;

void CBatsmanState::SetFSM(Ref<CBatsmanFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_BatsmanFSM = a_fsm;
}
void CBatsmanState::Init(CBatsmanFSM& a_fsm) {
    SetFSM(&a_fsm);
    Init();
}
void CBatsmanState::Init(CBatsmanFSM& a_fsm, StateEvents a_event) {
    Init(a_fsm);
    a_fsm.AddTransition(this, a_event);
}
void CBatsmanState::TransitionTo(StateEvents a_event) {
    QB::CUtility::NullAssert(m_BatsmanFSM, "null base fsm");
    m_BatsmanFSM->TransitionTo(a_event);
}
// The parent is entered through its own m_stateEvent, so it must be registered with the same
// machine under that event.
Ref<CBatsmanState> CBatsmanState::RevertBackToParent() {
    QB::CUtility::NullAssert(m_parentState, "null parent to revert for state: " + Object().Name);
    TransitionTo(m_parentState->m_stateEvent);
    return m_parentState;
}

using Crease = Batsman_Constants::Config::Striker;
using enum CBatsman_ERunningStatus;

// How far the batsman has come along the pitch, towards the end that he runs to or has just reached. The lowest number, far
// from any crease, if he has not run.
static float ZInRunningDirection(CBatsman_ERunningStatus status, float z) {
    switch (status) {
    case RunningForStrikerEnd:
    case ReachedStrikerEnd: return z;
    case RunningForNonStrikerEnd:
    case ReachedNonStrikerEnd: return -z;
    default: return std::numeric_limits<float>::lowest();
    }
}
// Running to the non-striker's end with the feet at z = -9 gives 9, so one limit serves both ends.
// A batsman who has not run gives the lowest float and fails the test.
bool CBatsmanState::IsBatsmanNearTheCrease() const {
    const auto batsman = Batsman();
    return batsman && ZInRunningDirection(batsman->ERunningStatus, batsman->FeetPosition().z) >= Crease::NearTheCreasePositionZ;
}
bool CBatsmanState::IsBatReachedInsideCrease() const {
    const auto batsman = Batsman();
    if (!batsman) return false;
    // Without a bone for the tip of the bat, the avatar's own position stands in for it.
    const float bat = (batsman->m_BatBoneTip ? *batsman->m_BatBoneTip : batsman->Object()).Position().z;
    return ZInRunningDirection(batsman->ERunningStatus, bat) >= Crease::RunOut_Crease_Z_Position;
}
bool CBatsmanState::IsBatsmanOutOfCrease() const {
    const auto batsman = Batsman();
    return batsman && std::abs(batsman->FeetPosition().z) < Crease::RunOut_Crease_Z_Position;
}

void CBatsmanState::MoveToSceneMarker(std::string_view tag, bool turns) const {
    const auto marks = FindByTag(tag);
    const auto batsman = Batsman();
    if (marks.empty() || !batsman) return;
    batsman->Object().SetPosition(marks.front()->Position());
    if (turns) batsman->Object().SetRotation(marks.front()->Rotation());
}
Routine CBatsmanState::PlayReviewDiscussion(Vec3 place) {
    const auto animator = Batsman() ? Batsman()->m_Animator : Ref<Animator>();
    if (!animator) co_return;
    // The animator is disabled for a moment, because the current clip would move the batsman away from the new position.
    animator->SetEnabled(false);
    // Another state may become current during the waits, so this is asked again after each one. A
    // state without a machine never counts as skipped.
    const auto isSkipped = [this] { return m_BatsmanFSM && m_BatsmanFSM->m_currentState.Get() != this; };
    co_await Seconds(0.05f);
    if (!Batsman() || !animator) co_return;
    if (!isSkipped()) {
        Batsman()->Object().SetPosition(place);
        co_await Seconds(0.05f);
        if (!animator) co_return;
    }
    // Happens even when the discussion is skipped, or the avatar would stay frozen in the next
    // state.
    animator->SetEnabled(true);
    if (!isSkipped()) animator->SetTrigger("BT_DRS_Discussion");
}

void CBatsmanFSM::Init() {
    CStateMachine::Init();
    m_currentState = m_previousState = {};
    m_dicOfStates.clear();
    // Set before the states are initialised, because TransitionTo ignores events until then.
    m_IsInitialised = true;
    SetupStates();
}
void CBatsmanFSM::SetupStates() {
    // The loop walks a copy, so a state that calls AddState from its Init cannot invalidate the
    // iteration.
    for (const auto& state : std::vector(m_lstBatsmanStates))
        if (state) state->Init(*this, state->m_stateEvent);
}
void CBatsmanFSM::AddState(Ref<CBatsmanState> a_state) {
    std::erase_if(m_lstBatsmanStates, [](const auto& state) { return !state; });
    if (a_state) m_lstBatsmanStates.push_back(a_state);
}
void CBatsmanFSM::TransitionTo(StateEvents a_event) {
    if (m_IsInitialised) CStateMachine::TransitionTo(a_event);
}
