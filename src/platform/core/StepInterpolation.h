// Interpolates between the last two fixed steps, or movement would stutter on a screen with another frame rate.
#pragma once

struct StepInterpolation {
    static bool IsOpen; // a fixed step is running
    static void Begin();
    static void Note(SceneObject& object); // to be called before the object moves
    static void End();
};

// Draws an object in this frame closer to a point than it is, by a share of 0 to 1.
void DrawNearer(SceneObject& object, Vec3 point, float share);
// Smooths a turn that happened at once: for a moment the object is still drawn turning, from so many degrees beside its
// rotation.
void DrawTurning(SceneObject& object, float degrees);

// As long as it exists, all objects that moved in the last fixed step are at their interpolated positions. Objects that have
// jumped, have a new parent or were moved by frame code since are not interpolated.
class InterpolatedMoves {
public:
    InterpolatedMoves();
    ~InterpolatedMoves();
    InterpolatedMoves(const InterpolatedMoves&) = delete;
    InterpolatedMoves& operator=(const InterpolatedMoves&) = delete;
};
