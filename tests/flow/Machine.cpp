#include "Play.h"
#include "data/CGameSettings.h"
#include "flow/CGameFSM.h"
#include "flow/CLoadingState.h"
#include "foundation/CGameManager.h"
#include "foundation/CGenericDB.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"

namespace {
using enum CGameState_StateEvents;
using Lines = std::vector<std::string>;
Lines Heard;

class Screen : public CGameState {
public:
    std::function<void()> WhenEntered;
    void Say(const char* what) { Heard.push_back(Object().Name + " " + what); }
    void OnEnter() override {
        CGameState::OnEnter();
        Say("enters");
        if (WhenEntered) WhenEntered();
    }
    void OnExit() override { Say("exits"); }
    void GameUpdate(float) override { Say("ticks"); }
    void LateGameUpdate(float) override { Say("ticks late"); }
    void FixGameUpdate(float) override { Say("ticks fixed"); }
};
class Part : public CBaseModuleHandler {
public:
    void Say(const char* what) { Heard.push_back(Object().Name + " " + what); }
    void OnGameUpdate(float) override { Say("ticks"); }
    void OnLateGameUpdate(float) override { Say("ticks late"); }
    void OnFixGameUpdate(float) override { Say("ticks fixed"); }
};
class Clerk : public QB::CQBGameManager {
public:
    void Say(const char* what) { Heard.push_back(Object().Name + " " + what); }
    void OnGameUpdate(float) override { Say("ticks"); }
    void OnLateGameUpdate(float) override { Say("ticks late"); }
    void OnFixGameUpdate(float) override { Say("ticks fixed"); }
};
class BareMachine : public CGameFSM { // without the services of a real start
public:
    using CGameFSM::OnAppFocus;

protected:
    void Start() override { Init(); }
};
} // namespace
DESCRIBE(Screen)
DESCRIBE(Part)
DESCRIBE(Clerk)
DESCRIBE(BareMachine)

class Machine : public Play {
protected:
    Ref<BareMachine> Fsm;
    void SetUp() override {
        Play::SetUp();
        Heard.clear();
        Fsm = SceneObject::Create("Machine")->Add<BareMachine>();
    }
    static Ref<Screen> Add(CGameState_StateEvents id, const char* name) {
        const auto screen = SceneObject::Create(name)->Add<Screen>();
        screen->m_stateEvent = id;
        return screen;
    }
    static Lines Take() { return std::exchange(Heard, {}); }
    static std::string ThrownBy(const std::function<void()>& call) {
        try {
            call();
        } catch (const std::exception& error) { return error.what(); }
        return "nothing";
    }
};

TEST_F(Machine, LeavesAScreenBeforeItEntersTheNext) {
    const auto menu = Add(MAINMENU_STATE, "menu"), news = Add(NEWS_FEED, "news"), profile = Add(USER_PROFILE_STATE, "profile");
    Fsm->Init();
    Fsm->Init(); // a start that is tried again
    Fsm->TransitionTo(MAINMENU_STATE);
    EXPECT_FALSE(CGameFSM::PreviousState);
    news->WhenEntered = [&] {
        EXPECT_EQ(CGameFSM::PreviousState, menu);
        Fsm->TransitionTo(USER_PROFILE_STATE); // moves on at once
    };
    Fsm->TransitionTo(NEWS_FEED);
    EXPECT_EQ(Take(), (Lines{"menu enters", "menu exits", "news enters", "news exits", "profile enters"}));
    EXPECT_EQ(Fsm->CurrentState, profile);
    EXPECT_EQ(CGameFSM::PreviousState, news);
    EXPECT_EQ(Fsm->GetStateByTransitionEvent<Screen>(NEWS_FEED), news);
    EXPECT_FALSE(Fsm->GetStateByTransitionEvent(RESULT_STATE));
}

TEST_F(Machine, StaysWhereItIsWhenTheTargetIsMissing) {
    const auto menu = Add(MAINMENU_STATE, "menu");
    Fsm->Init();
    Fsm->TransitionTo(MAINMENU_STATE);
    Take();
    EXPECT_EQ(ThrownBy([&] { Fsm->TransitionTo(RESULT_STATE); }), "No such state found: 'RESULT_STATE' in FSM: 'Machine'");
    EXPECT_NE(ThrownBy([&] { Fsm->TransitionTo(Ref<CGameState>()); }).find("Nul state provided to fsm: Machine"),
              std::string::npos);
    EXPECT_NE(ThrownBy([&] { menu->RevertBackToParent(); }).find("null parent to revert for state: menu"), std::string::npos);
    const auto loading = SceneObject::Create("loading")->Add<CLoadingState>();
    Fsm->Init();
    Fsm->TransitionTo(MAINMENU_STATE);
    Take();
    EXPECT_EQ(ThrownBy([&] { Fsm->TransitionTo(GAMEPLAY_STATE, true); }), // or the player would look at a loading bar for ever
              "No such state found: 'GAMEPLAY_STATE' in FSM: 'Machine'");
    EXPECT_EQ(Take(), Lines{});
    EXPECT_EQ(Fsm->CurrentState, menu);
    DestroyNow(&loading->Object());
    Add(MAINMENU_STATE, "second menu");
    EXPECT_NE(ThrownBy([&] { Fsm->Init(); }), "nothing");
}

