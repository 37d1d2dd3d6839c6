#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/interface/Layout.h"
#include "platform/interface/Text.h"
#include "platform/interface/Theme.h"
#include "platform/rendering/Canvas2D.h"
#include "platform/rendering/Rendering.h"

namespace {
struct InheritedDrawState { // what an element inherits from the elements above it
    float Alpha = 1, Light = 1, Grey = 0;
    float Zoom = 1;
    Vec2 ZoomOffset{0};
    bool IsDisabledLookApplied = false; // the look of disabled widgets is already applied, and must not be applied twice
    std::optional<Rect> Clip;
    const Camera* WorldCanvasCamera = nullptr; // null unless the canvas stands in the 3D world

    Colour ApplyInheritedLook(Colour colour) const {
        const float grey = (colour.R * 0.3f + colour.G * 0.59f + colour.B * 0.11f) * Grey, own = (1 - Grey) * Light;
        return {std::min(1.0f, colour.R * own + grey), std::min(1.0f, colour.G * own + grey),
                std::min(1.0f, colour.B * own + grey), colour.A * Alpha};
    }
    Vec2 ApplyInheritedLook(Vec2 pixel) const { return pixel * Zoom + ZoomOffset; }
    void Apply(const StateLook& look, float part, Vec2 centre) {
        Alpha *= Lerp(1, look.Alpha, part);
        Light *= Lerp(1, look.Light, part);
        Grey = std::max(Grey, look.Grey * part);
        const float zoom = Lerp(1, look.Zoom, part);
        ZoomOffset += ApplyInheritedLook(centre) * (1 - zoom) + ZoomOffset * (zoom - 1);
        Zoom *= zoom;
    }
};

Rect Intersection(const Rect& a, const Rect& b) {
    const float x = std::max(a.X, b.X), y = std::max(a.Y, b.Y);
    return {x, y, std::max(0.0f, std::min(a.X + a.Width, b.X + b.Width) - x),
            std::max(0.0f, std::min(a.Y + a.Height, b.Y + b.Height) - y)};
}

// The corners of a rectangle on the screen, in pixels, and how many pixels a layout unit has there.
struct ScreenShape {
    Corners2D Corners;
    Vec2 Across, Up; // one layout unit to the right and upwards, as vectors in pixels
    float PixelsPerLayoutUnit;
    ScreenShape(const Rectangle& rectangle, const InheritedDrawState& state) {
        const Mat4& world = rectangle.Object().LocalToWorld();
        const Vec2 size = rectangle.Extent(), low = -size * rectangle.Pivot, high = low + size;
        const auto at = [&](float x, float y) {
            const Vec4 place = world * Vec4(x, y, 0, 1);
            if (!state.WorldCanvasCamera) return state.ApplyInheritedLook(Vec2(place));
            return Vec2(state.WorldCanvasCamera->ToViewport(Vec3(place))) * Device::ScreenSize();
        };
        Corners = {at(low.x, low.y), at(low.x, high.y), at(high.x, high.y), at(high.x, low.y)};
        Across = size.x > 0 ? (Corners[3] - Corners[0]) / size.x : at(low.x + 1, low.y) - Corners[0];
        Up = size.y > 0 ? (Corners[1] - Corners[0]) / size.y : at(low.x, low.y + 1) - Corners[0];
        PixelsPerLayoutUnit = glm::length(Up);
    }
};

// The background of a whole page. While the page fades in, the last frame of the interface stays visible behind it, even if the
// previous page has already closed. Otherwise the 3D scene would flash up between the two pages.
class Backdrop final : public Behaviour {
public:
    bool IsClear = false; // the scene behind the page stays visible
    mutable std::shared_ptr<const DrawList> LastFrame;

protected:
    void OnEnable() override { LastFrame = Canvas2D::LastFrame(); }
    void OnDisable() override { LastFrame.reset(); }
};
} // namespace

