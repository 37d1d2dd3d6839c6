/*
 * Gives interface rectangles their size and position, from each canvas downwards. PlaceRoot fits a
 * canvas to the screen, then UpdateChildren descends: PlaceElement places children by their
 * anchors, while ArrangeChildren lines them up in a row or grid, asking PreferredSize how much
 * room a row's children want. Positions derive from the parent's SizeAfterLastLayout, so a parent
 * must be finished before its children. UpdateAll covers whole pages; queries such as Extent
 * refresh just the way from the canvas to one element. FreezeCount keeps such a query from
 * starting another pass within a running one.
 */
#include "platform/interface/Layout.h"

#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/AllEnabled.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr Vec2 PageSize{1920, 1080};
}

// The scale lets a page of 1920 by 1080 units fit into the safe area of any screen. With less room, elements from opposite edges
// would overlap.
float Canvas::ScaleToFit(Vec2 room) { return std::min(room.x / PageSize.x, room.y / PageSize.y); }
// A safe area of 960 by 1080 pixels gives min(0.5, 1) = 0.5.
float Canvas::ScreenScale() {
    const Rect room = Device::SafeArea();
    return ScaleToFit({room.Width, room.Height});
}
float Canvas::Scale() const { return InWorld ? Object().LocalScale().x : ScreenScale(); }
// The search starts at the parent so that a canvas does not count as nested in itself.
bool Canvas::IsNested() const {
    const auto parent = Object().Parent();
    return parent && parent->InParents<Canvas>();
}
void Canvas::OnEnable() {
    AllEnabled<Canvas>().push_back(this);
    Layout::HasCanvasWithoutLayout = true;
}
// The list holds plain pointers, so a canvas must leave it before it is destroyed.
void Canvas::OnDisable() { std::erase(AllEnabled<Canvas>(), this); }

void Rectangle::Awake() {
    // a copy starts at the position of its original, which the layout would otherwise take for a move by the game
    PositionAfterLastLayout = Object().LocalPosition();
    // UpdateAll starts from canvases, so a rectangle outside of any canvas becomes the root of its
    // own page.
    if (!Object().InParents<Canvas>()) Object().Add<Canvas>();
}

int Layout::FreezeCount = 0;

