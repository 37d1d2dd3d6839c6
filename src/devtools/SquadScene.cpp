// Pages of the squad that no button of the game opens, and other variants of pages that have a button:
// ./play --scene tests/scenes/Squad
#include "data/CGameSettings_Cards.h"
#include "devtools/HiddenPagesScene.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"

using Page = VQ_UIPage_EUIPageId;
using Event = CGameState_StateEvents;

class SquadScene : public HiddenPagesScene {
public:
    void ShowSwap() { ReplacePageAndOpenScreen(0, Event::SWAP_PLAYER_STATE); }
    void ShowSwapLists() { ReplacePageAndOpenScreen(1, Event::SWAP_PLAYER_STATE); }
    void ShowAttributes() { ReplacePageAndOpenScreen(2, Event::PLAYER_UPGRADE_STATE); }
    void ShowBeforeMatch() { RemoveReplacementPages(), CGameFSM::S_FSM->ChangeToUpgradeBeforeMatch(); }
    void ShowSides() { // the new page for choosing a side appears in the next tournament that is started
        ReplaceGamePage(3);
        CGameFSM::S_FSM->ChangeStateToTournamentSelection();
    }
    void ShowVoices() {
        ReplaceGamePage(4);
        VQ_UIManager::Instance()->ShowPage(Page::COMMENTARY_SELECTION_PAGE);
    }
    void InvitePlayer() { RemoveReplacementPages(), VQ_UIManager::Instance()->ShowPage(Page::PLAYER_UPGRADE_POPUP); }
    void InviteTeam() { RemoveReplacementPages(), VQ_UIManager::Instance()->ShowPage(Page::TEAM_UPGRADE_POPUP); }

private:
    void ReplacePageAndOpenScreen(size_t other, Event screen) {
        ReplaceGamePage(other);
        const int somebody = SquadPages::PlayersInEleven(SquadPages::LoadSquadCards().Result()).front();
        if (screen == Event::SWAP_PLAYER_STATE)
            CGameFSM::S_FSM->ChangeToSwapPlayerState(somebody);
        else
            CGameFSM::S_FSM->ChangeToPlayerUpgradeState(somebody);
    }
};
DESCRIBE(SquadScene)
DESCRIBE_ACTIONS(SquadScene, ShowSwap, ShowSwapLists, ShowAttributes, ShowBeforeMatch, ShowSides, ShowVoices, InvitePlayer,
                 InviteTeam)
