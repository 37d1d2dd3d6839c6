// Hints of an older introduction for new users: overlays that explain a player's skills, and tutorial pages. The scenes decide
// where they appear. Also the state in which a new user opens the first pack of cards.
#pragma once
#include "flow/CGameState.h"
#include "foundation/CUIPage.h"
#include "foundation/CUIPageId.h"

class VQ_UIPage;

class CHintPage : public CUIPage {
public:
    void Initialize() override;

protected:
    CHintPage(EUIPageId id, bool isHiddenFirst) : Id(id), IsInitiallyHidden(isHiddenFirst) {}

private:
    EUIPageId Id;
    bool IsInitiallyHidden;
};
#define HINT_PAGE(Name, ID, isHiddenFirst)                                                                                       \
    class Name : public CHintPage {                                                                                              \
    public:                                                                                                                      \
        Name() : CHintPage(EUIPageId::ID, isHiddenFirst) {}                                                                      \
    }
HINT_PAGE(FTUE_BOWLER_SPEED_PAGE, FTUE_BOWLER_SPEED, true);
HINT_PAGE(FTUE_BOWLER_ACCURACY_PAGE, FTUE_BOWLER_ACCURACY, true);
HINT_PAGE(FTUE_BOWLER_SPIN_PAGE, FTUE_BOWLER_SPIN, true);
HINT_PAGE(FTUE_BATSMAN_POWER_PAGE, FTUE_BATSMAN_POWER, true);
HINT_PAGE(FTUE_BATSMAN_SKILL_PAGE, FTUE_BATSMAN_SKILL, true);
HINT_PAGE(FTUE_BATSMAN_ELEVATION_PAGE, FTUE_BATSMAN_ELEVATION, true);
HINT_PAGE(FTUEBuyAmaturePackPage, FTUE_BUY_AMATURE_PACK, false);
HINT_PAGE(cFtueHowToPlay, HOW_TO_PLAY, false);
#undef HINT_PAGE

class FTUE_BATSMAN_TIMING_PAGE : public CHintPage {
public:
    FTUE_BATSMAN_TIMING_PAGE() : CHintPage(EUIPageId::FTUE_BATSMAN_TIMING, true) {}
    Ref<SceneObject> Yellow_Box;
    void Initialize() override;
};
class FTUE_TAP_TO_CONTINUE : public CHintPage {
public:
    FTUE_TAP_TO_CONTINUE() : CHintPage(EUIPageId::FTUE_TAP_TO_CONTINUE, true) {}
    void OnClick(); // ends the pause of the game
};

class CLearnPage : public CHintPage {
public:
    // All three `onClickLearn...` functions only play the sound of a button.
    void onClickLearnBat();
    void onClickLearnBowl() { onClickLearnBat(); }
    void onClickLearnTeamManagement() { onClickLearnBat(); }
    void onClickButtonSkip_Back(); // starts the match that follows the tutorial pages

protected:
    explicit CLearnPage(EUIPageId id) : CHintPage(id, false) {}
};
class cBowlingFtue : public CLearnPage {
public:
    cBowlingFtue() : CLearnPage(EUIPageId::FTUE_BOWLING) {}
};
class cBattingFtue : public CLearnPage {
public:
    cBattingFtue() : CLearnPage(EUIPageId::FTUE_BATTING) {}
};
class cManagementFtue : public CLearnPage {
public:
    cManagementFtue() : CLearnPage(EUIPageId::FTUE_TEAMMANAGEMENT) {}
    Ref<SceneObject> ftueManagement1, ftueManagement2;
    void onNextClicked();
};

class CFTUEStarterPackState : public CGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnTapPageCreated(VQ_UIPage&) {} // these two functions do nothing, because their hints are switched off
    void OnOpenCreated(VQ_UIPage&) {}
    void TapToOpenClicked();
    void OpenClicked();
};
