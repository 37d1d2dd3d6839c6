#include "platform/rendering/PaintedMeanwhile.h"

#include "platform/application/Window.h"
#include "platform/rendering/SmallerPictures.h"

std::shared_ptr<Texture> PaintedMeanwhile::Begin(int width, int height, std::function<Texture::Bytes()> paint) {
    if (!Window::IsOpen()) return Texture::Painted(width, height, std::move(paint)); // nobody sees it yet, and perhaps never
    auto picture = OtherCores::Begin([=] {
        Texture::Bytes bytes = paint();
        AddSmallerLevels(bytes, width, height);
        return bytes;
    });
    return Texture::Painted(width, height, PaintedMeanwhile{std::make_shared<std::future<Texture::Bytes>>(std::move(picture))});
}
