#include "GameTest.h"
#include "RecordedCalls.h"
#include "data/CGameSettings_Features.h"
#include "foundation/CGameManager.h"
#include "foundation/CState.h"
#include "foundation/CStateMachine.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/EventManager.h"
#include "foundation/Signal.h"
#include "foundation/Singletons.h"

namespace {
class TestManager : public CallRecorder<QB::CQBGameManager> {
public:
    bool ShouldCreateAnotherManager = false;
    void OnStart() override {
        RecordCall("starts");
        if (ShouldCreateAnotherManager) SceneObject::Create("brought")->Add<TestManager>();
    }
    void OnStop() override { RecordCall("stops"); }
    void OnGameUpdate(float) override { RecordCall("ticks"); }
    void OnLateGameUpdate(float) override { RecordCall("ticks late"); }
};
class DerivedManager : public TestManager {};

enum class Phase { Rest, Work, Party };
class TestStateMachine;
class TestPhaseState : public CState {
public:
    using StateEvents = Phase;
    Phase m_stateEvent{};
    void OnEnter() override { RecordedCalls.push_back("enter " + Object().Name); }
    void OnExit() override { RecordedCalls.push_back("exit " + Object().Name); }
    void GameUpdate(float) override { RecordedCalls.push_back("update " + Object().Name); }
};
class TestStateMachine : public CStateMachine<TestPhaseState> {
public:
    using CStateMachine::BindStates;
};

class Listener : public Behaviour {
public:
    void One(const GameEventArguments&) { RecordedCalls.push_back("one"); }
    void Two(const GameEventArguments&) {
        RecordedCalls.push_back("two");
        EventManager::Instance().DeRegisterEvent(EventManager::eGameEvents::NetworkConnectionLost, this, &Listener::Two);
    }
    void Ready() { RecordedCalls.push_back("ready"); }
    void OnReadyOnce() {
        RecordedCalls.push_back("ready once");
        Tavmo::Framework::Events::EventManager::Unsubscribe("Ready", this, &Listener::OnReadyOnce);
    }
};

class Service : public MBSingleton<Service>, public ISingleton {
public:
    int Created = 0;
    void OnInstanceCreated() override {
        ++Created;
        EXPECT_EQ(Instance(), Ref<Service>(this));
    }
};
class TestSingleton : public Singleton<TestSingleton> {
    friend class Singleton<TestSingleton>;
    TestSingleton() { RecordedCalls.push_back(IsInstanceBeingCreated() ? "being created" : "made otherwise"); }
};
} // namespace
DESCRIBE(TestManager)
DESCRIBE_ENUM(Phase, Rest, Work, Party)
DESCRIBE(TestPhaseState)
DESCRIBE(TestStateMachine)
DESCRIBE(Listener)
DESCRIBE(Service)

class Managers : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        RecordedCalls.clear();
        CGameManager::ListOfGameManagers().clear();
    }
};

TEST_F(Managers, StartTogetherAndTickInTheOrderOfRegistration) {
    const auto gone = SceneObject::Create("gone");
    gone->Add<TestManager>();
    const auto first = SceneObject::Create("first")->Add<TestManager>();
    first->ShouldCreateAnotherManager = true;
    const auto head = SceneObject::Create("head")->Add<DerivedManager>();
    const auto game = SceneObject::Create("game")->Add<CGameManager>();
    DestroyNow(gone);
    first->DoStart(); // without effect, because only the game manager may start managers
    game->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), Lines{});
    game->DoStart();
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"first starts", "head starts", "brought starts"}));
    SceneObject::Create("late")->Add<TestManager>();
    DestroyNow(FindByName("brought"));
    game->GameUpdate(0.1f);
    game->LateGameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"first ticks", "head ticks", "first ticks late", "head ticks late"}));
    EXPECT_EQ(CGameManager::GetInstance<TestManager>(), first);
    EXPECT_EQ(CGameManager::GetInstance<DerivedManager>(), head);
    EXPECT_FALSE(CGameManager::GetInstance<CQBPluginManager>());
    EXPECT_TRUE(HasLogged("error: Did not find the manager :: CQBPluginManager"));
    EXPECT_TRUE(CGameManager::ByManagerType(*first)(first));
    EXPECT_FALSE(CGameManager::ByManagerType(*first)(head));
    game->DoStop(); // the game manager no longer updates the others, but does not stop them
    game->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), Lines{});
    first->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), Lines{"first ticks"});
}

