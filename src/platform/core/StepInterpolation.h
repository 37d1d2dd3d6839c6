// Draws moving objects between their positions in the last two fixed steps. Otherwise movement would stutter on screens whose
// frame rate differs from the rate of the steps.
#pragma once

struct StepInterpolation {
    static bool IsFixedStepRunning; // true during a fixed step; movements at other times are not interpolated
    static void BeginRecordingMoves();
    static void RecordPositionBeforeMove(SceneObject& object); // only the first call for an object in a fixed step counts
    static void EndRecordingMoves();
};

// In this frame only, draws an object closer to a point than it really is. With a share of 1 it is drawn at the point. Only the
// last call for an object counts.
void BlendDrawnPosition(SceneObject& object, Vec3 point, float share);
// In this frame only, draws an object turned around its own axes.
void TurnDrawnObject(SceneObject& object, Quat turn);
// Smooths a sudden turn on the screen: the object is first drawn `degrees` away from its real rotation, and reaches the real
// one within a quarter of a second.
void SmoothSuddenTurn(SceneObject& object, float degrees);
void StopSmoothingTurns(); // draws all objects at their real rotations from now on

// While an instance exists, all objects that moved in the last fixed step are at interpolated positions. The destructor moves
// them back. Objects that were teleported, have a new parent or were moved after the step are not interpolated.
class ScopedInterpolation {
public:
    ScopedInterpolation();
    ~ScopedInterpolation();
    ScopedInterpolation(const ScopedInterpolation&) = delete;
    ScopedInterpolation& operator=(const ScopedInterpolation&) = delete;
};
