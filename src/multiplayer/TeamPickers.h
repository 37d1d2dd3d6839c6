// Two simple ways to choose the teams of an online match: two cards with arrows, and a row of flags that stops at one of them.
#pragma once
#include "menus/TeamSelectionPage.h"
#include "platform/maths/Maths.h"

class Rectangle;
class ScrollView;

class UserProfile : public Team {
public:
    void Initialize() override;
    // Selects this team for the user, and a random one for the opponent.
    void SetProfileInformation(int teamId) override;
    void ClickedOnNext() override { SetProfileInformation(GetNextTeamId(userId())); }
    void ClickedOnPrevious() override { SetProfileInformation(GetPreviousTeamId(userId())); }
};
class OpponentProfile : public Team { // never shows the user's own team
public:
    void Initialize() override;
    void ClickedOnNext() override { SelectAdjacentTeam(&Team::GetNextTeamId); }
    void ClickedOnPrevious() override { SelectAdjacentTeam(&Team::GetPreviousTeamId); }

private:
    void SelectAdjacentTeam(int (Team::*step)(int) const);
};

class SnapScrollingController : public Behaviour {
public:
    int panCount = 0, panOffset = 0; // the number of flags, and the gap between two of them
    float snapSpeed = 10, scaleOffset = 1, scaleSpeed = 10;
    // The template of a flag: its first picture is the background, the second one shows the team's flag.
    Ref<SceneObject> panPrefab;
    Ref<ScrollView> scrollRect;
    Ref<Rectangle> contentRect;
    std::vector<Ref<SceneObject>> instPans;
    // `pansPos`: for each flag, the position of the row that brings this flag to the middle.
    std::vector<Vec2> pansPos, pansScale;
    Vec2 contentVector{0};
    int selectedPanID = 0, lastSelectedPanID = 0;
    bool isScrolling = false;
    std::vector<int> TeamIds;
    std::function<void(int)> SelectedTeamChanged;

    void Scrolling(bool isDragged) { isScrolling = isDragged; }
    // Brings the flag to the middle without firing `SelectedTeamChanged`.
    void ScrollTo(int pan);
    void DestroyAllContent();
    float ScaleAt(float distance) const; // returns the scale of a flag at this distance from the middle

protected:
    void OnEnable() override;
    void FixedUpdate() override;

private:
    void SelectTeamFlag(int pan);
    int ScrollTargetFlagIndex = -1; // the flag that the row is moving to; -1: none
};
