#include "platform/rendering/Mipmaps.h"

namespace {
// Two neighbouring pixels that are blended into one when an image is halved. If the image's width or height is odd, their weights
// vary from pair to pair.
struct MipmapSourcePixels {
    size_t First, Second;
    int SecondPixelWeight; // the weight of the second pixel, in 256ths
};
MipmapSourcePixels MipmapSourcePixelsOf(int pixel, int length, int half) {
    const float at = (static_cast<float>(pixel) + 0.5f) * static_cast<float>(length) / static_cast<float>(half) - 0.5f;
    const int first = std::clamp(static_cast<int>(at), 0, length - 1);
    return {static_cast<size_t>(first), static_cast<size_t>(std::min(first + 1, length - 1)),
            static_cast<int>(std::lround((at - static_cast<float>(first)) * 256))};
}

void HalveImage(const uint8_t* from, int width, int height, uint8_t* to, int halfWidth, int halfHeight) {
    const size_t row = static_cast<size_t>(width) * 4;
    std::vector<uint16_t> mixed(row);
    std::vector<MipmapSourcePixels> columns;
    for (int x = 0; width % 2 && x < halfWidth; ++x) columns.push_back(MipmapSourcePixelsOf(x, width, halfWidth));
    for (int y = 0; y < halfHeight; ++y) {
        const MipmapSourcePixels rows = MipmapSourcePixelsOf(y, height, halfHeight);
        const uint8_t *low = from + rows.First * row, *high = from + rows.Second * row;
        const auto share = static_cast<uint16_t>(rows.SecondPixelWeight),
                   rest = static_cast<uint16_t>(256 - rows.SecondPixelWeight);
        uint16_t* const mix = mixed.data();
        for (size_t i = 0; i < row; ++i) mix[i] = static_cast<uint16_t>((low[i] * rest + high[i] * share) >> 7);
        for (size_t x = 0; x < columns.size(); ++x, to += 4)
            for (size_t i = 0; i < 4; ++i)
                to[i] = static_cast<uint8_t>((mix[columns[x].First * 4 + i] * (256 - columns[x].SecondPixelWeight) +
                                              mix[columns[x].Second * 4 + i] * columns[x].SecondPixelWeight + 256) >>
                                             9);
        if (!columns.empty()) continue;
        for (size_t x = 0; x < static_cast<size_t>(halfWidth); ++x, to += 4)
            for (size_t i = 0; i < 4; ++i) to[i] = static_cast<uint8_t>((mix[x * 8 + i] + mix[x * 8 + 4 + i] + 2) >> 2);
    }
}
} // namespace

void AddMipmaps(Texture::Bytes& picture, int width, int height) {
    size_t from = 0;
    while (width > 1 || height > 1) {
        const int halfWidth = std::max(1, width / 2), halfHeight = std::max(1, height / 2);
        const size_t to = from + static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
        picture.resize(to + static_cast<size_t>(halfWidth) * static_cast<size_t>(halfHeight) * 4);
        HalveImage(picture.data() + from, width, height, picture.data() + to, halfWidth, halfHeight);
        from = to;
        width = halfWidth;
        height = halfHeight;
    }
}
