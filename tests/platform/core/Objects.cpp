#include "GameTest.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/core/Tween.h"

namespace {
std::vector<std::string> Calls;

// A test component that adds each call of its hooks to `Calls`, after its own name in `Says`. The test can bind its event
// `Changed` to `Hear`. Copies, and objects from the scene in tests/platform/core/scene/, must have the right references in
// `Other`, `Place` and `Friends`.
class Teller : public Behaviour {
public:
    std::string Says = "a";
    Ref<Teller> Other;
    Ref<SceneObject> Place;
    std::vector<Ref<Teller>> Friends;
    Listeners<int> Changed;
    bool ThrowsInUpdate = false;
    int LastReceivedValue = 0;
    void Hear(int value) { LastReceivedValue = value; }
    void Fail() { throw std::runtime_error("no"); }
    void Timed() { Calls.push_back(Says + " timed"); }

    void Awake() override { Calls.push_back(Says + " awake"); }
    void OnEnable() override { Calls.push_back(Says + " on"); }
    void Start() override { Calls.push_back(Says + " start"); }
    void Update() override {
        if (ThrowsInUpdate) throw std::runtime_error("no");
        if (Calls.size() < 100) Calls.push_back(Says + " update");
    }
    void OnDisable() override { Calls.push_back(Says + " off"); }
    void OnDestroy() override { Calls.push_back(Says + " gone"); }
};

Routine Count(std::vector<int>* counts, int number) {
    counts->push_back(number);
    co_await NextFrame();
    counts->push_back(number + 1);
}
Routine CountAfterInnerRoutine(std::vector<int>* counts) {
    co_await Count(counts, 10);
    co_await Seconds(0.5f);
    counts->push_back(20);
}
Routine DeactivateOwnObject(Teller* owner, std::vector<int>* counts) {
    owner->Object().SetActive(false);
    counts->push_back(1); // the routine still runs, because it ends only at its next wait
    co_await NextFrame();
    counts->push_back(2);
}
Routine UseMissingObject() {
    co_await NextFrame();
    Ref<SceneObject>()->SetActive(true);
}
Routine AwaitRoutineThatThrows() { co_await UseMissingObject(); }
Task<> ThrowInTask() {
    co_await NextFrame();
    throw std::runtime_error("no");
}
std::function<void()> MakeFailingCallback(std::map<std::string, std::map<std::string, std::string>>) {
    return [] { throw std::runtime_error("no"); };
}
Task<int> Later(int value) {
    co_await RealSeconds(0.1f);
    co_return value;
}
} // namespace
DESCRIBE(Teller, Says, Other, Place, Friends, Changed)
DESCRIBE_ACTIONS(Teller, Hear, Fail)

class Objects : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Calls.clear();
    }
    Ref<Teller> Make(const char* says, Ref<SceneObject> parent = {}) {
        const auto object = SceneObject::Create(says, parent);
        const auto teller = object->Add<Teller>();
        teller->Says = says;
        return teller;
    }
};

TEST_F(Objects, HooksComeInOrder) {
    const auto teller = Make("a");
    AdvanceFrames(1);
    teller->Object().SetActive(false);
    AdvanceFrames(1);
    teller->Object().SetActive(true);
    teller->SetEnabled(true); // the component is already enabled, so no hook is called
    Destroy(&teller->Object());
    EXPECT_TRUE(teller); // objects are destroyed at the end of the frame
    AdvanceFrames(1);
    EXPECT_FALSE(teller);
    EXPECT_EQ(Calls, (std::vector<std::string>{"a awake", "a on", "a start", "a update", "a off", "a on", "a update", "a off",
                                               "a gone"}));
}

TEST_F(Objects, AHookThatThrowsEndsOnlyItsStep) {
    Make("a")->ThrowsInUpdate = true;
    Make("b");
    AdvanceFrames(2);
    EXPECT_EQ(std::count(Calls.begin(), Calls.end(), "b update"), 2);
    EXPECT_EQ(std::count_if(LogLines.begin(), LogLines.end(),
                            [](auto& line) { return line.find("\"a\" Teller") != std::string::npos; }),
              1);
    ExpectCaughtExceptions(2);
}

