#include "platform/interface/Layout.h"

#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/rendering/Registered.h"

namespace {
constexpr Vec2 Page{1920, 1080};
}

float Canvas::ScreenScale() {
    const Vec2 screen = Device::ScreenSize();
    return screen.x / screen.y < 2 ? screen.x / Page.x : screen.y / Page.y;
}
float Canvas::Scale() const { return InWorld ? Object().LocalScale().x : ScreenScale(); }
void Canvas::OnEnable() { Registered<Canvas>().push_back(this); }
void Canvas::OnDisable() { std::erase(Registered<Canvas>(), this); }

void Rectangle::Awake() {
    if (!Object().InParents<Canvas>()) Object().Add<Canvas>();
}

std::vector<Canvas*> Layout::Canvases() {
    std::vector<std::pair<std::array<int, 2>, Canvas*>> ranked;
    const auto roots = Engine::AllRoots();
    for (Canvas* canvas : Registered<Canvas>()) {
        const SceneObject* root = &canvas->Object();
        while (const auto parent = root->Parent()) root = parent.Get();
        ranked.push_back(
            {{canvas->Order, static_cast<int>(std::find(roots.begin(), roots.end(), root) - roots.begin())}, canvas});
    }
    std::stable_sort(ranked.begin(), ranked.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::vector<Canvas*> canvases;
    for (const auto& [rank, canvas] : ranked) canvases.push_back(canvas);
    return canvases;
}

void Layout::All() {
    for (Canvas* canvas : Registered<Canvas>())
        if (const auto rectangle = canvas->Object().Get<Rectangle>()) {
            Settle(*rectangle);
            Below(*rectangle);
        }
}

// `room` is the parent's size, `pivot` the parent's pivot in it: places count from there.
void Layout::Stand(Rectangle& rectangle, Vec2 room, Vec2 pivot) {
    SceneObject& object = rectangle.Object();
    const Vec3 place = object.LocalPosition();
    if (place != rectangle.Written && rectangle.Written != Vec3(0, 0, -1))
        rectangle.Place += Vec2(place - rectangle.Written); // a tween has moved it
    for (int i = 0; i < 2; ++i) {
        const bool isStretched = rectangle.AnchorMin[i] != rectangle.AnchorMax[i];
        const float between = room[i] * (rectangle.AnchorMax[i] - rectangle.AnchorMin[i]);
        const float low = isStretched ? rectangle.Margins[i] : 0, high = isStretched ? rectangle.Margins[i + 2] : 0;
        rectangle.Real[i] = rectangle.Given[i] >= 0 ? rectangle.Given[i] : isStretched ? between - low - high : rectangle.Size[i];
        const float from = room[i] * rectangle.AnchorMin[i] + (isStretched ? low + rectangle.Real[i] * rectangle.Pivot[i] : 0);
        rectangle.Written[i] = from + rectangle.Place[i] - room[i] * pivot[i];
    }
    rectangle.Written.z = place.z == -1 ? 0 : place.z;
    if (object.LocalPosition() != rectangle.Written) object.SetLocalPosition(rectangle.Written);
}

void Layout::Settle(const Rectangle& constant) {
    auto& rectangle = const_cast<Rectangle&>(constant);
    SceneObject& object = rectangle.Object();
    if (const auto canvas = object.Get<Canvas>(); canvas && !canvas->InWorld) {
        const float scale = canvas->Scale();
        const Rect area =
            rectangle.KeepsInSafeArea ? Device::SafeArea() : Rect{0, 0, Device::ScreenSize().x, Device::ScreenSize().y};
        rectangle.Real = Vec2(area.Width, area.Height) / scale;
        const Vec3 place(area.X + area.Width * rectangle.Pivot.x, area.Y + area.Height * rectangle.Pivot.y, 0);
        if (object.LocalPosition() != place) object.SetLocalPosition(place);
        if (object.LocalScale() != Vec3(scale)) object.SetLocalScale(Vec3(scale));
        return;
    }
    const auto parent = object.Parent();
    const auto above = parent ? parent->InParents<Rectangle>() : Ref<Rectangle>();
    if (!above) {
        rectangle.Real = rectangle.Size;
        return;
    }
    Settle(*above);
    const auto row = above->Object().Get<Row>();
    const auto cells = above->Object().Get<Cells>();
    if (row || cells)
        Below(*above);
    else
        Stand(rectangle, above->Real, above->Pivot);
}

void Layout::Below(Rectangle& rectangle) {
    const SceneObject& object = rectangle.Object();
    if (const auto row = object.Get<Row>(); row && row->IsEnabled())
        LineUp(rectangle, *row);
    else if (const auto cells = object.Get<Cells>(); cells && cells->IsEnabled())
        LineUp(rectangle, *cells);
    for (const auto& child : object.Children())
        if (child->IsActive())
            if (const auto below = child->Get<Rectangle>()) {
                const auto preferred = child->Get<Preferred>();
                const bool isPlaced = (object.Get<Row>() || object.Get<Cells>()) && !(preferred && preferred->IsLeftOut);
                if (!isPlaced) Stand(*below, rectangle.Real, rectangle.Pivot);
                Below(*below);
            }
}

Vec2 PreferredSize(const SceneObject& element) {
    const auto preferred = element.Get<Preferred>();
    Vec2 size{-1};
    if (preferred) size = preferred->Size;
    const auto rectangle = element.Get<Rectangle>();
    if (const auto label = element.Get<Label>()) {
        if (size.x < 0) size.x = label->Width();
        if (size.y < 0) size.y = label->Height();
    } else if (const auto row = element.Get<Row>(); row && row->FitsContent) {
        const int along = row->IsUpright ? 1 : 0, over = 1 - along;
        Vec2 needed(row->Insets[0] + row->Insets[2], row->Insets[1] + row->Insets[3]);
        float highest = 0;
        int count = 0;
        for (const auto& child : element.Children()) {
            const auto own = child->Get<Preferred>();
            if (!child->IsActive() || !child->Get<Rectangle>() || (own && own->IsLeftOut)) continue;
            const Vec2 one = PreferredSize(*child);
            needed[along] += one[along] + (count++ > 0 ? row->Spacing : 0);
            highest = std::max(highest, one[over]);
        }
        needed[over] += highest;
        if (size[along] < 0) size[along] = needed[along];
        if (size[over] < 0 && rectangle)
            size[over] = rectangle->AnchorMin[over] == rectangle->AnchorMax[over] ? rectangle->Size[over] : needed[over];
    }
    for (int i = 0; i < 2; ++i)
        if (size[i] < 0) size[i] = rectangle ? rectangle->Size[i] : 0;
    return preferred ? glm::max(size, preferred->Minimum) : size;
}

void Rectangle::SetExtent(Vec2 size) { Given = size; }

void Layout::LineUp(Rectangle& rectangle, const Row& row) {
    const int along = row.IsUpright ? 1 : 0, over = 1 - along;
    struct Child {
        Rectangle* Shape;
        float Wanted, Least, Stretch;
    };
    std::vector<Child> children;
    float wanted = 0, least = 0, stretch = 0;
    for (const auto& child : rectangle.Object().Children()) {
        const auto below = child->Get<Rectangle>();
        const auto preferred = child->Get<Preferred>();
        if (!below || !child->IsActive() || (preferred && preferred->IsLeftOut)) continue;
        const float size = PreferredSize(*child)[along], minimum = preferred ? preferred->Minimum[along] : size;
        children.push_back({below.Get(), size, std::min(size, minimum), preferred ? preferred->Stretch : 0});
        wanted += size;
        least += children.back().Least;
        stretch += children.back().Stretch;
    }
    const float spaces = row.Spacing * static_cast<float>(children.empty() ? 0 : children.size() - 1);
    const float insets = row.Insets[along] + row.Insets[along + 2];
    if (row.FitsContent) rectangle.Real[along] = wanted + spaces + insets;
    const float room = rectangle.Real[along] - insets - spaces,
                across = rectangle.Real[over] - row.Insets[over] - row.Insets[over + 2];
    const float left = room - wanted;
    float at = row.Insets[row.IsUpright ? 3 : 0];
    if (left > 0 && stretch == 0 && !row.SpreadsOut)
        at += row.Across == Across::Centre ? left / 2 : row.Across == Across::Right ? left : 0;
    for (const Child& child : children) {
        float size = child.Wanted;
        if (left < 0 && wanted > least)
            size += (child.Wanted - child.Least) / (wanted - least) * std::max(left, least - wanted);
        else if (left > 0 && stretch > 0)
            size += left * child.Stretch / stretch;
        else if (left > 0 && row.SpreadsOut)
            size += left / static_cast<float>(children.size());
        Rectangle& shape = *child.Shape;
        const bool fillsOver = shape.AnchorMin[over] != shape.AnchorMax[over];
        Vec2 given, centre;
        given[along] = size;
        given[over] = fillsOver ? across - shape.Margins[over] - shape.Margins[over + 2] : shape.Size[over];
        centre[along] = row.IsUpright ? rectangle.Real.y - at - size * (1 - shape.Pivot.y) : at + size * shape.Pivot.x;
        centre[over] = row.Insets[over] + (fillsOver ? shape.Margins[over] + given[over] * shape.Pivot[over]
                                                     : across * shape.AnchorMin[over] + shape.Place[over]);
        shape.Real = given;
        shape.Written = Vec3(centre - rectangle.Real * rectangle.Pivot, 0);
        if (shape.Object().LocalPosition() != shape.Written) shape.Object().SetLocalPosition(shape.Written);
        at += size + row.Spacing;
    }
}

void Layout::LineUp(Rectangle& rectangle, const Cells& cells) {
    const int columns = std::max(1, cells.Columns);
    const float width = rectangle.Real.x - cells.Insets[0] - cells.Insets[2];
    Vec2 cell = cells.Cell;
    if (cell.x <= 0) cell.x = (width - cells.Spacing.x * static_cast<float>(columns - 1)) / static_cast<float>(columns);
    std::vector<Rectangle*> children;
    for (const auto& child : rectangle.Object().Children())
        if (const auto below = child->Get<Rectangle>(); below && child->IsActive()) children.push_back(below.Get());
    if (cell.y <= 0) cell.y = children.empty() ? 0 : children.front()->Size.y;
    const int rows = (static_cast<int>(children.size()) + columns - 1) / columns;
    if (cells.FitsContent)
        rectangle.Real.y = cells.Insets[1] + cells.Insets[3] + static_cast<float>(rows) * (cell.y + cells.Spacing.y) -
                           (rows > 0 ? cells.Spacing.y : 0);
    for (size_t i = 0; i < children.size(); ++i) {
        const auto column = static_cast<float>(static_cast<int>(i) % columns),
                   line = static_cast<float>(static_cast<int>(i) / columns);
        Rectangle& shape = *children[i];
        const Vec2 corner(cells.Insets[0] + column * (cell.x + cells.Spacing.x),
                          rectangle.Real.y - cells.Insets[3] - line * (cell.y + cells.Spacing.y) - cell.y);
        shape.Real = cell;
        shape.Written = Vec3(corner + cell * shape.Pivot - rectangle.Real * rectangle.Pivot, 0);
        if (shape.Object().LocalPosition() != shape.Written) shape.Object().SetLocalPosition(shape.Written);
    }
}

std::array<Vec2, 4> Layout::CornersOf(const Rectangle& rectangle) {
    const Mat4& world = rectangle.Object().LocalToWorld();
    const Vec2 low = -rectangle.Real * rectangle.Pivot, high = low + rectangle.Real;
    const auto at = [&](float x, float y) { return Vec2(world * Vec4(x, y, 0, 1)); };
    return {at(low.x, low.y), at(low.x, high.y), at(high.x, high.y), at(high.x, low.y)};
}

Rect Rectangle::OnScreen() const {
    Layout::Settle(*this);
    const auto corners = Layout::CornersOf(*this);
    Vec2 least = corners[0], most = corners[0];
    for (const Vec2& corner : corners) {
        least = glm::min(least, corner);
        most = glm::max(most, corner);
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}
Vec2 Rectangle::FromScreen(Vec2 pixel) const {
    Layout::Settle(*this);
    return Vec2(glm::inverse(Object().LocalToWorld()) * Vec4(pixel, 0, 1));
}
Vec2 Rectangle::Extent() const {
    Layout::Settle(*this);
    return Real;
}
void Rectangle::Relayout() {
    Layout::Settle(*this);
    Layout::Below(*this);
}

DESCRIBE_ENUM(Across, Left, Centre, Right)
DESCRIBE_ENUM(Down, Top, Middle, Bottom)
DESCRIBE_ENUM(Weight, Light, Regular, Medium, Bold, Black)
DESCRIBE(Canvas, InWorld, Order)
DESCRIBE(Rectangle, AnchorMin, AnchorMax, Pivot, Place, Size, Margins, KeepsInSafeArea)
DESCRIBE(Row, Spacing, Insets, IsUpright, FitsContent, SpreadsOut, Across)
DESCRIBE(Cells, Columns, Cell, Spacing, Insets, FitsContent)
DESCRIBE(Preferred, Size, Minimum, Stretch, IsLeftOut)
