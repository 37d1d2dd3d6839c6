// The page of the dated world cup: a card for each match, its leaderboards, its prizes, and the way into a match.
#pragma once
#include "tournaments/SO_WorldCup23Data.h"
#include "tournaments/TournamentPages.h"

class Button;
class HorizontalScrollSnap;
class Label;
class Picture;
class WCRewardPanelController;
class WCWinningPanelController;
class WorldCup2023MatchesUIManager;
class WorldCup2023TeamSelectionPanel;

class CWorldCup2023 : public VQ_UIPage {
public:
    Ref<SceneObject> panel_WorldCup_Landing; // the developers' dates
    Ref<WorldCup2023MatchesUIManager> panel_matches;
    Ref<WCWinningPanelController> panel_Winnings;
    Ref<WCRewardPanelController> panel_Reward;
    Ref<SceneObject> panel_TeamSelection, go_NewBackButton;
    int count_DebugPanel = 0;
    static inline bool HasDatePanel = false; // only where the developers' windows are linked
    Ref<Label> txt_date;

    void Init() override;
    void DeInit() override;
    void SwitchScreen(int index); // 0: the matches, 1: the leaderboards
    void ShowNewBackButton(bool isShown);
    void OnClick_Matches() { SwitchScreen(0); }
    void ShowDebugPanel(); // at the fifth call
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

private:
    int64_t KnownOn = 0; // the day on which the matches were read
    void ShowDate();
    void RefreshMatches();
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
    bool IsChosenByHand = false; // and not by the calendar

    void InializeMatcheCards();
    void RefreshCards(bool isNewDay); // while the player looks at them
    void OnClick_MatchCard(int index);
    void OnClick_Continue();
    static bool TakeUpWaitingMatch();                            // false: there is none
    static bool IsPlayable(const WorldCup::ScheduleData& match); // its day has come, and its sides are known
};

TOURNAMENT_STATE(CWorldcup2023State);
PAGE_STATE(CWorldCupTeamSelectState);
PAGE_STATE(CWorldCupFixtureSelectState);
PAGE_STATE(CWorldCupRankTableState);
PAGE_STATE(CWorldCupTryAndBuyState);
