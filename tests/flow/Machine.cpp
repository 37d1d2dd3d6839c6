#include "GameTest.h"
#include "RecordedCalls.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CLoadingState.h"
#include "flow/CNewLoadingPage.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameProgram.h"
#include "foundation/CGameManager.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/JSON.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "loading/CUserProfileJW.h"
#include "loading/StorageManager.h"
#include "match/CGameModuleHandler.h"
#include "modes/CFTUEManager.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include "services/StubServerBackend.h"

namespace {
using enum CGameState_StateEvents;
class Screen : public CallRecorder<CGameState> {
public:
    bool ShouldFailLoading = false;
    Routine ExecuteLoading() override {
        if (ShouldFailLoading) throw std::runtime_error("there is no ground");
        co_return;
    }
    std::function<void()> EnterCallback;
    void OnEnter() override {
        CGameState::OnEnter();
        RecordCall("enters");
        if (EnterCallback) EnterCallback();
    }
    void OnExit() override { RecordCall("exits"); }
    void GameUpdate(float) override { RecordCall("ticks"); }
    void LateGameUpdate(float) override { RecordCall("ticks late"); }
    void FixGameUpdate(float) override { RecordCall("ticks fixed"); }
};
class RecordingModuleHandler : public CallRecorder<CBaseModuleHandler> {
public:
    void OnGameUpdate(float) override { RecordCall("ticks"); }
    void OnLateGameUpdate(float) override { RecordCall("ticks late"); }
    void OnFixGameUpdate(float) override { RecordCall("ticks fixed"); }
};
class RecordingManager : public CallRecorder<QB::CQBGameManager> {
public:
    void OnGameUpdate(float) override { RecordCall("ticks"); }
    void OnLateGameUpdate(float) override { RecordCall("ticks late"); }
    void OnFixGameUpdate(float) override { RecordCall("ticks fixed"); }
};
class GameProgramWithoutServices : public GameProgram {
public:
    using GameProgram::OnAppFocus;

protected:
    void Start() override { Init(); }
};
} // namespace
DESCRIBE(Screen)
DESCRIBE(RecordingModuleHandler)
DESCRIBE(RecordingManager)
DESCRIBE(GameProgramWithoutServices)

class Machine : public GameTest {
protected:
    Ref<GameProgramWithoutServices> Fsm;
    void SetUp() override {
        GameTest::SetUp();
        RecordedCalls.clear();
        Fsm = SceneObject::Create("Machine")->Add<GameProgramWithoutServices>();
    }
    static Ref<Screen> Add(CGameState_StateEvents id, const char* name) {
        const auto screen = SceneObject::Create(name)->Add<Screen>();
        screen->m_stateEvent = id;
        return screen;
    }
    static std::string ExceptionText(const std::function<void()>& call) {
        try {
            call();
        } catch (const std::exception& error) { return error.what(); }
        return "nothing";
    }
};

TEST_F(Machine, LeavesAScreenBeforeItEntersTheNext) {
    const auto menu = Add(MAINMENU_STATE, "menu"), news = Add(NEWS_FEED, "news"), profile = Add(USER_PROFILE_STATE, "profile");
    Fsm->Init();
    Fsm->Init(); // the start is repeated after a lost connection
    Fsm->TransitionTo(MAINMENU_STATE);
    EXPECT_FALSE(CGameFSM::PreviousState);
    news->EnterCallback = [&] {
        EXPECT_EQ(CGameFSM::PreviousState, menu);
        Fsm->TransitionTo(USER_PROFILE_STATE); // requests another state while this one is still being entered
    };
    Fsm->TransitionTo(NEWS_FEED);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"menu enters", "menu exits", "news enters", "news exits", "profile enters"}));
    EXPECT_EQ(Fsm->CurrentState, profile);
    EXPECT_EQ(CGameFSM::PreviousState, news);
    EXPECT_EQ(Fsm->GetStateByTransitionEvent<Screen>(NEWS_FEED), news);
    EXPECT_FALSE(Fsm->GetStateByTransitionEvent(RESULT_STATE));
}

