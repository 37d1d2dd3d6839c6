// What the fielding side does. One state machine moves all fielders; most states act on the fielder who was chosen for the ball.
#pragma once
#include "foundation/CMatchStateMachine.h"

class CFielder;
class CFieldingFSM;
class CFieldingModuleHandler;
enum class CFieldingState_StateEvents;
namespace QB {
class CFieldingAIData;
}

class CFieldingState : public CMachineState<CFieldingState, CFieldingFSM, CFieldingState_StateEvents> {
protected:
    void Awake() override;
    static Ref<CFieldingModuleHandler> Module();
    static Ref<CFielder> FielderAt(int index); // empty if the index is out of range
};

extern template class CStateMachine<CFieldingState>;

class CFieldingFSM : public CMatchStateMachine<CFieldingFSM, CFieldingState> {
public:
    using Decision = std::shared_ptr<QB::CFieldingAIData>;
    static std::vector<Ref<CFieldingState>> m_lstFieldingStates;
    static std::vector<Ref<CFieldingState>>& ListOfFieldingState() { return m_lstFieldingStates; }
    static Ref<CFieldingFSM> S_FSM; // the state machine of the running match
    static Ref<CFieldingFSM> Instance() { return S_FSM; }
    std::map<StateEvents, Ref<CFieldingState>>& m_DictFieldingStates = m_dicOfStates;

    CFieldingFSM() : CMatchStateMachine(Reentry::ExitOnly) {}
    static void AddState(Ref<CFieldingState> a_state) { AddStateToList(m_lstFieldingStates, a_state); }
    void Init() override { Bind(m_lstFieldingStates); }
    using CMatchStateMachine::TransitionTo, CMatchStateMachine::ChangeStateTo;
    void TransitionTo(StateEvents a_event) override; // does nothing if the match has no such state
    // Also lets the AI's batsmen run, if the new state is a chase for the ball.
    void ChangeStateTo(StateEvents a_event, Decision a_decision);
    std::vector<Ref<CFielder>> ListOfFielder() const;

    Routine StartBattingAIRuns(float secondsToFieldAndThrow);
    static int RunsWithin(float seconds, float secondsForOne);
    static void CheckIfAIIsWinningTheMatchWithinTheseRuns();

protected:
    void Awake() override { S_FSM = this; }
};
