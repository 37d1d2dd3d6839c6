/*
 * Lets nested scroll views share a drag: the first movement decides whether this view or those
 * above it receive the gesture.
 */
#include "older/ScrollRectAdvanced.h"
#include "platform/core/Describe.h"

// Reaches the scroll views on all ancestors, not just the nearest.
void ScrollRectAdvanced::CallParentScrollViews(void (ScrollView::*call)(const Touch&), const Touch& touch) {
    for (auto above = Object().Parent(); above; above = above->Parent())
        for (const auto& component : above->AllComponents())
            if (auto* view = dynamic_cast<ScrollView*>(component.get())) (view->*call)(touch);
}
void ScrollRectAdvanced::OnDragBegin(const Touch& touch) {
    IsDragDirectionDecided = routeToParent = false;
    ScrollView::OnDragBegin(touch);
}
void ScrollRectAdvanced::OnDrag(const Touch& touch) {
    if (!IsDragDirectionDecided && touch.Delta != Vec2(0)) {
        IsDragDirectionDecided = true;
        const Vec2 way = glm::abs(touch.Delta);
        // A view that scrolls only down passes on a movement of (8, 3), but keeps (3, 8). Equal
        // parts stay here.
        routeToParent = (!Across && way.x > way.y) || (!Down && way.x < way.y);
        if (routeToParent) {
            // This view has already begun the drag, so it must end it before the views above begin
            // theirs.
            ScrollView::OnDragEnd(touch);
            CallParentScrollViews(&ScrollView::OnDragBegin, touch);
        }
    }
    if (routeToParent)
        CallParentScrollViews(&ScrollView::OnDrag, touch);
    else
        ScrollView::OnDrag(touch);
}
void ScrollRectAdvanced::OnDragEnd(const Touch& touch) {
    if (routeToParent)
        CallParentScrollViews(&ScrollView::OnDragEnd, touch);
    else
        ScrollView::OnDragEnd(touch);
    routeToParent = false;
}

DESCRIBE(ScrollRectAdvanced, Content, Window, Across, Down, Bar)
