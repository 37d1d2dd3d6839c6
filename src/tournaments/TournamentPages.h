// Small pages around the tournaments, and the states that show them all.
#pragma once
#include "flow/SmallStates.h"
#include "foundation/CUIPage.h"
#include "foundation/VQ_UIPage.h"

class CRestTournament : public VQ_UIPage { // is the tournament really to begin anew?
public:
    bool FromResumePage = false;
    void ResetTournamentYesClick();
    void CancelClick();
    void RetryToConnect() {}
};
class CTournamentLeaguePage : public VQ_UIPage { // the two world cups without a detour
public:
    void Init() override;
    void OnRoundRobinClicked();
    void OnGroupFixtureClicked();

private:
    void Choose(const char* tournamentId);
};

// What is left of an older choice of a tournament, and of the page that told its end. No way leads there.
class CTournamentIsOver : public VQ_UIPage {
public:
    void OnClickOkay() {}
};
class CTournamentSelectionPage : public CUIPage {
public:
    void OnTournamentSelection() {}
    void OnBackButtonClick() {}
};
class CFixturesPage : public CUIPage {
public:
    void OnClickPlay();
};
PAGE_STATE(CTournamentSelectionState, StateEvents::TOURNAMENTSELECTION_STATE);

#define TOURNAMENT_STATE(Name, ...)                                                                                              \
    class Name : public CTournamentPageState {                                                                                   \
    public:                                                                                                                      \
        Name() : CTournamentPageState(__VA_ARGS__) {}                                                                            \
    }
class CTournamentPageState : public CPageState { // nothing else stays up
public:
    void OnEnter() override;

protected:
    using CPageState::CPageState;
};
TOURNAMENT_STATE(CTournamentModeSelectionState, StateEvents::TOURNAMENT_MODE_SELECTION_STATE, VQ_UIPage_EUIPageId::TOURNAMENT_SELECTION_PAGE);
TOURNAMENT_STATE(CTournamentLeagueState, StateEvents::TOURNAMENT_LEAGUE_STATE, VQ_UIPage_EUIPageId::TOURNAMENT_LEAGUE_SELECTION);
TOURNAMENT_STATE(QPLTournamentState, StateEvents::QPL_TOURNAMENT_STATE, VQ_UIPage_EUIPageId::FIXTURE_PAGE);
TOURNAMENT_STATE(CGroupFixtureState, StateEvents::GROUP_TOURNAMENT_STATE, VQ_UIPage_EUIPageId::GROUP_FIXTURE_PAGE);
TOURNAMENT_STATE(CChampionsTrophy2013FixtureState, StateEvents::CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE,
                 VQ_UIPage_EUIPageId::CHAMPIONS_TROPHY_2013_FIXTURE_PAGE);
TOURNAMENT_STATE(CChampionsTrophy2022FixtureState, StateEvents::CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE,
                 VQ_UIPage_EUIPageId::CHAMPIONS_TROPHY_2022_FIXTURE_PAGE);
TOURNAMENT_STATE(CVadudoDovRoundRobinFixturesState, StateEvents::VADUDO_DOV_ROUND_ROBIN_STATE,
                 VQ_UIPage_EUIPageId::VADUDO_DOV_ROUND_ROBIN_PAGE);
TOURNAMENT_STATE(CVornPremierLeagueFixtureState, StateEvents::VORN_PREMIER_LEAGUE_TOURNAMENT_STATE,
                 VQ_UIPage_EUIPageId::VORN_PREMIER_LEAGUE_FIXTURE_PAGE);
