#include "devtools/HiddenPagesScene.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"

static bool IsAtMainMenu() { return CGameFSM::S_FSM && CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE); }

void HiddenPagesScene::Update() { Menu->SetActive(ArePagesSetUp && IsAtMainMenu()); }
void HiddenPagesScene::Start() {
    if (CGameFSM::S_FSM) return SetUpPages();
    Object().KeepAcrossScenes();
    Run(StartGameAndSetUpPages());
}
Routine HiddenPagesScene::StartGameAndSetUpPages() {
    Scenes::Load("SplashScene");
    co_await Until([] { return IsAtMainMenu(); });
    co_await Seconds(1);
    SetUpPages();
}
void HiddenPagesScene::SetUpPages() {
    CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::CareerMode;
    CGameSettings::m_userPlayedTutorial = true;
    // `CGameFSM` initialises its states when the game starts, which is before this scene adds its own.
    for (const auto& state : Object().InChildren<CGameState>())
        if (!state->m_fsm) state->Init(*CGameFSM::S_FSM, state->m_stateEvent);
    RemoveReplacementPages(); // takes this scene's pages out of the page list; `ReplaceGamePage` adds one of them
    for (const auto& page : Others)
        if (page->m_eStateInternal == CObjectBehaviour::GameBehaviourState::Idle) page->DoStart();
    if (Coins > 0) CGameSettings::AddUserCurrency(Coins);
    ArePagesSetUp = true;
}
void HiddenPagesScene::RemoveReplacementPages() {
    auto& pages = VQ_UIManager::Instance()->m_lstOfPages;
    std::erase_if(pages, [this](const auto& page) { return std::ranges::find(Others, page) != Others.end(); });
}
void HiddenPagesScene::ReplaceGamePage(size_t other) {
    if (!IsAtMainMenu()) CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::MAINMENU_STATE);
    RemoveReplacementPages();
    auto& pages = VQ_UIManager::Instance()->m_lstOfPages;
    // in front, because `VQ_UIManager` shows the first page that has the requested id
    pages.insert(pages.begin(), Others.at(other));
    CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::CareerMode;
}

DESCRIBE(HiddenPagesScene, Menu, Coins, Others)