TEST_F(Machine, OlderPagesLeadStraightIntoTheMatchThatIsSetUp) {
    Add(MAINMENU_STATE, "menu"), Add(GAMEPLAY_STATE, "match");
    Fsm->Init();
    for (const auto play : {&CGameFSM::QuickMatchMainMenuPageBowlOutButtonPressed, &CGameFSM::QuickMatchSuperOverButtonPressed,
                            &CGameFSM::QuickMatchQuickPlayButtonClicked, &CGameFSM::TeamManagementPlayButtonClicked,
                            &CGameFSM::TournamentFixtureOnClickPlayCallback}) {
        Fsm->TransitionTo(MAINMENU_STATE);
        ((*Fsm).*play)();
        EXPECT_TRUE(Fsm->IsCurrentState(GAMEPLAY_STATE));
    }
}

TEST_F(Machine, StaysWhereItIsWhenTheTargetIsMissing) {
    const auto menu = Add(MAINMENU_STATE, "menu");
    Fsm->Init();
    Fsm->TransitionTo(MAINMENU_STATE);
    TakeRecordedCalls();
    EXPECT_EQ(ExceptionText([&] { Fsm->TransitionTo(RESULT_STATE); }), "No such state found: 'RESULT_STATE' in FSM: 'Machine'");
    EXPECT_NE(ExceptionText([&] { Fsm->TransitionTo(Ref<CGameState>()); }).find("Nul state provided to fsm: Machine"),
              std::string::npos);
    EXPECT_NE(ExceptionText([&] { menu->RevertBackToParent(); }).find("null parent to revert for state: menu"),
              std::string::npos);
    const auto loading = SceneObject::Create("loading")->Add<CLoadingState>();
    Fsm->Init();
    Fsm->TransitionTo(MAINMENU_STATE);
    TakeRecordedCalls();
    // a missing state must fail before the loading page is shown, because this page would never close
    EXPECT_EQ(ExceptionText([&] { Fsm->TransitionTo(GAMEPLAY_STATE, true); }),
              "No such state found: 'GAMEPLAY_STATE' in FSM: 'Machine'");
    EXPECT_EQ(TakeRecordedCalls(), Lines{});
    EXPECT_EQ(Fsm->CurrentState, menu);
    DestroyNow(&loading->Object());
    Add(MAINMENU_STATE, "second menu");
    EXPECT_NE(ExceptionText([&] { Fsm->Init(); }), "nothing");
}

TEST_F(Machine, TicksScreenHubAndManagersInTurnAndNoneWhilePaused) {
    Add(MAINMENU_STATE, "menu");
    const auto hub = SceneObject::Create("hub")->Add<CGameModuleHandler>();
    for (const char* name : {"umpires", "batsmen"})
        hub->AddModuleHandlerToList(SceneObject::Create(name)->Add<RecordingModuleHandler>());
    SceneObject::Create("managers")->Add<CGameManager>();
    SceneObject::Create("clerk")->Add<RecordingManager>();
    AdvanceFrames(1);
    for (const auto& handler : hub->ModuleHandlersList()) handler->DoStart();
    Fsm->TransitionTo(MAINMENU_STATE);
    Fsm->m_startGameDuration = true;
    TakeRecordedCalls();
    AdvanceFrames(1, 0.02f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"umpires ticks fixed", "batsmen ticks fixed", "clerk ticks fixed", "menu ticks",
                                          "umpires ticks", "batsmen ticks", "clerk ticks", "menu ticks late",
                                          "umpires ticks late", "batsmen ticks late", "clerk ticks late"}));
    Fsm->PauseGame = true;
    AdvanceFrames(5);
    EXPECT_EQ(TakeRecordedCalls(), Lines{});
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
        const auto fsm = SceneObject::Create("Machine")->Add<GameProgramWithoutServices>();
        AdvanceFrames(1);
        const auto give = [&](Signal signal) {
            if (signal == Config)
                fsm->OnRemoteConfigFetched();
            else
                fsm->OnAllServicesInitialized();
        };
        CGameSettings::m_IsAddressableAssetsLoaded = true;
        for (size_t i = 0; i < signals.size(); ++i) {
            const bool isComplete = std::set(signals.begin(), signals.begin() + static_cast<long>(i)).size() == 2;
            EXPECT_EQ(WaitUntil([&] { return fsm->m_StartedAfterServicesInit; }, 0.2f), isComplete);
            give(signals[i]);
        }
        fsm->PauseGame = true; // the start-up must finish even while the game is paused
        EXPECT_TRUE(WaitUntil([&] { return fsm->m_StartedAfterServicesInit; }, 2));
        DestroyNow(&fsm->Object());
    }
}

