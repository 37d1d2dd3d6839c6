// The obsolete way to a single match and to the nets, which the game's menu has replaced: ./play --scene tests/scenes/OlderNets
#include "devtools/HiddenPagesScene.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"

using Event = CGameState_StateEvents;

class OlderNetsScene : public HiddenPagesScene {
public:
    // `Ways` is the page for choosing between a single match and the nets, `Practice` the settings of the nets. `VQ_UIManager`
    // does not know these pages, so this scene shows and hides them.
    Ref<SceneObject> Ways, Practice;
    void ShowWays() { CGameFSM::S_FSM->TransitionTo(Event::QUICKMATCH_MAIN_MENU_STATE); }

protected:
    void Update() override {
        HiddenPagesScene::Update();
        const auto game = CGameFSM::S_FSM;
        if (!game || !game->CurrentState) return;
        const bool isPractice = game->IsCurrentState(Event::PRACTICE_NETS_SETTINGS_PAGE_STATE);
        if (isPractice) VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::PRACTICE_NETS_SETTINGS_PAGE);
        Practice->SetActive(isPractice);
        Ways->SetActive(game->IsCurrentState(Event::QUICKMATCH_MAIN_MENU_STATE));
    }
};
DESCRIBE(OlderNetsScene, Ways, Practice)
DESCRIBE_ACTIONS(OlderNetsScene, ShowWays)
