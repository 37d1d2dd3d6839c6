#include "platform/core/StepInterpolation.h"

#include "platform/core/Engine.h"
#include "platform/core/EngineState.h"
#include "platform/interface/Interface.h"

bool StepInterpolation::IsOpen = false;

namespace {
struct Move {
    Ref<SceneObject> Object;
    SceneObject* Parent;
    Vec3 From, To;
    Quat FromTurn, ToTurn;
    bool IsShown = false;
};
std::vector<Move> Moves;
struct Pull {
    Ref<SceneObject> Object;
    Vec3 Point, Place{0};
    float Share;
    uint64_t Frame;
};
std::vector<Pull> Pulls;
struct Turning {
    Ref<SceneObject> Object;
    Vec3 Place;
    float Degrees;
    double Since;
    Quat Turn{1, 0, 0, 0}; // the object's local rotation, restored after the frame is drawn
    float Left() const {
        constexpr float seconds = 0.25f;
        return Degrees * SmoothStep(1, 0, static_cast<float>(Time::Now() - Since) / seconds);
    }
};
std::vector<Turning> Turnings;
uint32_t Step = 0;
// An object that moves more than so many metres in one fixed step has been put elsewhere, because nothing flies so fast. Such a
// movement is not interpolated.
constexpr float Jump = 2.5f;
// The same limit for elements of a page, in layout units. The batsmen's markers on the running map move by up to 8 in a step.
constexpr float JumpOnPage = 12;
} // namespace

void DrawNearer(SceneObject& object, Vec3 point, float share) {
    Pulls.push_back({&object, point, Vec3(0), share, EngineState::Frame});
}

void DrawTurning(SceneObject& object, float degrees) {
    const auto before = std::ranges::find(Turnings, &object, [](const Turning& turning) { return turning.Object.Get(); });
    if (before != Turnings.end()) {
        degrees = std::remainder(degrees + before->Left(), 360.0f);
        Turnings.erase(before);
    }
    Turnings.push_back({&object, object.Position(), degrees, Time::Now()});
}

void StepInterpolation::Begin() {
    Moves.clear();
    ++Step;
    IsOpen = true;
}

void StepInterpolation::Note(SceneObject& object) {
    if (std::exchange(object.MovedInStep, Step) == Step) return;
    Moves.push_back({&object, object.Above, object.LocalPlace, {}, object.LocalTurn, {}});
}

void StepInterpolation::End() {
    IsOpen = false;
    std::erase_if(Moves, [](const Move& move) {
        if (!move.Object || move.Object->Parent().Get() != move.Parent) return true;
        const float distance = glm::distance(move.Object->LocalPosition(), move.From);
        return distance > Jump && (distance > JumpOnPage || !move.Object->Get<Rectangle>());
    });
    for (Move& move : Moves) {
        move.To = move.Object->LocalPosition();
        move.ToTurn = move.Object->LocalRotation();
    }
}

InterpolatedMoves::InterpolatedMoves() {
    std::erase_if(Turnings, [](Turning& turning) {
        if (!turning.Object || turning.Left() == 0) return true;
        turning.Turn = turning.Object->LocalRotation();
        const Vec3 before = std::exchange(turning.Place, turning.Object->Position());
        // an object that is suddenly more than a metre away was put elsewhere: its turn is no longer smoothed
        return glm::distance(before, turning.Place) > 1;
    });
    // while the game's time stands still, objects are drawn at their real positions
    const float fraction = Time::Scale() > 0 ? Engine::FixedFraction() : 1;
    for (Move& move : Moves) {
        move.IsShown = move.Object && move.Object->Parent().Get() == move.Parent && move.Object->LocalPosition() == move.To &&
                       move.Object->LocalRotation() == move.ToTurn;
        if (!move.IsShown) continue;
        move.Object->SetLocalPosition(Lerp(move.From, move.To, fraction));
        if (move.FromTurn != move.ToTurn) move.Object->SetLocalRotation(Slerp(move.FromTurn, move.ToTurn, fraction));
    }
    std::erase_if(Pulls, [](const Pull& pull) { return !pull.Object || pull.Frame != EngineState::Frame; });
    for (Pull& pull : Pulls) {
        pull.Place = pull.Object->LocalPosition();
        pull.Object->SetPosition(Lerp(pull.Object->Position(), pull.Point, pull.Share));
    }
    for (const Turning& turning : Turnings) turning.Object->SetLocalRotation(FromEuler({0, turning.Left(), 0}) * turning.Turn);
}

InterpolatedMoves::~InterpolatedMoves() {
    for (const Turning& turning : Turnings)
        if (turning.Object) turning.Object->SetLocalRotation(turning.Turn);
    for (const Pull& pull : Pulls)
        if (pull.Object) pull.Object->SetLocalPosition(pull.Place);
    for (const Move& move : Moves)
        if (move.IsShown && move.Object) {
            move.Object->SetLocalPosition(move.To);
            move.Object->SetLocalRotation(move.ToTurn);
        }
}
