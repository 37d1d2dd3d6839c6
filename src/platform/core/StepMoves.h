// What moves in fixed steps is drawn between its last two places, or it would stutter on a screen of another rate.
#pragma once

struct StepMoves {
    static bool IsOpen; // a fixed step is running
    static void Begin();
    static void Note(SceneObject& object); // before it moves
    static void End();
};

// In this frame an object is drawn so much nearer to a point, 0 to 1, than it is.
void DrawNearer(SceneObject& object, Vec3 point, float share);
// It has turned at once. For a moment it is still drawn turning, from so many degrees beside where it looks now.
void DrawTurning(SceneObject& object, float degrees);

// Puts all that moved in the last step between the two, until it goes out of scope. What has jumped, has a new parent or was
// moved by frame code since stays where it is.
class BetweenSteps {
public:
    BetweenSteps();
    ~BetweenSteps();
    BetweenSteps(const BetweenSteps&) = delete;
    BetweenSteps& operator=(const BetweenSteps&) = delete;
};
