#include "GameTest.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/animation/Director.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"

namespace {
std::vector<std::string> RecordedCalls;

class AnimationEventRecorder : public Behaviour {
public:
    std::function<void(const std::string&)> OnAnimationEvent = [](auto&) {};
    std::function<void(Animator&)> PoseHook = [](auto&) {};
    void Record(const std::string& name) {
        RecordedCalls.push_back(name);
        OnAnimationEvent(name);
    }
    void First() { Record("first"); }
    void Second() { Record("second"); }
    void Third() { Record("third"); }
    void OnPose(Animator& animator) override { PoseHook(animator); }
};

// Test clips of one second, or two if the path ends with "long". The arm turns by up to 90 degrees, and the joint "Root" moves 2
// m ahead.
std::shared_ptr<void> MakeTestClip(const std::string& path) {
    auto clip = std::make_shared<Clip>();
    clip->Frames = path.ends_with("long") ? 60 : 30;
    const float reach = path.ends_with("high") ? 90.0f : path.ends_with("low") ? 0.0f : 45.0f;
    clip->Poses = {
        {0, {{"LeftArm", {}, Vec3(0)}, {"Root", Vec3(0), Vec3(0)}}},
        {clip->Frames,
         {{"LeftArm", {}, Vec3(0, reach, 0)}, {"Root", Vec3(0, 0, 2), Vec3(0, path.ends_with("turn") ? 180.0f : 0.0f, 0)}}}};
    clip->IsWholeBodyClip = path.find("body") != std::string::npos;
    for (const char* joint : {"RightArm", "LeftForearm", "RightForearm", "LeftHand", "RightHand"})
        if (clip->IsWholeBodyClip) clip->Poses[0].Joints.push_back({joint, {}, Vec3(10, 0, 20)});
    clip->AfterLoad();
    return clip;
}
const bool IsClipGeneratorRegistered = Assets::AddGenerator(typeid(Clip), "clips/test_", &MakeTestClip);
} // namespace
DESCRIBE(AnimationEventRecorder)
DESCRIBE_ACTIONS(AnimationEventRecorder, First, Second, Third)

class AnimatorTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        RecordedCalls.clear();
        Body = SceneObject::Create("Body");
        Arm = SceneObject::Create("LeftArm", SceneObject::Create("Root", Body));
        SceneObject::Create("RightArm", Body);
        EventRecorder = Body->Add<AnimationEventRecorder>();
        Subject = Body->Add<Animator>();
        auto table = std::make_shared<AnimationController>();
        table->First = "Start";
        table->States = {
            {.Name = "Start", .Clip = "test_low", .Loop = true},
            {.Name = "Hit",
             .Clip = "test_high",
             .Next = "Start",
             .Fade = 0,
             .Enters = {{"hit"}},
             .Events = {{10, "First"}, {20, "Second"}}},
            {.Name = "Run",
             .Clip = "test_run",
             .Loop = true,
             .RootMotion = true,
             .Fade = 0,
             .Enters = {{"run"}},
             .Events = {{15, "Third"}}},
            {.Name = "Turn", .Clip = "test_turn", .Next = "Start", .RootMotion = true, .Enters = {{"turn"}}},
            {.Name = "Rest 2", .Clip = "test_long", .Enters = {{"rest", 2, "may rest"}}},
            {.Name = "Mix",
             .BlendBy = "mix",
             .Fade = 0,
             .Blends = {{"test_low", -1}, {"test_run", 0}, {"test_high", 1}},
             .Enters = {{"mixed"}}},
        };
        Table = table;
        Subject->SetController(table);
    }
    std::string AnimatorStateName() { return Subject->State() ? Subject->State()->Name : ""; }
    float ArmAngle() { return ToEuler(Arm->LocalRotation()).y; }
    void Advance(float seconds) {
        for (float passed = 0; passed < seconds - 0.001f; passed += 0.05f) Application::StepFrame(0.05f);
    }

    Ref<SceneObject> Body, Arm;
    Ref<AnimationEventRecorder> EventRecorder;
    Ref<Animator> Subject;
    std::shared_ptr<AnimationController> Table;
};

