// Textures that are painted on background threads.
#pragma once
#include "platform/core/BackgroundJobs.h"
#include "platform/rendering/Rendering.h"

struct PaintedInBackground {
    static std::shared_ptr<Texture> Begin(int width, int height,
                                          std::function<SlicedWork<Texture::Bytes>()> paint); // thread-safe
    static bool AreReady(const SceneObject& object); // all that it and what lies below it show
    bool IsReady() const { return Bytes.IsDone(); }
    Texture::Bytes operator()() const { return std::move(Bytes.Get()); } // moves the pixels out: to be called once
    BackgroundJobs::Future<Texture::Bytes> Bytes;
};
