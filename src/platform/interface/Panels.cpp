#include "platform/interface/Panels.h"
#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/Engine.h"
#include "platform/input/Input.h"
#include "platform/interface/Text.h"
#include "platform/rendering/Canvas2D.h"
#include "platform/rendering/Rendering.h"

namespace {
struct Panel {
    Rect Area;
    std::string Text;
    PanelStyle Style;
    bool HasBackground;
};
std::vector<Panel> PanelsForNextDrawing, ShownPanels;
Vec2 PressPosition{-1};

[[maybe_unused]] const bool ClearsPanelsInSkippedFrames =
    OnFramePhase(FramePhase::SkippedDraw, 0, [](float) { PanelsForNextDrawing.clear(); });
// Draws the panels after the pages, so that they lie above them.
[[maybe_unused]] const bool DrawsPanelsAbovePages = OnFramePhase(FramePhase::Draw, -5, [](float seconds) {
    if (seconds > 0) ShownPanels = std::exchange(PanelsForNextDrawing, {});
    if (!Window::ShouldDrawEveryFrame()) return;
    const float scale = Canvas::ScreenScale(), height = Device::ScreenSize().y;
    Canvas2D::SetClip(std::nullopt);
    for (const Panel& panel : ShownPanels) {
        const Rect area{panel.Area.X * scale, height - (panel.Area.Y + panel.Area.Height) * scale, panel.Area.Width * scale,
                        panel.Area.Height * scale};
        if (panel.HasBackground) Canvas2D::Box(CornersOf(area), {panel.Style.Fill, panel.Style.Fill, {0, 0, 0, 0}, 6 * scale});
        Vec2 pen(area.X + 12 * scale, area.Y + area.Height - panel.Style.LineHeight() * scale * 0.5f);
        for (const StyledLetter& letter : ParseText(panel.Text, {std::round(panel.Style.Size * scale)}, 0, scale)) {
            if (letter.Code == '\n') {
                pen = {area.X + 12 * scale, pen.y - panel.Style.LineHeight() * scale};
                continue;
            }
            if (const GlyphPicture* glyph = letter.Code > ' ' ? GlyphFor(letter) : nullptr)
                Canvas2D::Glyph(CornersOf({std::round(pen.x + glyph->Offset.x),
                                           std::round(pen.y - letter.Style.FontSize * 0.36f + glyph->Offset.y), glyph->Size.x,
                                           glyph->Size.y}),
                                glyph->Atlas, glyph->TextureRegion, letter.Tint.value_or(panel.Style.Text));
            pen.x += letter.Advance;
        }
    }
});
} // namespace

const PanelStyle& Panels::Style(std::string_view name) {
    static const PanelStyle plain{{0, 0, 0, 0}}, button{{0.16f, 0.3f, 0.5f, 0.95f}}, box{{0, 0, 0, 0.75f}};
    return name == "button" ? button : name == "box" ? box : plain;
}
Vec2 Panels::Pointer() {
    const Vec2 pixel = ::Pointer::Pixel();
    return Vec2(pixel.x, Device::ScreenSize().y - pixel.y) / Canvas::ScreenScale();
}
void Panels::Box(Rect area, const PanelStyle& style) { PanelsForNextDrawing.push_back({area, {}, style, true}); }
void Panels::Label(Rect area, std::string_view text, const PanelStyle& style) {
    PanelsForNextDrawing.push_back({area, std::string(text), style, style.Fill.A > 0});
}
bool Panels::Button(Rect area, std::string_view text, const PanelStyle& style) {
    Label(area, text, style);
    if (::Pointer::WasPressed()) PressPosition = Pointer();
    return ::Pointer::WasReleased() && area.Contains(PressPosition) && area.Contains(Pointer());
}
int Panels::SelectionList(Rect area, int selected, std::span<const std::string> entries, const PanelStyle& style) {
    const float height = area.Height / static_cast<float>(std::max<size_t>(1, entries.size()));
    for (size_t i = 0; i < entries.size(); ++i) {
        const Rect row{area.X, area.Y + height * static_cast<float>(i), area.Width, height};
        const bool isChosen = static_cast<int>(i) == selected;
        Label(row, entries[i], isChosen ? Style("button") : style);
        if (::Pointer::WasReleased() && row.Contains(Pointer())) selected = static_cast<int>(i);
    }
    return selected;
}