// Sorts by three numbers: the order of the page, the place of its root among all roots, and the
// canvas's own order within the page. A nested canvas of order 3 on a page of order 5 gets {5,
// scene, 3} and comes after its page's {5, scene, 0}; with order -1 it would come before it.
std::vector<Canvas*> Layout::CanvasesInDrawOrder() {
    std::vector<std::pair<std::array<int, 3>, Canvas*>> ranked;
    const auto roots = Engine::AllRoots();
    for (Canvas* canvas : AllEnabled<Canvas>()) {
        if (canvas->IsNested() && canvas->Order == 0) continue; // drawn together with its page
        const Canvas* lowest = canvas; // a nested canvas is sorted together with the canvas at the root of its page
        const SceneObject* root = &canvas->Object();
        // The loop runs up to the root without stopping at the first hit, so the outermost canvas
        // wins and root ends as the scene object to look up.
        while (const auto parent = root->Parent()) {
            root = parent.Get();
            if (const auto below = root->Get<Canvas>()) lowest = below.Get();
        }
        const int scene = static_cast<int>(std::find(roots.begin(), roots.end(), root) - roots.begin());
        // The large negative number puts canvases in the world before those on the screen, as long
        // as no screen canvas has a lower order.
        ranked.push_back({{lowest->InWorld ? -1'000'000 : lowest->Order, scene, lowest == canvas ? 0 : canvas->Order}, canvas});
    }
    // Canvases of equal rank keep the order in which they were enabled.
    std::stable_sort(ranked.begin(), ranked.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::vector<Canvas*> canvases;
    for (const auto& [rank, canvas] : ranked) canvases.push_back(canvas);
    return canvases;
}

namespace {
// Compares exact types, which is faster than `dynamic_cast`, as all elements are searched in every frame. The classes must be
// final.
template <class T> T* FindComponent(const SceneObject& object) {
    // An object of a derived class would not match the exact type and would silently be missed.
    static_assert(std::is_final_v<T>);
    for (const auto& component : object.AllComponents())
        if (&typeid(*component) == &typeid(T)) return static_cast<T*>(component.get());
    return nullptr;
}
// Disabled components do not take part in the layout.
template <class T> T* FindEnabledComponent(const SceneObject& object) {
    T* const component = FindComponent<T>(object);
    return component && component->IsEnabled() ? component : nullptr;
}
bool ArrangesChildren(const SceneObject& object) {
    return FindEnabledComponent<Row>(object) || FindEnabledComponent<Cells>(object);
}
// This holds for Cells as well, because both take their children from ArrangedChildren.
// PlaceChildren then places such a child by its anchors.
bool IsIgnoredByRow(const SceneObject& child) {
    const auto* const preferred = FindComponent<Preferred>(child);
    return preferred && preferred->IsLeftOut;
}
// The width of a child in a column. A child that stretches is as wide as the column.
float ChildWidthInColumn(const Rectangle& child, float room) {
    // A negative room means that the width of the column is not known yet, and -1 passes that on.
    // With a room of 300 and margins of 10 and 20, a stretched child is 270 wide.
    if (child.AnchorMin.x == child.AnchorMax.x) return child.Size.x;
    return room >= 0 ? std::max(0.0f, room - child.Margins[0] - child.Margins[2]) : -1;
}
// Looks at direct children only. Rectangles inside a group object without a rectangle are not
// lined up.
std::vector<Rectangle*> ArrangedChildren(const SceneObject& object) {
    std::vector<Rectangle*> children;
    for (const auto& child : Engine::ChildrenOf(const_cast<SceneObject&>(object)))
        if (Rectangle* const rectangle = FindComponent<Rectangle>(*child);
            rectangle && child->IsActive() && !IsIgnoredByRow(*child))
            children.push_back(rectangle);
    return children;
}
// The number of rows is rounded up: 7 children in 3 columns make (7 + 2) / 3 = 3 rows. With cells
// 50 high, spacing 10 and insets of 5, the height is 10 + 150 + 20 = 180. The height taken from
// the first child must match the one in ArrangeChildren.
float GridHeightOf(const Cells& cells, const std::vector<Rectangle*>& children) {
    const int columns = std::max(1, cells.Columns), rows = (static_cast<int>(children.size()) + columns - 1) / columns;
    const float cell = cells.Cell.y > 0 || children.empty() ? cells.Cell.y : children.front()->Size.y;
    return cells.Insets[1] + cells.Insets[3] + static_cast<float>(rows) * cell +
           cells.Spacing.y * static_cast<float>(std::max(0, rows - 1));
}
Rectangle* ParentRectangle(const Rectangle& rectangle) {
    const auto parent = rectangle.Object().Parent();
    return parent ? parent->InParents<Rectangle>().Get() : nullptr;
}
} // namespace

void Layout::UpdateAll() {
    if (FreezeCount > 0) return;
    const Freeze pass;
    // Nested canvases are skipped because the pass reaches them through the page that contains
    // them.
    for (Canvas* canvas : AllEnabled<Canvas>())
        if (const auto rectangle = canvas->Object().Get<Rectangle>(); rectangle && !canvas->IsNested()) {
            PlaceRoot(*rectangle, *canvas);
            UpdateChildren(*rectangle);
        }
}

void Layout::PlaceRoot(Rectangle& rectangle, const Canvas& canvas) {
    SceneObject& object = rectangle.Object();
    // A canvas in the world keeps the position, scale and size it was given.
    if (canvas.InWorld) {
        rectangle.SizeAfterLastLayout = rectangle.Size;
        return;
    }
    const float scale = canvas.Scale();
    const Rect area = rectangle.KeepsInSafeArea ? Device::SafeArea() : Rect{0, 0, Device::ScreenSize().x, Device::ScreenSize().y};
    // Converts pixels to units. A screen of 1280 by 1024 without a notch has scale 2/3 and so a
    // page of 1920 by 1536 units: the page grows in the direction that has room to spare.
    rectangle.SizeAfterLastLayout = Vec2(area.Width, area.Height) / scale;
    // An object's position is that of its pivot, so the pivot's share of the area is added to the
    // corner.
    const Vec3 place(area.X + area.Width * rectangle.Pivot.x, area.Y + area.Height * rectangle.Pivot.y, 0);
    if (object.Position() != place) object.SetPosition(place);
    if (object.LocalScale() != Vec3(scale)) object.SetLocalScale(Vec3(scale));
}

static bool FillsParent(const Rectangle& rectangle) {
    return rectangle.AnchorMin == Vec2(0) && rectangle.AnchorMax == Vec2(1) && rectangle.Margins == Vec4(0);
}
// Elements that fill a page count as pages, too, but not pictures, because what is on a picture must not move relative to it.
static bool IsPageOrFillsPage(const Rectangle& rectangle) {
    // A canvas settles the answer. Otherwise the search climbs for as long as each element fills
    // its parent, and fails at the first one that does not.
    if (const auto page = rectangle.Object().Get<Canvas>()) return !page->InWorld && !page->IsNested();
    const bool isPart = FillsParent(rectangle) && !rectangle.Object().Get<Picture>();
    const auto above = isPart ? rectangle.Object().Parent() : nullptr;
    const auto place = above ? above->Get<Rectangle>() : Ref<Rectangle>();
    return place && IsPageOrFillsPage(*place);
}
// Elements of a page avoid the notch of a phone. Only those that fill the page, such as its background, also cover the area
// beside the notch.
static bool ShouldAvoidNotch(const Rectangle& rectangle, const Rectangle& above) {
    return rectangle.KeepsInSafeArea || (!FillsParent(rectangle) && IsPageOrFillsPage(above));
}

// Positions are relative to the parent's pivot.
void Layout::PlaceElement(Rectangle& rectangle, const Rectangle& above) {
    SceneObject& object = rectangle.Object();
    const Vec3 place = object.LocalPosition();
    // The corner is the parent's lower left one, seen from its pivot: a parent of 200 by 100 with
    // a centred pivot has it at (-100, -50).
    Vec2 room = above.SizeAfterLastLayout, corner = -above.SizeAfterLastLayout * above.Pivot;
    if (ShouldAvoidNotch(rectangle, above)) {
        const Rect area = Device::SafeArea();
        // The safe area is in pixels, so it is brought into the parent's units before the two are
        // intersected.
        const Mat4 inside = glm::inverse(above.Object().LocalToWorld());
        const Vec2 low(inside * Vec4(area.X, area.Y, 0, 1)), high(inside * Vec4(area.X + area.Width, area.Y + area.Height, 0, 1));
        // The far end must be taken before the corner moves, or the room would shift instead of
        // shrink. If the two areas do not overlap, the room becomes zero rather than negative.
        const Vec2 end = glm::min(corner + room, high);
        corner = glm::max(corner, low);
        room = glm::max(end - corner, Vec2(0));
    }
    // Margins hold the low sides at 0 and 1 and the high sides at 2 and 3. With a room of 400 from
    // corner -200, anchors 0 and 1, margins 20 and 30 and a centred pivot, the size is 350 and
    // from is -200 + 20 + 175 = -5.
    for (int i = 0; i < 2; ++i) {
        const bool isStretched = rectangle.AnchorMin[i] != rectangle.AnchorMax[i];
        const float between = room[i] * (rectangle.AnchorMax[i] - rectangle.AnchorMin[i]);
        const float low = isStretched ? rectangle.Margins[i] : 0, high = isStretched ? rectangle.Margins[i + 2] : 0;
        rectangle.SizeAfterLastLayout[i] = isStretched ? between - low - high : rectangle.Size[i];
        const float from = corner[i] + room[i] * rectangle.AnchorMin[i] +
                           (isStretched ? low + rectangle.SizeAfterLastLayout[i] * rectangle.Pivot[i] : 0);
        // the game has moved the object: its new position is kept
        if (place[i] != rectangle.PositionAfterLastLayout[i]) rectangle.Place[i] = place[i] - from;
        // If the game moved an object from -5 to 10, Place has just become 15, so the sum gives 10
        // again and the object stays where it was put. From then on, it keeps this offset when the
        // parent changes.
        rectangle.PositionAfterLastLayout[i] = from + rectangle.Place[i];
    }
    // Depth is not laid out here, so the object's own z is carried over.
    rectangle.PositionAfterLastLayout.z = place.z;
    if (place != rectangle.PositionAfterLastLayout) object.SetLocalPosition(rectangle.PositionAfterLastLayout);
}

void Layout::UpdateWithParents(const Rectangle& constant) {
    if (FreezeCount > 0) return; // during a layout pass or while drawing, all parents are up to date
    const Freeze pass;
    std::vector<Rectangle*> way; // from the element up to its canvas
    for (auto* rectangle = const_cast<Rectangle*>(&constant); rectangle; rectangle = ParentRectangle(*rectangle))
        way.push_back(rectangle);
    // The topmost rectangle has no parent to be placed in. Without a canvas, its own Size is all
    // there is to go by.
    if (const auto canvas = way.back()->Object().InParents<Canvas>())
        PlaceRoot(*way.back(), *canvas);
    else
        way.back()->SizeAfterLastLayout = way.back()->Size;
    // Runs from the canvas down, because each step reads the size that the step before has set.
    // The topmost rectangle is already placed, so it is left out of PlaceElement. At a row or
    // grid, UpdateChildren covers the whole branch, including the rest of the way.
    for (size_t i = way.size(); i-- > 0;) {
        if (i + 1 < way.size()) PlaceElement(*way[i], *way[i + 1]);
        // a row and its children determine each other's sizes, so the whole row is calculated
        if (ArrangesChildren(way[i]->Object())) return UpdateChildren(*way[i]);
    }
}

void Layout::UpdateChildren(Rectangle& rectangle) {
    const Freeze pass;
    const SceneObject& object = rectangle.Object();
    const Row* row = FindEnabledComponent<Row>(object);
    // If an object has both, the row takes precedence.
    const Cells* cells = row ? nullptr : FindEnabledComponent<Cells>(object);
    // Lining up comes first because FitsContent can change this rectangle's size, and children
    // left out of the row are then placed within the new size.
    if (row) ArrangeChildren(rectangle, *row);
    if (cells) ArrangeChildren(rectangle, *cells);
    PlaceChildren(object, rectangle, row || cells);
}

// An object without a rectangle only groups its children. They are placed relative to the next rectangle above it.
void Layout::PlaceChildren(const SceneObject& object, Rectangle& above, bool areLinedUp) {
    for (const auto& child : Engine::ChildrenOf(const_cast<SceneObject&>(object))) {
        if (!child->IsActive()) continue;
        // Children that were lined up already have their size and position, which PlaceElement
        // would overwrite. Those inside a group without a rectangle were not, so the call for the
        // group passes false.
        if (Rectangle* const rectangle = FindComponent<Rectangle>(*child)) {
            if (!areLinedUp || IsIgnoredByRow(*child)) PlaceElement(*rectangle, above);
            UpdateChildren(*rectangle);
        } else
            PlaceChildren(*child, above, false);
    }
}

// A negative number means undecided. A size set in Preferred comes first, then what the text or
// content needs, and finally the rectangle's own Size; Minimum is applied last. The width is what
// a column offers, or -1 if unknown, and decides how a label wraps.
Vec2 PreferredSize(const SceneObject& element, float width) {
    const auto* const preferred = FindComponent<Preferred>(element);
    const auto* const rectangle = FindComponent<Rectangle>(element);
    Vec2 size = preferred ? preferred->Size : Vec2(-1);
    if (size.x >= 0) width = size.x;
    if (const auto* const label = FindComponent<Label>(element)) {
        if (size.x < 0) size.x = label->Width();
        if (size.y < 0) size.y = label->HeightAtWidth(width >= 0 ? width : size.x);
    } else if (const Row* row = FindEnabledComponent<Row>(element); row && row->FitsContent) {
        const int along = row->IsUpright ? 1 : 0, over = 1 - along;
        const float inside = width >= 0 ? width - row->Insets[0] - row->Insets[2] : -1;
        Vec2 needed(row->Insets[0] + row->Insets[2], row->Insets[1] + row->Insets[3]);
        float highest = 0;
        int count = 0;
        for (const Rectangle* child : ArrangedChildren(element)) {
            // Children of a column learn their width before their height is asked for, since
            // wrapped text needs it. Children side by side get -1 and choose their own width.
            const Vec2 one = PreferredSize(child->Object(), row->IsUpright ? ChildWidthInColumn(*child, inside) : -1);
            // Spacing goes between children, not before the first: 100 and 50 with spacing 10 and
            // insets of 5 need 170.
            needed[along] += one[along] + (count++ > 0 ? row->Spacing : 0);
            highest = std::max(highest, one[over]);
        }
        needed[over] += highest;
        if (size[along] < 0) size[along] = needed[along];
        // ArrangeChildren fits the rectangle to its content only along the row. Across it, an
        // element with fixed anchors therefore reports its own Size, and a stretched one the need
        // of its largest child.
        if (size[over] < 0 && rectangle)
            size[over] = rectangle->AnchorMin[over] == rectangle->AnchorMax[over] ? rectangle->Size[over] : needed[over];
    } else if (const Cells* cells = FindEnabledComponent<Cells>(element); cells && cells->FitsContent && size.y < 0)
        size.y = GridHeightOf(*cells, ArrangedChildren(element));
    for (int i = 0; i < 2; ++i)
        if (size[i] < 0) size[i] = rectangle ? rectangle->Size[i] : 0;
    return preferred ? glm::max(size, preferred->Minimum) : size;
}

// First adds up what the children want and the least they accept, then shares out the difference
// to the room there is.
void Layout::ArrangeChildren(Rectangle& rectangle, const Row& row) {
    const int along = row.IsUpright ? 1 : 0, over = 1 - along;
    struct ArrangedChild {
        Rectangle* ChildRectangle;
        float WantedSize, MinSize, Stretch;
    };
    std::vector<ArrangedChild> children;
    float wanted = 0, least = 0, stretch = 0;
    for (Rectangle* child : ArrangedChildren(rectangle.Object())) {
        const auto* const preferred = FindComponent<Preferred>(child->Object());
        const float width =
            row.IsUpright ? ChildWidthInColumn(*child, rectangle.SizeAfterLastLayout.x - row.Insets[0] - row.Insets[2]) : -1;
        // Without a Preferred, the minimum equals the wanted size, so such a child does not
        // shrink.
        const float size = PreferredSize(child->Object(), width)[along], minimum = preferred ? preferred->Minimum[along] : size;
        children.push_back({child, size, std::min(size, minimum), preferred ? preferred->Stretch : 0});
        wanted += size;
        least += children.back().MinSize;
        stretch += children.back().Stretch;
    }
    const float spaces = row.Spacing * static_cast<float>(children.empty() ? 0 : children.size() - 1);
    const float insets = row.Insets[along] + row.Insets[along + 2];
    // The length now matches the wanted sizes, so apart from rounding there is nothing left to
    // share out below.
    if (row.FitsContent) rectangle.SizeAfterLastLayout[along] = wanted + spaces + insets;
    const float room = rectangle.SizeAfterLastLayout[along] - insets - spaces,
                across = rectangle.SizeAfterLastLayout[over] - row.Insets[over] - row.Insets[over + 2];
    const float left = room - wanted;
    // This is the distance from the edge where the row begins: the top for a column, otherwise the
    // left.
    float at = row.Insets[row.IsUpright ? 3 : 0];
    // Alignment matters only if neither stretching nor spreading uses up the spare room. Despite
    // its name, Across shifts the children along the row.
    if (left > 0 && stretch == 0 && !row.SpreadsOut)
        at += row.Across == HorizontalAlignment::Centre ? left / 2 : row.Across == HorizontalAlignment::Right ? left : 0;
    for (const ArrangedChild& child : children) {
        float size = child.WantedSize;
        // Each child gives way in proportion to what it can spare. Wanted sizes 100 and 200 with
        // minimums 40 and 160 and 50 too little room become 70 and 180. The maximum stops them at
        // their minimums, even if they then stick out, and wanted > least prevents a division by
        // zero. Spare room is shared by Stretch: 60 at 1 and 2 gives 20 and 40.
        if (left < 0 && wanted > least)
            size += (child.WantedSize - child.MinSize) / (wanted - least) * std::max(left, least - wanted);
        else if (left > 0 && stretch > 0)
            size += left * child.Stretch / stretch;
        else if (left > 0 && row.SpreadsOut)
            size += left / static_cast<float>(children.size());
        Rectangle& shape = *child.ChildRectangle;
        const bool fillsOver = shape.AnchorMin[over] != shape.AnchorMax[over];
        Vec2 given, centre;
        given[along] = size;
        given[over] = fillsOver ? across - shape.Margins[over] - shape.Margins[over + 2] : shape.Size[over];
        // A column is filled from the top while y grows upwards, so the distance is taken from the
        // height. At 20 in a height of 400, a child 50 high with a centred pivot lies at 400 - 20
        // - 25 = 355.
        centre[along] =
            row.IsUpright ? rectangle.SizeAfterLastLayout.y - at - size * (1 - shape.Pivot.y) : at + size * shape.Pivot.x;
        // Across the row, Place still shifts a child that does not stretch. Along the row it has
        // no effect, and a position set by the game is replaced.
        centre[over] = row.Insets[over] + (fillsOver ? shape.Margins[over] + given[over] * shape.Pivot[over]
                                                     : across * shape.AnchorMin[over] + shape.Place[over]);
        shape.SizeAfterLastLayout = given;
        // Subtracting the pivot's share turns a position measured from the lower left corner into
        // one relative to the parent's pivot. Storing it keeps PlaceElement from later taking it
        // for a move by the game.
        shape.PositionAfterLastLayout = Vec3(centre - rectangle.SizeAfterLastLayout * rectangle.Pivot, 0);
        if (shape.Object().LocalPosition() != shape.PositionAfterLastLayout)
            shape.Object().SetLocalPosition(shape.PositionAfterLastLayout);
        at += size + row.Spacing;
    }
}

void Layout::ArrangeChildren(Rectangle& rectangle, const Cells& cells) {
    const int columns = std::max(1, cells.Columns);
    const float width = rectangle.SizeAfterLastLayout.x - cells.Insets[0] - cells.Insets[2];
    Vec2 cell = cells.Cell;
    // Without a given width, the columns share the room: 320 units with 3 columns and spacing 10
    // give (320 - 20) / 3 = 100 each.
    if (cell.x <= 0) cell.x = (width - cells.Spacing.x * static_cast<float>(columns - 1)) / static_cast<float>(columns);
    const std::vector<Rectangle*> children = ArrangedChildren(rectangle.Object());
    if (cell.y <= 0) cell.y = children.empty() ? 0 : children.front()->Size.y;
    // The height must be settled before the loop, because the lines are counted down from the top
    // edge.
    if (cells.FitsContent) rectangle.SizeAfterLastLayout.y = GridHeightOf(cells, children);
    for (size_t i = 0; i < children.size(); ++i) {
        const auto column = static_cast<float>(static_cast<int>(i) % columns),
                   line = static_cast<float>(static_cast<int>(i) / columns);
        Rectangle& shape = *children[i];
        const Vec2 corner(cells.Insets[0] + column * (cell.x + cells.Spacing.x),
                          rectangle.SizeAfterLastLayout.y - cells.Insets[3] - line * (cell.y + cells.Spacing.y) - cell.y);
        // The cell decides the size; the child's own Size, anchors and margins are ignored.
        shape.SizeAfterLastLayout = cell;
        shape.PositionAfterLastLayout = Vec3(corner + cell * shape.Pivot - rectangle.SizeAfterLastLayout * rectangle.Pivot, 0);
        if (shape.Object().LocalPosition() != shape.PositionAfterLastLayout)
            shape.Object().SetLocalPosition(shape.PositionAfterLastLayout);
    }
}

// The corners go round the rectangle, starting at the lower left in its own space, so neighbours
// in the array share an edge. The layout must be up to date, as this does not refresh it.
std::array<Vec2, 4> Layout::ScreenCornersOf(const Rectangle& rectangle) {
    const Mat4& world = rectangle.Object().LocalToWorld();
    const Vec2 low = -rectangle.SizeAfterLastLayout * rectangle.Pivot, high = low + rectangle.SizeAfterLastLayout;
    const auto at = [&](float x, float y) { return Vec2(world * Vec4(x, y, 0, 1)); };
    return {at(low.x, low.y), at(low.x, high.y), at(high.x, high.y), at(high.x, low.y)};
}

Rect Rectangle::ScreenArea() const {
    Layout::UpdateWithParents(*this);
    const auto corners = Layout::ScreenCornersOf(*this);
    Vec2 least = corners[0], most = corners[0];
    // A rotated element has no upright edges, so the result is the smallest upright area around
    // all four corners.
    for (const Vec2& corner : corners) {
        least = glm::min(least, corner);
        most = glm::max(most, corner);
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}
Vec2 Rectangle::ScreenToLocal(Vec2 pixel) const {
    Layout::UpdateWithParents(*this);
    // The matrix depends on the positions of all parents, hence the update before it. The result
    // is in the rectangle's units, with its pivot at zero.
    return Vec2(glm::inverse(Object().LocalToWorld()) * Vec4(pixel, 0, 1));
}
// Size is just a setting and does not apply to a stretched or lined up element; this returns what
// the layout made of it.
Vec2 Rectangle::Extent() const {
    Layout::UpdateWithParents(*this);
    return SizeAfterLastLayout;
}
// The first call settles this rectangle's own size, which the second needs for everything below
// it. During a freeze the first does nothing, but the children are still laid out.
void Rectangle::Relayout() {
    Layout::UpdateWithParents(*this);
    Layout::UpdateChildren(*this);
}

DESCRIBE_ENUM(HorizontalAlignment, Left, Centre, Right)
DESCRIBE_ENUM(VerticalAlignment, Top, Middle, Bottom)
DESCRIBE_ENUM(Weight, Light, Regular, Medium, Bold, Black)
DESCRIBE(Canvas, InWorld, Order)
DESCRIBE(Rectangle, AnchorMin, AnchorMax, Pivot, Place, Size, Margins, KeepsInSafeArea)
DESCRIBE(Row, Spacing, Insets, IsUpright, FitsContent, SpreadsOut, Across)
DESCRIBE(Cells, Columns, Cell, Spacing, Insets, FitsContent)
DESCRIBE(Preferred, Size, Minimum, Stretch, IsLeftOut)
