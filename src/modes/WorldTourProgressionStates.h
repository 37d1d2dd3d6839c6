// The way through the world tour: the map, a country's trophies, their matches, the side, and what came of it. The pages tell
// these states what the player does; the first run takes its next step from that.
#pragma once
#include "flow/CGameState.h"

class CUIPage;

class CWorldTourProgressionMainMapState : public CGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void setUpUI() { SetFTUEIfUserWasAlreadyLoggedIn(); }
    void destroyUI() {}
    void OnAnimationComplete() {}
    void SetFTUEIfUserWasAlreadyLoggedIn(); // what he has done already is skipped
    void OnPageLoaded(CUIPage& page);
    void OnCountrySelected(int countryId);
};

class CWorldTourProgressionTrophySelectState : public CGameState {
public:
    void Initialize() override;
    void OnExit() override;
    void destroyUI();
    void OnPageLoaded(CUIPage& page) { Run(RaiseFTUEEvent()); }

private:
    Routine RaiseFTUEEvent();
};

class CWorldTourProgressionTrophyFixturesState : public CGameState {
public:
    void Initialize() override;
    void OnExit() override;
    void destroyUI();
    void OnPageLoaded(CUIPage& page);

private:
    Routine FTUEEventRaiseForShowInNextFrame();
};

class CWorldTourProgressionTeamSelectState : public CGameState {
public:
    void Initialize() override;
    void setUpUI() {}
    void destroyUI() {}
    void OnPageLoaded(CUIPage& page);
    void PlayerCardSelected();
    void WorlTourPlayClicked() { PlayerCardSelected(); }
};

class CWorldTourProgressionResultsState : public CGameState {
public:
    bool m_UpdateProfile = false; // this match has not been counted yet
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void SetUpUI() {}
    void destroyUI() {}
    void OnAnimationComplete() {}
    void OnWorldTourResultPageLoaded(CUIPage& page);
    void OnNextPressed();
    void SetUpdateProfileAtWorldTour(bool updatesProfile) { m_UpdateProfile = updatesProfile; }
};
