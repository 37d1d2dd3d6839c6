#pragma once
#include "platform/maths/Maths.h"

#include <random>

// Plays as a person does: by what can be seen, and a little beside the right moment. So one can measure how hard a match is.
// HAND="Gap Varied 0.06": where he strikes, what he bowls, and by how many seconds he is usually off.
// FENCE="0 -28 14 -14 -58" gives him a field of his own: deep men at these angles, as many as are allowed, and the others in the
// ring.
class SimulatedPlayer {
public:
    // LegLoft lofts every ball the same way. Mixed minds the ball's line, the field and the runs that are wanted.
    enum class Strokes { Straight, Sides, Gap, Loft, LoftGap, LegLoft, Mixed };
    enum class Balls { Same, Varied, Bad };
    Strokes Strikes = Strokes::Gap;
    Balls Bowls = Balls::Varied;
    float TimingError = 0.06f;
    std::vector<float> Fence; // degrees, as for a stroke

    static std::optional<SimulatedPlayer> Wanted(); // nobody, if there is no such variable
    void Bat();
    void CallRuns();
    void Bowl() const;

private:
    bool HasStruck = false;
    float Late = 0; // for the next ball
    int FramesRunning = 0, Called = 0;
    struct Stroke {
        float Turn = 0; // degrees from straight on; the leg side of a right-handed batsman is above 0
        bool IsLofted = false;
    };
    Stroke Choose() const;
    static Stroke ChooseByBallFieldAndNeed();
    void SetField() const;
};
