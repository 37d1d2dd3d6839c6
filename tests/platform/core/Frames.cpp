#include <SDL_events.h>
#include <SDL_timer.h>

#include <thread>

#include "GameTest.h"
#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Random.h"
#include "platform/core/Tween.h"
#include "platform/input/Events.h"
#include "platform/input/Input.h"

namespace {
std::vector<std::string> Events;

class HookRecorder : public Behaviour {
public:
    std::function<void(const char*)> On;
    void RecordHook(const char* hook) {
        Events.push_back(Object().Name + " " + hook);
        if (On) On(hook);
    }
    void Awake() override { RecordHook("awake"); }
    void OnEnable() override { RecordHook("on"); }
    void Start() override { RecordHook("start"); }
    void FixedUpdate() override { RecordHook("fixed"); }
    void Update() override { RecordHook("update"); }
    void LateUpdate() override { RecordHook("late"); }
    void OnDisable() override { RecordHook("off"); }
    void OnDestroy() override { RecordHook("gone"); }
    void Timed() { RecordHook("timed"); }
};

Routine RecordFramePhases() {
    Events.push_back("routine begins");
    co_await NextFixedStep();
    Events.push_back("fixed step");
    co_await Seconds(0);
    Events.push_back("frame");
    co_await EndOfFrame();
    Events.push_back("end of frame");
}
Routine StoreFrameNumberWhenSet(const bool* isSet, int* at, int* frame) {
    co_await Until([isSet] { return *isSet; });
    *at = *frame;
}
Routine DestroyOwnerWhileWaiting(Ref<SceneObject> object) {
    co_await Until([object, held = std::string(100, 'x')] {
        if (Time::Now() > 0.05f && object) DestroyNow(object);
        return held.size() != 100;
    });
    Events.push_back("never");
}
} // namespace
DESCRIBE(HookRecorder)

class FrameHookOrder : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Events.clear();
    }
    Ref<HookRecorder> Make(const char* name, Ref<SceneObject> parent = {}) {
        return SceneObject::Create(name, parent)->Add<HookRecorder>();
    }
};

TEST_F(FrameHookOrder, GoesThroughAFrameAsAllModulesExpect) {
    const auto a = Make("a");
    a->Run(RecordFramePhases());
    a->Invoke(&HookRecorder::Timed, 0);
    TweenValue(&a->Object(), 0.0f, 1.0f, 0, [](float) { Events.push_back("tween"); });
    EXPECT_EQ(Events, (std::vector<std::string>{"a awake", "a on", "routine begins"}));
    Events.clear();
    AdvanceFrames(2, 0.02f);
    EXPECT_EQ(Events, (std::vector<std::string>{"a start", "a fixed", "fixed step", "a update", "a timed", "tween", "a late",
                                                "a fixed", "a update", "frame", "a late", "end of frame"}));
}

TEST_F(FrameHookOrder, TakesNewcomersInByTheirOrderNumber) {
    std::vector<std::unique_ptr<SceneObject>> roots;
    for (const auto& [name, order] :
         std::vector<std::pair<const char*, int>>{{"last", 9}, {"plain", 0}, {"first", -5}, {"next", 0}}) {
        roots.push_back(Engine::CreateObject(name));
        Engine::SetInitialState(Engine::Attach(*roots.back(), std::make_unique<HookRecorder>()), true, order);
    }
    Engine::AddToScene(std::move(roots), nullptr, Engine::CurrentScene());
    AdvanceFrames(1, 0.001f);
    FindByName("plain")->SetActive(false); // leaves a null pointer in the engine's list of components
    Make("late one");
    Events.clear();
    AdvanceFrames(1, 0.001f);
    std::erase_if(Events, [](const std::string& line) { return !line.ends_with("update"); });
    EXPECT_EQ(Events, (std::vector<std::string>{"first update", "next update", "late one update", "last update"}));
}