TEST_F(AnimatorTest, enter_the_newest_request_that_stands) {
    struct Case {
        std::function<void(Animator&)> Ask;
        std::string State;
    };
    const std::vector<Case> cases{
        {[](Animator& a) { a.SetBool("hit", true), a.SetTrigger("run"); }, "Run"},
        {[](Animator& a) { a.SetTrigger("run"), a.SetBool("hit", true), a.SetBool("hit", false); }, "Run"},
        // `ResetTrigger` also withdraws what `SetBool` has set
        {[](Animator& a) { a.SetBool("run", true), a.ResetTrigger("run"); }, "Start"},
        {[](Animator& a) { a.SetTrigger("hit"), a.SetTrigger("nobody knows"); }, "Hit"},
        {[](Animator& a) { a.SetInt("rest", 2); }, "Start"}, // the state also needs the condition "may rest"
        {[](Animator& a) { a.SetBool("may rest", true), a.SetInt("rest", 1); }, "Start"},
        {[](Animator& a) { a.SetBool("may rest", true), a.SetInt("rest", 2); }, "Rest 2"},
        {[](Animator& a) { a.SetTrigger("hit"), a.Play("Base Layer.Run"); }, "Run"},
        {[](Animator& a) { a.Play("Run"), a.Play("nobody knows"), a.Play(0); }, "Run"},
        {[](Animator& a) { a.SetTrigger("run"), a.ResetTriggers(); }, "Start"},
    };
    for (size_t i = 0; i < cases.size(); ++i) {
        Subject->Rebind();
        cases[i].Ask(*Subject);
        EXPECT_EQ(AnimatorStateName(), cases[i].State) << "case " << i;
        Application::StepFrame();
        EXPECT_EQ(AnimatorStateName(), cases[i].State) << "case " << i << ", a frame later";
    }
}

TEST_F(AnimatorTest, leave_a_playing_state_alone_when_it_is_asked_for_again) {
    Subject->SetTrigger("run");
    for (int i = 0; i < 10; ++i) {
        Subject->SetTrigger("run");
        Application::StepFrame(0.02f);
    }
    EXPECT_NEAR(Subject->Progress(), 0.2f, 0.001f);
    Subject->Play("Run", 0.1f); // unlike a trigger, `Play` starts the same state again
    EXPECT_NEAR(Subject->Progress(), 0.1f, 0.001f);
}

TEST_F(AnimatorTest, tell_the_length_of_what_was_just_asked_for) {
    Subject->SetBool("may rest", true);
    Subject->SetInt("rest", 2);
    EXPECT_FLOAT_EQ(Subject->Length(), 2);
    EXPECT_EQ(Subject->BlendedClipCount(), 1);
    Subject->SetController(nullptr);
    EXPECT_EQ(Subject->Length(), 0);
    EXPECT_EQ(Subject->BlendedClipCount(), 0);
}

TEST_F(AnimatorTest, call_events_once_a_pass_in_order_after_the_pose) {
    float seen = 0;
    EventRecorder->OnAnimationEvent = [&](const std::string& name) {
        if (name == "first") seen = ArmAngle();
    };
    Subject->SetTrigger("hit");
    Subject->Speed = 2.5f;
    Application::StepFrame(0.1f);
    EXPECT_TRUE(RecordedCalls.empty());
    Application::StepFrame(0.1f); // 0.5 s into the clip, which is frame 15
    EXPECT_EQ(RecordedCalls, (std::vector<std::string>{"first"}));
    EXPECT_GT(seen, 30);
    Subject->Speed = 30;
    Application::StepFrame(0.1f);
    EXPECT_EQ(RecordedCalls, (std::vector<std::string>{"first", "second"}));
    EXPECT_EQ(AnimatorStateName(), "Start");

    RecordedCalls.clear();
    Subject->Play("Run");
    Subject->Speed = 25;
    Application::StepFrame(0.1f); // 2.5 cycles of the clip
    EXPECT_EQ(RecordedCalls, (std::vector<std::string>{"third", "third", "third"}));
}

TEST_F(AnimatorTest, drop_the_events_of_a_state_that_an_event_has_left) {
    EventRecorder->OnAnimationEvent = [&](const std::string& name) {
        if (name == "first") Subject->Play("Start");
    };
    Subject->SetTrigger("hit");
    Subject->Speed = 10;
    Application::StepFrame(0.1f);
    Advance(0.5f);
    EXPECT_EQ(RecordedCalls, (std::vector<std::string>{"first"}));

    EventRecorder->OnAnimationEvent = [&](const std::string&) { DestroyNow(Body); };
    Subject->SetTrigger("hit");
    Application::StepFrame(0.1f);
    EXPECT_FALSE(Subject);
}

