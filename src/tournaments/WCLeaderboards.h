// The leaderboards of the daily world cup: a list of the best players in one match or in the whole cup.
#pragma once
#include "platform/accounts/Records.h"
#include "platform/maths/Maths.h"
#include "tournaments/SO_WorldCup23Data.h"

class Button;
class Label;
class Picture;

class WCLeaderboardStrip : public Behaviour { // a player's row in a leaderboard
public:
    Ref<Picture> img_Bg;
    Colour color_firstRank, color_secondRank, color_thirdRank, color_DefaultRank, color_MyRank;
    Ref<Label> txt_rank, txt_Name, txt_Runrate, txt_Wins;
    void SetUi(int rank, const std::string& name, float runrate);
    void SetWinCounts(int wins);
    void SetMyStripBg();
    void SetNullRank(const std::string& name);
};

class WCLeaderboardUIManager : public Behaviour {
public:
    Ref<SceneObject> panel_Loading, panel_NoDataFound, m_Unavailable, m_RowTemplate, contentParent, m_WinsHead;
    // a button to report a name; visible if other players have chosen names
    Ref<SceneObject> m_Report;
    Ref<WCLeaderboardStrip> myLeaderboardStrip; // the user's own row, shown if the user is not among the best
    std::string leaderboardId;
    std::vector<Ref<WCLeaderboardStrip>> leaderboardList;
    int startFrom = 0, resultCount = 10;
    bool isThisWorldCupLeaderboard = false; // if true, the values combine the number of wins and the run rate

    void SetLeaderboard(const std::string& name);
    void SetWorldCupLeaderboard(const std::string& name);
    void IsThisWorldcupLeadeboard(bool isIt);
    void ShowNullLeaderboard();
    void Show_PanelLoading(bool isShown);
    void ReportName();

private:
    std::vector<Rank> ReportablePlayers; // other players who have chosen a name
    // the number of the last request; responses to earlier requests are ignored
    int LastRequestNumber = 0;
    void Clear();
    void ShowRows(const std::vector<Rank>& rows);
    void ShowUsersRow(int lowestShownValue, int lowestShownPosition);
    void Set_StripUi(WCLeaderboardStrip& strip, const Rank& row, int position) const;
};

class WCScheduleMatchStrip : public Behaviour { // a match whose leaderboard can be selected
public:
    enum class MatchStatus { UpComing, OnGoing, Completed };
    Ref<Picture> img_BG, img_VS, img_Team1_Icon, img_Team2_Icon;
    Colour color_BG_Selected, color_BG_DeSelected, color_VS_Selected, color_VS_DeSelected;
    Ref<Label> txt_Team1_Name, txt_Team2_Name, txt_MatchType, txt_MatchDay, txt_MatchStatus;
    Colour color_SelectedText, color_DeSelectedText;
    Ref<WCLeaderboardUIManager> leaderboardUIManager;
    WorldCup::ScheduleData scheduleData;

    void SetData(const WorldCup::ScheduleData& match);
    void OnSelect(bool isSelected);
    MatchStatus Get_MatchStatus() const;
    void SetLeaderboardUIManger(Ref<WCLeaderboardUIManager> list) { leaderboardUIManager = list; }
    void OnClick();
};

class DailyLeaderboard_UiController : public Behaviour {
public:
    Ref<WCLeaderboardUIManager> leaderboardUIManager;
    Ref<SceneObject> m_StripTemplate, contentParent;
    Ref<Button> btn_NextLeaderboard, btn_PreviousLeaderboard;
    std::vector<Ref<WCScheduleMatchStrip>> currentLeaderboardList;
    int currentIndex = 0;

    void PopulateList(int matchIndex);
    void OnClick_LeaderboardStrip(int index);
    void Onclick_NextLeaedrboard(bool isForward);
    void Next() { Onclick_NextLeaedrboard(true); }
    void Previous() { Onclick_NextLeaedrboard(false); }

private:
    void ScrollTo(int index);
};

class WCWinningPanelController : public Behaviour {
public:
    Ref<DailyLeaderboard_UiController> dailyLeaderboard_UiController;
    Ref<SceneObject> panel_WordlcupLeaderboard;
    Ref<WCLeaderboardUIManager> worldcupLeaderboardUiManager;
    void Show_DialyLeaderboard(int matchIndex);
    void Show_WorldcupLeaderboard(const std::string& name);
};
