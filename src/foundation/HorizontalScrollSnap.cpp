#include "foundation/HorizontalScrollSnap.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Touching.h"

void HorizontalScrollSnap::Awake() {
    ScrollView::Awake();
    if (leftButton) leftButton->Clicked.Add(this, [this] { OnLeftButtonClicked(); });
    if (rightButton) rightButton->Clicked.Add(this, [this] { OnRightButtonClicked(); });
}

void HorizontalScrollSnap::Start() {
    const auto rows = Object().InChildren<Row>();
    const Vec4 insets = rows.empty() ? Vec4(0) : rows.front()->Insets;
    spacing = rows.empty() ? 0 : rows.front()->Spacing;
    Margins = insets.x + insets.z;
    Measure();
}
void HorizontalScrollSnap::Measure() {
    MeasuredWindowWidth = Window->Extent().x;
    if (const auto items = Content->Object().Children(); DesignedItemWidth <= 0 && !items.empty()) {
        const auto preferred = items.front()->Get<Preferred>();
        const auto rectangle = items.front()->Get<Rectangle>();
        DesignedItemWidth = preferred && preferred->Size.x >= 0 ? preferred->Size.x : rectangle ? rectangle->Extent().x : 0;
    }
    itemWidth = DesignedItemWidth;
    const float room = MeasuredWindowWidth - Margins + spacing;
    if (fitsItems && itemWidth > 0) itemWidth = room / std::round(std::max(1.0f, room / (itemWidth + spacing))) - spacing;
    moveStep = spacing + itemWidth;
    if (moveStep > 0) visibleElementsInViewport = static_cast<int>(room / moveStep + 0.01f);
    Delay(&Object(), 0.1f, [this] { InitializePositions(); }); // the layout needs a few frames to position the items
    state = ScrollState::Stationary;
}

void HorizontalScrollSnap::ApplyItemWidth() {
    if (!fitsItems || itemWidth <= 0) return;
    for (const auto& item : Content->Object().Children())
        if (const auto preferred = item->Get<Preferred>(); preferred && preferred->Size.x != itemWidth)
            preferred->Size.x = itemWidth;
}
float HorizontalScrollSnap::ItemCentreX(int item) const {
    const auto shape = Content->Object().Children()[static_cast<size_t>(item)]->Get<Rectangle>();
    const float width = shape->Extent().x; // this also positions all items, if they are new
    return shape->Object().LocalPosition().x + (0.5f - shape->Pivot.x) * width + Content->Pivot.x * Content->Extent().x;
}
void HorizontalScrollSnap::InitializePositions() {
    const int count = static_cast<int>(Content->Object().Children().size());
    if (visibleElementsInViewport < 1 || count < visibleElementsInViewport) return;
    xPositionOfFirstVisibleElement = ItemCentreX(0);
    xPositionOfLastVisibleElement = ItemCentreX(visibleElementsInViewport - 1);
    SetSelected(selectedIndex); // an item may have been selected before the layout was ready
}
void HorizontalScrollSnap::SetSelected(int itemIndex) {
    selectedIndex = itemIndex;
    IsReturningToHiddenItem = false;
    ProcessInput();
}
bool HorizontalScrollSnap::BringIntoSight(int itemIndex) {
    // a button that was tapped twice must not act yet: the user has not seen the item when he tapped
    if (state == ScrollState::AutoScroll && IsReturningToHiddenItem && itemIndex == selectedIndex) return true;
    const float middle = ItemCentreX(itemIndex) + (state == ScrollState::AutoScroll ? targetXPosition : Content->Place.x);
    if (middle >= 0 && middle <= Window->Extent().x) return false;
    SetSelected(itemIndex);
    return IsReturningToHiddenItem = true;
}
void HorizontalScrollSnap::SelectNextHiddenItem(int way) {
    const int count = static_cast<int>(Content->Object().Children().size());
    if (state != ScrollState::AutoScroll && moveStep > 0) // after a swipe, the arrows go on from the items that one sees
        selectedIndex =
            static_cast<int>(std::lround(-Content->Place.x / moveStep)) + (way > 0 ? visibleElementsInViewport - 1 : 0);
    do SetSelected(selectedIndex + way);
    while (state != ScrollState::AutoScroll && selectedIndex > 0 && selectedIndex < count - 1);
}
void HorizontalScrollSnap::ProcessInput() {
    const auto items = Content->Object().Children();
    if (items.empty()) {
        selectedIndex = 0;
        return;
    }
    ApplyItemWidth();
    selectedIndex = std::clamp(selectedIndex, 0, static_cast<int>(items.size()) - 1);
    const float middle = ItemCentreX(selectedIndex),
                half = items[static_cast<size_t>(selectedIndex)]->Get<Rectangle>()->Extent().x / 2, content = Content->Place.x,
                window = Window->Extent().x;
    // Fitted items end exactly at the margins, so half a unit is allowed for rounding errors.
    const float gap = fitsItems ? Margins / 2 - 0.5f : spacing;
    const float right = middle + half + gap + content, left = middle - half - gap + content;
    if (right > window)
        targetXPosition = content - (right - window);
    else if (left < 0)
        targetXPosition = content - left;
    else { // the item is completely visible: stop scrolling to a previously selected one
        if (state == ScrollState::AutoScroll) state = ScrollState::Stationary;
        // The list may have stopped between two items before their width was adjusted. Then it must snap again.
        if (fitsItems && state == ScrollState::Stationary && moveStep > 0 &&
            std::abs(content - static_cast<float>(Round(content / moveStep)) * moveStep) > 1)
            state = ScrollState::Scroll;
        return;
    }
    targetXPosition = std::clamp(targetXPosition, -ScrollRange().x, 0.0f);
    snapTimer = 0;
    Velocity = Vec2(0);     // of a list that was flung
    DraggingFinger.reset(); // a finger that rests on the list takes it over again once it moves
    state = ScrollState::AutoScroll;
}

