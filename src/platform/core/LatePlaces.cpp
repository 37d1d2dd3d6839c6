#include "platform/core/LatePlaces.h"

#include "platform/core/StepMoves.h"

uint64_t LatePlaces::Marks = 0;

namespace {
std::vector<LatePlaces*>& Owing() {
    static auto& all = *new std::vector<LatePlaces*>; // objects may end after everything else
    return all;
}
} // namespace

LatePlaces::~LatePlaces() { std::erase(Owing(), this); }

void LatePlaces::Owe(SceneObject& top) {
    if (IsOwing && Top.Get() == &top) return;
    PlaceNow();
    top.SetLocalPosition(top.LocalPosition()); // whoever knows where it stood must ask again
    Top = &top;
    IsOwing = true;
    Owing().push_back(this);
    Marks |= uint64_t{1} << Mark(top);
}

void LatePlaces::PlaceNow() {
    if (!std::exchange(IsOwing, false)) return;
    std::erase(Owing(), this);
    Marks = 0;
    for (const LatePlaces* places : Owing())
        if (const SceneObject* top = places->Top.Get()) Marks |= uint64_t{1} << Mark(*top);
    const bool isInStep = std::exchange(StepMoves::IsOpen, false); // they were there before the step that asks
    Place();
    StepMoves::IsOpen = isInStep;
}

void LatePlaces::Find(const SceneObject& object) {
    const auto owing = std::ranges::find(Owing(), &object, [](const LatePlaces* places) { return places->Top.Get(); });
    if (owing != Owing().end()) (*owing)->PlaceNow();
}

void LatePlaces::Settle(const SceneObject& one) {
    const auto isBelow = [](const SceneObject* object, const SceneObject* top) {
        while (object && object != top) object = object->Parent().Get();
        return object && top;
    };
    const auto concerns = [&](const LatePlaces* places) {
        return isBelow(places->Top.Get(), &one) || isBelow(&one, places->Top.Get());
    };
    for (auto owing = std::ranges::find_if(Owing(), concerns); owing != Owing().end();
         owing = std::ranges::find_if(Owing(), concerns))
        (*owing)->PlaceNow();
}