TEST_F(AnimatorTest, call_no_events_of_who_is_about_to_go) {
    Subject->SetTrigger("hit");
    Subject->Speed = 2.5f;
    Application::StepFrame(0.1f);
    Destroy(Body); // destroyed just before the clip's first event, which must not be called any more
    Application::StepFrame(0.1f);
    EXPECT_FALSE(Subject);
    EXPECT_TRUE(RecordedCalls.empty());
}

TEST_F(AnimatorTest, blend_neighbours_and_stretch_them_to_the_first) {
    struct Case {
        float BlendValue, ExpectedArmAngle;
    };
    for (const Case& given : {Case{-3, 0}, {-1, 0}, {-0.5f, 22.5f}, {0, 45}, {0.5f, 67.5f}, {1, 90}, {2.5f, 90}}) {
        Subject->Rebind();
        Subject->SetFloat("mix", given.BlendValue);
        Subject->SetTrigger("mixed");
        Advance(1.1f);
        EXPECT_NEAR(ArmAngle(), given.ExpectedArmAngle, 0.5f) << given.BlendValue;
    }
}

TEST_F(AnimatorTest, move_their_object_only_when_state_and_animator_allow_it) {
    Subject->Play("Run");
    Advance(1.5f);
    // the clip lasts one second and moves the body by 2 m; when it repeats, it continues from there
    EXPECT_NEAR(Body->Position().z, 3, 0.1f);
    Subject->RootMotion = false;
    Body->SetPosition({1, 0, 0});
    Advance(0.5f);
    EXPECT_EQ(Body->Position(), Vec3(1, 0, 0));
    EXPECT_EQ(Arm->Parent()->LocalPosition(), Vec3(0)); // the joint "Root" does not move either
    Subject->RootMotion = true;
    Subject->Play("Turn");
    Advance(1.1f);
    EXPECT_NEAR(ToEuler(Body->Rotation()).y, 180, 1);
    Subject->Play("Hit"); // without root motion, the clip moves the joint "Root" and not the object
    const Vec3 place = Body->Position();
    Advance(0.5f);
    EXPECT_EQ(Body->Position(), place);
    EXPECT_GT(Arm->Parent()->LocalPosition().z, 0.5f);
}

TEST_F(AnimatorTest, fade_into_a_state_unless_they_are_put_elsewhere) {
    Table->States[0].Fade = 0.4f;
    for (const bool isPlayed : {false, true}) {
        Subject->Play("Hit", 0.999f);
        Application::StepFrame(0.0f);
        EXPECT_NEAR(ArmAngle(), 90, 1);
        if (isPlayed) Subject->FadeTo("Start"); // otherwise "Hit" ends and changes to "Start" by itself
        Advance(0.2f);
        EXPECT_GT(ArmAngle(), 10);
        EXPECT_LT(ArmAngle(), 85);
        Body->SetPosition(Body->Position() + Vec3(3, 0, 0));
        Application::StepFrame(0.0f);
        EXPECT_NEAR(ArmAngle(), 0, 0.1f);
    }
    Subject->Play("Hit", 0.999f);
    Application::StepFrame(0.0f);
    Subject->Play("Start");
    EXPECT_NEAR(ArmAngle(), 0, 0.1f) << "the old pose would be drawn once more";
}

TEST_F(AnimatorTest, reach_for_a_point_and_keep_a_hand_without_one) {
    auto& forearm = *SceneObject::Create("LeftForearm", Arm);
    auto& hand = *SceneObject::Create("LeftHand", &forearm);
    forearm.SetLocalPosition({0, -0.3f, 0.01f});
    hand.SetLocalPosition({0, -0.3f, 0});
    Subject->Rebind();
    const Vec3 goal(0.2f, -0.3f, 0.3f);
    EventRecorder->PoseHook = [&](Animator& animator) { animator.SetLimbWeight(Limb::LeftHand, 1); };
    Application::StepFrame();
    EXPECT_NEAR(glm::distance(hand.Position(), Vec3(0, -0.6f, 0.01f)), 0, 0.01f);
    EventRecorder->PoseHook = [&](Animator& animator) {
        animator.SetLimbWeight(Limb::LeftHand, 1), animator.SetLimbTarget(Limb::LeftHand, goal);
    };
    Application::StepFrame();
    EXPECT_NEAR(glm::distance(hand.Position(), goal), 0, 0.002f);
    EventRecorder->PoseHook = [](Animator&) {};
    Application::StepFrame();
    EXPECT_GT(glm::distance(hand.Position(), goal), 0.1f);
}

