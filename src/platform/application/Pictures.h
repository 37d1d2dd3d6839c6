// What lies between two pictures in a window.
#pragma once

// A long frame is gone through in several parts, and only the last is drawn.
void StepPicture(float seconds);
int PicturesDrawn(); // so far: who waits for his to be drawn cannot count frames

// A browser may keep what draws to itself, or make its name up.
bool IsGraphicsNameTrue();
bool IsHeldInHand(); // a page on a phone or tablet
float Density();     // pixels for each one of the page, each way: up to 3 on phones; 1 outside of pages

// When the next frame may begin, so that there are at most so many a second.

class Beat {
public:
    // Seconds from now. The screen's own beat goes first: whoever also sleeps the last bit of a frame wakes too late for the next
    // picture of a screen that is a little quicker.
    double Pause(double now, int framesPerSecond) {
        constexpr double bit = 0.001;
        Due += 1.0 / framesPerSecond;
        if (Due > now + bit) return Due - now;
        Due = now;
        return 0;
    }
    // A browser calls for each picture of its screen, and many phones show 120 a second: there every second one is enough, at 90
    // it would be too few.
    bool Takes(double shown, int framesPerSecond) {
        if (shown - Due < 0.58 / framesPerSecond) return false;
        Due = shown;
        return true;
    }

private:
    double Due = 0;
};
