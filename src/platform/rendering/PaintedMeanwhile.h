// Pictures that other cores paint while the game goes on.
#pragma once
#include "platform/core/OtherCores.h"
#include "platform/rendering/Rendering.h"

struct PaintedMeanwhile {
    static std::shared_ptr<Texture> Begin(int width, int height,
                                          std::function<Texture::Bytes()> paint); // it may use nothing that changes
    bool IsReady() const { return OtherCores::IsDone(*Bytes); }
    Texture::Bytes operator()() const { return Bytes->get(); } // once
    std::shared_ptr<std::future<Texture::Bytes>> Bytes;
};