// Draws the widgets of a canvas from the lowest to the highest.
struct InterfacePainter {
    static void Draw(const Label& label, const Rectangle& rectangle, const InheritedDrawState& state) {
        if (label.Text.empty() || label.Tint.A * state.Alpha <= 0.004f) return;
        const ScreenShape seen(rectangle, state);
        if (seen.PixelsPerLayoutUnit < 0.01f || glm::length(seen.Across) < 0.01f) return;
        // Letters are only drawn in a few sizes, so that a page which grows while it opens does not need new glyphs in every
        // frame.
        const float base = Canvas::ScreenScale(), grown = seen.PixelsPerLayoutUnit / base;
        const float scale = std::abs(grown - 1) < 0.002f ? base : base * std::exp2(std::round(std::log2(grown) * 2) / 2);
        const bool isSharp = scale == base && std::abs(seen.Across.y) < 0.0001f && std::abs(seen.Up.x) < 0.0001f;
        // one pixel of the text block to the right and upwards, as vectors on the screen
        const Vec2 side = seen.Across / scale, rise = seen.Up / scale;
        const Vec2 room = rectangle.Extent() * scale;
        const TextBlock& block = TextBlockOf(label, rectangle.Extent(), scale);

        const auto drawAll = [&](float lower, std::optional<Colour> tint) {
            float top = label.Down == VerticalAlignment::Top      ? room.y
                        : label.Down == VerticalAlignment::Bottom ? block.Height
                                                                  : (room.y + block.Height) / 2;
            for (const TextBlock::Line& line : block.Lines) {
                const float height = line.LargestLetterSizeInLine * label.LineHeight;
                const float foot =
                    top - height / 2 - line.LargestLetterSizeInLine * 0.36f - lower; // centres capital letters in the line
                float x = label.Across == HorizontalAlignment::Left    ? 0
                          : label.Across == HorizontalAlignment::Right ? room.x - line.Width
                                                                       : (room.x - line.Width) / 2;
                for (size_t i = line.First; i < line.End; ++i) {
                    const StyledLetter& letter = block.LaidOutLetters[i];
                    if (letter.Code > ' ') {
                        Vec2 pen = seen.Corners[0] + side * x + rise * foot;
                        int thirds = 0;
                        if (isSharp) {
                            const int fine = static_cast<int>(std::floor(pen.x * 3 + 0.5f));
                            thirds = ((fine % 3) + 3) % 3;
                            pen = {static_cast<float>((fine - thirds) / 3), std::round(pen.y)};
                        }
                        if (const GlyphPicture* glyph = GlyphFor(letter, thirds)) {
                            const Vec2 from = pen + side * glyph->Offset.x + rise * glyph->Offset.y;
                            const Vec2 wide = side * glyph->Size.x, high = rise * glyph->Size.y;
                            Colour colour = tint.value_or(letter.Tint.value_or(label.Tint));
                            if (!tint && letter.Tint) colour.A *= label.Tint.A;
                            Canvas2D::Glyph({from, from + high, from + high + wide, from + wide}, glyph->Atlas,
                                            glyph->TextureRegion, state.ApplyInheritedLook(colour));
                        }
                    }
                    x += letter.Advance;
                }
                top -= height;
            }
        };
        if (label.Shadow.A > 0) drawAll(std::max(1.0f, label.Size * scale * 0.05f), label.Shadow);
        drawAll(0, std::nullopt);
    }

