#include "platform/input/Input.h"

#include "Play.h"

class Controls : public Play {};

TEST_F(Controls, HoldForOneFrame) {
    Feed({TouchEvent::Phase::Pressed, 0, {100, 200}});
    FeedKey("escape", true);
    EXPECT_FALSE(Pointer::WasPressed()) << "what comes between frames waits for the next one";
    Frames(1);
    EXPECT_TRUE(Pointer::WasPressed() && Pointer::IsHeld() && WasKeyPressed("Escape") && WasKeyPressed("back"));
    EXPECT_EQ(Pointer::Pixel(), Vec2(100, 200));
    Frames(1);
    EXPECT_TRUE(!Pointer::WasPressed() && Pointer::IsHeld() && !WasKeyPressed("escape"));
    Feed({TouchEvent::Phase::Pressed, 1, {300, 200}});
    Feed({TouchEvent::Phase::Released, 0, {110, 200}});
    Frames(1);
    EXPECT_TRUE(Pointer::WasReleased() && !Pointer::IsHeld() && Pointer::WasSecondPressed());
    Feed({TouchEvent::Phase::Pressed, 0, {0, 0}}); // a tap shorter than a frame
    Feed({TouchEvent::Phase::Released, 0, {0, 0}});
    Frames(1);
    EXPECT_TRUE(Pointer::WasPressed() && Pointer::WasReleased());
}

TEST_F(Controls, FollowTheirBindings) {
    setenv("CRICKET_ASSETS_FOLDER", (TestsFolder() + "/platform/input").c_str(), 1);
    const ActionMap map("Match");
    unsetenv("CRICKET_ASSETS_FOLDER");
    FeedKey("rightArrow", true);
    Frames(1);
    EXPECT_EQ(map.Axis("Sideways"), 1);
    EXPECT_FALSE(map.WasPressed("Stroke"));
    FeedKey("leftArrow", true);
    Frames(1);
    EXPECT_EQ(map.Axis("Sideways"), 0);
    FeedKey("rightArrow", false);
    FeedKey("leftArrow", false);
    SetControl("Stick/x", -0.5f);
    SetControl("<Gamepad>/a", 1);
    EXPECT_TRUE(map.WasPressed("Stroke"));
    Frames(1);
    EXPECT_EQ(map.Axis("Sideways"), -0.5f);
    EXPECT_FALSE(map.WasPressed("Stroke"));
    EXPECT_EQ(map.Axis("Unknown"), 0);
}
