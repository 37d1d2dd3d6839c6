#include "flow/PageStates.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CCoachBuff.h"
#include "platform/core/Describe.h"
#include "tournaments/Tournaments.h"

using enum VQ_UIPage_EUIPageId;

void CPageState::OnEnter() {
    CGameState::OnEnter();
    if (const auto page = CurrentPage(); page != NONE_PAGE) VQ_UIManager::Instance()->ShowPage(page);
}
void CPageState::OnExit() {
    CGameState::OnExit();
    if (const auto page = CurrentPage(); page != NONE_PAGE) VQ_UIManager::Instance()->HidePage(page);
}
void CVersusState::OnEnter() {
    CPageState::OnEnter();
    CCoachBuff::Reset();
}
void CTeamSelectionState::OnEnter() {
    CPageState::OnEnter();
    CSceneLoadingHandler::Instance()->DeletionOfLoadingScene();
}
void TestMatchTeamSelectionState::OnEnter() {
    CPageState::OnEnter();
    CSceneLoadingHandler::Instance()->DeletionOfLoadingScene();
}
VQ_UIPage_EUIPageId CNewTeamSelectionState::CurrentPage() const {
    return Tournaments::IsClubCup() ? VPL_TEAM_SELECTION : NEW_TEAM_SELECTION;
}
void CNewTeamSelectionState::OnEnter() {
    VQ_UIManager::Instance()->HideAllpages();
    CPageState::OnEnter();
}
void CPracticeNetSelectionPageState::OnEnter() {
    CPageState::OnEnter();
    SetCurrentMode(CGameFSM::EGameMode::Nets);
}
void ScoreCardState::OnEnter() {
    CPageState::OnEnter();
    VQ_UIManager::Instance()->HidePage(PAUSE_BUTTON_PAGE);
}
void CRewardPopupState::OnEnter() {
    VQ_UIManager::Instance()->HideAllpages();
    CPageState::OnEnter();
}
void CRewardedCardsCollectState::OnEnter() {
    VQ_UIManager::Instance()->HideAllpages();
    CPageState::OnEnter();
}

DESCRIBE_PAGE_STATE(CTeamManagementState, TEAM_MANAGEMENT_STATE, TEAM_MANAGEMENT)
DESCRIBE_PAGE_STATE(CTeamUpgradeState, TEAM_UPGRADE_STATE, TEAM_UPGRADE)
DESCRIBE_PAGE_STATE(StoreState, STORE_PAGE, STORE_PAGE)
DESCRIBE_PAGE_STATE(CMatchResumeState, MATCH_RESUME_STATE, RESUME_MATCH_PAGE)
DESCRIBE_PAGE_STATE(QuickMatchState, QUICK_MATCH_STATE, QUICK_MATCH)
DESCRIBE_PAGE_STATE(PlayerSelectState, START_PLAYER_SELECTION_STATE, START_PLAYERS_SELECTION)
DESCRIBE_PAGE_STATE(CDailyObjectiveState, DAILY_OBJECTIVE_STATE)
DESCRIBE_PAGE_STATE(CQuickMatchMainMenuState, QUICKMATCH_MAIN_MENU_STATE)
DESCRIBE_PAGE_STATE(CWeatherReportState, WEATHER_REPORT_STATE)
DESCRIBE_PAGE_STATE(CProfilePageState, PROFILE_STATE)
DESCRIBE_PAGE_STATE(CPromotionalPopupPageState, PROMOTION_POPUP_STATE)
DESCRIBE_PAGE_STATE(CAchievementsState, ACHIEVEMENTS_STATE)
DESCRIBE_PAGE_STATE(CMailBoxState, MAILBOX_STATE)
DESCRIBE_PAGE_STATE(CFavTeamSelectionState, FAV_TEAM_SELECTION_STATE)
DESCRIBE_PAGE_STATE(CCreditsAndInfoState, CREDITS_AND_INFO_STATE)
DESCRIBE_PAGE_STATE(CLiveScenarioState, LIVESCENARIO_MAIN_MENU_STATE)
DESCRIBE_PAGE_STATE(CVersusState, TEAM_STRENGTH_VERSUS_STATE)
DESCRIBE_PAGE_STATE(CTeamManagementNewState, TEAMMANAGEMENT_STATE)
DESCRIBE_PAGE_STATE(CFixturesState, FIXTURE_STATE)
DESCRIBE_PAGE_STATE(CCreateAccountPageState, CREATE_ACCOUNT_STATE)
DESCRIBE_PAGE_STATE(CSettingsPageState, SETTINGS_STATE, SETTINGS_PAGE)
DESCRIBE_PAGE_STATE(CTeamSelectionState, TEAMSELECTION_STATE, OppentSelection_PAGE)
DESCRIBE_PAGE_STATE(TestMatchTeamSelectionState, TEST_MATCH_TEAM_SELECTION_STATE, TEST_MATCH_TEAM_SELECTION_PAGE)
DESCRIBE_PAGE_STATE(CNewTeamSelectionState, NEW_TEAM_SELECTION_STATE)
DESCRIBE_PAGE_STATE(CPracticeNetSelectionPageState, PRACTICE_NETS_SETTINGS_PAGE_STATE, PRACTICE_NETS_SETTINGS_PAGE)
DESCRIBE_PAGE_STATE(CPlayerUpgradeState, PLAYER_UPGRADE_STATE, PLAYER_UPGRADE_PAGE)
DESCRIBE_PAGE_STATE(CSwapPlayerRState, SWAP_PLAYER_STATE, SWAP_PAGE)
DESCRIBE_PAGE_STATE(ScoreCardState, SCORECARD_STATE, SCORECARD)
DESCRIBE_PAGE_STATE(CRewardPopupState, REWARD_POPUP_STATE, REWARD_POPUP_PAGE)
DESCRIBE_PAGE_STATE(CRewardedCardsCollectState, REWARD_CARDS_COLLECT_STATE, REWARDED_CARDS_COLLECT_PAGE)
DESCRIBE(CYouLostYouWinPageState, m_stateEvent)
