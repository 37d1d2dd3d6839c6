// The series in which the user only bats: country after country, each with more runs to pass than the one before.
#pragma once
#include "foundation/CUIPage.h"
#include "foundation/CUIPageId.h"

class CMatchData;
class Label;
class Picture;

namespace OnlyBatting {
struct Step {
    int Team = 0;
    int Target = 0, Level = 0, Reward = 0, ReplayReward = 0; // the score to pass; coins
    const char* WonKey = "";
    bool IsWon = false;
    int Overs() const; // the later ones ask for more runs an over
};
std::vector<Step> Steps(int ownTeam);        // of all who have a side, without his own
int Reached(const std::vector<Step>& steps); // the level of the one that is next
void Begin(const Step& step, int ownTeam);
void TakeUp(const CMatchData& saved); // a chase that waits is the next one played
void GiveSidesBack();                 // to quick matches, whose choice the chase has changed
void Book();                          // the match is over
Routine PayOut();                     // what he won, once, however often this is called
bool IsLast(int level, int ownTeam);
} // namespace OnlyBatting

class COnlyBattingPage;
class COnlyBattingTile : public Behaviour { // a country to play for, or against
public:
    Ref<Picture> Flag;
    Ref<Label> Name, Goal, Reward;
    Ref<SceneObject> Lock, Done, Chosen, Coin;
    Ref<COnlyBattingPage> Page;
    int Team = 0;
    void OnClick();
};

// Stands by and comes up with either screen of the series.
class COnlyBattingPage : public CUIPage {
public:
    Ref<SceneObject> Body, Tile, Side, Tiles, Foot;
    Ref<Label> Title, Line;
    void Initialize() override { m_PageId = EUIPageId::ONLY_BATTING_TOURNAMENT_MAP_PAGE; }
    void Choose(int team);
    void OnPlayClicked();
    void OnOtherSideClicked();

protected:
    void Update() override;

private:
    enum class Look { None, Sides, Steps };
    void Show(Look look);
    void ShowSides();
    void ShowSteps();
    Ref<COnlyBattingTile> Add(int team, const Ref<SceneObject>& from);
    Look Shown = Look::None;
    RoutineHandle PayingOut;
    std::vector<OnlyBatting::Step> All;
    int Chosen = 0;
};