TEST_F(Machine, KeepsItsGateShutUntilTheDateIsKnown) {
    SceneObject::Create("services")->Add<Tavmo::Framework::PlatformServices::PlatformServices>();
    CGameSettings::m_IsAddressableAssetsLoaded = true;
    Fsm->m_ServicesInitialized = 2;
    AdvanceFrames(5);
    EXPECT_FALSE(Fsm->m_StartedAfterServicesInit);
    Fsm->m_IsTodayDateIntialized = true;
    AdvanceFrames(1);
    EXPECT_TRUE(Fsm->m_StartedAfterServicesInit);
}

TEST_F(Machine, KnowsTheTimeAfterANightInWhichItWaitedForTheAnswer) {
    struct Server : StubServerBackend {
        Reply<DateTime> Now() override { return Answering(DateTime::Utc()); }
    };
    ServiceSlot<Backend>() = std::make_shared<Server>();
    Fsm->RefreshTodayDate({});
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 8 * 3600).c_str(), true);
    AdvanceFrames(5);
    EXPECT_NEAR(static_cast<double>(Fsm->GetCurrentServerTime().Seconds), static_cast<double>(DateTime::Utc().Seconds), 2);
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

TEST_F(Machine, TakesOverWhatAnOlderReleaseSaved) {
    GameDataFolder::Write("UserSave", R"({"uid": "abc", "pro1": "1", "pro2": "1200,5", "fbId": "f"})");
    Fsm->Init();
    EXPECT_FALSE(GameDataFolder::Read("UserSave"));
    EXPECT_EQ(JSON(StorageManager::Instance().ReadFromGameSpecificData()).ToString(),
              JSON(R"({"uid":"abc","pro2":"1200,5"})").ToString());
    EXPECT_EQ(JSON(StorageManager::Instance().ReadFromUserData()).ToString(), JSON(R"({"uid":"abc","pro1":"1"})").ToString());
    GameDataFolder::Write("UserSave", R"({"uid": "ab)");
    Fsm->Init(); // a damaged file must not stop the program from starting
    EXPECT_FALSE(GameDataFolder::Read("UserSave"));
    EXPECT_TRUE(Fsm->m_IsGameInitialized);
}

// Tests which screen follows on which, with the states of the base scene. `AddMissingStates` adds empty states in place of
// missing ones.
class ScreenFlowTest : public GameTest {
protected:
    Ref<GameProgram> Fsm;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        Fsm = GameProgram::Instance();
        CGameSettings::m_userPlayedTutorial = true;
    }
    void AddMissingStates(std::initializer_list<CGameState_StateEvents> ids) {
        for (const auto id : ids)
            if (!Fsm->GetStateByTransitionEvent(id)) Fsm->InitialiseState(SceneObject::Create(NameOf(id))->Add<Screen>(), id);
    }
};

