#include "officials/CUmpireFSM.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "flow/CGameFSM.h"
#include "foundation/CStateMachine.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/OfficialsEnums.h"
#include "officials/UmpireSignals.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"

template class CStateMachine<CUmpireState>;

Ref<CUmpireFSM> CUmpireFSM::S_FSM;
std::vector<Ref<CUmpireState>> CUmpireFSM::m_lstUmpireStates;

Ref<CUmpireModuleHandler> CUmpireState::Umpires() {
    return CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->UmpireModuleHandler() : Ref<CUmpireModuleHandler>();
}
void CUmpireState::Play(CAnimationEnums::UmpireAnimation animation) {
    if (const auto module = Umpires()) module->PlayUmpireAnimation(animation, m_lstOfUmpire);
}

void CUmpireState::Awake() {
    Initialize();
    CUmpireFSM::AddState(this);
}
void CUmpireState::OnEnter() {
    CState::OnEnter();
    const auto module = Umpires();
    if (!module) return;
    m_lstOfUmpire = module->ListOfUmpire();
    CGameSettings::isUmpireInMotion = false;
    using enum CUmpireState_StateEvents;
    if (m_stateEvent == Alert || m_stateEvent == Idle || m_stateEvent == Move)
        module->ResetUmpirePosition();
    else if (m_stateEvent != CutScene) {
        module->SetUmpireToCutSceneCamera();
        CGameSettings::isUmpireInMotion = true;
        if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->HideAllpages();
    }
}
void CUmpireState::OnExit() {
    CState::OnExit();
    const auto phases = CInGameFSM::InGameFSM();
    const bool isScene =
        CGameSettings::ReplayMode || (phases && phases->IsCurrentState(CInGameState_StateEvents::CinematicCutsceneState));
    // replays and cinematics need the skip button until they end
    if (CGameFSM::S_FSM && !isScene) CGameFSM::S_FSM->RemoveSkipPage();
}

void CUmpireFSM::ChangeStateTo(StateEvents a_event, Ref<SceneObject> a_parent) {
    m_ParentTransform = a_parent;
    TransitionTo(a_event);
}
DESCRIBE(CUmpireFSM)