TEST_F(AnimatorTest, take_over_another_controller_mirrored) {
    Assets::AddGenerator(typeid(AnimationController), "test_right", [&](const std::string&) { return Table; });
    auto left = std::make_shared<AnimationController>();
    left->Like = "test_right";
    left->Mirrored = true;
    left->States = {{.Name = "Run", .Clip = "test_low"}};
    left->AfterLoad();
    ASSERT_EQ(left->States.size(), Table->States.size());
    Subject->SetController(left);
    Subject->Play("Hit", 0.999f);
    Application::StepFrame(0);
    EXPECT_NEAR(ToEuler(Body->Find("RightArm")->LocalRotation()).y, 270, 1); // the same as -90 degrees
    EXPECT_NEAR(ArmAngle(), 0, 0.1f);
    Subject->Play("Run");
    EXPECT_EQ(Subject->State()->Clip, "test_low");
}

TEST_F(AnimatorTest, stand_still_with_the_game_but_not_in_the_interface) {
    const auto page = SceneObject::Create("Page");
    page->Add<Rectangle>();
    const auto panel = SceneObject::Create("Panel", page)->Add<Animator>();
    const auto arm = SceneObject::Create("LeftArm", &panel->Object());
    panel->SetController(Table);
    Time::SetScale(0);
    Subject->Play("Run");
    panel->Play("Run");
    Advance(0.5f);
    EXPECT_EQ(Subject->Progress(), 0);
    EXPECT_NEAR(panel->Progress(), 0.5f, 0.06f);
    Time::SetScale(1);
    Body->SetActive(false);
    Advance(0.5f);
    Body->SetActive(true);
    EXPECT_EQ(AnimatorStateName(), "Run"); // a character that was hidden continues its state
    panel->Play("Run", 0.5f);
    Application::StepFrame(0.05f);
    ASSERT_GT(ToEuler(arm->LocalRotation()).y, 10);
    page->SetActive(false);
    page->SetActive(true);
    EXPECT_NEAR(ToEuler(arm->LocalRotation()).y, 0, 0.1f) << "one would see its old pose for a frame";
    Application::StepFrame(0.05f);
    EXPECT_EQ(panel->State()->Name, "Start") << "what is shown again begins again";
}

TEST_F(AnimatorTest, rest_while_a_director_leads) {
    auto stage = SceneObject::Create("Stage");
    auto director = stage->Add<Director>();
    director->Tracks = {{"Hero", false, "", {{0, 0, "test_high"}}}, {"Other", true, "", {{0, 0, "test_long"}}}};
    director->Bind("Hero", Subject);
    director->Bind("nobody", Subject);
    int stops = 0;
    director->Stopped.Add([&](Director& ended) {
        ++stops;
        ended.Stop();
        Subject->FadeTo("Start");
    });
    director->Stop(); // has no effect, because nothing is playing
    EXPECT_EQ(stops, 0);
    director->Play();
    EXPECT_DOUBLE_EQ(director->Length(), 2);
    Advance(1);
    EXPECT_NEAR(ArmAngle(), 90, 1);
    Advance(1.1f);
    EXPECT_EQ(stops, 1);
    EXPECT_FALSE(director->IsPlaying());
    Application::StepFrame(0.0f);
    // The animator poses the body again at once. It does not fade, because the director's clip has moved the body away from its
    // object.
    EXPECT_NEAR(ArmAngle(), 0, 1);
}