    static void Draw(const Picture& picture, const Rectangle& rectangle, const InheritedDrawState& state,
                     const StateLook* selected) {
        const ScreenShape seen(rectangle, state);
        Corners2D corners = seen.Corners;
        const Vec2 lean = seen.Across * picture.Slant;
        corners[1] += lean;
        corners[2] += lean;
        if (picture.Shadow.A > 0 && picture.ShadowSize > 0) {
            const float size = picture.ShadowSize * seen.PixelsPerLayoutUnit;
            Corners2D below = corners;
            for (Vec2& corner : below) corner -= seen.Up * (picture.ShadowSize * 0.4f);
            Canvas2D::Box(below, {state.ApplyInheritedLook(picture.Shadow),
                                  state.ApplyInheritedLook(picture.Shadow),
                                  {0, 0, 0, 0},
                                  picture.Radius * seen.PixelsPerLayoutUnit + size * 0.5f,
                                  0,
                                  size});
        }
        Rect part = picture.Part;
        const auto sprite = picture.Shown && picture.Shown->Picture ? picture.Shown : nullptr;
        if (sprite && picture.KeepsAspect)
            corners = ShrinkToAspectRatio(corners, sprite->TextureRegion.Width / std::max(1.0f, sprite->TextureRegion.Height));
        const float fill = std::clamp(picture.Fill, 0.0f, 1.0f);
        if (fill <= 0) return;
        const bool isRound = picture.FillsWay == Picture::Filling::Round;
        if (isRound && !sprite)
            return Canvas2D::Pie(corners, fill, picture.BorderWidth * seen.PixelsPerLayoutUnit,
                                 state.ApplyInheritedLook(picture.Tint));
        if (fill < 1 && !isRound) {
            const bool isAcross = picture.FillsWay == Picture::Filling::Across;
            const Vec2 less = (isAcross ? corners[3] - corners[0] : corners[1] - corners[0]) * (1 - fill);
            corners[2] -= less;
            corners[isAcross ? 3 : 1] -= less;
            (isAcross ? part.Width : part.Height) *= fill;
        }
        const float radius = picture.Radius * seen.PixelsPerLayoutUnit;
        if (sprite) DrawSprite(*sprite, corners, part, state.ApplyInheritedLook(picture.Tint), {radius, isRound ? fill : 1});
        BoxLook look{
            state.ApplyInheritedLook(picture.Tint),         state.ApplyInheritedLook(picture.Below.value_or(picture.Tint)),
            state.ApplyInheritedLook(picture.Border),       radius,
            picture.BorderWidth * seen.PixelsPerLayoutUnit, picture.Softness * seen.PixelsPerLayoutUnit};
        if (sprite) look.Top.A = look.Bottom.A = 0; // an image has no filled box behind it, only its border
        if (selected && selected->BorderWidth > 0) {
            look.Border = ThemeColour(selected->Border);
            look.Border.A *= state.Alpha;
            look.BorderWidth = selected->BorderWidth * seen.PixelsPerLayoutUnit;
        }
        if (!sprite || (look.BorderWidth > 0 && look.Border.A > 0)) Canvas2D::Box(corners, look);
    }

    // `part`: 0 to 1 is the whole sprite; beyond 1 it is repeated.
    static void DrawSprite(const Sprite& sprite, const Corners2D& corners, const Rect& part, Colour tint, PictureClipping look) {
        const Vec2 whole(sprite.Picture->Width, sprite.Picture->Height), across = corners[3] - corners[0],
                                                                         up = corners[1] - corners[0];
        const float right = part.X + part.Width, top = part.Y + part.Height;
        if (part.Width <= 0 || part.Height <= 0 || part.Width * part.Height > 1000) return;
        for (float y = std::floor(part.Y); y < top - 0.0001f; ++y)
            for (float x = std::floor(part.X); x < right - 0.0001f; ++x) {
                const Vec2 from(std::max(part.X, x), std::max(part.Y, y)), to(std::min(right, x + 1), std::min(top, y + 1));
                const auto at = [&](float u, float v) {
                    return corners[0] + across * ((u - part.X) / part.Width) + up * ((v - part.Y) / part.Height);
                };
                const Rect& own = sprite.TextureRegion;
                Canvas2D::Picture({at(from.x, from.y), at(from.x, to.y), at(to.x, to.y), at(to.x, from.y)}, sprite.Picture,
                                  {(own.X + (from.x - x) * own.Width) / whole.x, (own.Y + (from.y - y) * own.Height) / whole.y,
                                   (to.x - from.x) * own.Width / whole.x, (to.y - from.y) * own.Height / whole.y},
                                  tint, look);
            }
    }

