// The pages of the squad that no button of the game opens, and the other forms of those that one does:
// ./play --scene tests/scenes/Squad
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "flow/CGameFSM.h"
#include "flow/SmallStates.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"

using Page = VQ_UIPage_EUIPageId;
using Event = CGameState_StateEvents;

class SquadScene : public Behaviour {
public:
    Ref<SceneObject> Menu;
    int Coins = 0; // that the player gets to try things with
    std::vector<Ref<VQ_UIPage>> Others; // stand in for the game's own pages of the same ids
    void ShowSwap() { Open(0, Event::SWAP_PLAYER_STATE); }
    void ShowSwapLists() { Open(1, Event::SWAP_PLAYER_STATE); }
    void ShowAttributes() { Open(2, Event::PLAYER_UPGRADE_STATE); }
    void ShowBeforeMatch() { Leave(), CGameFSM::S_FSM->ChangeToUpgradeBeforeMatch(); }
    void InvitePlayer() { Leave(), VQ_UIManager::Instance()->ShowPage(Page::PLAYER_UPGRADE_POPUP); }
    void InviteTeam() { Leave(), VQ_UIManager::Instance()->ShowPage(Page::TEAM_UPGRADE_POPUP); }

protected:
    void Update() override { Menu->SetActive(HasBegun && IsAtMenu()); }
    void Start() override {
        if (CGameFSM::S_FSM) return Begin();
        Object().KeepOverScenes();
        Run(StartGame());
    }

private:
    static bool IsAtMenu() { return CGameFSM::S_FSM && CGameFSM::S_FSM->IsCurrentState(Event::MAINMENU_STATE); }
    Routine StartGame() {
        Scenes::Load("SplashScene");
        co_await Until([] { return IsAtMenu(); });
        co_await Seconds(1);
        Begin();
    }
    void Begin() {
        CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::CareerMode;
        CGameSettings::m_userPlayedTutorial = true;
        Leave(); // the manager took them for pages of the game
        for (const auto& page : Others)
            if (page->m_eStateInternal == CObjectBehaviour::GameBehaviourState::Idle) page->DoStart();
        if (Coins > 0) CGameSettings::AddUserCurrency(Coins);
        HasBegun = true;
    }
    bool HasBegun = false;
    void Leave() {
        auto& pages = VQ_UIManager::Instance()->m_lstOfPages;
        std::erase_if(pages, [this](const auto& page) { return std::ranges::find(Others, page) != Others.end(); });
    }
    void Open(size_t other, Event screen) {
        if (!IsAtMenu()) CGameFSM::S_FSM->TransitionTo(Event::MAINMENU_STATE);
        Leave();
        auto& pages = VQ_UIManager::Instance()->m_lstOfPages;
        pages.insert(pages.begin(), Others.at(other)); // the first of an id is the one that is shown
        CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::CareerMode;
        const auto squad = CGameFSM::S_FSM->PlayerIds;
        const int somebody = *std::ranges::find_if(squad, CGameSettings::GetPlayerPartofEleven);
        if (screen == Event::SWAP_PLAYER_STATE)
            CGameFSM::S_FSM->ChangeToSwapPlayerState(somebody);
        else
            CGameFSM::S_FSM->ChangeToPlayerUpgradeState(somebody);
    }
};
DESCRIBE(SquadScene, Menu, Coins, Others)
DESCRIBE_ACTIONS(SquadScene, ShowSwap, ShowSwapLists, ShowAttributes, ShowBeforeMatch, InvitePlayer, InviteTeam)
