// Small pages of the tournaments, and the states that show all their pages.
#pragma once
#include "flow/PageStates.h"
#include "foundation/CUIPage.h"
#include "foundation/VQ_UIPage.h"

class CRestTournament : public VQ_UIPage { // asks whether the user really wants to restart the tournament
public:
    void ResetTournamentYesClick();
    void CancelClick();
    void RetryToConnect() {}
};
// a page with two buttons that open the two world cups directly
class CTournamentLeaguePage : public VQ_UIPage {
public:
    void OnRoundRobinClicked();
    void OnGroupFixtureClicked();

private:
    void Choose(const char* tournamentId);
};

// Remains of an older choice of tournaments and of the page about their end. The game no longer opens them.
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
PAGE_STATE(CTournamentSelectionState);

#define TOURNAMENT_STATE(Name)                                                                                                   \
    class Name : public CTournamentPageState {                                                                                   \
    public:                                                                                                                      \
        Name();                                                                                                                  \
    }
class CTournamentPageState : public CPageState { // hides all other pages when it is entered
public:
    void OnEnter() override;
};
TOURNAMENT_STATE(CTournamentModeSelectionState);
TOURNAMENT_STATE(CTournamentLeagueState);
TOURNAMENT_STATE(QPLTournamentState);
TOURNAMENT_STATE(CGroupFixtureState);
TOURNAMENT_STATE(CChampionsTrophy2013FixtureState);
TOURNAMENT_STATE(CChampionsTrophy2022FixtureState);
TOURNAMENT_STATE(CVadudoDovRoundRobinFixturesState);
TOURNAMENT_STATE(CVornPremierLeagueFixtureState);
