// The user chooses the opponent and the number of overs for a match. Only teams of the type `QPL` are offered.
#pragma once
#include "foundation/VQ_UIPage.h"
#include "match/COvers.h"
#include "platform/maths/Maths.h"

class CQBTeam;
class Label;
class Picture;
struct Sprite;

class CNewOpponetSelectionAndLocationPage : public VQ_UIPage {
public:
    int playerTeamId = -1, opponentTeamId = -1, currentselectedID = 0;
    std::vector<std::shared_ptr<CQBTeam>> m_ListTeamsData;
    std::vector<COvers> m_ListNoOfOversTest; // for the buttons with 2, 5, 10 and 20 overs
    std::vector<Ref<Picture>> m_lstOfOversImage;
    std::shared_ptr<const Sprite> normalSprite, pressSprite;
    COvers over;       // length of the match, as `OnOverSelectionButtonClick` sets it
    uint8_t overs = 0; // number of overs, as `oversClicked` sets it
    Ref<Picture> over1, over2, over3, over4;
    Colour black{0, 0, 0, 1}, green{89 / 255.0f, 1, 75 / 255.0f, 200 / 255.0f};
    Ref<Label> m_userTeamName, m_oppentTeamName;

    void OnOverSelectionButtonClick(int count);
    void oversClicked(int button);
    void OnTeamNext_ButtonClick() { ChangeOpponentBy(1); }
    void OnTeamPervious_ButtonClick() { ChangeOpponentBy(-1); }
    void OnNextButtonClicked();
    void OnBackButtonClick() {}

protected:
    void Start() override;

private:
    void ChangeOpponentBy(int by);
    void ShowTeamName(const Ref<Label>& label, int teamId);
};