TEST_F(ScreenFlowTest, OfANewPlayerGoesOnWhereHeStopped) {
    using Stage = CFTUEManager_eFTUEStatus;
    AddMissingStates({FIRST_INNING_ENTRY_STATE, WORLD_TOUR_RESULTS_STATE});
    struct Case {
        Stage Stored, Resumed;
        CGameState_StateEvents Screen;
    };
    for (const auto& [stored, resumed, screen] :
         {Case{Stage::Start, Stage::Splash, FIRST_INNING_ENTRY_STATE},
          {Stage::Bowling, Stage::Splash, FIRST_INNING_ENTRY_STATE},
          {Stage::MainMenuWorldCupMatch, Stage::QuickMatchResult, MAINMENU_STATE},
          {Stage::ResultPageDetails, Stage::MainMenuWorldCupMatch, WORLD_TOUR_RESULTS_STATE},
          {Stage::Complete, Stage::Complete, MAINMENU_STATE}}) {
        SCOPED_TRACE(NameOf(stored));
        CUserProfileJW::Instance().SetFTUEStatus(stored, false);
        CGameSettings::SkipFTUEClicked = true;
        Fsm->OnCrossPromotionLoginBackClicked();
        EXPECT_EQ(Fsm->CurrentState->m_stateEvent, screen);
        EXPECT_EQ(Fsm->FTUEManager()->GetStatus(), resumed);
        EXPECT_FALSE(CGameSettings::SkipFTUEClicked);
    }
}

TEST_F(ScreenFlowTest, AfterAMatchFollowsTheMode) {
    using Mode = CGameFSM_EGameMode;
    using Sides = CGameSettings::TeamIdMode;
    AddMissingStates({NONE_STATE, TOSS_STATE, ONLY_BATTING_TOURNAMENT_MAP_STATE, TOURNAMENT_MODE_SELECTION_STATE,
                      QPL_TOURNAMENT_STATE, VADUDO_DOV_ROUND_ROBIN_STATE, ZRT_VAULT_CHALLENGE_SELECTION_STATE,
                      ZRT_ACADEMY_SELECTION_STATE, CUSTOM_SUPER_OVER_STATE, WORLD_CUP_2023, CAREER_MODE_STATE});
    struct Case {
        Mode PlayedMode;
        CGameState_StateEvents Next; // NONE_STATE: other code opens the next screen
        std::function<void()> Given = [] {};
    };
    const auto quit = [] { CGameSettings::m_bGameForceQuit = true; };
    int number = 0;
    for (const Case& c : std::vector<Case>{
             {Mode::QuickMatch, MAINMENU_STATE},
             {Mode::QuickMatch, NONE_STATE, [] { CGameSettings::m_userPlayedTutorial = false; }},
             {Mode::QuickMatch, FIRST_INNING_ENTRY_STATE,
              [] { CGameSettings::m_IsSuperOverMatchOnDraw = true; }}, // a super over after a tie has no second toss
             {Mode::Store, NONE_STATE},
             {Mode::Multiplayer, MAINMENU_STATE},
             {Mode::MatchOfTheDay, MAINMENU_STATE},
             {Mode::OnlyBatting, MAINMENU_STATE},
             {Mode::OnlyBatting, ONLY_BATTING_TOURNAMENT_MAP_STATE, [] { Preferences::Set("UserOnlyBatsFavTeamsId", 40011); }},
             {Mode::LiveChallenge, MAINMENU_STATE},
             {Mode::LiveChallenge, NONE_STATE, [this] { Fsm->m_isLiveopsRetry = true; }}, // the next try follows
             {Mode::LiveChallenge, MAINMENU_STATE, quit},
             {Mode::ZRTVault, ZRT_VAULT_CHALLENGE_SELECTION_STATE, quit},
             {Mode::ZRTAcademy, ZRT_ACADEMY_SELECTION_STATE},
             {Mode::ZRTAcademy, MAINMENU_STATE, quit},
             {Mode::WorldCup23, WORLD_CUP_2023},
             {Mode::WorldCup23, WORLD_CUP_2023, quit},
             {Mode::SkillMatch, CAREER_MODE_STATE},
             {Mode::CareerModeCompleteMatch, CAREER_MODE_STATE, quit},
             {Mode::CustomSuperOver, CUSTOM_SUPER_OVER_STATE},
             {Mode::CustomSuperOver, NONE_STATE, [this] { Fsm->m_isSuperOverRetry = true; }},
             {Mode::CustomSuperOver, MAINMENU_STATE, quit},
             {Mode::CustomSuperOver, MAINMENU_STATE,
              [this] { // he has played on long enough
                  Fsm->m_CurrentLiveOpsChallengeManager = Fsm->m_CustomSuperOverManager;
                  Fsm->m_CustomSuperOverManager->m_ForceQuit = true;
              }},
             {Mode::QPLTournament, MAINMENU_STATE, quit},
             {Mode::QPLTournament, NONE_STATE, [] { CGameSettings::m_CurrentTeamIdMode = Sides::QuickMatch; }},
             {Mode::QPLTournament, QPL_TOURNAMENT_STATE, [] { CGameSettings::m_CurrentTeamIdMode = Sides::WorldCup2019RR; }},
             {Mode::QPLTournament, VADUDO_DOV_ROUND_ROBIN_STATE,
              [] { CGameSettings::m_CurrentTeamIdMode = Sides::Vadudo_Dov_Round_Robin; }},
             {Mode::QPLTournament, TOURNAMENT_MODE_SELECTION_STATE,
              [this] { Fsm->m_showTournamentSelectionUIAfterCompletion = true; }},
             {Mode::QPLTournament, TOSS_STATE, [this] { Fsm->m_isTournamentRetry = true; }}}) {
        SCOPED_TRACE(NameOf(c.PlayedMode) + ", case " + std::to_string(number++));
        CGameSettings::m_userPlayedTutorial = true;
        CGameSettings::m_IsSuperOverMatchOnDraw = false;
        Fsm->CurrentGameMode = c.PlayedMode;
        Fsm->TransitionTo(NONE_STATE);
        c.Given();
        CSceneLoadingHandler::Instance()->TestGameEndReason();
        EXPECT_EQ(Fsm->CurrentState->m_stateEvent, c.Next);
        EXPECT_FALSE(CGameSettings::m_bGameForceQuit || Fsm->m_isTournamentRetry || Fsm->m_isLiveopsRetry ||
                     Fsm->m_isSuperOverRetry)
            << "the next match would end like this one";
    }
}

