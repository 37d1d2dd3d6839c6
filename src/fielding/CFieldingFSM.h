// What the fielding side does. One machine moves them all; most states act on the fielder who was chosen for the ball.
#pragma once
#include "foundation/CMatchMachine.h"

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
    static Ref<CFielder> FielderAt(int index); // none beyond the list
};

extern template class CStateMachine<CFieldingState>;

class CFieldingFSM : public CMatchMachine<CFieldingFSM, CFieldingState> {
public:
    using Decision = std::shared_ptr<QB::CFieldingAIData>;
    static std::vector<Ref<CFieldingState>> m_lstFieldingStates;
    static std::vector<Ref<CFieldingState>>& ListOfFieldingState() { return m_lstFieldingStates; }
    static Ref<CFieldingFSM> S_FSM; // of the running match
    static Ref<CFieldingFSM> Instance() { return S_FSM; }
    std::map<StateEvents, Ref<CFieldingState>>& m_DictFieldingStates = m_dicOfStates;

    CFieldingFSM() : CMatchMachine(Again::Leaves) {}
    static void AddState(Ref<CFieldingState> a_state) { Know(m_lstFieldingStates, a_state); }
    void Init() override { Bind(m_lstFieldingStates); }
    using CMatchMachine::TransitionTo, CMatchMachine::ChangeStateTo;
    void TransitionTo(StateEvents a_event) override;              // nothing where the match has no such state
    void ChangeStateTo(StateEvents a_event, Decision a_decision); // somebody runs for the ball, and so may the computer's batsmen
    std::vector<Ref<CFielder>> ListOfFielder() const;

    Routine StartBattingAIRuns(float secondsToFieldAndThrow);
    static int RunsWithin(float seconds, float secondsForOne);
    static void CheckIfAIIsWinningTheMatchWithinTheseRuns();

protected:
    void Awake() override { S_FSM = this; }
};
