#include "platform/rendering/BackgroundTexturePainter.h"

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/rendering/Graphics.h"
#include "platform/rendering/Mipmaps.h"

std::shared_ptr<Texture> BackgroundTexturePainter::Begin(int width, int height,
                                                         std::function<SlicedWork<Texture::Bytes>()> paint) {
    if (!Window::IsOpen()) // without a window the texture may never be seen: it is only painted if somebody reads its pixels
        return Texture::PaintedOnDemand(width, height, [paint = std::move(paint)] { return paint().RunRemainingSlices(); });
    auto picture = BackgroundJobs::Begin([=]() -> SlicedWork<Texture::Bytes> {
        std::optional<Texture::Bytes> bytes;
        for (auto painting = paint(); !(bytes = painting.Resume());) co_await Yield();
        co_await Yield();
        AddMipmaps(*bytes, width, height);
        co_return std::move(*bytes);
    });
    return Texture::PaintedOnDemand(width, height, BackgroundTexturePainter{std::move(picture)});
}

bool BackgroundTexturePainter::AreTexturesReady(const SceneObject& object) {
    if (Application::Arguments().IsOffscreen) return true; // offscreen frames wait for their textures by themselves
    bool areReady = true;
    for (const auto& renderer : object.InChildren<Renderer>())
        for (const auto& material : renderer->Materials) {
            const auto* const value = material ? material->Find("_MainTex") : nullptr;
            const auto* const texture = value ? std::get_if<std::shared_ptr<const Texture>>(value) : nullptr;
            // no early return, because each call of `IsBackgroundPaintingPending` also gives that texture's job priority
            if (texture && *texture && Graphics::IsBackgroundPaintingPending(**texture)) areReady = false;
        }
    return areReady;
}