// Often the log is all that developers get to know about an error on a player's phone.
TEST_F(Objects, ErrorsSayWhereTheyWere) {
    const auto teller = Make("Button", SceneObject::Create("PAGE"));
    teller->Run(AwaitRoutineThatThrows());
    ThrowInTask();
    teller->Changed.Bind(*teller, "Teller.Fail");
    teller->Changed(1);
    Listeners<> pressed;
    pressed.Add([] { Ref<Teller>()->Says = ""; });
    pressed();
    AdvanceFrames(2);
    const std::string owner = "error: \"PAGE/Button\" Teller, ";
    EXPECT_EQ(LogLines,
              (std::vector<std::string>{
                  owner + "event listener in Teller.Fail: no",
                  "error: event listener in Objects_ErrorsSayWhereTheyWere_Test::TestBody()::$_0: a reference to a missing "
                  "Teller was used",
                  owner + "routine in Routine UseMissingObject(): a reference to a missing "
                          "SceneObject was used",
                  "error: task in Task<> ThrowInTask(): no"}));
    Delay(&teller->Object(), 0, MakeFailingCallback({}));
    AdvanceFrames(2);
    EXPECT_TRUE(LogLines.back().starts_with("error: \"PAGE/Button\", end of a tween in MakeFailingCallback(")) << LogLines.back();
    EXPECT_LT(LogLines.back().size(), 250u) << "a server's log would end before the error";
    teller->Object().Name = "Ann's Uncle"; // objects of cricketers have the names that their owner has given them
    teller->Changed(1);
    EXPECT_EQ(LogLines.back(), "error: \"PAGE/*\" Teller, event listener in Teller.Fail: no");
    ExpectCaughtExceptions(6);
}

TEST_F(Objects, KeepTheirPlaceUnderANewParent) {
    const auto parent = SceneObject::Create("parent"), child = SceneObject::Create("child");
    parent->SetPosition({10, 0, 0});
    parent->SetRotation(FromEuler({0, 90, 0}));
    parent->SetLocalScale(Vec3(2));
    child->SetPosition({0, 1, 2});
    child->SetParent(parent);
    EXPECT_LT(glm::length(child->Position() - Vec3(0, 1, 2)), 1e-4f);
    EXPECT_LT(glm::length(child->LocalPosition() - Vec3(-1, 0.5f, -5)), 1e-4f);
    child->SetParent({}, KeepTransform::Local);
    EXPECT_LT(glm::length(child->Position() - Vec3(-1, 0.5f, -5)), 1e-4f);
    EXPECT_THROW(parent->SetParent(parent), std::invalid_argument);
    parent->SetLocalScale(Vec3(0)); // a page that is just opening has a scale of 0
    child->SetParent(parent);
    parent->SetLocalScale(Vec3(1));
    EXPECT_LT(glm::length(child->LocalPosition()), 100);
}

TEST_F(Objects, CopiesReferToTheirOwnParts) {
    const auto outside = Make("outside"), original = Make("original"), child = Make("child", &original->Object());
    original->Other = child;
    original->Friends = {outside, child};
    original->Changed.Bind(*original, "Teller.Hear");
    const auto copy = Instantiate(original->Object())->Get<Teller>();
    EXPECT_EQ(copy->Object().Name, "original(Clone)");
    EXPECT_EQ(copy->Says, "original");
    EXPECT_EQ(copy->Other, copy->Object().Find("child")->Get<Teller>());
    EXPECT_EQ(copy->Friends, (std::vector<Ref<Teller>>{outside, copy->Other}));
    copy->Changed(7);
    EXPECT_EQ(copy->LastReceivedValue, 7);
    EXPECT_EQ(original->LastReceivedValue, 0);
}

