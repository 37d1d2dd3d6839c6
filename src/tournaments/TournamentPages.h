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
PAGE_STATE(CTournamentSelectionState);

#define TOURNAMENT_STATE(Name)                                                                                                   \
    class Name : public CTournamentPageState {                                                                                   \
    public:                                                                                                                      \
        Name();                                                                                                                  \
    }
class CTournamentPageState : public CPageState { // nothing else stays up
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