TEST_F(Machine, TicksScreenHubAndManagersInTurnAndNoneWhilePaused) {
    Add(MAINMENU_STATE, "menu");
    const auto hub = SceneObject::Create("hub")->Add<CGameModuleHandler>();
    for (const char* name : {"umpires", "batsmen"}) hub->AddModuleHandlerToList(SceneObject::Create(name)->Add<Part>());
    SceneObject::Create("managers")->Add<CGameManager>();
    SceneObject::Create("clerk")->Add<Clerk>();
    Frames(1);
    for (const auto& handler : hub->ModuleHandlersList()) handler->DoStart();
    Fsm->TransitionTo(MAINMENU_STATE);
    Fsm->m_startGameDuration = true;
    Take();
    Frames(1, 0.02f);
    EXPECT_EQ(Take(), (Lines{"umpires ticks fixed", "batsmen ticks fixed", "clerk ticks fixed", "menu ticks", "umpires ticks",
                             "batsmen ticks", "clerk ticks", "menu ticks late", "umpires ticks late", "batsmen ticks late",
                             "clerk ticks late"}));
    Fsm->PauseGame = true;
    Frames(5);
    EXPECT_EQ(Take(), Lines{});
    EXPECT_NEAR(Fsm->m_gameDuration, 0.02, 1e-6);
}

TEST_F(Machine, OpensItsGateOnceWhenEverythingIsThere) {
    enum Signal { Config, Services };
    SceneObject::Create("config")->Add<RemoteConfigController>();
    SceneObject::Create("services")->Add<Tavmo::Framework::PlatformServices::PlatformServices>();
    int way = 0;
    for (const auto& signals : std::vector<std::vector<Signal>>{
             {Config, Services}, {Services, Config}, {Config, Config, Services}, {Services, Services, Config, Config}}) {
        SCOPED_TRACE(way++);
        const auto fsm = SceneObject::Create("Machine")->Add<BareMachine>();
        Frames(1);
        const auto give = [&](Signal signal) {
            if (signal == Config)
                fsm->OnRemoteConfigFetched();
            else
                fsm->OnAllServicesInitialized();
        };
        CGameSettings::m_IsAddressableAssetsLoaded = true;
        for (size_t i = 0; i < signals.size(); ++i) {
            const bool isComplete = std::set(signals.begin(), signals.begin() + static_cast<long>(i)).size() == 2;
            EXPECT_EQ(Wait([&] { return fsm->m_StartedAfterServicesInit; }, 0.2f), isComplete);
            give(signals[i]);
        }
        fsm->PauseGame = true; // the gate does not wait for a pause to end
        EXPECT_TRUE(Wait([&] { return fsm->m_StartedAfterServicesInit; }, 2));
        DestroyNow(&fsm->Object());
    }
}

TEST_F(Machine, KeepsItsGateShutUntilTheDateIsKnown) {
    SceneObject::Create("services")->Add<Tavmo::Framework::PlatformServices::PlatformServices>();
    CGameSettings::m_IsAddressableAssetsLoaded = true;
    Fsm->m_ServicesInitialized = 2;
    Frames(5);
    EXPECT_FALSE(Fsm->m_StartedAfterServicesInit);
    Fsm->m_IsTodayDateIntialized = true;
    Frames(1);
    EXPECT_TRUE(Fsm->m_StartedAfterServicesInit);
}

TEST_F(Machine, RemembersHowLongAQuickMatchHasBeenPlayed) {
    Fsm->CurrentGameMode = CGameFSM::EGameMode::QuickMatch;
    Fsm->m_startGameDuration = true;
    Fsm->m_gameDuration = 3675.5;
    EXPECT_EQ(Fsm->GetGameModePlayDuration(), "01:01:15");
    Fsm->OnAppFocus(false);
    Fsm->m_gameDuration = 0;
    CGameFSM::AssignPreviousGameDuration();
    EXPECT_EQ(Fsm->m_gameDuration, 3675.5);
}

class Connection : public Play {};
TEST_F(Connection, LostAndRegainedLeavesTimeAsItWas) {
    Open("BaseScene");
    const auto fsm = CGameFSM::S_FSM;
    fsm->m_CheckInternetConnection = true;
    for (const float scale : {1.0f, 1.25f, 0.0f}) { // 0: the match was paused
        Time::SetScale(scale);
        fsm->OnNetowrkLost({});
        fsm->OnNetowrkLost({});
        EXPECT_EQ(Time::Scale(), 0);
        fsm->OnNetowrkGained({});
        EXPECT_EQ(Time::Scale(), scale);
    }
}

TEST_F(Connection, LeavingTheTossOfAnOnlineMatchLeadsToTheMenu) {
    Open("BaseScene");
    const auto fsm = CGameFSM::S_FSM;
    fsm->InitialiseState(SceneObject::Create("toss")->Add<Screen>(), TOSS_STATE);
    fsm->TransitionTo(TOSS_STATE);
    fsm->OnAppMinimiseForMultiplayer();
    Frames(2);
    EXPECT_TRUE(fsm->IsCurrentState(MAINMENU_STATE));
    EXPECT_EQ(CGenericDB::Get()->m_TxtTitle->Text, "SESSION ENDED");
}
