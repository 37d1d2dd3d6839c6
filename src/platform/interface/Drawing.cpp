#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Xml.h"
#include "platform/interface/Layout.h"
#include "platform/interface/Text.h"
#include "platform/rendering/Canvas2D.h"
#include "platform/rendering/Graphics.h"

struct Theme {
    std::map<std::string, Colour> Colours;
};
DESCRIBE(Theme, Colours)

namespace {
const Theme& TheTheme() {
    static const auto theme = Load<Theme>("theme");
    static const Theme none;
    return theme ? *theme : none;
}

struct State { // what lies above an element has made of it
    float Alpha = 1, Light = 1;
    std::optional<Rect> Clip;
};

Colour Seen(Colour colour, const State& state) {
    return {colour.R * state.Light, colour.G * state.Light, colour.B * state.Light, colour.A * state.Alpha};
}
Rect Common(const Rect& a, const Rect& b) {
    const float x = std::max(a.X, b.X), y = std::max(a.Y, b.Y);
    return {x, y, std::max(0.0f, std::min(a.X + a.Width, b.X + b.Width) - x),
            std::max(0.0f, std::min(a.Y + a.Height, b.Y + b.Height) - y)};
}

// The letters of a label broken into lines, as large as they fit.
struct Set {
    struct Line {
        size_t First, End;
        float Width;
    };
    std::vector<Letter> Letters;
    std::vector<Line> Lines;
    float Height = 0, Pixels = 0;
};

Set SetText(const Label& label, Vec2 room, float scale) {
    Set set;
    float size = label.Size * scale;
    for (int tries = 0;; ++tries) {
        const TextStyle style{std::max(4.0f, std::round(size * 2) / 2), label.Weight, label.IsCondensed, false};
        set.Letters = LettersOf(label.Text, style, label.Tint, label.Spacing * scale);
        set.Lines.clear();
        set.Pixels = style.Pixels;
        size_t first = 0, blank = 0;
        float width = 0, widthAtBlank = 0, widest = 0;
        const auto end = [&](size_t at, float lineWidth) {
            set.Lines.push_back({first, at, lineWidth});
            widest = std::max(widest, lineWidth);
        };
        for (size_t i = 0; i < set.Letters.size(); ++i) {
            const Letter& letter = set.Letters[i];
            if (letter.Code == '\n') {
                end(i, width);
                first = i + 1;
                width = 0;
                blank = 0;
                continue;
            }
            if (letter.Code == ' ') {
                blank = i;
                widthAtBlank = width;
            }
            width += letter.Way;
            if (label.Wraps && width > room.x && blank > first) {
                end(blank, widthAtBlank);
                width -= widthAtBlank + set.Letters[blank].Way;
                first = blank + 1;
                blank = 0;
            }
        }
        end(set.Letters.size(), width);
        set.Height = static_cast<float>(set.Lines.size()) * style.Pixels * label.LineHeight;
        const float over = std::max(widest / std::max(1.0f, room.x), label.Wraps ? set.Height / std::max(1.0f, room.y) : 0.0f);
        if (!label.Shrinks || over <= 1.001f || tries >= 6 || size < 9 * scale) return set;
        size *= label.Wraps ? std::max(0.85f, 1 / over) : 1 / over * 0.995f;
    }
}

void Draw(const Label& label, const Rectangle& rectangle, const State& state) {
    if (label.Text.empty()) return;
    const auto corners = Layout::CornersOf(rectangle);
    const Vec2 across = corners[3] - corners[0], up = corners[1] - corners[0];
    const Vec2 room(glm::length(across), glm::length(up));
    const Vec2 extent = rectangle.Extent();
    const float scale = extent.y > 0 ? room.y / extent.y : extent.x > 0 ? room.x / extent.x : Canvas::ScreenScale();
    if (scale <= 0.001f) return;
    const Vec2 side = room.x > 0 ? across / room.x : Vec2(1, 0), rise = room.y > 0 ? up / room.y : Vec2(0, 1);
    const Set set = SetText(label, room, scale);
    const float line = set.Pixels * label.LineHeight;
    float y = label.Down == Down::Top ? room.y : label.Down == Down::Bottom ? set.Height : (room.y + set.Height) / 2;
    const bool isUpright = std::abs(side.y) < 0.001f;
    const auto drawAll = [&](Vec2 offset, std::optional<Colour> tint) {
        float top = y;
        for (const Set::Line& row : set.Lines) {
            float x = label.Across == Across::Left    ? 0
                      : label.Across == Across::Right ? room.x - row.Width
                                                      : (room.x - row.Width) / 2;
            const float foot = top - line / 2 - set.Pixels * 0.36f;
            for (size_t i = row.First; i < row.End; ++i) {
                const Letter& letter = set.Letters[i];
                if (const GlyphPicture* glyph = letter.Code > ' ' ? GlyphFor(letter) : nullptr) {
                    Vec2 from = corners[0] + side * (x + glyph->From.x + offset.x) + rise * (foot + glyph->From.y + offset.y);
                    if (isUpright) from = glm::round(from); // sharp
                    const Vec2 wide = side * glyph->Size.x, high = rise * glyph->Size.y;
                    Canvas2D::Glyph({from, from + high, from + high + wide, from + wide}, GlyphAtlas(), glyph->Part,
                                    Seen(tint.value_or(letter.Tint), state));
                }
                x += letter.Way;
            }
            top -= line;
        }
    };
    if (label.Shadow.A > 0) drawAll(Vec2(0, -std::max(1.0f, set.Pixels * 0.05f)), label.Shadow);
    drawAll(Vec2(0), std::nullopt);
}

void Draw(const Picture& picture, const Rectangle& rectangle, const State& state) {
    auto corners = Layout::CornersOf(rectangle);
    const Vec2 across = corners[3] - corners[0], up = corners[1] - corners[0];
    const float scale = glm::length(up) / std::max(0.001f, rectangle.Extent().y);
    Rect part = picture.Part;
    const auto sprite = picture.Shown;
    if (sprite && sprite->Picture) {
        const Vec2 whole(sprite->Picture->Width, sprite->Picture->Height);
        part = {(sprite->Part.X + part.X * sprite->Part.Width) / whole.x,
                (sprite->Part.Y + part.Y * sprite->Part.Height) / whole.y, part.Width * sprite->Part.Width / whole.x,
                part.Height * sprite->Part.Height / whole.y};
        if (picture.KeepsAspect) {
            const float have = glm::length(across) / std::max(0.001f, glm::length(up)),
                        want = sprite->Part.Width / std::max(1.0f, sprite->Part.Height);
            const Vec2 centre = (corners[0] + corners[2]) * 0.5f;
            const Vec2 a = across * 0.5f * std::min(1.0f, want / have), b = up * 0.5f * std::min(1.0f, have / want);
            corners = {centre - a - b, centre - a + b, centre + a + b, centre + a - b};
        }
    }
    const float fill = std::clamp(picture.Fill, 0.0f, 1.0f);
    if (fill <= 0) return;
    if (fill < 1 && picture.FillsWay == Picture::Filling::Round) { // a pie from the top, clockwise
        const Vec2 centre = (corners[0] + corners[2]) * 0.5f, a = (corners[3] - corners[0]) * 0.5f,
                   b = (corners[1] - corners[0]) * 0.5f;
        std::vector<Vec2> points;
        const int pieces = std::max(2, static_cast<int>(48 * fill));
        const auto at = [&](int i) {
            const float turn = 6.2831853f * fill * static_cast<float>(i) / static_cast<float>(pieces);
            return centre + a * std::sin(turn) + b * std::cos(turn);
        };
        for (int i = 0; i < pieces; ++i) points.insert(points.end(), {centre, at(i), at(i + 1)});
        const Colour colour = Seen(picture.Tint, state);
        return Canvas2D::Triangles(points, {&colour, 1});
    }
    if (fill < 1) {
        const bool isAcross = picture.FillsWay == Picture::Filling::Across;
        const Vec2 less = (isAcross ? corners[3] - corners[0] : corners[1] - corners[0]) * (1 - fill);
        corners[2] -= less;
        corners[isAcross ? 3 : 1] -= less;
        (isAcross ? part.Width : part.Height) *= fill;
    }
    if (sprite && sprite->Picture) return Canvas2D::Picture(corners, sprite->Picture, part, Seen(picture.Tint, state));
    Canvas2D::Box(corners,
                  {Seen(picture.Tint, state), Seen(picture.Below.value_or(picture.Tint), state), Seen(picture.Border, state),
                   picture.Radius * scale, picture.BorderWidth * scale, picture.Softness * scale});
}

void Draw(const Stroke& stroke, const Rectangle& rectangle, const State& state) {
    const Mat4& world = rectangle.Object().LocalToWorld();
    const float half = stroke.Width * glm::length(Vec3(world[0])) / 2;
    std::vector<Vec2> points;
    for (size_t i = 1; i < stroke.Points.size(); ++i) {
        const Vec2 a = Vec2(world * Vec4(stroke.Points[i - 1], 0, 1)), b = Vec2(world * Vec4(stroke.Points[i], 0, 1));
        if (glm::distance(a, b) < 0.01f) continue;
        const Vec2 way = glm::normalize(b - a), side = Vec2(-way.y, way.x) * half;
        points.insert(points.end(), {a - side, a + side, b + side, a - side, b + side, b - side});
    }
    const Colour colour = Seen(stroke.Tint, state);
    Canvas2D::Triangles(points, {&colour, 1});
}

void DrawElement(const SceneObject& object, State state) {
    if (!object.IsActive()) return;
    const auto rectangle = object.Get<Rectangle>();
    for (const auto& component : object.AllComponents()) {
        if (!component->IsEnabled()) continue;
        if (const auto* group = dynamic_cast<const Group*>(component.get()))
            state.Alpha *= std::clamp(group->Alpha, 0.0f, 1.0f);
        else if (const auto* touchable = dynamic_cast<const Touchable*>(component.get())) {
            if (dynamic_cast<const ScrollView*>(touchable) || dynamic_cast<const TouchArea*>(touchable)) continue;
            if (!touchable->CanBeUsed())
                state.Alpha *= 0.38f;
            else if (touchable->IsPressed())
                state.Light *= 0.78f;
        }
    }
    if (state.Alpha <= 0.004f) return;
    if (rectangle && object.Get<Mask>()) {
        const Rect area = rectangle->OnScreen();
        state.Clip = state.Clip ? Common(*state.Clip, area) : area;
        if (state.Clip->Width <= 0 || state.Clip->Height <= 0) return;
    }
    if (rectangle) {
        Canvas2D::SetClip(state.Clip);
        for (const auto& component : object.AllComponents()) {
            if (!component->IsEnabled()) continue;
            if (const auto* picture = dynamic_cast<const Picture*>(component.get()))
                Draw(*picture, *rectangle, state);
            else if (const auto* label = dynamic_cast<const Label*>(component.get()))
                Draw(*label, *rectangle, state);
            else if (const auto* stroke = dynamic_cast<const Stroke*>(component.get()))
                Draw(*stroke, *rectangle, state);
        }
    }
    for (const auto& child : object.Children()) DrawElement(*child, state);
}

[[maybe_unused]] const bool Draws = OnTurn(Turn::Draw, -10, [](float) { // the scene's turn shows it
    Layout::All();
    if (!Graphics::IsReady()) return;
    for (const Canvas* canvas : Layout::Canvases()) DrawElement(canvas->Object(), {});
});
[[maybe_unused]] const bool NamesColours = [] {
    NamedColour = [](std::string_view name) -> std::optional<Colour> {
        const size_t slash = name.find('/'); // "accent/0.5" is half seen through
        const auto found = TheTheme().Colours.find(std::string(name.substr(0, slash)));
        if (found == TheTheme().Colours.end()) return std::nullopt;
        Colour colour = found->second;
        if (slash != std::string_view::npos) colour.A *= std::stof(std::string(name.substr(slash + 1)));
        return colour;
    };
    return true;
}();
} // namespace