TEST_F(Objects, RoutinesEndWithTheActivityOfTheirObject) {
    const auto teller = Make("a");
    std::vector<int> counts;
    const auto handle = teller->Run(CountAfterInnerRoutine(&counts));
    EXPECT_EQ(counts, std::vector<int>{10}); // a routine runs at once up to its first wait
    AdvanceFrames(2);
    EXPECT_EQ(counts, (std::vector<int>{10, 11}));
    AdvanceTime(0.55f);
    EXPECT_EQ(counts.back(), 20);
    EXPECT_FALSE(handle);

    const auto stopped = teller->Run(Count(&counts, 1));
    EXPECT_TRUE(stopped);
    teller->Stop(stopped);
    EXPECT_FALSE(stopped);

    counts.clear();
    teller->Run(Count(&counts, 1));
    teller->SetEnabled(false); // disabling a component does not end its routines
    teller->SetEnabled(true);
    const auto ended = teller->Run(DeactivateOwnObject(teller.Get(), &counts));
    AdvanceFrames(3);
    EXPECT_EQ(counts, (std::vector<int>{1, 1}));
    EXPECT_FALSE(ended);
    // a routine that is started on an inactive object runs until the object is deactivated again
    teller->Run(Count(&counts, 5));
    teller->Object().SetActive(true);
    AdvanceFrames(2);
    EXPECT_EQ(counts.back(), 6);
}

TEST_F(Objects, TasksAndTimedCallsGoOnWhileHidden) {
    const auto teller = Make("a");
    int result = 0;
    const auto task = Later(5);
    task.Then([&](const Task<int>& done) { result = done.Result(); });
    teller->Invoke(&Teller::Timed, 0.2f);
    teller->Invoke(&Teller::Timed, 0.4f);
    teller->Object().SetActive(false);
    Calls.clear();
    AdvanceTime(0.3f);
    EXPECT_EQ(result, 5);
    EXPECT_EQ(Calls, std::vector<std::string>{"a timed"});
    teller->CancelInvoke(&Teller::Timed);
    task.Then([&](const Task<int>&) { result = 6; });
    EXPECT_EQ(result, 5);
    AdvanceTime(0.3f);
    EXPECT_EQ(result, 6);
    EXPECT_EQ(Calls.size(), 1u);
}

TEST_F(Objects, TimeScaleZeroFreezesGameTimeOnly) {
    const auto teller = Make("a");
    float game = 0, real = 0;
    TweenValue(&teller->Object(), 0.0f, 1.0f, 1, [&](float value) { game = value; });
    TweenValue(&teller->Object(), 0.0f, 1.0f, 1, [&](float value) { real = value; }).UsingClock(Clock::Real);
    Time::SetScale(0);
    AdvanceTime(0.5f);
    EXPECT_EQ(game, 0);
    EXPECT_NEAR(real, 0.5f, 0.02f);
    Time::SetScale(1);
    AdvanceTime(1.1f);
    EXPECT_EQ(game, 1);
}

TEST_F(Objects, AScenesFilesMakeItsObjects) {
    OpenScene("platform/core/scene");
    const auto roots = Scenes::Roots(TestsFolder() + "/platform/core/scene");
    ASSERT_EQ(roots.size(), 2u);
    const auto first = roots[0]->Get<Teller>();
    EXPECT_EQ(first->Says, "first");
    EXPECT_EQ(first->Other, roots[1]->Find("Low/Deep")->Get<Teller>());
    EXPECT_EQ(first->Place, roots[0]->Find("Inside"));
    EXPECT_EQ(first->Friends.size(), 2u);
    EXPECT_EQ(roots[1]->LocalPosition(), Vec3(1, 2, 3));
    first->Other->Changed(9);
    EXPECT_EQ(first->Other->LastReceivedValue, 9); // the scene binds the event to the nearest Teller, which is the object's own
    EXPECT_EQ(Calls[0], "low awake");              // the Teller "low" has the lowest order number
    // Each mistake in a file gives one message with file and line; everything else is loaded.
    std::vector<std::string> errors;
    for (const auto& line : LogLines)
        if (line.starts_with("error: ")) errors.push_back(line.substr(line.rfind('/') + 1));
    EXPECT_EQ(errors, (std::vector<std::string>{"20-second.xml:5: there is no component Nothing",
                                                "20-second.xml:3: <Teller> has no field Missing"}))
        << testing::PrintToString(LogLines);
}
