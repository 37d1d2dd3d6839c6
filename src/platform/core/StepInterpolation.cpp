/*
 * Moves objects to the places where they are to be drawn, and back again. BeginRecordingMoves and
 * EndRecordingMoves enclose a fixed step, and RecordPositionBeforeMove saves where an object stood
 * before its first move in it. The constructor of ScopedInterpolation applies the interpolated
 * moves, then the places for one frame, then the smoothed turns. The lists in this namespace carry
 * the data between these stages, and the destructor uses them to restore the objects.
 */
#include "platform/core/StepInterpolation.h"

#include "platform/core/Engine.h"
#include "platform/core/EngineInternals.h"
#include "platform/interface/Interface.h"

bool StepInterpolation::IsFixedStepRunning = false;

namespace {
// Positions and rotations are relative to Parent, so they mean nothing once the object has another
// parent. Parent is only compared, not followed, so it may outlive the object it points to.
struct Move {
    Ref<SceneObject> Object;
    SceneObject* Parent;
    Vec3 PositionBeforeStep, PositionAfterStep;
    Quat RotationBeforeStep, RotationAfterStep;
    // Set by the constructor of ScopedInterpolation, so that the destructor puts back only what
    // was moved.
    bool IsInterpolatedBetweenSteps = false;
};
std::vector<Move> MovedObjectsInLastStep;
// The defaults change nothing: a Weight of 0 leaves the position and the Turn is the identity. A
// blend therefore need not set a turn, nor a turn a target.
struct OneFramePlace {
    Ref<SceneObject> Object;
    uint64_t Frame;
    Vec3 Target{0};
    float Weight = 0;
    Quat Turn{1, 0, 0, 0};
    Vec3 PositionToRestore{0};
    Quat RotationToRestore{1, 0, 0, 0};
};
std::vector<OneFramePlace> OneFramePlaces;
struct SmoothedTurn {
    Ref<SceneObject> Object;
    Vec3 LastPosition;
    float DegreesTurnedSuddenly;
    double StartTime;
    Quat RotationToRestore{1, 0, 0, 0};
    // Counts in game time, so a turn stands still while the game does. A sudden turn of 90 degrees
    // has 90 left at the start, 45 after 0.125 seconds and 0 after 0.25.
    float DegreesLeft() const {
        constexpr float seconds = 0.25f;
        return DegreesTurnedSuddenly * SmoothStep(1, 0, static_cast<float>(Time::Now() - StartTime) / seconds);
    }
};
std::vector<SmoothedTurn> SmoothedTurns;
// Objects remember the number of the step in which they were last recorded. Counting up makes them
// all unrecorded again without visiting them.
uint32_t FixedStepNumber = 0;
// An object that moves more than so many metres in one fixed step was teleported, because nothing flies so fast. Such a movement
// is not interpolated.
constexpr float MaxInterpolatedDistance = 2.5f;
// The same limit for interface elements, in layout units. The fastest ones, the batsmen's markers on the page for running between
// the wickets, move by up to 8 units in a step.
constexpr float MaxInterpolatedDistanceInInterface = 12;
} // namespace

// The returned reference points into the vector, so it must be used before the next entry is added
// or removed.
static OneFramePlace& ReplaceOneFramePlace(SceneObject& object) {
    std::erase_if(OneFramePlaces, [&](const OneFramePlace& place) { return place.Object.Get() == &object; });
    return OneFramePlaces.emplace_back(OneFramePlace{&object, EngineInternals::Frame});
}
void BlendDrawnPosition(SceneObject& object, Vec3 point, float share) {
    OneFramePlace& place = ReplaceOneFramePlace(object);
    place.Target = point;
    place.Weight = share;
}
void TurnDrawnObject(SceneObject& object, Quat turn) { ReplaceOneFramePlace(object).Turn = turn; }

void SmoothSuddenTurn(SceneObject& object, float degrees) {
    const auto before =
        std::ranges::find(SmoothedTurns, &object, [](const SmoothedTurn& turning) { return turning.Object.Get(); });
    // If the last turn is still being smoothed, its rest is added and the time starts again. With
    // 30 degrees left, a turn of 350 gives 380, which the remainder makes 20, so the object does
    // not spin a full circle.
    if (before != SmoothedTurns.end()) {
        degrees = std::remainder(degrees + before->DegreesLeft(), 360.0f);
        SmoothedTurns.erase(before);
    }
    SmoothedTurns.push_back({&object, object.Position(), degrees, Time::Now()});
}

void StopSmoothingTurns() { SmoothedTurns.clear(); }

void StepInterpolation::BeginRecordingMoves() {
    MovedObjectsInLastStep.clear();
    ++FixedStepNumber;
    IsFixedStepRunning = true;
}

