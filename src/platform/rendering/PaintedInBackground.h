// Textures that are painted on background threads.
#pragma once
#include "platform/core/BackgroundJobs.h"
#include "platform/rendering/Rendering.h"

struct PaintedInBackground {
    static std::shared_ptr<Texture> Begin(int width, int height,
                                          // `paint` runs on a background thread
                                          std::function<SlicedWork<Texture::Bytes>()> paint);
    static bool
    AreTexturesReady(const SceneObject& object); // whether all textures of the object and its children have been painted
    bool IsReady() const { return Bytes.IsDone(); }
    // can be called only once, because it moves the pixels out
    Texture::Bytes operator()() const { return std::move(Bytes.Get()); }
    BackgroundJobs::Future<Texture::Bytes> Bytes;
};