    static Corners2D ShrinkToAspectRatio(const Corners2D& corners, float want) {
        const Vec2 across = corners[3] - corners[0], up = corners[1] - corners[0], centre = (corners[0] + corners[2]) * 0.5f;
        const float have = glm::length(across) / std::max(0.001f, glm::length(up));
        const Vec2 a = across * 0.5f * std::min(1.0f, want / have), b = up * 0.5f * std::min(1.0f, have / want);
        return {centre - a - b, centre - a + b, centre + a + b, centre + a - b};
    }

    static void Draw(const Stroke& stroke, const Rectangle& rectangle, const InheritedDrawState& state) {
        const Mat4& world = rectangle.Object().LocalToWorld();
        const float half = stroke.Width * glm::length(Vec3(world[0])) * state.Zoom / 2;
        const Colour colour = state.ApplyInheritedLook(stroke.Tint);
        for (size_t i = 1; i < stroke.Points.size(); ++i) {
            const Vec2 a = state.ApplyInheritedLook(Vec2(world * Vec4(stroke.Points[i - 1], 0, 1))),
                       b = state.ApplyInheritedLook(Vec2(world * Vec4(stroke.Points[i], 0, 1)));
            if (glm::distance(a, b) < 0.01f && stroke.Points.size() > 2) continue;
            const Vec2 way = Normalised(Vec3(b - a, 0)) * half, along = way == Vec2(0) ? Vec2(half, 0) : way,
                       side(-along.y, along.x);
            Canvas2D::Box({a - along - side, a - along + side, b + along + side, b + along - side},
                          {colour, colour, {0, 0, 0, 0}, half});
        }
    }

    // Applies the looks of a pressed, disabled or selected widget. Returns the look of a selected button, whose picture has to
    // draw the border. For other widgets, returns null.
    static const StateLook* ApplyStateLooks(const Touchable& touchable, const Rectangle* rectangle, InheritedDrawState& state,
                                            float seconds) {
        const Theme& theme = Theme::Instance();
        const bool isButton = dynamic_cast<const Button*>(&touchable);
        const bool isPushed = touchable.IsPressed() && touchable.CanBeUsed() &&
                              (isButton || dynamic_cast<const Toggle*>(&touchable) || dynamic_cast<const Dropdown*>(&touchable));
        const float way = seconds / 0.08f;
        touchable.PressProgress =
            isPushed ? std::min(1.0f, touchable.PressProgress + way) : std::max(0.0f, touchable.PressProgress - way * 0.5f);
        if (!state.IsDisabledLookApplied && !touchable.CanBeUsed()) {
            state.IsDisabledLookApplied = true;
            state.Apply(theme.Disabled, 1, Vec2(0));
        }
        if (touchable.PressProgress > 0 && rectangle) {
            const Rect area = rectangle->ScreenArea();
            state.Apply(theme.Pressed, touchable.PressProgress, {area.X + area.Width / 2, area.Y + area.Height / 2});
        }
        if (!isButton || !static_cast<const Button&>(touchable).IsSelected) return nullptr;
        state.Light *= theme.Selected.Light;
        return &theme.Selected;
    }