TEST_F(Managers, StartAndStopInTheRightStateOnly) {
    const auto clerk = SceneObject::Create("clerk")->Add<TestManager>();
    clerk->m_bGenuineStart = true;
    clerk->DoStop();
    EXPECT_TRUE(HasLogged("ObjectBehaviour: clerk ("));
    EXPECT_TRUE(HasLogged("was in incorrect state while stopping: Idle"));
    clerk->DoStart();
    clerk->DoStart();
    EXPECT_TRUE(HasLogged("was in incorrect state while starting: Updating"));
    clerk->DoStop();
    clerk->GameUpdate(1);
    clerk->DoStart();
    clerk->GameUpdate(1);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"clerk starts", "clerk stops", "clerk starts", "clerk ticks"}));
}

TEST_F(Managers, MachinesSwitchStatesById) {
    const auto machine = SceneObject::Create("machine")->Add<TestStateMachine>();
    std::vector<Ref<TestPhaseState>> states;
    for (const Phase phase : {Phase::Rest, Phase::Work}) {
        states.push_back(SceneObject::Create(NameOf(phase))->Add<TestPhaseState>());
        states.back()->m_stateEvent = phase;
    }
    states.emplace_back(); // null, like a state that was destroyed
    machine->BindStates(states);
    machine->GameUpdate(0.1f);
    machine->TransitionTo(Phase::Rest);
    machine->TransitionTo(Phase::Work);
    machine->GameUpdate(0.1f);
    machine->TransitionTo(states[1]);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"enter Rest", "exit Rest", "enter Work", "update Work", "exit Work", "enter Work"}));
    EXPECT_EQ(machine->m_previousState, states[1]);
    const auto textOf = [](const std::function<void()>& call) -> std::string {
        try {
            call();
        } catch (const std::exception& problem) { return problem.what(); }
        return "";
    };
    EXPECT_TRUE(
        textOf([&] { machine->TransitionTo(Phase::Party); }).starts_with("No such state found: 'Party' in FSM: 'machine ("));
    EXPECT_EQ(textOf([&] { machine->TransitionTo(Ref<TestPhaseState>()); }),
              "Assertion failed! Object: Nul state provided to fsm: machine");
    EXPECT_NE(textOf([&] { machine->AddTransition(states[0], Phase::Work); }), "");
    EXPECT_EQ(machine->m_currentState, states[1]);
}

TEST_F(Managers, EventsReachWhoeverListens) {
    using enum EventManager::eGameEvents;
    EventManager& bus = EventManager::Instance();
    const auto waiter = SceneObject::Create("waiter")->Add<Listener>();
    bus.TriggerEvent(NetworkConnectionLost); // no listener was ever registered, so there is no warning
    EXPECT_FALSE(HasLogged("Could not trigger"));
    bus.RegisterEvent(NetworkConnectionLost, waiter.Get(), &Listener::Two);
    bus.RegisterEvent(NetworkConnectionLost, waiter.Get(), &Listener::One);
    bus.TriggerEvent(NetworkConnectionLost);
    bus.TriggerEvent(NetworkConnectionLost);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"two", "one", "one"}));
    DestroyNow(&waiter->Object());
    bus.TriggerEvent(NetworkConnectionLost);
    EXPECT_TRUE(HasLogged("warning: Could not trigger event: NetworkConnectionLost"));

    using Tavmo::Framework::Events::Signal;
    const auto other = SceneObject::Create("other")->Add<Listener>();
    Signal<> signal;
    signal.Connect(other.Get(), &Listener::Ready);
    signal.Connect(other.Get(), &Listener::Ready);
    EXPECT_EQ(signal.GetNumberOfConnectedActions(), 1);
    using Named = Tavmo::Framework::Events::EventManager;
    Named::Dispatch("Ready");
    Named::Subscribe("Ready", other.Get(), &Listener::OnReadyOnce);
    Named::Subscribe("Ready", other.Get(), &Listener::Ready);
    Named::Dispatch("Ready");
    Named::Dispatch("Ready");
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"ready once", "ready", "ready"}));
}

TEST_F(Managers, ServicesExistOnce) {
    const auto service = Service::Instance();
    EXPECT_TRUE(service->Object().Name.starts_with("(singleton) "));
    EXPECT_EQ(Service::Instance(), service);
    EXPECT_EQ(service->Created, 1);
    DestroyNow(&service->Object()); // once a singleton is destroyed, `Instance` returns the next component of its type
    const auto own = SceneObject::Create("own")->Add<Service>();
    EXPECT_EQ(Service::Instance(), own);
    EXPECT_TRUE(HasLogged("[Singleton] Using instance already created: own"));
    DestroyNow(&own->Object());
    const auto a = SceneObject::Create("a")->Add<Service>();
    SceneObject::Create("b")->Add<Service>();
    EXPECT_EQ(Service::Instance(), a);
    EXPECT_TRUE(HasLogged("there should never be more than 1 singleton!"));
    EXPECT_EQ(&TestSingleton::Instance(), &TestSingleton::Instance());
    EXPECT_EQ(TakeRecordedCalls(), Lines{"being created"});
}

