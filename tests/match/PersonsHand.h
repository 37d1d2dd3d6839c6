#pragma once
#include "platform/maths/Maths.h"

#include <random>

// Plays as a person does: by what can be seen, and a little beside the right moment. So one can measure how hard a match is.
// HAND="Gap Varied 0.06": where he strikes, what he bowls, and by how many seconds he is usually off.
class PersonsHand {
public:
    enum class Strokes { Straight, Sides, Gap, Loft, LoftGap };
    enum class Balls { Same, Varied, Bad };
    Strokes Strikes = Strokes::Gap;
    Balls Bowls = Balls::Varied;
    float Off = 0.06f;

    static std::optional<PersonsHand> Wanted(); // nobody, if there is no such variable
    void Bat();
    void CallRuns();
    void Bowl() const;

private:
    bool HasStruck = false;
    float Late = 0; // for the next ball
    int FramesRunning = 0, Called = 0;
    Vec3 Aim() const;
};
