// Transforms that are computed lazily: only when some code reads the transform of an object or of one of its descendants.
#pragma once

class DeferredTransforms {
public:
    DeferredTransforms(const DeferredTransforms&) = delete;
    // Returns the parent of the nearest object with pending transforms, searching from `object` upwards. Null if there is no
    // such object.
    static const SceneObject* ParentOfPendingAncestor(const SceneObject& object);

protected:
    DeferredTransforms() = default;
    virtual ~DeferredTransforms();
    virtual void ComputeTransforms() = 0; // sets the transforms that `DeferTransforms` has postponed
    // Postpones `ComputeTransforms` until some code reads or changes the transform of `top` or of one of its descendants.
    void DeferTransforms(SceneObject& top);
    bool AreTransformsPending() const { return IsPending; }
    void UpdateNow();

private:
    friend class SceneObject;
    // Called very often, so it must be fast in the usual case, in which no transforms are pending.
    static void UpdateTransformsIfPending(const SceneObject& object) {
        if (PendingTransformCountByBucket[HashBucketOf(&object)]) UpdatePendingTransforms(object);
    }
    // True while pending transforms are computed, so that reading one of them does not start the computation again.
    static bool IsComputing;
    static void UpdatePendingTransforms(const SceneObject& object);
    static DeferredTransforms* PendingFor(const SceneObject& top); // null if the object has no pending transforms
    bool RemoveFromPending();
    static size_t HashBucketOf(const SceneObject* object) {
        return static_cast<uint32_t>(reinterpret_cast<uintptr_t>(object) >> 4) * 0x9E3779B1u >> 20;
    }
    // A counting Bloom filter: how many objects with pending transforms are in each hash bucket.
    static std::array<uint8_t, 4096> PendingTransformCountByBucket;
    Ref<SceneObject> TopDeferredObject;
    size_t BloomFilterBucket = 0;
    bool IsPending = false;
};