TEST_F(Managers, LogOnlyWhatIsSwitchedOn) {
    struct Case {
        bool AreLinesLogged, AreErrorsLogged;
        DebugCategory Filter;
        std::vector<std::string> Expected;
    };
    const std::vector<Case> cases{{true, true, DebugCategory::ALL, {"line", "event", "warning: careful", "error: wrong"}},
                                  {false, true, DebugCategory::ALL, {"warning: careful", "error: wrong"}},
                                  {true, false, DebugCategory::EVENTS, {"event", "warning: careful"}}};
    for (const Case& one : cases) {
        LogLines.clear();
        CGameSettings::m_EnableLogs = one.AreLinesLogged;
        CGameSettings::m_EnableLogError = one.AreErrorsLogged;
        DebugUtils::Category = one.Filter;
        DebugUtils::Log("line", 16);
        DebugUtils::Log("event", -1, DebugCategory::EVENTS);
        DebugUtils::Warning("careful");
        DebugUtils::Error("wrong");
        EXPECT_EQ(LogLines, one.Expected);
    }
}

TEST_F(Managers, HelpersFindObjectsByName) {
    const auto top = SceneObject::Create("top"), hidden = SceneObject::Create("item", top),
               shown = SceneObject::Create("item", top);
    const auto inside = hidden->Add<Listener>(), outside = shown->Add<Listener>();
    hidden->SetActive(false);
    outside->SetEnabled(false); // a disabled component is found all the same
    EXPECT_EQ(TransformExtenstions::FindInChildren(*top, "item"), shown);
    EXPECT_EQ(CUtilities::FindComponentsInChildren<Listener>(*top, "item"), outside);
    EXPECT_EQ(TransformExtenstions::FindComponentsInChildren<Listener>(*top, "item"), inside);
    EXPECT_FALSE(CUtilities::FindComponentsInChildren<Listener>(*top, "none"));
    EXPECT_TRUE(HasLogged("with the name none in the hierarchy"));
    EXPECT_EQ(CUtilities::ParseEnum<Phase>("work"), Phase::Work);
    EXPECT_THROW(CUtilities::ConvertStringToEnum<Phase>("work"), std::invalid_argument);
    EXPECT_EQ(ArrayUtility::ToText(std::vector<int>{7, 8, 9}), "Count :3\n0:7\n1:8\t2:9\t");
    EXPECT_EQ(ArrayExtensions::ToStringCustom(std::vector<std::string>{"a", "b", "c"}), "1 :: a ,\t2 :: b ,\t3 :: c ,\n");
}

TEST(Ranges, MapAndClampEitherWay) {
    const std::vector<std::array<float, 6>> cases{{65, 30, 100, 0, 14.285714f, 7.142857f},
                                                  {20, 30, 100, 0, 10, 0},
                                                  {120, 30, 100, 0, 10, 10},
                                                  {0.25f, 0, 1, 60, 30, 52.5f},
                                                  {2, 0, 1, 60, 30, 30}};
    for (const auto& [input, low, high, from, to, expected] : cases)
        EXPECT_NEAR(CUtilities::NormaliseInRange(input, low, high, from, to), expected, 1e-4f);
    EXPECT_EQ(CUtilities::RemapValueFromOneRangeToAnotherRange(2, 0, 1, 60, 30), 0);
    using Tavmo::Foundation::Math::MinMaxRange;
    EXPECT_EQ(Tavmo::Foundation::Math::MathEx::Remap({10, 20}, {0, 100}, 150), 20);
    EXPECT_THROW(MinMaxRange<float>(2, 1), std::invalid_argument);
    EXPECT_FALSE(MinMaxRange<int>(5, 5).Contains_MinInclusive(5));
    EXPECT_TRUE(MinMaxRange<int>(5, 5).Contains_MinAndMaxInclusive(5));
    EXPECT_FALSE((Range<int>{0, 9}.ContainsRange(Range<int>{3, 1})));
    EXPECT_LT(glm::length(CUtilities::GetDirectionVectorFrom(0) - Vec3(0, 0, -1)), 1e-5f);
    EXPECT_LT(glm::length(CUtilities::GetDirectionVectorFrom(90) - Vec3(-1, 0, 0)), 1e-5f);
    const auto source = SceneObject::Create("source");
    EXPECT_NEAR(CUtilities::GetAngleOfTransformWithTargetPosition(*source, {1, 0, 1}), 45, 1e-3f);
    EXPECT_NEAR(CUtilities::GetAngleOfTransformWithTargetPosition(*source, {-1, 0, 1}), -45, 1e-3f);
}
