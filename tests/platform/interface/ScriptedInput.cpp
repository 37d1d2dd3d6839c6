#include "platform/application/ScriptedInput.h"

#include "platform/assets/Assets.h"
#include "platform/interface/Pages.h"

class ScriptedInputTest : public GameTest {
protected:
    std::string RunAndGetError(const std::string& steps) {
        const auto hand = RunInputSteps(steps);
        EXPECT_TRUE(WaitUntil([&] { return hand.IsDone(); }, 120));
        return hand.IsDone() ? hand.Result().value_or("") : "it does not end";
    }
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("ControlSheet");
    }
};

TEST_F(ScriptedInputTest, UseEveryWidget) { CarryOutSteps(*Assets::ReadFile(TestsFolder() + "/scenes/controls.do")); }

TEST_F(ScriptedInputTest, TellWhatWentWrong) {
    const std::pair<const char*, const char*> cases[] = {
        {"wait Controls\n\ntap Nothing", "steps:3: Nothing does not come"},
        {"juggle Controls", "steps:1: there is no step \"juggle\""},
        {"expect Field \"Somebody\"", "steps:1: \"Somebody\" does not come"},
        {"gone Field # a remark", "steps:1: Field does not go"},
    };
    for (const auto& [steps, wanted] : cases) EXPECT_TRUE(RunAndGetError(steps).starts_with(wanted)) << RunAndGetError(steps);
    const auto beside = SceneObject::Create("Beside", FindByName("Controls"))->Add<Rectangle>();
    beside->Place = {1920, 0};
    EXPECT_EQ(RunAndGetError("tap Beside"), "steps:1: Beside lies beside the screen");
    const auto shade = SceneObject::Create("Shade", FindByName("Controls"));
    shade->Add<Rectangle>()->Size = {1920, 1080};
    shade->Add<Picture>();
    EXPECT_EQ(RunAndGetError("tap Buttons/Main"), "steps:1: Buttons/Main lies under Shade");
}

// `until` ends as soon as its object appears, even if the next step is already waiting to be done.
TEST_F(ScriptedInputTest, DoNothingMoreOnceTheAimHasCome) {
    const auto aim = SceneObject::Create("Aim", FindByName("Controls")),
               other = SceneObject::Create("Other", FindByName("Controls"));
    int steps = 0;
    for (const auto& object : {aim, other}) {
        object->Add<Rectangle>()->Size = {200, 200};
        object->Add<Picture>();
    }
    aim->SetActive(false);
    other->Add<Button>()->Clicked.Add([&] { ++steps; });
    const auto hand = RunInputSteps("until Aim\n    tap Other after 1");
    AdvanceTime(0.5f);
    aim->SetActive(true);
    EXPECT_TRUE(WaitUntil([&] { return hand.IsDone(); }, 20));
    EXPECT_EQ(steps, 0);
}
