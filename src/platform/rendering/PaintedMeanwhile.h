// Pictures that other cores paint while the game goes on.
#pragma once
#include <future>

#include "platform/rendering/Rendering.h"

struct PaintedMeanwhile {
    static std::shared_ptr<Texture> Begin(int width, int height, std::function<Texture::Bytes()> paint); // it may use nothing that changes
    bool IsReady() const { return Bytes.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
    Texture::Bytes operator()() const { return Bytes.get(); }
    std::shared_future<Texture::Bytes> Bytes;
};