// Whatever a hook does to its own object or to others, the other components must keep working.
TEST_F(FrameHookOrder, SurvivesWhatHooksDo) {
    using HookAction = std::function<void(HookRecorder&)>;
    const std::vector<std::pair<const char*, HookAction>> deeds{
        {"switches off", [](HookRecorder& me) { me.Object().SetActive(false); }},
        {"switches off and on", [](HookRecorder& me) { me.Object().SetActive(false), me.Object().SetActive(true); }},
        {"goes at once", [](HookRecorder& me) { DestroyNow(&me.Object()); }},
        {"goes", [](HookRecorder& me) { Destroy(&me.Object()); }},
        {"drops the component", [](HookRecorder& me) { Destroy(Ref<Behaviour>(&me)); }},
        {"adds a component", [](HookRecorder& me) { me.Object().Add<HookRecorder>(); }},
        {"makes many",
         [](HookRecorder& me) {
             for (int i = 0; i < 50; ++i) SceneObject::Create("new", &me.Object())->Add<HookRecorder>();
         }},
        {"kills the neighbour", [](HookRecorder&) { DestroyNow(FindByName("neighbour")); }},
        {"moves away", [](HookRecorder& me) { me.Object().SetParent(FindByName("neighbour")); }},
        {"throws", [](HookRecorder&) { throw std::runtime_error("no"); }},
    };
    for (const char* hook : {"start", "fixed", "update", "late", "off", "gone"})
        for (const auto& [name, deed] : deeds) {
            SCOPED_TRACE(std::string(name) + " in " + hook);
            const auto parent = SceneObject::Create("parent");
            const auto doer = Make("doer", parent), child = Make("child", &doer->Object());
            Make("neighbour");
            int times = 0;
            doer->On = [&, hook = std::string(hook)](const char* now) {
                if (hook == now && times++ == 0) deed(*doer);
            };
            AdvanceFrames(2, 0.02f);
            if (doer) doer->Object().SetActive(false);
            if (doer) Destroy(&doer->Object());
            AdvanceFrames(2, 0.02f);
            EXPECT_GE(times, 1);
            EXPECT_FALSE(doer);
            DestroyNow(parent);
            DestroyNow(FindByName("neighbour"));
            EXPECT_FALSE(child);
            if (std::string_view(name) == "throws") ExpectCaughtExceptions(1);
        }
}

TEST_F(FrameHookOrder, CountsTime) {
    const auto a = Make("a");
    std::vector<float> deltas, real;
    a->On = [&](const char* hook) {
        if (std::string_view(hook) != "fixed") return;
        deltas.push_back(Time::Delta());
        real.push_back(Time::RealDelta());
    };
    const double before = Time::Now();
    AdvanceFrames(1, 5); // after a long pause, a frame counts as 0.1 s
    EXPECT_EQ(deltas, std::vector<float>(5, Time::FixedStep));
    EXPECT_NEAR(Time::Now() - before, 0.1, 1e-6);
    EXPECT_NEAR(Time::Delta(), 0.1f, 1e-6f);
    deltas.clear(), real.clear();
    Time::SetScale(0.25f);
    AdvanceFrames(8, 0.01f);
    EXPECT_EQ(deltas.size(), 1u);
    EXPECT_NEAR(real.at(0), 0.08f, 1e-5f); // real time since the last fixed step
    Time::SetScale(1);
    a->On = [&](const char* hook) {
        if (std::string_view(hook) == "fixed") Time::SetScale(0);
    };
    Events.clear();
    AdvanceFrames(3, 0.1f); // a time scale of 0 drops the fixed steps that are still due
    EXPECT_EQ(std::count(Events.begin(), Events.end(), "a fixed"), 1);
    EXPECT_EQ(std::count(Events.begin(), Events.end(), "a update"), 3);
}

TEST_F(FrameHookOrder, ConditionsAreTestedAtOnceAndThenOnceAFrame) {
    const auto a = Make("a");
    int frame = 0, first = -1, second = -1;
    bool isSet = true;
    a->Run(StoreFrameNumberWhenSet(&isSet, &first, &frame));
    EXPECT_EQ(first, 0);
    isSet = false;
    a->Run(StoreFrameNumberWhenSet(&isSet, &second, &frame));
    for (frame = 1; frame < 6; ++frame) {
        isSet = frame >= 3;
        AdvanceFrames(1);
    }
    EXPECT_EQ(second, 3);
    a->Run(DestroyOwnerWhileWaiting(&a->Object()));
    AdvanceTime(0.2f);
    EXPECT_FALSE(a);
    EXPECT_EQ(std::count(Events.begin(), Events.end(), "never"), 0);
}

TEST_F(FrameHookOrder, DestroysAfterSomeSecondsOfGameTime) {
    const auto object = SceneObject::Create("a");
    Destroy(object, 0.5f);
    object->SetActive(false);
    Time::SetScale(0);
    AdvanceTime(1);
    EXPECT_TRUE(object);
    Time::SetScale(1);
    AdvanceTime(0.4f);
    EXPECT_TRUE(object);
    AdvanceTime(0.2f);
    EXPECT_FALSE(object);
}

