// Plays the engine's example scene, to check that animation, physics, sound and touch work together.
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include "GameTest.h"
#include "devtools/oneball/DemoBall.h"
#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/Random.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/physics/Physics.h"

class OneBallSceneTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("scenes/OneBall");
    }
    static std::string Score() { return FindByName("Score")->Get<Label>()->Text; }
    static bool Begins(const std::string& score) { return Score().starts_with(score + " "); }
    static Ref<DemoBall> Ball() { return FindFirstInScenes<DemoBall>(); }
};

TEST_F(OneBallSceneTest, LeavesTheHandMeetsTheBatAndCrossesTheRope) {
    const auto hand = FindByName("Bowler")->Find("RightPalm");
    Vec3 held{0};
    ASSERT_TRUE(WaitUntil([&] {
        if (Ball()->Object().Parent() == hand) held = Ball()->Object().Position();
        return Ball()->SecondsUntilContact() > 0;
    }));
    // the ball leaves the hand without a jump: it flies at most this far in two frames
    EXPECT_LT(glm::distance(held, Ball()->Object().Position()), 1.5f);
    EXPECT_GT(held.y, 1.8f);
    const auto body = Ball()->Object().Get<Body>();
    ASSERT_TRUE(WaitUntil([&] { return !body->IsKinematic(); }, 2));
    EXPECT_LT(body->Velocity.z, -15); // the ball is hit back over the bowler
    EXPECT_TRUE(WaitUntil([] { return Begins("6/0"); }, 8)) << Score();
}

TEST_F(OneBallSceneTest, WhoDoesNotTapIsBowled) {
    CarryOutSteps("tap Switch");
    EXPECT_TRUE(WaitUntil([] { return Begins("0/1"); }, 20)) << Score();
}

TEST_F(OneBallSceneTest, WhoTapsInTimeHitsTheBall) {
    CarryOutSteps("tap Switch");
    ASSERT_TRUE(WaitUntil([] { return Ball()->SecondsUntilContact() > 0; }));
    ASSERT_TRUE(WaitUntil([] { return Ball()->SecondsUntilContact() < 0.46f; }));
    CarryOutSteps("tap Swing");
    EXPECT_TRUE(WaitUntil([] { return !Begins("0/0"); }, 15));
    EXPECT_FALSE(Begins("0/1"));
}

namespace {
// Plays the first ball and the beginning of the next one in a child process. Returns where the ball and the players were, every
// half second.
std::string RecordPositionsInChildProcess(bool isDrawn) {
    int ends[2];
    if (pipe(ends) != 0) return "no pipe";
    const pid_t child = fork();
    if (child == 0) {
        close(ends[0]);
        std::string told;
        Options options;
        options.IsOffscreen = true;
        options.Width = 160;
        options.Height = 90;
        options.GraphicsTier = 0;
        Application::SetArguments(options);
        if (isDrawn && !Window::Open()) told = "no window";
        Random::Shared().Seed(7);
        const auto load = Scenes::Load(TestsFolder() + "/scenes/OneBall");
        for (int frame = 0; frame < 450; ++frame) {
            Application::StepFrame(1.0f / 30);
            if (frame % 15 || !load.IsDone()) continue;
            for (const char* name : {"Ball", "Bowler", "Batsman", "Umpire"}) {
                const auto object = FindByName(name), hand = object->Find("RightHand");
                const Vec3 place = (hand ? hand : object)->Position();
                told += fmt::format("{} {} {}\n", place.x, place.y, place.z);
            }
            told += FindByName("Score")->Get<Label>()->Text + "\n";
        }
        [[maybe_unused]] const auto written = write(ends[1], told.data(), told.size());
        _exit(0);
    }
    close(ends[1]);
    std::string told;
    std::array<char, 4096> piece;
    for (ssize_t count; (count = read(ends[0], piece.data(), piece.size())) > 0;)
        told.append(piece.data(), static_cast<size_t>(count));
    close(ends[0]);
    waitpid(child, nullptr, 0);
    return told;
}
} // namespace

TEST(OneBallTwice, IsTheSameWithAndWithoutAWindow) {
    const std::string unseen = RecordPositionsInChildProcess(false), drawn = RecordPositionsInChildProcess(true);
    ASSERT_GT(unseen.size(), 1000u);
    EXPECT_EQ(unseen, drawn);
}
