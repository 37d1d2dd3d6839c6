#include "bowling/CBowlingFSM.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "foundation/CStateMachine.h"
#include "foundation/DebugUtils.h"
#include "foundation/TypeText.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

template class CStateMachine<CBowlingState>;

Ref<CBowlingFSM> CBowlingFSM::s_BowlerFSM;

Ref<CBowlingModuleHandler> CBowlingState::Module() { return CGameModuleHandler::Instance()->BowlingModuleHandler(); }
Ref<CBowler> CBowlingState::Bowler() { return Module()->Bowler(); }
void CBowlingState::Start() {
    Initialize();
    if (const auto machine = CBowlingFSM::Instance())
        machine->AddState(this);
    else
        DebugUtils::Log("CBowlerFSM.Instance is NULL");
}
void CBowlingFSM::TransitionTo(StateEvents a_event) {
    const auto found = m_DictBowlerStates.find(a_event);
    if (found == m_DictBowlerStates.end())
        DebugUtils::Error("No such state found: '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
    else
        TransitionTo(found->second);
}
DESCRIBE(CBowlingFSM)