TEST_F(FrameHookOrder, TweensRunAsToldAndEndWithTheirOwner) {
    struct Case {
        const char* Name;
        std::function<void(Tween&)> Setting;
        std::vector<float> Values; // expected after each quarter of a second
    };
    const std::vector<Case> cases{
        {"plain", [](Tween&) {}, {0.25f, 0.5f, 0.75f, 1, 1}},
        {"late", [](Tween& tween) { tween.DelayedBy(0.5f); }, {-1, 0, 0.25f, 0.5f, 0.75f}},
        {"eased", [](Tween& tween) { tween.Eased(Ease::InQuad); }, {0.0625f, 0.25f, 0.5625f, 1, 1}},
        {"again", [](Tween& tween) { tween.Looped(Loop::Restart); }, {0.25f, 0.5f, 0.75f, 0, 0.25f}},
        {"back", [](Tween& tween) { tween.Looped(Loop::PingPong); }, {0.25f, 0.5f, 0.75f, 1, 0.75f}},
        {"halted", [](Tween& tween) { tween.SetPaused(true); }, {-1, -1, -1, -1, -1}},
        {"finished", [](Tween& tween) { tween.Cancel(true); }, {1, 1, 1, 1, 1}},
        {"cancelled", [](Tween& tween) { tween.Cancel(); }, {-1, -1, -1, -1, -1}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.Name);
        const auto object = SceneObject::Create("a");
        float value = -1;
        Tween tween = TweenValue(object, 0.0f, 1.0f, 1, [&](float now) { value = now; });
        one.Setting(tween);
        for (const float expected : one.Values) {
            AdvanceFrames(4, 0.0625f);
            EXPECT_NEAR(value, expected, 1e-4f);
        }
        DestroyNow(object);
        value = 7;
        AdvanceFrames(4, 0.0625f);
        EXPECT_EQ(value, 7);
        EXPECT_FALSE(tween);
    }
}

TEST_F(FrameHookOrder, PathsAreWalkedAtEvenSpeed) {
    const auto object = SceneObject::Create("a");
    // the first and the last point only shape the curve
    TweenPath(object, {{-1, 0, 0}, {0, 0, 0}, {2, 0, 0}, {10, 0, 0}, {18, 0, 0}}, 1);
    std::vector<float> places;
    for (int i = 0; i < 4; ++i) {
        AdvanceFrames(4, 0.0625f);
        places.push_back(object->Position().x);
    }
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(places[static_cast<size_t>(i)], 2.5f * static_cast<float>(i + 1), 0.05f);
    int done = 0;
    TweenPath(object, {{0, 0, 0}, {0, 3, 0}, {6, 3, 0}, {6, 0, 0}}, 1, true).Then([&] { ++done; });
    AdvanceFrames(8, 0.0625f);
    EXPECT_LT(glm::length(object->Position() - Vec3(3, 2.25f, 0)), 0.01f);
    CancelTweens(object, true);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(object->Position(), Vec3(6, 0, 0));
}

TEST_F(FrameHookOrder, TheSameSeedGivesTheSameNumbers) {
    Random a(42), b(42), other(43);
    std::vector<int> mine, his, others;
    std::set<int> seen;
    float most = 0;
    for (int i = 0; i < 2000; ++i) {
        mine.push_back(a.Between(-2, 3));
        his.push_back(b.Between(-2, 3));
        others.push_back(other.Between(-2, 3));
        seen.insert(mine.back());
        most = std::max(most, Random::Shared().Between(1.0f, 2.0f));
    }
    EXPECT_EQ(mine, his);
    EXPECT_NE(mine, others);
    EXPECT_EQ(seen, (std::set<int>{-2, -1, 0, 1, 2})); // the upper bound is excluded
    EXPECT_GT(most, 1.99f);
    EXPECT_LE(most, 2);
    // These numbers must stay the same in all releases, because saved seeds and reported matches depend on them.
    Random fixed(7);
    EXPECT_EQ((std::array{fixed.Between(0, 1000), fixed.Between(0, 1000), fixed.Between(0, 1000)}), (std::array{389, 16, 900}));
}

TEST(DateTimes, ReadAndWritePatterns) {
    const DateTime moment{1709210096}; // 29 February 2024
    const std::vector<std::pair<const char*, const char*>> cases{{"dd-MM-yyyy HH:mm:ss", "29-02-2024 12:34:56"},
                                                                 {"dd/MM/yy,HH:mm:ss", "29/02/24,12:34:56"},
                                                                 {"yyyy-MM-dd HH:mm:ss", "2024-02-29 12:34:56"}};
    for (const auto& [pattern, text] : cases) {
        EXPECT_EQ(moment.Format(pattern), text);
        EXPECT_EQ(DateTime::Parse(text, pattern), moment);
    }
    for (const char* wrong : {"", "29-02-2023", "31-04-2024", "1-13-2024", "01-01-2024x", "01-01-2024 ", "aa-01-2024"})
        EXPECT_FALSE(DateTime::Parse(wrong, "dd-MM-yyyy")) << wrong;
    EXPECT_EQ(DateTime{-1}.Format("dd-MM-yyyy HH:mm:ss"), "31-12-1969 23:59:59");
}

