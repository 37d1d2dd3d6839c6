// The timing of frames, and what the device is like that draws them.
#pragma once

// Runs a long frame in several shorter steps, and draws only after the last one.
void StepInParts(float seconds);
int PicturesDrawn(); // so far; frames that are not drawn do not count

// Browsers may hide the name of the graphics card, or invent one.
bool IsGraphicsNameTrue();
bool IsMobileDevice();    // the game runs as a page on a phone or tablet
float DevicePixelRatio(); // physical pixels for a CSS pixel, in each direction: up to 3 on phones; 1 outside of browsers

// Limits the frames per second.

class FrameLimiter {
public:
    // How long to sleep before the next frame. A last millisecond is not slept: that could miss the vertical sync of a screen
    // that is a little faster than the limit.
    double SecondsToWait(double now, int framesPerSecond) {
        constexpr double bit = 0.001;
        Due += 1.0 / framesPerSecond;
        if (Due > now + bit) return Due - now;
        Due = now;
        return 0;
    }
    // Whether to run a frame at all: browsers call once for each refresh of the screen. Of 120 a second every second one is
    // enough; of 90 it would be too few.
    bool IsFrameDue(double shown, int framesPerSecond) {
        if (shown - Due < 0.58 / framesPerSecond) return false;
        Due = shown;
        return true;
    }
    // In a window, where the refresh rate is known (0: it is not): how many refreshes each frame stays, so that all stay equally
    // long. 60 frames a second would judder on a screen with 75 or 144 refreshes.
    static int RefreshesPerFrame(int refreshRate, int framesPerSecond) {
        return std::max(1, (refreshRate + 1) / framesPerSecond); // 59.94 may be reported as 59
    }

private:
    double Due = 0;
};
