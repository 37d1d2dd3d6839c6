// The timing of frames, and facts about the device that draws them.
#pragma once

// Runs a long frame in several shorter steps, and draws only after the last one.
void RunFrameInParts(float seconds);
int DrawnFrameCount(); // since the start of the program; frames that were run without drawing do not count

// False in browsers, because they may hide the name of the graphics card or invent one.
bool IsGraphicsNameReliable();
bool IsMobileDevice(); // the game runs in the browser of a phone or tablet
// Physical pixels per CSS pixel, in each direction: up to 3 on phones, and 1 outside of browsers.
float DevicePixelRatio();

// Limits the frame rate: with `IsFrameDue` in browsers, otherwise with `SecondsToWait`.
class FrameLimiter {
public:
    // How long to sleep before the next frame. Waits of less than a millisecond are left out, because after them the game could
    // miss the vertical sync of a screen that is a little faster than the limit.
    double SecondsToWait(double now, int framesPerSecond) {
        constexpr double bit = 0.001;
        LastFrameAt += 1.0 / framesPerSecond;
        if (LastFrameAt > now + bit) return LastFrameAt - now;
        LastFrameAt = now;
        return 0;
    }
    // Whether to run a frame at this screen refresh; browsers call the game at each one. For 60 frames a second, every second
    // refresh is enough on a screen with 120 Hz, but with 90 Hz each one is needed.
    bool IsFrameDue(double shown, int framesPerSecond) {
        if (shown - LastFrameAt < 0.58 / framesPerSecond) return false;
        LastFrameAt = shown;
        return true;
    }
    // The number of screen refreshes for which each frame stays visible. All frames stay equally long, because 60 frames a
    // second would judder on a screen with 75 or 144 Hz. A refresh rate of 0 means that it is unknown.
    static int RefreshesPerFrame(int refreshRate, int framesPerSecond) {
        return std::max(1, (refreshRate + 1) / framesPerSecond); // + 1, because 59.94 Hz may be reported as 59
    }

private:
    double LastFrameAt = 0;
};