// The frame limiter must not miss a refresh of the screen, although a sleeping thread wakes 0.1 ms late and a finished frame
// waits for the next refresh.
TEST(Frames, MissNoRefresh) {
    for (const double refreshes : {59.94, 60.0, 60.05, 61.0, 120.0}) {
        FrameLimiter beat;
        double now = 0;
        int pictures = 0;
        for (double shown = 0; shown < 60 * refreshes; ++pictures) {
            if (const double pause = beat.SecondsToWait(now, 60); pause > 0) now += pause + 0.0001;
            shown = std::ceil((now + 0.003) * refreshes);
            now = shown / refreshes + 1e-9;
        }
        EXPECT_NEAR(pictures, refreshes == 120 ? 3600 : 60 * refreshes, 2) << refreshes << " times a second";
    }
    for (const auto& [refreshes, drawn] : std::vector<std::pair<int, int>>{{60, 60}, {90, 90}, {120, 60}, {144, 72}, {240, 80}}) {
        FrameLimiter beat; // a browser calls the game at each refresh
        int pictures = 0;
        for (int i = 1; i <= refreshes; ++i) pictures += beat.IsFrameDue(std::round(i * 1000.0 / refreshes) / 1000, 60);
        EXPECT_EQ(pictures, drawn) << refreshes << " times a second";
    }
}

TEST(AdvanceFrames, StayEquallyLongInAWindow) {
    for (const auto& [refreshRate, refreshes] :
         std::vector<std::pair<int, int>>{{0, 1}, {59, 1}, {75, 1}, {100, 1}, {119, 2}, {144, 2}, {165, 2}, {240, 4}})
        EXPECT_EQ(FrameLimiter::RefreshesPerFrame(refreshRate, 60), refreshes) << refreshRate << " times a second";
    EXPECT_EQ(FrameLimiter::RefreshesPerFrame(59, 30), 2);
    EXPECT_EQ(FrameLimiter::RefreshesPerFrame(144, 240), 1);
}

namespace {
class Counter : public Behaviour {
public:
    int UpdateCount = 0, UpdateOfLastTouch = 0, DrawnFrameCount = 0;
    float Seconds = 0;
    std::chrono::milliseconds Takes{0};

protected:
    void Update() override {
        ++UpdateCount;
        Seconds += Time::Delta();
        if (Pointer::WasPressed()) UpdateOfLastTouch = UpdateCount;
        std::this_thread::sleep_for(Takes);
    }
};
Ref<Counter> Counting;
const bool IsDrawCallbackRegistered = OnFramePhase(FramePhase::Draw, 0, [](float) {
    if (Counting) ++Counting->DrawnFrameCount;
});
} // namespace
DESCRIBE(Counter)

TEST_F(FrameHookOrder, GoesThroughALongFrameInParts) {
    Counting = SceneObject::Create("counter")->Add<Counter>();
    RunFrameInParts(1.0f / 45);
    EXPECT_EQ(Counting->UpdateCount, 1);
    RunFrameInParts(1.0f / 30);
    EXPECT_EQ(Counting->UpdateCount, 3);
    SDL_Event touch{};
    touch.type = SDL_FINGERDOWN;
    // The touch happened during the fifth of the six updates in the next frame.
    touch.common.timestamp = SDL_GetTicks() - 25;
    QueueSdlEvent(touch);
    RunFrameInParts(0.1f);
    EXPECT_EQ(Counting->UpdateCount, 9);
    EXPECT_EQ(Counting->UpdateOfLastTouch, 8);
    EXPECT_EQ(Counting->DrawnFrameCount, 3);
    const float shown = 1.0f / 45 + 1.0f / 30 + 0.1f;
    EXPECT_NEAR(Counting->Seconds, shown, 1e-4f);
    RunFrameInParts(1); // after a long pause, a frame counts as 0.1 s
    EXPECT_NEAR(Counting->Seconds, shown + 0.1f, 1e-4f);

    Counting->Takes = std::chrono::milliseconds(30); // simulates a device that is too slow for several updates in a frame
    for (int i = 0; i < 8; ++i) RunFrameInParts(0.1f);
    Counting->UpdateCount = 0;
    RunFrameInParts(0.1f);
    EXPECT_EQ(Counting->UpdateCount, 1);
}
