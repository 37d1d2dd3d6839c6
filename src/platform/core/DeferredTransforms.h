// Transforms that are computed lazily: only when somebody asks where an object, or one below it, is.
#pragma once

class DeferredTransforms {
public:
    DeferredTransforms(const DeferredTransforms&) = delete;
    static const SceneObject* ParentOfPending(const SceneObject& object); // null: it is up to date

protected:
    DeferredTransforms() = default;
    virtual ~DeferredTransforms();
    virtual void ComputeTransforms() = 0; // computes the pending transforms
    void Defer(SceneObject& top);         // until somebody reads or changes the transform of it, or of anything below it
    bool ArePending() const { return IsPending; }
    void UpdateNow();

private:
    friend class SceneObject;
    static void Ask(const SceneObject& object) { // called on every access, so it must be fast: hardly any object is pending
        if (PendingCounts[BucketOf(&object)]) Find(object);
    }
    static bool ArePlacing; // pending transforms are being written
    static void Find(const SceneObject& object);
    static DeferredTransforms* PendingFor(const SceneObject& top); // null: it is not pending
    bool Forget();
    static size_t BucketOf(const SceneObject* object) {
        return static_cast<uint32_t>(reinterpret_cast<uintptr_t>(object) >> 4) * 0x9E3779B1u >> 20;
    }
    static std::array<uint8_t, 4096> PendingCounts; // a counting Bloom filter: how many pending objects are in each bucket
    Ref<SceneObject> Top;
    size_t Bucket = 0;
    bool IsPending = false;
};
