// Tests where the buttons of the header lead from each page.
#include "GameTest.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "menus/CSettingsPanel.h"
#include "menus/HeaderPanelScript.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "store/CoinParticlePlacementController.h"

namespace {
using enum CGameState_StateEvents;
using Screen = CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

class TransitionRecorder : public CGameFSM { // Records which state the header requests, instead of entering it.
public:
    std::optional<Screen> Target;
    void TransitionTo(Screen screen, bool) override { Target = screen; }

protected:
    void Start() override {}
};
class EmptyGameState : public CGameState {};
class EmptyPage : public VQ_UIPage {};
} // namespace
DESCRIBE(TransitionRecorder)
DESCRIBE(EmptyGameState)
DESCRIBE(EmptyPage)

class Header : public GameTest {
protected:
    Ref<TransitionRecorder> Machine;
    Ref<HeaderPanelScript> Bar;
    void SetUp() override {
        GameTest::SetUp();
        SceneObject::Create("Pages")->Add<VQ_UIManager>();
        Machine = SceneObject::Create("Machine")->Add<TransitionRecorder>();
        Bar = SceneObject::Create("Header")->Add<HeaderPanelScript>();
        AdvanceFrames(1);
    }
    template <class T> Ref<T> AddPage(Page id) {
        const auto page = SceneObject::Create("Page")->Add<T>();
        page->m_PageId = id;
        page->Object().SetActive(false);
        VQ_UIManager::Instance()->AddUIPage(page);
        return page;
    }
    static bool IsOpen(Page id) { return VQ_UIManager::Instance()->GetPagebyID(id)->Active; }
    // Presses a button of the header in the state `here`. The previous state is always NEWS_FEED, so the result NEWS_FEED means
    // that the button leads back.
    std::optional<Screen> Press(Screen here, void (HeaderPanelScript::*button)()) {
        static std::map<Screen, Ref<CGameState>> screens;
        auto& screen = screens[here];
        if (!screen) {
            screen = SceneObject::Create("Screen")->Add<EmptyGameState>();
            Machine->InitialiseState(screen, here);
            screen->m_lastState = SceneObject::Create("News")->Add<EmptyGameState>();
            screen->m_lastState->m_stateEvent = NEWS_FEED;
        }
        Machine->CurrentState = screen;
        Machine->Target.reset();
        (*Bar.*button)();
        return Machine->Target;
    }
};

TEST_F(Header, LeadsBackAndHome) {
    constexpr std::optional<Screen> nowhere, menu = MAINMENU_STATE, before = NEWS_FEED, cups = TOURNAMENT_MODE_SELECTION_STATE;
    struct BackAndHomeTargets {
        Screen From;
        std::optional<Screen> Back, Home;
    };
    for (const BackAndHomeTargets& way :
         std::vector<BackAndHomeTargets>{{LIVE_SCENARIO_STATE, menu, menu},
                                         {TOURNAMENT_MODE_SELECTION_STATE, menu, menu},
                                         {ZRT_ACADEMY_SEASON_SELECTION_STATE, menu, menu},
                                         {ZRT_VAULT_SEASON_SELECTION_STATE, menu, menu},
                                         {USER_PROFILE_STATE, menu, menu},
                                         {MULTIPLAYER_MODE_SELECTION_STATE, menu, menu},
                                         {WORLD_CUP_2023, menu, menu},
                                         {MATCH_OF_THE_DAY_TEAMSELECTION_STATE, menu, menu},
                                         {TEAMSELECTION_STATE, menu, menu},
                                         {TEST_MATCH_TEAM_SELECTION_STATE, menu, menu},
                                         {SWAP_PLAYER_STATE, before, menu},
                                         {STORE_PAGE, before, menu},
                                         {PLAYER_UPGRADE_STATE, before, menu},
                                         {TEAM_MANAGEMENT_STATE, before, menu},
                                         {UPGRADE_BEFORE_MATCH, menu, menu},
                                         {TEAM_UPGRADE_STATE, before, menu},
                                         {MY_TEAM_STATE, before, menu},
                                         {STADIUM_SELECTION_STATE, before, menu},
                                         {COMMENTATOR_SELECTION_STATE, menu, menu},
                                         {SETTINGS_STATE, before, menu},
                                         {QPL_TOURNAMENT_STATE, cups, menu},
                                         {VADUDO_DOV_ROUND_ROBIN_STATE, cups, menu},
                                         {GROUP_TOURNAMENT_STATE, cups, menu},
                                         {CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE, cups, menu},
                                         {CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE, cups, menu},
                                         {VORN_PREMIER_LEAGUE_TOURNAMENT_STATE, cups, menu},
                                         {TOURNAMENT_LEAGUE_STATE, cups, menu},
                                         {NEW_TEAM_SELECTION_STATE, cups, menu},
                                         {ZRT_ACADEMY_SELECTION_STATE, ZRT_ACADEMY_SEASON_SELECTION_STATE, menu},
                                         {ZRT_VAULT_CHALLENGE_SELECTION_STATE, ZRT_VAULT_SEASON_SELECTION_STATE, menu},
                                         {FLASHBACK_TEAMSELECTION_STATE, SUPER_OVER_SCORECARD_STATE, nowhere},
                                         {MULTI_PLAYER_TEAM_SELECTION_STATE, MULTIPLAYER_MODE_SELECTION_STATE, menu},
                                         {GAMEPLAY_STATE, nowhere, nowhere}}) {
        EXPECT_EQ(Press(way.From, &HeaderPanelScript::OnClickBack), way.Back) << "back from " << NameOf(way.From);
        EXPECT_EQ(Press(way.From, &HeaderPanelScript::OnClickHome), way.Home) << "home from " << NameOf(way.From);
    }
}

