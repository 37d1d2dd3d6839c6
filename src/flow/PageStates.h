// States that do little more than show and hide a page.
#pragma once
#include "flow/CGameState.h"

enum class VQ_UIPage_EUIPageId;

class CPageState : public CGameState {
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    VQ_UIPage_EUIPageId Page{};
    virtual VQ_UIPage_EUIPageId CurrentPage() const { return Page; }
};

// In a source file, this macro gives a state its id and the page that it shows, if any: DESCRIBE_PAGE_STATE(StoreState,
// STORE_PAGE, STORE_PAGE)
#define DESCRIBE_PAGE_STATE(Name, Event, ...)                                                                                    \
    Name::Name() {                                                                                                               \
        {                                                                                                                        \
            using enum CGameState_StateEvents;                                                                                   \
            m_stateEvent = Event;                                                                                                \
        }                                                                                                                        \
        __VA_OPT__(using enum VQ_UIPage_EUIPageId; Page = __VA_ARGS__;)                                                          \
    }                                                                                                                            \
    DESCRIBE(Name)
#define PAGE_STATE(Name)                                                                                                         \
    class Name : public CPageState {                                                                                             \
    public:                                                                                                                      \
        Name();                                                                                                                  \
    }
PAGE_STATE(CTeamManagementState);
PAGE_STATE(CTeamUpgradeState);
PAGE_STATE(StoreState);
PAGE_STATE(CMatchResumeState);
PAGE_STATE(QuickMatchState);
PAGE_STATE(PlayerSelectState);
PAGE_STATE(CDailyObjectiveState);
PAGE_STATE(CQuickMatchMainMenuState);
PAGE_STATE(CWeatherReportState);
PAGE_STATE(CProfilePageState);
PAGE_STATE(CPromotionalPopupPageState);
PAGE_STATE(CAchievementsState);
PAGE_STATE(CMailBoxState);
PAGE_STATE(CFavTeamSelectionState);
PAGE_STATE(CCreditsAndInfoState);
PAGE_STATE(CLiveScenarioState);
PAGE_STATE(CTeamManagementNewState);
PAGE_STATE(CFixturesState);
PAGE_STATE(CCreateAccountPageState);
PAGE_STATE(CSettingsPageState);

class CVersusState : public CPageState {
public:
    CVersusState();
    void OnEnter() override;
};
class CTeamSelectionState : public CPageState {
public:
    CTeamSelectionState();
    void OnEnter() override;
};
class TestMatchTeamSelectionState : public CPageState {
public:
    TestMatchTeamSelectionState();
    void OnEnter() override;
};
class CNewTeamSelectionState : public CPageState { // shows another page for tournaments between clubs
public:
    CNewTeamSelectionState();
    void OnEnter() override;

protected:
    VQ_UIPage_EUIPageId CurrentPage() const override;
};
class CPracticeNetSelectionPageState : public CPageState {
public:
    CPracticeNetSelectionPageState();
    void OnEnter() override;
};
class CPlayerUpgradeState : public CPageState {
public:
    int LastPlayerClickID = 1001; // id of the player that the user tapped on the squad's page
    CPlayerUpgradeState();
};
class CSwapPlayerRState : public CPageState {
public:
    int LastPlayerClickID = 1001;
    CSwapPlayerRState();
};
class ScoreCardState : public CPageState {
public:
    ScoreCardState();
    void OnEnter() override;
};
class CRewardPopupState : public CPageState {
public:
    CRewardPopupState();
    void OnEnter() override;
};
class CRewardedCardsCollectState : public CPageState {
public:
    CRewardedCardsCollectState();
    void OnEnter() override;
};
class CYouLostYouWinPageState : public CGameState {}; // the scene sets this state's id