void StepInterpolation::RecordPositionBeforeMove(SceneObject& object) {
    // Marks the object and tests the old mark in one go. Later moves in the same step must not
    // replace the saved start. The call has to come before the object changes.
    if (std::exchange(object.LastMovedStep, FixedStepNumber) == FixedStepNumber) return;
    MovedObjectsInLastStep.push_back({&object, object.ParentObject, object.PositionInParent, {}, object.RotationInParent, {}});
}

void StepInterpolation::EndRecordingMoves() {
    IsFixedStepRunning = false;
    std::erase_if(MovedObjectsInLastStep, [](const Move& move) {
        if (!move.Object || move.Object->Parent().Get() != move.Parent) return true;
        const float distance = glm::distance(move.Object->LocalPosition(), move.PositionBeforeStep);
        // Something that moved by 3 is kept only if it has a Rectangle; at 13 it is dropped in
        // either case. The distance is measured in the parent's coordinates.
        return distance > MaxInterpolatedDistance &&
               (distance > MaxInterpolatedDistanceInInterface || !move.Object->Get<Rectangle>());
    });
    // The end is read only now, because an object may move several times in a step.
    for (Move& move : MovedObjectsInLastStep) {
        move.PositionAfterStep = move.Object->LocalPosition();
        move.RotationAfterStep = move.Object->LocalRotation();
    }
}

ScopedInterpolation::ScopedInterpolation() {
    std::erase_if(SmoothedTurns, [](SmoothedTurn& turning) {
        if (!turning.Object || turning.DegreesLeft() == 0) return true;
        // Read before the loops below change anything, so this is the real rotation.
        turning.RotationToRestore = turning.Object->LocalRotation();
        const Vec3 before = std::exchange(turning.LastPosition, turning.Object->Position());
        // an object that moved more than a metre since the last frame was teleported, so its turn is no longer smoothed
        return glm::distance(before, turning.LastPosition) > 1;
    });
    // while the game's time stands still, objects are drawn at their real positions
    const float fraction = Time::Scale() > 0 ? Engine::FixedStepFraction() : 1;
    // An object is interpolated only if it is exactly where the step left it; otherwise a later
    // move by other code would be overwritten. With a fraction of 0.25, a move from x = 2 to x = 4
    // is drawn at 2.5.
    for (Move& move : MovedObjectsInLastStep) {
        move.IsInterpolatedBetweenSteps = move.Object && move.Object->Parent().Get() == move.Parent &&
                                          move.Object->LocalPosition() == move.PositionAfterStep &&
                                          move.Object->LocalRotation() == move.RotationAfterStep;
        if (!move.IsInterpolatedBetweenSteps) continue;
        move.Object->SetLocalPosition(Lerp(move.PositionBeforeStep, move.PositionAfterStep, fraction));
        if (move.RotationBeforeStep != move.RotationAfterStep)
            move.Object->SetLocalRotation(Slerp(move.RotationBeforeStep, move.RotationAfterStep, fraction));
    }
    std::erase_if(OneFramePlaces,
                  [](const OneFramePlace& place) { return !place.Object || place.Frame != EngineInternals::Frame; });
    // Runs after the interpolation, so the blend starts from the interpolated position, and that
    // is also what is saved for the destructor.
    for (OneFramePlace& place : OneFramePlaces) {
        SceneObject& object = *place.Object;
        place.PositionToRestore = object.LocalPosition();
        place.RotationToRestore = object.LocalRotation();
        object.SetPosition(Lerp(object.Position(), place.Target, place.Weight));
        object.SetLocalRotation(place.RotationToRestore * place.Turn);
    }
    // The turn stands on the left, so it goes around the parent's y axis and not the object's own.
    // Entries without an object were erased above.
    for (const SmoothedTurn& turning : SmoothedTurns)
        turning.Object->SetLocalRotation(FromEuler({0, turning.DegreesLeft(), 0}) * turning.RotationToRestore);
}

// The moves must come last. For an object in both lists, the one-frame entry restores only the
// interpolated place, and the move then restores the real one. Objects may have been destroyed
// since the constructor ran, so each is tested again.
ScopedInterpolation::~ScopedInterpolation() {
    for (const SmoothedTurn& turning : SmoothedTurns)
        if (turning.Object) turning.Object->SetLocalRotation(turning.RotationToRestore);
    for (const OneFramePlace& place : OneFramePlaces)
        if (place.Object) {
            place.Object->SetLocalPosition(place.PositionToRestore);
            place.Object->SetLocalRotation(place.RotationToRestore);
        }
    for (const Move& move : MovedObjectsInLastStep)
        if (move.IsInterpolatedBetweenSteps && move.Object) {
            move.Object->SetLocalPosition(move.PositionAfterStep);
            move.Object->SetLocalRotation(move.RotationAfterStep);
        }
}
