// The panel before a match of the daily world cup: the user chooses one of the two teams, and the number of overs.
#pragma once
#include "menus/CTeamSelection_UIPage.h"

class FigurePicture;
class Label;
class Picture;
class Toggle;
namespace WorldCup {
class ScheduleData;
}

class WorldCup2023TeamSelectionPanel : public Behaviour {
public:
    using TeamAttribute = ::TeamAttribute;
    std::shared_ptr<WorldCup::ScheduleData> scheduleData;
    std::vector<int> availabelOversData{1, 2, 5, 10, 50};
    Ref<SceneObject> img_OverHighlight; // contains a tab for each number of overs
    Ref<Label> My_Team_Text, Opponent_Team_Text;
    Ref<Label> User_TeamBattingLevel_Text, User_TeamBowlingLevel_Text, User_TeamFieldingLevel_Text;
    Ref<Label> Opponent_TeamBattingLevel_Text, Opponent_TeamBowlingLevel_Text, Opponent_TeamFieldingLevel_Text;
    Ref<Picture> My_Team_Image, Opponent_Team_Image, m_MyTeamBanner, m_OpponentTeamBanner;
    Ref<FigurePicture> m_MyFigure, m_OpponentFigure;
    std::vector<TeamBannersData> m_TeamBannersInfo;
    int myTeamID = 0, oppoTeamId = 0, selectedOverIndex = 0, m_TotalPlayerInTeam = 11;
    bool m_swapdata = false, clickPlay = false;
    Ref<SceneObject> adicon;

    void InitData(std::shared_ptr<WorldCup::ScheduleData> match);
    void OnOversTab(Ref<Toggle> tab);
    void OnClick_Over(int index);
    void OnClickSwap();
    void OnClick_Back();
    void OnClick_Play();
    // In spite of its name, this starts the match, provided that the user has pressed the play button.
    void OnPlayAudioAfterAdComplete();
    Task<TeamAttribute> GetTeamAttribute(int teamId) const;
    void SetPlayerTeamAttributes(float overall, float batting, float bowling, float fielding);
    void SetOpponentTeamAttributes(float overall, float batting, float bowling, float fielding);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    int AdCompletedListenerId = 0;
    void ShowTeams();
    void ShowTeam(bool isUser);
    void HighlightSelectedOvers();
    Task<> ShowTeamRatings();
    Routine StartGame();
};
