// What moves in fixed steps is drawn between its last two places, or it would stutter on a screen of another rate.
#pragma once

struct StepMoves {
    static bool IsOpen; // a fixed step is running
    static void Begin();
    static void Note(SceneObject& object); // before it moves
    static void End();
};

// Puts all that moved in the last step between the two, until it goes out of scope. What has jumped, has a new parent or was
// moved by frame code since stays where it is.
class BetweenSteps {
public:
    BetweenSteps();
    ~BetweenSteps();
    BetweenSteps(const BetweenSteps&) = delete;
    BetweenSteps& operator=(const BetweenSteps&) = delete;
};