Colour ThemeColour(std::string_view name) { return NamedColour(name).value_or(ColourFromHtml(name)); }

float Label::Width() const {
    float width = 0, widest = 0;
    for (const Letter& letter : LettersOf(Text, {Size, Weight, IsCondensed, false}, Tint, Spacing)) {
        width = letter.Code == '\n' ? 0 : width + letter.Way;
        widest = std::max(widest, width);
    }
    return widest;
}
float Label::Height() const {
    const auto rectangle = Object().Get<Rectangle>();
    const float width = Wraps && rectangle ? rectangle->Extent().x : 1e6f;
    return SetText(*this, {width, 1e6f}, 1).Height;
}
void Picture::UseOwnSize() {
    const auto rectangle = Object().Get<Rectangle>();
    if (rectangle && Shown) rectangle->Size = {Shown->Part.Width, Shown->Part.Height};
}

DESCRIBE(Label, Text, Size, Tint, Across, Down, Weight, IsCondensed, Wraps, Shrinks, LineHeight, Spacing, Shadow)
DESCRIBE_ENUM(Picture::Filling, Across, Up, Round)
DESCRIBE(Picture, Shown, Tint, Below, Border, BorderWidth, Radius, Softness, Part, Fill, TouchAlpha, FillsWay, TakesTouches,
         KeepsAspect)
DESCRIBE(Group, Alpha, IsUsable, TakesTouches)
DESCRIBE(Mask)
DESCRIBE(Stroke, Points, Width, Tint)
