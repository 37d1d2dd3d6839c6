// Shows the page of a live scenario, which no button of the game opens, with an example match:
// ./play --scene tests/scenes/LiveScenario
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CQPLMatchData.h"
#include "liveops/LiveScenarios.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"

class LiveScenarioScene : public Behaviour {
public:
    Ref<CLiveScenarios> Page;
    Ref<COverStrip> Strip; // the template that is copied for each over
    CLiveScenarioMatchData Match;
    int UserTeam = 0, Lacking = 0; // `Lacking` is the id of a player whom the user does not own

protected:
    void Start() override {
        Object().KeepAcrossScenes();
        Run(Show());
    }

private:
    Routine Show() {
        const auto isAtMenu = [] {
            return CGameFSM::S_FSM && CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE);
        };
        if (!CGameFSM::S_FSM) Scenes::Load("SplashScene");
        co_await Until(isAtMenu);
        co_await Seconds(1);
        const auto pages = VQ_UIManager::Instance();
        if (!pages->GetPagebyID(Page->m_PageId)) pages->AddUIPage(Page);
        const auto game = CGameFSM::S_FSM;
        SetCurrentMode(CGameFSM::EGameMode::QuickMatch); // the lists of this mode contain all national teams
        DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(game->CurrentGameMode);
        game->SetUserTeamID(UserTeam);
        game->SetOppositionTeamID(Page->m_OpponentTeamID);
        game->SetAllPlayerAndTeamData();
        CGameSettings::SetPlayerOwn(Lacking, false);
        Match.SetData();
        for (const auto& over : Match.m_lstOfMatchData) {
            const auto strip = Instantiate(Strip->Object(), Page->m_OverStrips)->Get<COverStrip>();
            strip->Object().SetActive(true);
            strip->matchdata = over;
            strip->m_parentPage = Page;
            strip->SetCurrentBowlerAndBatsman(*over);
            Page->m_lstofGameobject.push_back(&strip->Object());
        }
        Page->SetData();
        game->TransitionTo(CGameState_StateEvents::LIVE_SCENARIO_STATE);
    }
};

DESCRIBE(LiveScenarioScene, Page, Strip, Match, UserTeam, Lacking)
