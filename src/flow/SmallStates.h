// Screens that need no more of their state than to be shown and hidden.
#pragma once
#include "flow/CGameState.h"
#include "foundation/EUIPageId.h"

// The shared part of the states below: an id and a page that are fixed when the state is built.
// The constructor is protected, so only a derived class can be made, and it has to choose its id
// there.
class CPageState : public CGameState {
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    // `page` may be left out. The state then holds `NONE_PAGE`, as `CDailyObjectiveState` does.
    CPageState(StateEvents id, VQ_UIPage_EUIPageId page = VQ_UIPage_EUIPageId::NONE_PAGE) : Id(id), Page(page) {}
    // `CStateMachine` needs `m_stateEvent` in its states. This copy gives it the id, so an
    // override that leaves out the assignment or the base call loses the id.
    void Initialize() override { m_stateEvent = Id; }
    // Override this when the page depends on the moment. `Page` is private and is set only by the
    // constructor, so a derived class cannot change it later.
    virtual VQ_UIPage_EUIPageId PageNow() const { return Page; }

private:
    StateEvents Id;
    VQ_UIPage_EUIPageId Page;
};

// Declares a class whose constructor hands its arguments on to `CPageState`, so both one argument
// (id) and two (id and page) work. The macro ends without a semicolon, which each use has to add.
#define PAGE_STATE(Name, ...)                                                                                                    \
    class Name : public CPageState {                                                                                             \
    public:                                                                                                                      \
        Name() : CPageState(__VA_ARGS__) {}                                                                                      \
    }
PAGE_STATE(CTeamManagementState, StateEvents::TEAM_MANAGEMENT_STATE, VQ_UIPage_EUIPageId::TEAM_MANAGEMENT);
PAGE_STATE(CTeamUpgradeState, StateEvents::TEAM_UPGRADE_STATE, VQ_UIPage_EUIPageId::TEAM_UPGRADE);
PAGE_STATE(StoreState, StateEvents::STORE_PAGE, VQ_UIPage_EUIPageId::STORE_PAGE);
PAGE_STATE(CMatchResumeState, StateEvents::MATCH_RESUME_STATE, VQ_UIPage_EUIPageId::RESUME_MATCH_PAGE);
PAGE_STATE(QuickMatchState, StateEvents::QUICK_MATCH_STATE, VQ_UIPage_EUIPageId::QUICK_MATCH);
PAGE_STATE(PlayerSelectState, StateEvents::START_PLAYER_SELECTION_STATE, VQ_UIPage_EUIPageId::START_PLAYERS_SELECTION);
// The states from here to `CCreateAccountPageState` pass only an id, so their `PageNow` returns
// `NONE_PAGE`.
PAGE_STATE(CDailyObjectiveState, StateEvents::DAILY_OBJECTIVE_STATE);
PAGE_STATE(CQuickMatchMainMenuState, StateEvents::QUICKMATCH_MAIN_MENU_STATE);
PAGE_STATE(CWeatherReportState, StateEvents::WEATHER_REPORT_STATE);
PAGE_STATE(CProfilePageState, StateEvents::PROFILE_STATE);
PAGE_STATE(CPromotionalPopupPageState, StateEvents::PROMOTION_POPUP_STATE);
PAGE_STATE(CAchievementsState, StateEvents::ACHIEVEMENTS_STATE);
PAGE_STATE(CMailBoxState, StateEvents::MAILBOX_STATE);
PAGE_STATE(CFavTeamSelectionState, StateEvents::FAV_TEAM_SELECTION_STATE);
PAGE_STATE(CCreditsAndInfoState, StateEvents::CREDITS_AND_INFO_STATE);
PAGE_STATE(CLiveScenarioState, StateEvents::LIVESCENARIO_MAIN_MENU_STATE);
// `TEAMMANAGEMENT_STATE` is a different name from `TEAM_MANAGEMENT_STATE`, which
// `CTeamManagementState` uses above. Take care not to swap them.
PAGE_STATE(CTeamManagementNewState, StateEvents::TEAMMANAGEMENT_STATE);
PAGE_STATE(CFixturesState, StateEvents::FIXTURE_STATE);
PAGE_STATE(CCreateAccountPageState, StateEvents::CREATE_ACCOUNT_STATE);
PAGE_STATE(CSettingsPageState, StateEvents::SETTINGS_STATE, VQ_UIPage_EUIPageId::SETTINGS_PAGE);

