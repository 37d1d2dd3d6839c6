#pragma once
#include "platform/maths/Maths.h"

#include <random>

// Plays like an average user: reacts only to what is visible, with small timing errors. Used to measure how difficult matches
// are.
// HAND="Gap Varied 0.06" selects the strokes, the balls and the typical timing error in seconds.
// FENCE="0 -28 14 -14 -58" sets a custom field: deep fielders at these angles, as many as the rules allow, and the others in the
// inner ring.
class SimulatedPlayer {
public:
    // LegLoft lofts every ball in the same direction. Mixed considers the ball's line, the field and the required runs.
    enum class Strokes { Straight, Sides, Gap, Loft, LoftGap, LegLoft, Mixed };
    enum class Balls { Same, Varied, Bad };
    Strokes StrokeStyle = Strokes::Gap;
    Balls BowlingStyle = Balls::Varied;
    float TimingStandardDeviation = 0.06f;
    // degrees from straight ahead to each deep fielder; positive towards a right-hander's leg side
    std::vector<float> DeepFielderAngles;

    // reads HAND and the other environment variables above; empty if HAND is not set
    static std::optional<SimulatedPlayer> FromEnvironment();
    void Bat();
    void CallRuns();
    void Bowl() const;

private:
    bool HasPlayedStrokeThisBall = false;
    float NextTimingError = 0; // timing error for the next ball, in seconds
    int FramesSinceHit = 0, RunsCalled = 0;
    struct Stroke {
        float Direction = 0; // degrees from straight ahead; positive towards the leg side of a right-handed batsman
        bool IsLofted = false;
    };
    Stroke ChooseStroke() const;
    static Stroke ChooseStrokeBySituation();
    void SetField() const;
};
