#include "officials/CeremonyStates.h"

#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/figure/AnimationSheet.h"

using Page = VQ_UIPage_EUIPageId;

void CCupceremonyState::OnExit() {
    CInGameState::OnExit();
    destroyUI();
}
void CCupceremonyState::destroyUI() { CGameFSM::S_FSM->DestroyGameRelatedAssets(); }

void CCheerleadersState::OnEnter() {
    CInGameState::OnEnter();
    m_currentTime = 0;
    CGameFSM::S_FSM->AddSkipPage();
    if (m_CheerLeaderWithStage) Cheerleader = Instantiate(*m_CheerLeaderWithStage);
    Commentary::Say(CGameSoundManager_CommentaryType::cheerleader);
    for (const Page page : {Page::PAUSE_BUTTON_PAGE, Page::PAUSE_PAGE}) VQ_UIManager::Instance()->HidePage(page);
}
void CCheerleadersState::GameUpdate(float a_fDeltaTime) {
    CInGameState::GameUpdate(a_fDeltaTime);
    m_currentTime += a_fDeltaTime;
    if (m_currentTime >= m_timetoWait) CGameModuleHandler::Instance()->ResetGamePlayBall();
}
void CCheerleadersState::OnExit() {
    CInGameState::OnExit();
    if (CGameFSM::S_FSM->PauseGame) return; // the show continues after the pause
    CGameFSM::S_FSM->RemoveSkipPage();
    if (Cheerleader) DestroyNow(std::exchange(Cheerleader, {}));
    if (const auto sounds = CGameSoundManager::Instance) sounds->StopSound(CSFX_Type::cheerleader);
}

void CCheerLeader::Start() {
    for (size_t i = 0; i < std::min(m_CheerLeaders.size(), m_Clothes.size()); ++i) {
        Dress(*m_CheerLeaders[i], m_Clothes[i]);
        for (const char* hand : {"LeftPalm", "RightPalm"})
            if (const auto palm = m_CheerLeaders[i]->Find(hand); palm && m_PomPom) Instantiate(*m_PomPom, palm)->SetActive(true);
    }
    PlayCheerLeader();
}
void CCheerLeader::PlayCheerLeader() {
    if (m_lstOfAnimation.empty()) return;
    const auto& dance =
        m_lstOfAnimation[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(m_lstOfAnimation.size())))];
    for (const auto& dancer : m_AnimCheerLeaders) dancer->Play(AnimationName(dance));
}
void CCupceremonyState::Initialize() { m_stateEvent = StateEvents::CupceremonyState; }
void CCheerleadersState::Initialize() { m_stateEvent = StateEvents::CheerleadersState; }

DESCRIBE(CCupceremonyState)
DESCRIBE(CCheerleadersState, m_timetoWait, m_CheerLeaderWithStage)
DESCRIBE(CCheerLeader, m_CheerLeaders, m_AnimCheerLeaders, m_lstOfAnimation, m_Clothes, m_PomPom)
