// Smaller ways to choose the two sides of an online match: two cards with arrows, and a row of flags that comes to rest on one.
#pragma once
#include "menus/TeamSelectionPage.h"
#include "platform/maths/Maths.h"

class Rectangle;
class ScrollView;

class UserProfile : public Team {
public:
    void Initialize() override;
    void SetProfileInformation(int teamId) override; // makes it the user's, and draws somebody to play against
    void ClickedOnNext() override { SetProfileInformation(GetNextTeamId(userId())); }
    void ClickedOnPrevious() override { SetProfileInformation(GetPreviousTeamId(userId())); }
};
class OpponentProfile : public Team { // never shows the user's own side
public:
    void Initialize() override;
    void ClickedOnNext() override { Step(&Team::GetNextTeamId); }
    void ClickedOnPrevious() override { Step(&Team::GetPreviousTeamId); }

private:
    void Step(int (Team::*step)(int) const);
};

class SnapScrollingController : public Behaviour {
public:
    int panCount = 0, panOffset = 0; // flags, and the room between two
    float snapSpeed = 10, scaleOffset = 1, scaleSpeed = 10;
    Ref<SceneObject> panPrefab; // a flag: the first picture in it is its background, the second shows the side
    Ref<ScrollView> scrollRect;
    Ref<Rectangle> contentRect;
    std::vector<Ref<SceneObject>> instPans;
    std::vector<Vec2> pansPos, pansScale; // where the content lies when a flag is in the middle
    Vec2 contentVector{0};
    int selectedPanID = 0, lastSelectedPanID = 0;
    bool isScrolling = false;
    std::vector<int> TeamIds;
    std::function<void(int)> SelectedTeamChanged;

    void Scrolling(bool isDragged) { isScrolling = isDragged; }
    void Follow(int pan); // brings that flag to the middle, unasked
    void DestroyAllContent();
    float ScaleAt(float distance) const; // from the middle

protected:
    void OnEnable() override;
    void FixedUpdate() override;

private:
    void Choose(int pan);
    int Goal = -1; // the flag that it rolls to, past others
};
