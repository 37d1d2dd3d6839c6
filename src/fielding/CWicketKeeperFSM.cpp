#include "fielding/CWicketKeeperFSM.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "foundation/CStateMachine.h"
#include "foundation/DebugUtils.h"
#include "foundation/TypeText.h"
#include "match/CGameModuleHandler.h"

template class CStateMachine<CWicketKeeperState>;
Ref<CWicketKeeperFSM> CWicketKeeperFSM::s_WicketKeeperFSM;
std::vector<Ref<CWicketKeeperState>> CWicketKeeperFSM::m_listOfWicketKeeperStates;

Ref<CWicketKeeperModuleHandler> CWicketKeeperState::Module() {
    return CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->WicketKeeperModuleHandler()
                                          : Ref<CWicketKeeperModuleHandler>();
}
Ref<CWicketKeeper> CWicketKeeperState::Keeper() { return Module() ? Module()->m_WicketKeeperInstance : Ref<CWicketKeeper>(); }
void CWicketKeeperState::Awake() {
    Initialize();
    CWicketKeeperFSM::AddState(this);
}
void CWicketKeeperState::SetFSM(Ref<CWicketKeeperFSM> a_fsm) {
    QB::CUtility::NullAssert(a_fsm, "Null FSM");
    m_fsm = a_fsm;
}

void CWicketKeeperFSM::AddState(Ref<CWicketKeeperState> a_state) {
    std::erase_if(m_listOfWicketKeeperStates, [](const auto& state) { return !state; });
    if (a_state && std::ranges::find(m_listOfWicketKeeperStates, a_state) == m_listOfWicketKeeperStates.end())
        m_listOfWicketKeeperStates.push_back(a_state);
}
void CWicketKeeperFSM::Init() {
    CStateMachine::Init();
    for (const auto& state : m_listOfWicketKeeperStates)
        if (state) state->SetFSM(this);
    BindStates(m_listOfWicketKeeperStates);
}
void CWicketKeeperFSM::ChangeStateTo(EStateEvents a_event) {
    const auto hub = CGameModuleHandler::Instance();
    const auto module = hub ? hub->WicketKeeperModuleHandler() : Ref<CWicketKeeperModuleHandler>();
    if (module && module->m_WicketKeeperInstance) TransitionTo(a_event);
}
void CWicketKeeperFSM::TransitionTo(EStateEvents a_event) {
    if (const auto state = GetState(a_event))
        TransitionTo(state);
    else
        DebugUtils::Log("No such state found: '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
}
void CWicketKeeperFSM::TransitionTo(Ref<CWicketKeeperState> a_state) {
    if (!a_state || a_state != m_currentState) CStateMachine::TransitionTo(a_state);
}

DESCRIBE(CWicketKeeperFSM)