void HorizontalScrollSnap::OnDragBegin(const Touch& touch) {
    ScrollView::OnDragBegin(touch);
    state = ScrollState::Scroll;
}
void HorizontalScrollSnap::OnDrag(const Touch& touch) {
    // While the arrows move the list, a resting finger must not stop it, though no finger is quite still.
    const bool isResting = glm::length(FingerSpeed(touch.Finger)) < marginSpeed * Canvas::ScreenScale();
    if (state != ScrollState::AutoScroll || !isResting) ScrollView::OnDrag(touch);
}

void HorizontalScrollSnap::LateUpdate() {
    ScrollView::LateUpdate();
    // the window of the game has another size now, or the first items have come
    if (Window->Extent().x != MeasuredWindowWidth || (DesignedItemWidth <= 0 && !Content->Object().Children().empty())) Measure();
    ApplyItemWidth();
    Down = false;
    Across = dragToScroll;
    scrollRange = -ScrollRange().x;
    if (leftButton) leftButton->IsUsable = Content->Place.x < -1;
    if (rightButton) rightButton->IsUsable = Content->Place.x > scrollRange + 1;
    dragging = DraggingFinger || (Bar && Bar->IsPressed());
    if (dragging) state = ScrollState::Scroll;
    switch (state) {
    case ScrollState::Stationary:
        snapTimer = 0;
        if (Velocity.x != 0) state = ScrollState::Scroll; // the mouse wheel has moved the list
        break;
    case ScrollState::Scroll:
        if (!scrollSnap || dragging || std::abs(Velocity.x) > marginSpeed || moveStep <= 0) break;
        targetXPosition = std::clamp(static_cast<float>(Round(Content->Place.x / moveStep)) * moveStep, scrollRange, 0.0f);
        selectedIndex = static_cast<int>(std::lround(-targetXPosition / moveStep)); // stays in sight if the window gets narrower
        snapTimer = 0;
        Velocity = Vec2(0);
        state = ScrollState::Snap;
        break;
    case ScrollState::Snap:
    case ScrollState::AutoScroll: {
        const float way = targetXPosition - Content->Place.x;
        if (std::abs(way) <= 0.1f) {
            state = ScrollState::Stationary;
            break;
        }
        snapTimer += Time::RealDelta();
        const float seconds = state == ScrollState::Snap ? snapInSec : autoScrollDuration;
        Content->Place.x += way * (seconds > 0 ? std::clamp(snapTimer / seconds, 0.0f, 1.0f) : 1);
    }
    }
}

DESCRIBE(HorizontalScrollSnap, Content, Window, Bar, leftButton, rightButton, dragToScroll, scrollSnap, fitsItems, marginSpeed,
         snapInSec, autoScrollDuration)
DESCRIBE_ACTIONS(HorizontalScrollSnap, SetSelected, OnLeftButtonClicked, OnRightButtonClicked)
