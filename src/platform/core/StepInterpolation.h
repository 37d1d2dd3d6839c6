// Draws moving objects between their positions in the last two fixed steps. Otherwise movement would stutter on screens whose
// frame rate differs from the rate of the steps.
#pragma once

struct StepInterpolation {
    static bool IsStepRunning; // true during a fixed step: only its movements are recorded
    static void BeginStep();
    static void RecordBeforeMove(SceneObject& object); // must be called before the object moves
    static void EndStep();
};

// In this frame only, draws an object closer to a point than it really is. With a share of 1 it is drawn at the point.
void DrawCloserTo(SceneObject& object, Vec3 point, float share);
// Smooths a sudden turn on the screen: for a quarter of a second the object is drawn turning to its real rotation. It begins so
// many degrees away from it.
void SmoothSuddenTurn(SceneObject& object, float degrees);

// While an instance exists, all objects that moved in the last fixed step are at interpolated positions. The destructor moves
// them back. Objects that have jumped, have a new parent or were moved after the step are not interpolated.
class InterpolatedMoves {
public:
    InterpolatedMoves();
    ~InterpolatedMoves();
    InterpolatedMoves(const InterpolatedMoves&) = delete;
    InterpolatedMoves& operator=(const InterpolatedMoves&) = delete;
};
