// The page of the daily world cup: a card for each match, the leaderboards, the prizes, and the start of a match.
#pragma once
#include "tournaments/SO_WorldCup23Data.h"
#include "tournaments/TournamentPages.h"

class Button;
class CMatchData;
class HorizontalScrollSnap;
class Label;
class Picture;
class WCRewardPanelController;
class WCWinningPanelController;
class WorldCup2023MatchesUIManager;
class WorldCup2023TeamSelectionPanel;
enum class GoOnObstacle;
struct UnfinishedMatch;

class CWorldCup2023 : public VQ_UIPage {
public:
    // In spite of its name, `panel_WorldCup_Landing` is the panel where developers change the date.
    Ref<SceneObject> panel_WorldCup_Landing;
    Ref<WorldCup2023MatchesUIManager> panel_matches;
    Ref<WCWinningPanelController> panel_Winnings;
    Ref<WCRewardPanelController> panel_Reward;
    Ref<SceneObject> panel_TeamSelection, go_NewBackButton;
    int count_DebugPanel = 0;
    // set if the program contains the developers' windows; otherwise the panel for the date stays closed
    static inline bool HasDeveloperTools = false;
    Ref<Label> txt_date;

    void Init() override;
    void DeInit() override;
    void SwitchScreen(int index); // index 0 shows the matches, 1 the leaderboards
    void ShowNewBackButton(bool isShown);
    void OnClick_Matches() { SwitchScreen(0); }
    void ShowDebugPanel(); // opens the developers' panel at every fifth call
    void ShowDailyLeaderboard(int matchIndex);
    void ShowWorldCupLeaderboard();
    void OnClick_Reward(bool isShown);
    void OpenRewards() { OnClick_Reward(true); }
    void OnClick_Back();
    void OnClick_ChangeDate(bool isForward);
    void OnClick_ChangeMonth(bool isForward);
    void NextDay() { OnClick_ChangeDate(true); }
    void DayBefore() { OnClick_ChangeDate(false); }
    void NextMonth() { OnClick_ChangeMonth(true); }
    void MonthBefore() { OnClick_ChangeMonth(false); }
    void StartTheGame(int userTeam, int opponentTeam);

protected:
    void Awake() override;
    void Update() override;

private:
    bool HasNewDate = false;
    void ShowDebugDate();
};

class WorldCupMatchCardUiHandler : public Behaviour {
public:
    Ref<Label> matchTitle, matchYear, matchName, matchLocation, txt_Rank;
    Ref<Picture> m_UserTeamIcon, m_OpponentTeamIcon, m_UserTeamBG, m_OpponentTeamBG, m_GameVenue, m_TileHighlightner;
    Ref<Label> m_UserTeamName, m_OpponentTeamName;
    Ref<SceneObject> go_Lock;
    WorldCup::ScheduleData scheduleData;

    Ref<SceneObject> Lockobj() const { return go_Lock; }
    const WorldCup::ScheduleData& GetScheduleData() const { return scheduleData; }
    void SetDataForWorldCup23(const WorldCup::ScheduleData& match);
    void UpdateRank();
    void ShowHighlighter(bool isShown);
    void SetHighlightColor(bool isClickable);
    void OnClick_Leaderboard();
    void OnClick();

protected:
    void Awake() override;
};

class WorldCup2023MatchesUIManager : public Behaviour {
public:
    Ref<WorldCup2023TeamSelectionPanel> teamSelectionPanel;
    Ref<SceneObject> contentParent, m_CardTemplate;
    Ref<HorizontalScrollSnap> m_Cards;
    Ref<Button> btn_Continue;
    std::vector<Ref<WorldCupMatchCardUiHandler>> mMatchCards; // in the order of the schedule
    int selectedMatchCardIndex = -1;
    WorldCup::ScheduleData selectedMatchData;
    std::string SelectedForDay; // the day, "dd-MM", whose match is selected; "" if the user has selected the card

    void InializeMatcheCards();
    void RefreshMatchCards();
    void OnClick_MatchCard(int index);
    void OnClick_Continue();
    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    static bool IsStillPlayable(const CMatchData& saved); // until its cup ends
    // true if both teams are known and the day of the match has come
    static bool IsPlayable(const WorldCup::ScheduleData& match);
};

TOURNAMENT_STATE(CWorldcup2023State);
PAGE_STATE(CWorldCupTeamSelectState);
PAGE_STATE(CWorldCupFixtureSelectState);
PAGE_STATE(CWorldCupRankTableState);
PAGE_STATE(CWorldCupTryAndBuyState);
