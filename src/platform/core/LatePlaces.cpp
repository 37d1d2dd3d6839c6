/*
 * Puts off placing objects until somebody needs the result. `Owe` enters one top object per
 * instance in a shared list and counts it in `Marks`, where several addresses may share a counter.
 * The list is searched only if an object's counter is not zero. `PlaceNow` removes the entry and
 * calls `Place`.
 */
#include "platform/core/LatePlaces.h"

#include "platform/core/StepMoves.h"

std::array<uint8_t, 4096> LatePlaces::Marks{};
bool LatePlaces::ArePlacing = false;

namespace {
std::vector<LatePlaces*>& Owing() {
    static auto& all = *new std::vector<LatePlaces*>; // objects may end after everything else
    return all;
}
} // namespace

// Does not place: the derived class, which has `Place`, is already gone here.
LatePlaces::~LatePlaces() { Forget(); }

void LatePlaces::Owe(SceneObject& top) {
    if (IsOwing && Top.Get() == &top) return;
    PlaceNow();
    top.SetLocalPosition(top.LocalPosition()); // whoever knows where it stood must ask again
    Top = &top;
    IsOwing = true;
    Owing().push_back(this);
    // `Marked` keeps the number, so that `Forget` lowers the same counter even if the object is
    // gone.
    ++Marks[Marked = Mark(&top)];
}

bool LatePlaces::Forget() {
    if (!std::exchange(IsOwing, false)) return false;
    --Marks[Marked];
    std::erase(Owing(), this);
    return true;
}

void LatePlaces::PlaceNow() {
    // Removed first, so that questions asked within `Place` do not start it again.
    if (!Forget()) return;
    const bool isInStep = std::exchange(StepMoves::IsOpen, false); // they were there before the step that asks
    const bool isInOther = std::exchange(ArePlacing, true);
    Place();
    ArePlacing = isInOther;
    StepMoves::IsOpen = isInStep;
}

LatePlaces* LatePlaces::OwedTo(const SceneObject& top) {
    const auto owing = std::ranges::find(Owing(), &top, [](const LatePlaces* places) { return places->Top.Get(); });
    return owing == Owing().end() ? nullptr : *owing;
}
void LatePlaces::Find(const SceneObject& object) {
    if (const auto places = OwedTo(object)) places->PlaceNow();
}

// The search starts at the object itself. Null can also mean that the owed top has no parent.
const SceneObject* LatePlaces::OwedAbove(const SceneObject& object) {
    for (const SceneObject* top = &object; top; top = top->Parent().Get())
        if (Marks[Mark(top)] && OwedTo(*top)) return top->Parent().Get();
    return nullptr;
}
