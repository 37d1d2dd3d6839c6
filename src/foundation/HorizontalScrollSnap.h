#pragma once
#include "platform/interface/Interface.h"

// A horizontal list that always stops at whole items and scrolls to the selected one
class HorizontalScrollSnap : public ScrollView {
public:
    enum class ScrollState { Stationary, Scroll, Snap, AutoScroll };

    Ref<Button> leftButton, rightButton;
    bool dragToScroll = true, scrollSnap = true;
    bool fitsItems = false;  // adjusts the width of the items a little, so that the list shows only whole items when it stops
    float marginSpeed = 100; // layout units per second; a released list snaps to an item once it is slower
    float snapInSec = 0.25f, autoScrollDuration = 1;
    float moveStep = 0, spacing = 0, itemWidth = 0, scrollRange = 0;
    int selectedIndex = 0, visibleElementsInViewport = 0;
    float xPositionOfFirstVisibleElement = 0, xPositionOfLastVisibleElement = 0;
    ScrollState state = ScrollState::Stationary;
    bool dragging = false;
    float snapTimer = 0, targetXPosition = 0;

    void SetSelected(int itemIndex);
    // Scrolls to an item that the user has scrolled out of sight. A button that acts on the selected item asks first, and does
    // nothing if this returns true: the user would not see what he gets. Returns false if the item is in sight, or soon will be.
    bool BringIntoSight(int itemIndex);
    void OnLeftButtonClicked() { SelectNextHiddenItem(-1); }
    void OnRightButtonClicked() { SelectNextHiddenItem(1); }
    void OnDragBegin(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;

protected:
    void Awake() override;
    void Start() override;
    void LateUpdate() override;

private:
    float DesignedItemWidth = 0, Margins = 0, MeasuredWindowWidth = 0;
    bool IsReturningToHiddenItem = false;
    void Measure();
    void InitializePositions();
    void ProcessInput();
    void ApplyItemWidth();
    void SelectNextHiddenItem(int way); // selects the next item (-1 left, 1 right) that is not completely visible
    float ItemCentreX(int item) const;  // distance of an item's centre from the left edge of the content
};
