#include "GameTest.h"
#include "menus/FigurePicture.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/BackgroundJobs.h"
#include "platform/interface/Interface.h"

class FigurePictureTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        BackgroundJobs::HasThreads = false; // without threads, all clothes are painted between the frames
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        ASSERT_TRUE(Window::Open()); // pictures are only rendered if there is a window
    }
    void TearDown() override {
        GameTest::TearDown();
        Window::Close();
    }
    static Ref<Picture> Add(bool isSeen) {
        const auto side = Instantiate(*Load<SceneObject>("templates/TournamentSide"));
        side->SetActive(isSeen);
        return side->InChildren<FigurePicture>().at(0)->Object().Get<Picture>();
    }
};

TEST_F(FigurePictureTest, ShowNobodyRatherThanAManOfAnotherSide) {
    const auto hidden = Add(false), seen = Add(true);
    ASSERT_TRUE(WaitUntil([&] { return seen->Shown != nullptr; }));
    EXPECT_FALSE(hidden->Shown) << "what nobody sees is drawn first";
    AdvanceTime(0.1f); // the picture is still fading in

    const auto before = seen->Shown;
    seen->Object().Get<FigurePicture>()->Show(2, "australia", false);
    for (int frame = 0; seen->Shown == before; ++frame) {
        ASSERT_EQ(seen->Tint.A, 0);
        ASSERT_LT(frame, 600);
        AdvanceFrames(1);
    }
    EXPECT_TRUE(WaitUntil([&] { return seen->Tint.A == 1 && hidden->Shown; }));
}