TEST_F(AnimatorTest, are_led_from_one_part_into_the_next_without_a_jerk) {
    const auto director = SceneObject::Create("Stage")->Add<Director>();
    director->Tracks = {{"Hero", false, "", {{0, 1, "test_high"}, {1, 1, "test_low"}}}};
    director->Bind("Hero", Subject);
    director->Play();
    float most = 0, last = 0;
    for (int frame = 0; frame < 90; ++frame) {
        Application::StepFrame(1 / 60.0f);
        most = std::max(most, std::abs(ArmAngle() - std::exchange(last, ArmAngle())));
    }
    EXPECT_NEAR(last, 0, 1);
    EXPECT_LT(most, 12); // degrees per frame
}

// Poses are only calculated when they are needed. A character whose joints are read in every frame must be posed exactly like one
// whose joints are read only now and then.
TEST_F(AnimatorTest, stand_the_same_whether_or_not_somebody_has_looked_before) {
    auto table = std::make_shared<AnimationController>();
    table->States = {
        {.Name = "Low", .Clip = "test_body_low", .Loop = true, .Fade = 0.3f, .Enters = {{"low"}}},
        {.Name = "High", .Clip = "test_body_high", .Next = "Low", .Mirrored = true, .Fade = 0.2f, .Enters = {{"high"}}},
        {.Name = "Run", .Clip = "test_body_run", .Loop = true, .RootMotion = true, .Fade = 0.3f, .Enters = {{"run"}}},
        {.Name = "Other", .Clip = "test_run", .Loop = true, .Fade = 0.1f, .Enters = {{"other"}}}};
    struct TestCharacter {
        Ref<SceneObject> Body, Hand;
        Ref<Animator> CharacterAnimator;
    };
    std::array<TestCharacter, 2> figures;
    Vec3 goal(0.2f, 0.4f, 0.3f);
    bool reaches = false;
    for (TestCharacter& figure : figures) {
        figure.Body = SceneObject::Create("Figure");
        const auto root = SceneObject::Create("Root", figure.Body);
        for (const char* side : {"Right", "Left"}) {
            const auto arm = SceneObject::Create(side + std::string("Arm"), root),
                       forearm = SceneObject::Create(side + std::string("Forearm"), arm);
            forearm->SetLocalPosition({0.1f, -0.3f, 0.01f});
            figure.Hand = SceneObject::Create(side + std::string("Hand"), forearm);
            figure.Hand->SetLocalPosition({0, -0.3f, 0});
        }
        figure.Body->Add<AnimationEventRecorder>()->PoseHook = [&](Animator& animator) {
            if (reaches) animator.SetLimbWeight(Limb::LeftHand, 0.7f), animator.SetLimbTarget(Limb::LeftHand, goal);
        };
        figure.CharacterAnimator = figure.Body->Add<Animator>();
        figure.CharacterAnimator->SetController(table);
    }
    Random chance(5);
    int looks = 0;
    for (int frame = 0; frame < 600; ++frame) {
        const int what = chance.Between(0, 40);
        reaches = frame / 50 % 3 == 1;
        for (TestCharacter& figure : figures) {
            static constexpr std::array names{"low", "high", "run", "other"};
            if (what < 4) figure.CharacterAnimator->SetTrigger(names[static_cast<size_t>(what)]);
            if (what == 5) figure.CharacterAnimator->Play("Run", 0.4f);
            if (what == 6) figure.Body->SetActive(!figure.Body->IsActive());
            if (what == 8) figure.Body->SetPosition({0, 0, 0});
            if (what == 9) figure.CharacterAnimator->FadeTo("Low");
        }
        Application::StepFrame();
        figures[0].Hand->Position(); // reading a position poses the first character at once
        for (TestCharacter& figure : figures) figure.Body->SetPosition(figure.Body->Position() + Vec3(0.1f, 0, 0));
        if (what == 7) // some code turns joints directly, without an animation clip
            for (TestCharacter& figure : figures) figure.Hand->Parent()->SetLocalRotation(FromEuler({0, 50, 0}));
        const Vec3 seen = figures[0].Hand->Position();
        if (chance.Between(0, 9) > 0) continue;
        ++looks;
        ASSERT_EQ(figures[0].Hand->Parent()->LocalRotation(), figures[1].Hand->Parent()->LocalRotation()) << "in frame " << frame;
        ASSERT_EQ(seen, figures[1].Hand->Position()) << "in frame " << frame;
        ASSERT_EQ(figures[0].Hand->Rotation(), figures[1].Hand->Rotation()) << "in frame " << frame;
    }
    EXPECT_GT(looks, 30);
}
