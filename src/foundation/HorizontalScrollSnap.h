#pragma once
#include "platform/interface/Interface.h"

// A row of items that comes to rest on whole ones and scrolls to the selected one.
class HorizontalScrollSnap : public ScrollView {
public:
    enum class ScrollState { Stationary, Scroll, Snap, AutoScroll };

    Ref<Button> leftButton, rightButton;
    bool dragToScroll = true, scrollSnap = true;
    bool fitsItems = false;  // a little wider or narrower, so that none is cut where the list rests
    float marginSpeed = 100; // below this a released drag snaps
    float snapInSec = 0.25f, autoScrollDuration = 1;
    float moveStep = 0, spacing = 0, itemWidth = 0, scrollRange = 0;
    int selectedIndex = 0, visibleElementsInViewport = 0;
    float xPositionOfFirstVisibleElement = 0, xPositionOfLastVisibleElement = 0;
    ScrollState state = ScrollState::Stationary;
    bool dragging = false;
    float snapTimer = 0, targetXPosition = 0;

    void SetSelected(int itemIndex);
    void OnLeftButtonClicked() { Turn(-1); }
    void OnRightButtonClicked() { Turn(1); }
    void OnDragBegin(const Touch& touch) override;
    void OnDragEnd(const Touch& touch) override;

protected:
    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void LateUpdate() override;

private:
    void InitializePositions();
    void ProcessInput();
    void FitItems();
    void Turn(int way);             // to the next item that is not in full view
    float MiddleOf(int item) const; // from the content's left edge
};
