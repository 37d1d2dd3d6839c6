#pragma once
#include "platform/interface/Interface.h"

// A list inside another list. A drag at right angles to the direction of this list moves the outer list.
class ScrollRectAdvanced : public ScrollView {
public:
    bool routeToParent = false;
    void OnDragBegin(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch& touch) override;

private:
    void CallParentScrollViews(void (ScrollView::*call)(const Touch&), const Touch& touch);
    // whether the first movement of the drag has already decided which list scrolls
    bool IsDragDirectionDecided = false;
};
