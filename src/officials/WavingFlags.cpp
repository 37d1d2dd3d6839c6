// Creates textures with the frames of a waving flag, eight rows of six. The asset's path is "WavingFlags/" and the name of the
// flag.
#include "platform/assets/Assets.h"
#include "platform/rendering/Rendering.h"

namespace {
// Width, height and margin of a frame are in pixels. The margin above and below the cloth leaves room for the waves.
constexpr int Rows = 8, Columns = 6, Width = 120, Height = 84, Margin = 6;
constexpr float FullTurn = 6.2831853f;

std::shared_ptr<void> CreateWavingFlagSprite(const std::string& path) {
    const auto flag = Load<Sprite>("Country/Flags/" + path.substr(path.rfind('/') + 1));
    if (!flag || !flag->Picture) return nullptr;
    const Texture& cloth = *flag->Picture;
    std::vector<uint8_t> pixels(static_cast<size_t>(Rows * Columns * Width * Height) * 4);
    for (int frame = 0; frame < Rows * Columns; ++frame) {
        // StadiumLayoutCutScene shows the bottom row first, and then the others from the top.
        const int order = frame / Columns, row = order == 0 ? 0 : Rows - order;
        const float passed = static_cast<float>(frame) / (Rows * Columns);
        for (int x = 0; x < Width; ++x) {
            const float along = static_cast<float>(x) / Width, wave = FullTurn * (1.4f * along - 2 * passed);
            const float lift = std::sin(wave) * Margin * std::min(1.0f, 2 * along), light = 0.88f + 0.14f * std::cos(wave);
            for (int y = 0; y < Height; ++y) {
                const float up = (static_cast<float>(y) - Margin - lift) / (Height - 2 * Margin);
                if (up < 0 || up >= 1) continue;
                const int fromX = static_cast<int>(along * static_cast<float>(cloth.Width)),
                          fromY = static_cast<int>(up * static_cast<float>(cloth.Height));
                const uint8_t* from = &cloth.Pixels()[static_cast<size_t>(fromY * cloth.Width + fromX) * 4];
                uint8_t* to =
                    &pixels[static_cast<size_t>((row * Height + y) * Columns * Width + frame % Columns * Width + x) * 4];
                for (int part = 0; part < 3; ++part)
                    to[part] = static_cast<uint8_t>(std::min(255.0f, static_cast<float>(from[part]) * light));
                to[3] = from[3];
            }
        }
    }
    const auto sheet = Texture::FromBytes(Columns * Width, Rows * Height, pixels);
    sheet->Repeats = true;
    return std::make_shared<Sprite>(Sprite{sheet, {0, 0, Columns * Width, Rows * Height}});
}
[[maybe_unused]] const bool isRegistered = Assets::AddGenerator(typeid(Sprite), "WavingFlags/", CreateWavingFlagSprite);
} // namespace
