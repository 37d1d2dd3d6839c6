// "Only Batting": the user chases a target against one country after the other. Each target is higher than the one before.
#pragma once
#include "foundation/CUIPage.h"
#include "foundation/CUIPageId.h"

class Label;
class Picture;
enum class GoOnObstacle;
struct UnfinishedMatch;

namespace OnlyBatting {
struct Step { // the match against one country
    int Team = 0;
    // The user must score more than Target. The rewards are in coins.
    int Target = 0, Level = 0, Reward = 0, ReplayReward = 0;
    const char* WonPreferenceKey = "";
    bool IsStepWon = false;
    // The overs in which the user must reach the target. Later steps require more runs per over.
    int Overs() const;
};
std::vector<Step> Steps(int ownTeam);                     // all countries that have a team, except the user's own
int HighestUnlockedLevel(const std::vector<Step>& steps); // the user may also play all lower levels again
void StartChase(const Step& step, int ownTeam);
GoOnObstacle GoOn(const UnfinishedMatch& match);
void SaveResultAndReward(); // only a victory counts; PayReward pays the coins later
// pays the coins that the user has won, only once however often it is called
Routine PayReward();
bool IsLastLevel(int level, int ownTeam);
bool FinishSeriesIfWon();                // the user then chooses a new team for the next series
void OpenPageAfterMatch(CGameFSM& game); // the steps, or the main menu if all of them are won
} // namespace OnlyBatting

class COnlyBattingPage;
class COnlyBattingTile : public Behaviour { // the tile of a country: the user's own team, or an opponent
public:
    Ref<Picture> Flag;
    Ref<Label> Name, Goal, Reward;
    Ref<SceneObject> Lock, Done, Chosen, Coin;
    Ref<COnlyBattingPage> Page;
    int Team = 0;
    void OnClick();
};

// This page is always active. It becomes visible when one of the two states of "Only Batting" begins.
class COnlyBattingPage : public CUIPage {
public:
    Ref<SceneObject> Body, Tile, Side, Tiles, Foot;
    Ref<Label> Title, Line;
    void Initialize() override { m_PageId = EUIPageId::ONLY_BATTING_TOURNAMENT_MAP_PAGE; }
    void Choose(int team);
    void OnPlayClicked();
    void OnOtherSideClicked(); // lets the user choose another team to bat for

protected:
    void Update() override;

private:
    enum class View { None, Sides, Steps };
    void Show(View look);
    void ShowTeamChoice();
    void ShowOpponents();
    Ref<COnlyBattingTile> AddTile(int team, const Ref<SceneObject>& from);
    View ShownView = View::None;
    RoutineHandle RewardPayoutRoutine;
    std::vector<OnlyBatting::Step> StepsAgainstAllCountries;
    int ChosenTeam = 0;
};
