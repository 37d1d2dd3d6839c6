#include "platform/core/DeferredTransforms.h"

#include "platform/core/StepInterpolation.h"

std::array<uint8_t, 4096> DeferredTransforms::PendingTransformCountByBucket{};
bool DeferredTransforms::IsComputing = false;

namespace {
std::vector<DeferredTransforms*>& AllPending() {
    // never destroyed, because some scene objects are destroyed later than static variables
    static auto& all = *new std::vector<DeferredTransforms*>;
    return all;
}
} // namespace

DeferredTransforms::~DeferredTransforms() { RemoveFromPending(); }

void DeferredTransforms::DeferTransforms(SceneObject& top) {
    if (IsPending && TopDeferredObject.Get() == &top) return;
    UpdateNow();
    top.SetLocalPosition(top.LocalPosition()); // marks the world matrices of all descendants as stale
    TopDeferredObject = &top;
    IsPending = true;
    AllPending().push_back(this);
    ++PendingTransformCountByBucket[BloomFilterBucket = HashBucketOf(&top)];
}

bool DeferredTransforms::RemoveFromPending() {
    if (!std::exchange(IsPending, false)) return false;
    --PendingTransformCountByBucket[BloomFilterBucket];
    std::erase(AllPending(), this);
    return true;
}

void DeferredTransforms::UpdateNow() {
    if (!RemoveFromPending()) return;
    // The pending movements belong to the time before this fixed step, so they must not be recorded as part of it.
    const bool isInStep = std::exchange(StepInterpolation::IsFixedStepRunning, false);
    const bool isInOther = std::exchange(IsComputing, true);
    ComputeTransforms();
    IsComputing = isInOther;
    StepInterpolation::IsFixedStepRunning = isInStep;
}

DeferredTransforms* DeferredTransforms::PendingFor(const SceneObject& top) {
    const auto owing =
        std::ranges::find(AllPending(), &top, [](const DeferredTransforms* places) { return places->TopDeferredObject.Get(); });
    return owing == AllPending().end() ? nullptr : *owing;
}
void DeferredTransforms::UpdatePendingTransforms(const SceneObject& object) {
    if (const auto places = PendingFor(object)) places->UpdateNow();
}

const SceneObject* DeferredTransforms::ParentOfPendingAncestor(const SceneObject& object) {
    for (const SceneObject* top = &object; top; top = top->Parent().Get())
        if (PendingTransformCountByBucket[HashBucketOf(top)] && PendingFor(*top)) return top->Parent().Get();
    return nullptr;
}
