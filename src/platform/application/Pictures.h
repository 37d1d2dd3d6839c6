// What lies between two pictures in a window.
#pragma once

// A long frame is gone through in several parts, and only the last is drawn.
void StepPicture(float seconds);
int PicturesDrawn(); // so far: who waits for his to be drawn cannot count frames

// A browser may keep what draws to itself, or make its name up.
bool IsGraphicsNameTrue();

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

private:
    double Due = 0;
};
