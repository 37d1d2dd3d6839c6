// The timing of frames, and facts about the device that draws them.
#pragma once

// Runs a long frame in several shorter steps, and draws only after the last one.
void RunFrameInParts(float seconds);
int DrawnFrameCount(); // since the start of the program

// False in browsers, because they may hide the name of the graphics card or invent one.
bool IsGraphicsNameReliable();
bool IsMobileDevice(); // the game runs in the browser of a phone or tablet
// Physical pixels per CSS pixel, in each direction: up to 3 on phones, and 1 outside of browsers.
float DevicePixelRatio();

// Limits the frame rate: with `IsFrameDue` in browsers, otherwise with `SecondsToWait`.
class FrameLimiter {
public:
    // Returns how many seconds to sleep before the next frame. Never asks for less than a millisecond, because a sleep may take
    // longer than wanted, and the game would miss the vertical sync of a screen that is only a little faster than the limit.
    double SecondsToWait(double now, int framesPerSecond) {
        constexpr double bit = 0.001;
        LastFrameAt += 1.0 / framesPerSecond;
        if (LastFrameAt > now + bit) return LastFrameAt - now;
        LastFrameAt = now;
        return 0;
    }
    // Whether to run a frame at this screen refresh. The browser asks at every refresh: for 60 frames a second, a screen with
    // 120 Hz needs only every second one, but a screen with 90 Hz needs all.
    bool IsFrameDue(double shown, int framesPerSecond) {
        if (shown - LastFrameAt < 0.58 / framesPerSecond) return false;
        LastFrameAt = shown;
        return true;
    }
    // Returns for how many screen refreshes each frame stays visible. This number is the same for all frames, because movement
    // would judder otherwise, for example with 60 frames a second at 75 Hz. `refreshRate` is 0 if it is unknown.
    static int RefreshesPerFrame(int refreshRate, int framesPerSecond) {
        return std::max(1, (refreshRate + 1) / framesPerSecond); // + 1, because 59.94 Hz may be reported as 59
    }

private:
    double LastFrameAt = 0;
};
