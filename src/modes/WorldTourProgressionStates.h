// States of the world tour: the map, a country's trophies, their matches, the choice of the team, and the result. The pages
// report the user's actions to these states, which advance the introduction for new users.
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
    void SetFTUEIfUserWasAlreadyLoggedIn(); // skips the steps of the introduction that the user has already done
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
    bool m_UpdateProfile = false; // the match has not yet been counted in the user's profile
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