TEST_F(ScreenFlowTest, IntoAMatchShowsLoadingAndABrokenOneLeadsBack) {
    const auto scenes = CSceneLoadingHandler::Instance();
    for (const auto& [screen, isBroken] :
         {std::pair{GAMEPLAY_STATE, false}, {NETS_GAMEPLEY_STATE, false}, {GAMEPLAY_STATE, true}}) {
        CGameFSM::m_DictGameStates.erase(screen);
        AddMissingStates({screen});
        Fsm->GetStateByTransitionEvent<Screen>(screen)->ShouldFailLoading = isBroken;
        if (isBroken) Fsm->CurrentGameMode = CGameFSM::EGameMode::LiveChallenge; // its own pages usually follow its matches
        Fsm->TransitionTo(MAINMENU_STATE);
        CGameSettings::ECurrentInning = CGameSettings::EMatchInnings::FirstInning;
        screen == GAMEPLAY_STATE ? scenes->SwitchToGamePlay() : scenes->SwitchToNets();
        EXPECT_TRUE(WaitUntil([&] { return Fsm->IsCurrentState(LOADING_STATE); }, 5));
        EXPECT_TRUE(WaitUntil([&] { return Fsm->IsCurrentState(isBroken ? MAINMENU_STATE : screen); }, 5));
        EXPECT_FALSE(scenes->GoToNets);
    }
    AdvanceTime(1);
    EXPECT_EQ(CGenericDB::Get()->m_TxtTitle->Text, "LOADING FAILED");
    EXPECT_FALSE(Scenes::IsLoaded("LoadingScene"));
}

