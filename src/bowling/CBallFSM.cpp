#include "bowling/CBallFSM.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "foundation/CStateMachine.h"
#include "foundation/TypeText.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

template class CStateMachine<CBallState>;

std::vector<Ref<CBallState>> CBallFSM::m_lstBallStates;
Ref<CBallFSM> CBallFSM::S_FSM;

Ref<CBallModuleHandler> CBallState::Balls() {
    return CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->BallModuleHandler() : Ref<CBallModuleHandler>();
}
Ref<CBall> CBallState::GetBall() const {
    const auto module = Balls();
    return module ? module->Ball() : Ref<CBall>();
}
void CBallState::Awake() {
    Initialize();
    CBallFSM::AddState(this);
}
void CBallState::OnEnter() {
    CState::OnEnter();
    OnStateEnter(m_stateEvent);
}
void CBallFSM::ChangeStateTo(StateEvents a_event, Ref<SceneObject> a_parent) {
    m_ParentTransform = a_parent;
    TransitionTo(a_event);
}
void CBallFSM::TriggerEnter(Collider& other) {
    if (m_currentState) m_currentState->TriggerEnter(other);
}
void CBallFSM::TriggerExit(Collider& other) {
    if (m_currentState) m_currentState->TriggerExit(other);
}

DESCRIBE(CBallFSM)
