// Textures that are painted on background threads.
#pragma once
#include "platform/core/BackgroundJobs.h"
#include "platform/rendering/Rendering.h"

struct BackgroundTexturePainter {
    // Returns the texture at once. `paint` runs on a background thread.
    static std::shared_ptr<Texture> Begin(int width, int height, std::function<SlicedWork<Texture::Bytes>()> paint);
    static bool AreTexturesReady(const SceneObject& object); // also checks the object's children
    bool IsReady() const { return PaintedPixels.IsDone(); }
    // can be called only once, because it moves the pixels out
    Texture::Bytes operator()() const { return std::move(PaintedPixels.Get()); }
    BackgroundJobs::Future<Texture::Bytes> PaintedPixels;
};
