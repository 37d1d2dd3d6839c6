/*
 * Records where objects stand before and after a fixed step and shows them between the two while a
 * BetweenSteps exists. Begin and End enclose the step, and Note has to be called before an object
 * changes.
 */
#include "platform/core/StepMoves.h"

#include "platform/core/Engine.h"

bool StepMoves::IsOpen = false;

namespace {
struct Move {
    Ref<SceneObject> Object;
    SceneObject* Parent;
    Vec3 From, To;
    Quat FromTurn, ToTurn;
    bool IsShown = false;
};
std::vector<Move> Moves;
uint32_t Step = 0;
constexpr float Jump = 5; // metres
} // namespace

void StepMoves::Begin() {
    Moves.clear();
    ++Step;
    IsOpen = true;
}

void StepMoves::Note(SceneObject& object) {
    // Only the first note in a step is kept, so From is the place before all moves of that step.
    if (std::exchange(object.MovedInStep, Step) == Step) return;
    Moves.push_back({&object, object.Above, object.LocalPlace, {}, object.LocalTurn, {}});
}

void StepMoves::End() {
    IsOpen = false;
    // An object that moved 6 metres is dropped and drawn where it is; one that moved exactly 5 is
    // still interpolated.
    std::erase_if(Moves, [](const Move& move) {
        return !move.Object || move.Object->Parent().Get() != move.Parent ||
               glm::distance(move.Object->LocalPosition(), move.From) > Jump;
    });
    for (Move& move : Moves) {
        move.To = move.Object->LocalPosition();
        move.ToTurn = move.Object->LocalRotation();
    }
}

BetweenSteps::BetweenSteps() {
    const float fraction = Time::Scale() > 0 ? Engine::FixedFraction() : 1; // a frozen picture shows where things are
    for (Move& move : Moves) {
        // If the object was changed after End, it is left alone, and the destructor skips it too.
        move.IsShown = move.Object && move.Object->Parent().Get() == move.Parent && move.Object->LocalPosition() == move.To &&
                       move.Object->LocalRotation() == move.ToTurn;
        if (!move.IsShown) continue;
        move.Object->SetLocalPosition(Lerp(move.From, move.To, fraction));
        if (move.FromTurn != move.ToTurn) move.Object->SetLocalRotation(Slerp(move.FromTurn, move.ToTurn, fraction));
    }
}

BetweenSteps::~BetweenSteps() {
    for (const Move& move : Moves)
        if (move.IsShown && move.Object) {
            move.Object->SetLocalPosition(move.To);
            move.Object->SetLocalRotation(move.ToTurn);
        }
}
