#include "platform/input/Input.h"
#include "platform/input/Events.h"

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
    Feed({TouchEvent::Phase::Released, 0, {110, 200}});
    Frames(1);
    EXPECT_TRUE(Pointer::WasReleased() && !Pointer::IsHeld());
    Feed({TouchEvent::Phase::Pressed, 0, {0, 0}}); // a tap shorter than a frame
    Feed({TouchEvent::Phase::Released, 0, {0, 0}});
    Frames(1);
    EXPECT_TRUE(Pointer::WasPressed() && Pointer::WasReleased());
}

TEST_F(Controls, FollowTheFingerThatCameLast) {
    using Phase = TouchEvent::Phase;
    Feed({Phase::Pressed, 0, {10, 10}});
    Feed({Phase::Pressed, 1, {300, 200}});
    Frames(1);
    Feed({Phase::Moved, 0, {12, 10}});
    Feed({Phase::Moved, 1, {300, 250}});
    Frames(1);
    EXPECT_EQ(Pointer::Pixel(), Vec2(300, 250));
    ASSERT_EQ(Pointer::Fingers().size(), 2u);
    EXPECT_EQ(Pointer::Fingers()[0].Pixel, Vec2(12, 10));
    Feed({Phase::Released, 1, {300, 250}});
    Feed({Phase::Pressed, 0, {500, 10}}); // its lifting was lost
    Frames(1);
    EXPECT_TRUE(Pointer::WasPressed() && Pointer::IsHeld());
    EXPECT_EQ(Pointer::Pixel(), Vec2(500, 10));
    LetAllFingersGo();
    Frames(1);
    EXPECT_TRUE(Pointer::Fingers().empty());
    EXPECT_FALSE(Pointer::IsHeld());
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