class CVersusState : public CPageState {
public:
    CVersusState() : CPageState(StateEvents::TEAM_STRENGTH_VERSUS_STATE) {}
    // Replaces `CPageState::OnEnter`, which runs for this state only if the override calls it.
    // `OnExit` is still the inherited one.
    void OnEnter() override;
};
class CTeamSelectionState : public CPageState {
public:
    CTeamSelectionState() : CPageState(StateEvents::TEAMSELECTION_STATE, VQ_UIPage_EUIPageId::OppentSelection_PAGE) {}
    void OnEnter() override;
};
class TestMatchTeamSelectionState : public CPageState {
public:
    TestMatchTeamSelectionState()
        : CPageState(StateEvents::TEST_MATCH_TEAM_SELECTION_STATE, VQ_UIPage_EUIPageId::TEST_MATCH_TEAM_SELECTION_PAGE) {}
    void OnEnter() override;
};
class CNewTeamSelectionState : public CPageState { // the league has a page of its own
public:
    // No page is passed, because the override of `PageNow` supplies it.
    CNewTeamSelectionState() : CPageState(StateEvents::NEW_TEAM_SELECTION_STATE) {}
    void OnEnter() override;

protected:
    VQ_UIPage_EUIPageId PageNow() const override;
};
class CPracticeNetSelectionPageState : public CPageState {
public:
    CPracticeNetSelectionPageState()
        : CPageState(StateEvents::PRACTICE_NETS_SETTINGS_PAGE_STATE, VQ_UIPage_EUIPageId::PRACTICE_NETS_SETTINGS_PAGE) {}
    void OnEnter() override;
};
class CPlayerUpgradeState : public CPageState {
public:
    // Stays 1001 until another class writes to it; nothing in this class changes it.
    int LastPlayerClickID = 1001; // chosen on the squad screen
    CPlayerUpgradeState() : CPageState(StateEvents::PLAYER_UPGRADE_STATE, VQ_UIPage_EUIPageId::PLAYER_UPGRADE_PAGE) {}
};
class CSwapPlayerRState : public CPageState {
public:
    // Separate from the field of the same name in `CPlayerUpgradeState`: writing one leaves the
    // other as it was.
    int LastPlayerClickID = 1001;
    CSwapPlayerRState() : CPageState(StateEvents::SWAP_PLAYER_STATE, VQ_UIPage_EUIPageId::SWAP_PAGE) {}
};
class ScoreCardState : public CPageState {
public:
    ScoreCardState() : CPageState(StateEvents::SCORECARD_STATE, VQ_UIPage_EUIPageId::SCORECARD) {}
    void OnEnter() override;
};
class CRewardPopupState : public CPageState {
public:
    CRewardPopupState() : CPageState(StateEvents::REWARD_POPUP_STATE, VQ_UIPage_EUIPageId::REWARD_POPUP_PAGE) {}
    void OnEnter() override;
};
class CRewardedCardsCollectState : public CPageState {
public:
    CRewardedCardsCollectState()
        : CPageState(StateEvents::REWARD_CARDS_COLLECT_STATE, VQ_UIPage_EUIPageId::REWARDED_CARDS_COLLECT_PAGE) {}
    void OnEnter() override;
};
// Derives straight from `CGameState`, so it has no fixed `Id` that `CPageState::Initialize` would
// write over `m_stateEvent`.
class CYouLostYouWinPageState : public CGameState {}; // the scene may give it an id