TEST_F(Header, AsksBeforeTheGameEnds) {
    AddPage<EmptyPage>(Page::QUIT_GAME_POPUP);
    Press(MAINMENU_STATE, &HeaderPanelScript::OnClickBack);
    EXPECT_TRUE(IsOpen(Page::QUIT_GAME_POPUP));
    EXPECT_FALSE(Press(MAINMENU_STATE, &HeaderPanelScript::OnClickBack));
    EXPECT_FALSE(IsOpen(Page::QUIT_GAME_POPUP));
}

TEST_F(Header, LeadsFromTheSettingsOfAMatchBackToItsPause) {
    AddPage<EmptyPage>(Page::PAUSE_PAGE);
    const auto settings = AddPage<CSettingsPanel>(Page::SETTINGS_PAGE);
    settings->Active = settings->m_IsMatchRunningInBackground = true;
    // back to the state from which the settings were opened
    EXPECT_EQ(Press(SETTINGS_STATE, &HeaderPanelScript::OnClickBack), NEWS_FEED);
    EXPECT_TRUE(IsOpen(Page::PAUSE_PAGE));
    EXPECT_FALSE(IsOpen(Page::SETTINGS_PAGE));
    settings->Active = settings->isDataComparePopupOn = true; // a popup over the page needs an answer first
    settings->m_IsMatchRunningInBackground = false;
    EXPECT_FALSE(Press(SETTINGS_STATE, &HeaderPanelScript::OnClickBack));
}

TEST_F(Header, CountsUpWhileCoinsFly) {
    const auto flight = SceneObject::Create("Flight")->Add<CoinParticlePlacementController>();
    UIManager::Instance()->GcParticle = &flight->Object();
    Bar->currencyText = SceneObject::Create("Coins")->Add<Label>();
    Bar->CoinValueUpdate(500);
    EXPECT_EQ(Bar->currencyText->Text, "500"); // no coins are flying yet
    flight->isAnimRun = true;
    flight->animDuration = 1;
    Bar->CoinValueUpdate(1500);
    AdvanceTime(0.52f);
    EXPECT_NEAR(std::stoi(Bar->currencyText->Text), 1000, 100);
    Bar->CoinValueUpdate(1400); // the balance changes again: the first animation must not end later and show the old balance
    AdvanceTime(2);
    EXPECT_EQ(Bar->currencyText->Text, "1400");
    Bar->CoinValueUpdate(200);
    EXPECT_EQ(Bar->currencyText->Text, "200"); // a lower balance is shown without an animation
    Bar->currencyText->Text = "";
    Bar->CoinValueUpdate(30000);
    EXPECT_EQ(Bar->currencyText->Text, "30000"); // a page that has just opened does not count up from 0
}