    static void DrawElement(const SceneObject& object, InheritedDrawState state, float seconds, bool isRoot = false) {
        if (!object.IsActive()) return;
        const Rectangle* rectangle = nullptr;
        const StateLook* selected = nullptr;
        bool isMask = false, isDrawn = false;
        for (const auto& component : object.AllComponents()) {
            if (const auto* own = dynamic_cast<const Rectangle*>(component.get())) rectangle = own;
            if (!component->IsEnabled()) continue;
            if (const auto* group = dynamic_cast<const Group*>(component.get()))
                state.Alpha *= std::clamp(group->Alpha, 0.0f, 1.0f);
            else if (const auto* backdrop = dynamic_cast<const Backdrop*>(component.get())) {
                if (state.Alpha >= 1) backdrop->LastFrame.reset();
                // The interface's last frame fades out while this page fades in. If the backdrop is not clear, everything below
                // this page is dropped.
                if (backdrop->LastFrame)
                    (backdrop->IsClear ? Canvas2D::DrawOnTop : Canvas2D::ReplaceDrawing)(*backdrop->LastFrame,
                                                                                         1 - std::pow(state.Alpha, 4.0f));
            } else if (const auto* touchable = dynamic_cast<const Touchable*>(component.get())) {
                const bool isPlain = dynamic_cast<const ScrollView*>(touchable) || dynamic_cast<const TouchArea*>(touchable) ||
                                     dynamic_cast<const RingList*>(touchable);
                if (!isPlain) selected = ApplyStateLooks(*touchable, rectangle, state, seconds);
            } else if (dynamic_cast<const Mask*>(component.get()))
                isMask = true;
            else if (const auto* canvas = dynamic_cast<const Canvas*>(component.get())) {
                if (!isRoot && canvas->Order != 0) return; // a canvas with an order of its own is drawn separately
            } else
                isDrawn = true;
        }
        if (state.Alpha <= 0.004f) return;
        if (rectangle && isMask) {
            const Rect area = rectangle->ScreenArea();
            state.Clip = state.Clip ? Intersection(*state.Clip, area) : area;
            if (state.Clip->Width <= 0 || state.Clip->Height <= 0) return;
        }
        if (rectangle && isDrawn) {
            Canvas2D::SetClip(state.Clip);
            for (const auto& component : object.AllComponents()) {
                if (!component->IsEnabled()) continue;
                if (const auto* picture = dynamic_cast<const Picture*>(component.get()))
                    Draw(*picture, *rectangle, state, selected);
                else if (const auto* label = dynamic_cast<const Label*>(component.get()))
                    Draw(*label, *rectangle, state);
                else if (const auto* stroke = dynamic_cast<const Stroke*>(component.get()))
                    Draw(*stroke, *rectangle, state);
            }
        }
        for (const auto& child : Engine::ChildrenOf(const_cast<SceneObject&>(object))) DrawElement(*child, state, seconds);
    }

    static void DrawAllCanvases(float seconds) {
        const Layout::Freeze pass;
        for (const Canvas* canvas : Layout::CanvasesInDrawOrder()) {
            InheritedDrawState state;
            for (auto above = canvas->Object().Parent(); above; above = above->Parent())
                if (const auto group = above->Get<Group>(); group && group->IsEnabled())
                    state.Alpha *= std::clamp(group->Alpha, 0.0f, 1.0f);
            if (canvas->InWorld) {
                const auto eye = Camera::Main();
                if (!eye || eye->ToViewport(canvas->Object().Position()).z <= eye->Near) continue;
                state.WorldCanvasCamera = eye.Get();
            }
            DrawElement(canvas->Object(), state, seconds, true);
        }
    }
};

namespace {
void UpdateLayout() { // also runs in frames that are not drawn, because pages read the positions of elements
    static int frames = 0;
    if (Window::ShouldDrawEveryFrame() || Layout::HasCanvasWithoutLayout || ++frames % Layout::UndrawnFramesPerLayoutUpdate == 0)
        Layout::UpdateAll();
    Layout::HasCanvasWithoutLayout = false;
}
[[maybe_unused]] const bool UpdatesLayoutInSkippedFrames =
    OnFramePhase(FramePhase::SkippedDraw, -10, [](float) { UpdateLayout(); });
// Only fills the draw list. `Graphics::DrawInterface` sends it to the screen later in this frame.
[[maybe_unused]] const bool DrawsInterface = OnFramePhase(FramePhase::Draw, -10, [](float seconds) {
    UpdateLayout();
    if (Window::ShouldDrawEveryFrame()) InterfacePainter::DrawAllCanvases(seconds);
});
} // namespace

DESCRIBE_ENUM(Picture::Filling, Across, Up, Round)
DESCRIBE(Picture, Shown, Tint, Below, Border, BorderWidth, Radius, Slant, Softness, Shadow, ShadowSize, Part, Fill, TouchAlpha,
         FillsWay, TakesTouches, KeepsAspect)
DESCRIBE(Group, Alpha, IsUsable, TakesTouches)
DESCRIBE(Mask)
DESCRIBE(Backdrop, IsClear)
DESCRIBE(Stroke, Points, Width, Tint)
