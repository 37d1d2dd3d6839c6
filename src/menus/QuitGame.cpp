#include "menus/QuitGame.h"
#include "flow/CGameFSM.h"
#include "foundation/VQ_UIManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/MenuSounds.h"

using enum CGameState_StateEvents;

void QuitGame::onClickYes() {
    VQ_UIManager::Instance()->HidePage(m_PageId);
    const auto& game = *CGameFSM::S_FSM;
    const auto isMatch = std::ranges::any_of(std::initializer_list{NETS_GAMEPLEY_STATE, GAMEPLAY_STATE, SCORECARD_STATE},
                                             [&](CGameState_StateEvents state) { return game.IsCurrentState(state); });
    if (isMatch) return QuitMatch();
    Application::Quit();
}
void QuitGame::onClickCancel() {
    MenuSounds::Button();
    VQ_UIManager::Instance()->HidePage(m_PageId);
    Time::SetScale(1);
    CGameFSM::S_FSM->PauseGame = false;
}
void QuitGame::QuitMatch() { NOT_BUILT(); }

DESCRIBE(QuitGame, m_PageId)
DESCRIBE_ACTIONS(QuitGame, onClickYes, onClickCancel, QuitMatch)
