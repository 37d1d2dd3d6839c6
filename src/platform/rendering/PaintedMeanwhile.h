// Pictures that other cores paint while the game goes on.
#pragma once
#include "platform/core/BackgroundJobs.h"
#include "platform/rendering/Rendering.h"

struct PaintedMeanwhile {
    static std::shared_ptr<Texture> Begin(int width, int height,
                                          std::function<SlicedWork<Texture::Bytes>()> paint); // it may use nothing that changes
    static bool AreReady(const SceneObject& object); // all that it and what lies below it show
    bool IsReady() const { return Bytes.IsDone(); }
    Texture::Bytes operator()() const { return std::move(Bytes.Get()); } // once
    BackgroundJobs::Future<Texture::Bytes> Bytes;
};
