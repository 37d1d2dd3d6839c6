#include "platform/input/Input.h"
#include "platform/input/Events.h"

#include <thread>

#include "DelayedTouch.h"
#include "GameTest.h"
#include "platform/application/FramePacing.h"

class Controls : public GameTest {};

TEST_F(Controls, HoldForOneFrame) {
    QueueTouch({TouchEvent::Phase::Pressed, 0, {100, 200}});
    QueueKey("escape", true);
    EXPECT_FALSE(Pointer::WasPressed()) << "what comes between frames waits for the next one";
    AdvanceFrames(1);
    EXPECT_TRUE(Pointer::WasPressed() && Pointer::IsHeld() && WasKeyPressed("Escape") && WasKeyPressed("back"));
    EXPECT_EQ(Pointer::Pixel(), Vec2(100, 200));
    AdvanceFrames(1);
    EXPECT_TRUE(!Pointer::WasPressed() && Pointer::IsHeld() && !WasKeyPressed("escape"));
    QueueTouch({TouchEvent::Phase::Released, 0, {110, 200}});
    AdvanceFrames(1);
    EXPECT_TRUE(Pointer::WasReleased() && !Pointer::IsHeld());
    QueueTouch({TouchEvent::Phase::Pressed, 0, {0, 0}}); // a tap that is shorter than a frame
    QueueTouch({TouchEvent::Phase::Released, 0, {0, 0}});
    AdvanceFrames(1);
    EXPECT_TRUE(Pointer::WasPressed() && Pointer::WasReleased());
}

TEST_F(Controls, FollowTheFingerThatCameLast) {
    using Phase = TouchEvent::Phase;
    QueueTouch({Phase::Pressed, 0, {10, 10}});
    QueueTouch({Phase::Pressed, 1, {300, 200}});
    AdvanceFrames(1);
    QueueTouch({Phase::Moved, 0, {12, 10}});
    QueueTouch({Phase::Moved, 1, {300, 250}});
    AdvanceFrames(1);
    EXPECT_EQ(Pointer::Pixel(), Vec2(300, 250));
    ASSERT_EQ(Pointer::Fingers().size(), 2u);
    EXPECT_EQ(Pointer::Fingers()[0].Pixel, Vec2(12, 10));
    QueueTouch({Phase::Released, 1, {300, 250}});
    QueueTouch({Phase::Pressed, 0, {500, 10}}); // finger 0 was lifted before this, but that event was lost
    AdvanceFrames(1);
    EXPECT_TRUE(Pointer::WasPressed() && Pointer::IsHeld());
    EXPECT_EQ(Pointer::Pixel(), Vec2(500, 10));
    CancelAllTouches();
    AdvanceFrames(1);
    EXPECT_TRUE(Pointer::Fingers().empty());
    EXPECT_FALSE(Pointer::IsHeld());
}

// Listeners of `Touched` are called before the game has played the frame, `Update` functions after it. So the latency of the same
// touch differs by one frame.
TEST_F(Controls, TellHowLateOneHearsOfAFinger) {
    std::vector<float> told;
    Touched.Add([&](const TouchEvent&) { told.push_back(Pointer::Latency); });
    constexpr float frame = 1.0f / 60;
    using Clock = std::chrono::steady_clock;
    const auto advanceFrame = [&](Clock::time_point sent) {
        AdvanceFrames(1);
        // allowed difference in seconds: SDL counts whole milliseconds, and a busy machine may have needed some more
        return 0.003f + std::chrono::duration<float>(Clock::now() - sent).count();
    };
    AdvanceFrames(10);
    auto sent = Clock::now();
    SendDelayedTouch({10, 10}, 0.07f);
    SendDelayedTouch({300, 200}, 0.04f, 1);
    float off = advanceFrame(sent);
    ASSERT_EQ(told.size(), 2u);
    EXPECT_NEAR(told[0], 0.07f - frame, off);
    EXPECT_NEAR(told[1], 0.04f - frame, off);
    EXPECT_NEAR(Pointer::Fingers()[0].Latency, 0.07f, off);
    EXPECT_NEAR(Pointer::Latency, 0.04f, off);
    QueueTouch({TouchEvent::Phase::Pressed, 2, {10, 10}});
    AdvanceFrames(1);
    EXPECT_EQ(Pointer::Latency, 0);

    sent = Clock::now();
    SendDelayedTouch({10, 10}, 0.004f, 3); // the touch happened during the frame before
    off = advanceFrame(sent);
    EXPECT_NEAR(told.back(), 0.004f - frame, off);
    RunFrameInParts(0.4f); // only 0.1 of these 0.4 seconds are played, so a delay of 0.2 seconds counts as 0.05
    sent = Clock::now();
    SendDelayedTouch({10, 10}, 0.2f + frame, 4);
    off = advanceFrame(sent);
    EXPECT_NEAR(Pointer::Latency, 0.05f + frame, off);
    CancelAllTouches();
}

// The game fetches a window's events once a frame, and SDL does not tell when they happened. On average, an event is half a frame
// old.
TEST_F(Controls, TakeAWindowsTouchesAsHalfAFrameOld) {
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    // adds a touch at the moment when the game fetches its events, which SDL marks with a sentinel event
    const auto touch = [](void*, SDL_Event* event) {
        SDL_Event down{};
        down.type = SDL_FINGERDOWN;
        if (event->type == SDL_POLLSENTINEL) SDL_PushEvent(&down);
        return 0;
    };
    AdvanceFrames(10);
    Window::HandleEvents();
    const Uint32 before = SDL_GetTicks();
    std::this_thread::sleep_for(std::chrono::milliseconds(60));
    SDL_AddEventWatch(touch, nullptr);
    const Uint32 after = SDL_GetTicks();
    Window::HandleEvents();
    SDL_DelEventWatch(touch, nullptr);
    AdvanceFrames(1);
    ASSERT_TRUE(Pointer::WasPressed());
    EXPECT_NEAR(Pointer::Latency, static_cast<float>(after - before) / 2000, 0.003f);
    CancelAllTouches();
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST_F(Controls, FollowTheirBindings) {
    setenv("CRICKET_ASSETS_FOLDER", (TestsFolder() + "/platform/input").c_str(), 1);
    const ActionMap map("Match");
    unsetenv("CRICKET_ASSETS_FOLDER");
    QueueKey("rightArrow", true);
    AdvanceFrames(1);
    EXPECT_EQ(map.AxisValue("Sideways"), 1);
    EXPECT_FALSE(map.WasPressed("Stroke"));
    QueueKey("leftArrow", true);
    AdvanceFrames(1);
    EXPECT_EQ(map.AxisValue("Sideways"), 0);
    QueueKey("rightArrow", false);
    QueueKey("leftArrow", false);
    SetControl("Stick/x", -0.5f);
    SetControl("<Gamepad>/a", 1);
    EXPECT_TRUE(map.WasPressed("Stroke"));
    AdvanceFrames(1);
    EXPECT_EQ(map.AxisValue("Sideways"), -0.5f);
    EXPECT_FALSE(map.WasPressed("Stroke"));
    EXPECT_EQ(map.AxisValue("Unknown"), 0);
}