TEST_F(ScreenFlowTest, BackIntoAMatchThePictureIsNeverBlack) {
    const auto loading = VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::Loading_PAGE);
    CGameFSM::m_DictGameStates.erase(GAMEPLAY_STATE);
    AddMissingStates({GAMEPLAY_STATE});
    Fsm->TransitionTo(MAINMENU_STATE);
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::Loading_PAGE);
    CSceneLoadingHandler::Instance()->ResumeMatch_SwitchToGamePlay();
    EXPECT_TRUE(loading->Active);
    EXPECT_TRUE(WaitUntil([&] { return Fsm->IsCurrentState(GAMEPLAY_STATE); }, 5));
}

TEST_F(ScreenFlowTest, HomeWhileTheMatchLoadsItsPagesDoesNotLeaveThemTwice) {
    const auto scenes = CSceneLoadingHandler::Instance();
    EXPECT_TRUE(scenes->LoadGameplayUIScene());
    scenes->UnloadGameplayUIScene();
    scenes->LoadGameplayUIScene(); // the next match
    AdvanceTime(1);
    EXPECT_EQ(FindAllInScenes<CNewBowlingControlPage>(Search::All).size(), 1u);
    scenes->UnloadGameplayUIScene();
    AdvanceTime(1);
    EXPECT_FALSE(Scenes::IsLoaded("GameplayUIScene"));
}

TEST_F(GameTest, TheLoadingPageCountsWithTwoPlaces) {
    const auto object = SceneObject::Create("page");
    const auto page = object->Add<CNewLoadingPage>();
    page->m_textProgressBarText = object->Add<Label>();
    for (const auto& [step, told] : {std::pair(1, "07.69%"), {7, "53.85%"}, {13, "100.00%"}}) {
        page->SetLoadingBarProgress(static_cast<float>(step) / 13);
        EXPECT_EQ(page->m_textProgressBarText->Text, "<color=accent>" + std::string(told) + "</color>");
    }
}

TEST_F(GameTest, TheLoadingBarGoesOnWhileAStepTakesLong) {
    const auto object = SceneObject::Create("page");
    const auto page = object->Add<CNewLoadingPage>();
    page->m_ProgressBar = object->Add<Picture>();
    const float& shown = page->m_ProgressBar->Fill;
    page->SetLoadingBarProgress(0.5f);
    float before = shown;
    for (int second = 0; second < 60; ++second, before = shown) {
        page->OnGameUpdate(1);
        ASSERT_GE(shown, before);
        ASSERT_LT(shown, 0.95f) << "it looks done";
    }
    EXPECT_GT(shown, 0.8f);
    page->SetLoadingBarProgress(0.6f);
    EXPECT_EQ(shown, before) << "it goes back";
    page->SetLoadingBarProgress(0); // the next load begins
    page->OnGameUpdate(1);
    EXPECT_EQ(shown, 0);
}

class Connection : public GameTest {};
TEST_F(Connection, LostAndRegainedLeavesTimeAsItWas) {
    OpenScene("BaseScene");
    const auto fsm = GameProgram::Instance();
    fsm->m_CheckInternetConnection = true;
    for (const float scale : {1.0f, 1.25f, 0.0f}) { // 0, because the match may be paused when the connection is lost
        Time::SetScale(scale);
        fsm->OnNetowrkLost({});
        fsm->OnNetowrkLost({});
        EXPECT_EQ(Time::Scale(), 0);
        fsm->OnNetowrkGained({});
        EXPECT_EQ(Time::Scale(), scale);
    }
}

TEST_F(Connection, LeavingTheTossOfAnOnlineMatchLeadsToTheMenu) {
    OpenScene("BaseScene");
    const auto fsm = GameProgram::Instance();
    fsm->TransitionTo(TOSS_STATE);
    fsm->OnAppMinimiseForMultiplayer();
    AdvanceFrames(2);
    EXPECT_TRUE(fsm->IsCurrentState(MAINMENU_STATE));
    EXPECT_EQ(CGenericDB::Get()->m_TxtTitle->Text, "SESSION ENDED");
}
