// Lowers the graphics quality in a browser, which does not reliably name the graphics processor, once frames have been too slow
// for long. The lower level is saved and never raised again, because the picture would otherwise keep changing.
#pragma once

class AdaptiveQuality {
public:
    static int HighestQualityLevel(); // highest level that this device can draw, 0 to 5; 5 until frames have been too slow

    // Counts a frame that took `seconds`. Returns true if the frame rate was too low in several measurements in a row.
    bool RecordFrameAndDetectSlowness(float seconds);

private:
    float Seconds = 0;
    int FrameCount = 0, SlowPeriodsInRow = 0;
};
