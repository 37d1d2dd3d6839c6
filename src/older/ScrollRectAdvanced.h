#pragma once
#include "platform/interface/Interface.h"

// A list inside a list: a drag across its own direction moves the scroll views around it.
class ScrollRectAdvanced : public ScrollView {
public:
    bool routeToParent = false;
    void OnDragBegin(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch& touch) override;

private:
    void EachAbove(void (ScrollView::*call)(const Touch&), const Touch& touch);
    bool IsDecided = false; // the direction shows with the first movement
};
