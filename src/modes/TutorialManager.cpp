#include "modes/TutorialManager.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"

void TutorialManager::Awake() {
    Instance = this;
    LoadCurrentStep();
}
void TutorialManager::Init() { Preferences::Set(m_TutorialIndexKey, 0); }
void TutorialManager::LoadCurrentStep() {
    m_TutorialIndex = std::max(0, Preferences::Get(m_TutorialIndexKey, 0));
    const auto step = static_cast<size_t>(m_TutorialIndex);
    m_CurrentTutorialName = step < m_TutorialUIStateConfig.size() ? m_TutorialUIStateConfig[step].m_TutorialName : "";
}
bool TutorialManager::IsTutorialComplete() const {
    return m_CurrentTutorialName.empty() || !CGameSettings::HasUserSelectedTeam() ||
           Preferences::Get(m_TutorialCompletionKey, false);
}

void TutorialManager::StartTutorial() {
    if (m_IsPlayingTutorial) return;
    LoadCurrentStep();
    if (m_CurrentTutorialName.empty()) return;
    DebugUtils::Log("Starting tutorial " + std::to_string(m_TutorialIndex));
    ChangeUIStatusOnTutorialStart();
    m_IsPlayingTutorial = true;
}
void TutorialManager::HideCurrentStep() {
    if (!Instance) return;
    Instance->m_IsPlayingTutorial = false;
    Instance->ResetUIStatusOnTutorialComplete();
}
void TutorialManager::OnTutoriaStepComplete() {
    DebugUtils::Log("Tutorial step complete " + std::to_string(m_TutorialIndex));
    m_IsPlayingTutorial = false;
    if (m_TutorialIndex + 1 >= std::ssize(m_TutorialUIStateConfig)) return Preferences::Set(m_TutorialCompletionKey, true);
    ResetUIStatusOnTutorialComplete();
    Preferences::Set(m_TutorialIndexKey, m_TutorialIndex + 1);
    LoadCurrentStep();
}
void TutorialManager::ChangeUIStatusOnTutorialStart() {
    m_ActiveStatusDic.clear();
    m_InteractiveStatusDic.clear();
    const auto show = [this](const auto& objects, bool isShown) {
        for (const auto& object : objects) {
            if (!object) continue;
            m_ActiveStatusDic.emplace_back(object, object->IsActive());
            object->SetActive(isShown);
        }
    };
    const auto use = [this](const auto& controls, bool isUsable) {
        for (const auto& control : controls)
            if (control) m_InteractiveStatusDic.emplace_back(control, std::exchange(control->IsUsable, isUsable));
    };
    const auto& step = m_TutorialUIStateConfig[static_cast<size_t>(m_TutorialIndex)];
    show(step.m_OnStartActivateUI, true);
    show(step.m_OnStartDeActivateUI, false);
    use(step.m_OnStartInteractableUI, true);
    use(step.m_OnStartNonInteractableUI, false);
}
void TutorialManager::ResetUIStatusOnTutorialComplete() {
    for (const auto& [object, wasActive] : m_ActiveStatusDic)
        if (object) object->SetActive(wasActive);
    for (const auto& [control, wasUsable] : m_InteractiveStatusDic)
        if (control) control->IsUsable = wasUsable;
    m_ActiveStatusDic.clear();
    m_InteractiveStatusDic.clear();
}

void TutorialManager::UpdateGameState(CGameState_StateEvents state) {
    CGameSettings::careerMatchPlay = true;
    for (const auto page : {VQ_UIPage_EUIPageId::CAREERMODE_REWARD_DB, VQ_UIPage_EUIPageId::Loading_PAGE})
        VQ_UIManager::Instance()->HidePage(page);
    CGameFSM::S_FSM->ScoreClickSkipCallback();
    Delay(&CGameFSM::S_FSM->Object(), 0.5f, [state] {
        const auto game = CGameFSM::S_FSM;
        if (game->m_mainCamera) game->m_mainCamera->SetEnabled(false);
        CSceneLoadingHandler::Instance()->UnloadStadiumScene();
        game->TransitionTo(state);
    });
}
void TutorialManager::RemoveUnNecessaryScene(const std::string& name) {
    if (Scenes::IsLoaded(name)) Scenes::Unload(name);
}

DESCRIBE(TutorialUIStateConfig, m_TutorialName, m_OnStartActivateUI, m_OnStartDeActivateUI, m_OnStartInteractableUI,
         m_OnStartNonInteractableUI)
DESCRIBE_ENUM(ETutorialStepType, PopupMessage, GameStateUpdate)
DESCRIBE(TutorialManager, m_TutorialUIStateConfig)
