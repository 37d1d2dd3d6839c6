// A device that does not tell what draws shows it by its pictures: one that is too slow for long gets a plainer look. It is kept,
// and never goes up again, or the picture would change to and fro.
#pragma once

class FittingQuality {
public:
    static int Highest(); // that fits this device, 0 to 5; 5 until it has shown otherwise

    // Notes one picture, and tells whether they have been too slow for long.
    bool IsTooSlow(float seconds);

private:
    float Seconds = 0;
    int Pictures = 0, SlowStretches = 0;
};
