#include "flow/SmallStates.h"
#include "data/CGameSettings_Match.h"
#include "data/ModeEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameModes.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CCoachBuff.h"
#include "platform/core/Describe.h"

using enum VQ_UIPage_EUIPageId;

void CPageState::OnEnter() {
    CGameState::OnEnter();
    if (const auto page = PageNow(); page != NONE_PAGE) VQ_UIManager::Instance()->ShowPage(page);
}
void CPageState::OnExit() {
    CGameState::OnExit();
    if (const auto page = PageNow(); page != NONE_PAGE) VQ_UIManager::Instance()->HidePage(page);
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
VQ_UIPage_EUIPageId CNewTeamSelectionState::PageNow() const {
    return CGameSettings::m_CurrentTeamIdMode == CGameSettings::TeamIdMode::Vorn_Premier_League ? VPL_TEAM_SELECTION
                                                                                                : NEW_TEAM_SELECTION;
}
void CNewTeamSelectionState::OnEnter() {
    VQ_UIManager::Instance()->HideAllpages();
    CPageState::OnEnter();
}
void CPracticeNetSelectionPageState::OnEnter() {
    CPageState::OnEnter();
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::Nets;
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
CTeamManagementState::CTeamManagementState()
    : CPageState(StateEvents::TEAM_MANAGEMENT_STATE, VQ_UIPage_EUIPageId::TEAM_MANAGEMENT) {}
CTeamUpgradeState::CTeamUpgradeState() : CPageState(StateEvents::TEAM_UPGRADE_STATE, VQ_UIPage_EUIPageId::TEAM_UPGRADE) {}
StoreState::StoreState() : CPageState(StateEvents::STORE_PAGE, VQ_UIPage_EUIPageId::STORE_PAGE) {}
CMatchResumeState::CMatchResumeState() : CPageState(StateEvents::MATCH_RESUME_STATE, VQ_UIPage_EUIPageId::RESUME_MATCH_PAGE) {}
QuickMatchState::QuickMatchState() : CPageState(StateEvents::QUICK_MATCH_STATE, VQ_UIPage_EUIPageId::QUICK_MATCH) {}
PlayerSelectState::PlayerSelectState()
    : CPageState(StateEvents::START_PLAYER_SELECTION_STATE, VQ_UIPage_EUIPageId::START_PLAYERS_SELECTION) {}
CDailyObjectiveState::CDailyObjectiveState() : CPageState(StateEvents::DAILY_OBJECTIVE_STATE) {}
CQuickMatchMainMenuState::CQuickMatchMainMenuState() : CPageState(StateEvents::QUICKMATCH_MAIN_MENU_STATE) {}
CVersusState::CVersusState() : CPageState(StateEvents::TEAM_STRENGTH_VERSUS_STATE) {}
CWeatherReportState::CWeatherReportState() : CPageState(StateEvents::WEATHER_REPORT_STATE) {}
CProfilePageState::CProfilePageState() : CPageState(StateEvents::PROFILE_STATE) {}
CTeamSelectionState::CTeamSelectionState()
    : CPageState(StateEvents::TEAMSELECTION_STATE, VQ_UIPage_EUIPageId::OppentSelection_PAGE) {}
CPromotionalPopupPageState::CPromotionalPopupPageState() : CPageState(StateEvents::PROMOTION_POPUP_STATE) {}
CAchievementsState::CAchievementsState() : CPageState(StateEvents::ACHIEVEMENTS_STATE) {}
CMailBoxState::CMailBoxState() : CPageState(StateEvents::MAILBOX_STATE) {}
CFavTeamSelectionState::CFavTeamSelectionState() : CPageState(StateEvents::FAV_TEAM_SELECTION_STATE) {}
TestMatchTeamSelectionState::TestMatchTeamSelectionState()
    : CPageState(StateEvents::TEST_MATCH_TEAM_SELECTION_STATE, VQ_UIPage_EUIPageId::TEST_MATCH_TEAM_SELECTION_PAGE) {}
CCreditsAndInfoState::CCreditsAndInfoState() : CPageState(StateEvents::CREDITS_AND_INFO_STATE) {}
CLiveScenarioState::CLiveScenarioState() : CPageState(StateEvents::LIVESCENARIO_MAIN_MENU_STATE) {}
CTeamManagementNewState::CTeamManagementNewState() : CPageState(StateEvents::TEAMMANAGEMENT_STATE) {}
CNewTeamSelectionState::CNewTeamSelectionState() : CPageState(StateEvents::NEW_TEAM_SELECTION_STATE) {}
CFixturesState::CFixturesState() : CPageState(StateEvents::FIXTURE_STATE) {}
CCreateAccountPageState::CCreateAccountPageState() : CPageState(StateEvents::CREATE_ACCOUNT_STATE) {}
CSettingsPageState::CSettingsPageState() : CPageState(StateEvents::SETTINGS_STATE, VQ_UIPage_EUIPageId::SETTINGS_PAGE) {}
CPracticeNetSelectionPageState::CPracticeNetSelectionPageState()
    : CPageState(StateEvents::PRACTICE_NETS_SETTINGS_PAGE_STATE, VQ_UIPage_EUIPageId::PRACTICE_NETS_SETTINGS_PAGE) {}
CPlayerUpgradeState::CPlayerUpgradeState()
    : CPageState(StateEvents::PLAYER_UPGRADE_STATE, VQ_UIPage_EUIPageId::PLAYER_UPGRADE_PAGE) {}
CSwapPlayerRState::CSwapPlayerRState() : CPageState(StateEvents::SWAP_PLAYER_STATE, VQ_UIPage_EUIPageId::SWAP_PAGE) {}
ScoreCardState::ScoreCardState() : CPageState(StateEvents::SCORECARD_STATE, VQ_UIPage_EUIPageId::SCORECARD) {}
CRewardPopupState::CRewardPopupState() : CPageState(StateEvents::REWARD_POPUP_STATE, VQ_UIPage_EUIPageId::REWARD_POPUP_PAGE) {}
CRewardedCardsCollectState::CRewardedCardsCollectState()
    : CPageState(StateEvents::REWARD_CARDS_COLLECT_STATE, VQ_UIPage_EUIPageId::REWARDED_CARDS_COLLECT_PAGE) {}

DESCRIBE(CTeamManagementState)
DESCRIBE(CTeamUpgradeState)
DESCRIBE(StoreState)
DESCRIBE(CMatchResumeState)
DESCRIBE(QuickMatchState)
DESCRIBE(PlayerSelectState)
DESCRIBE(CDailyObjectiveState)
DESCRIBE(CQuickMatchMainMenuState)
DESCRIBE(CWeatherReportState)
DESCRIBE(CProfilePageState)
DESCRIBE(CPromotionalPopupPageState)
DESCRIBE(CAchievementsState)
DESCRIBE(CMailBoxState)
DESCRIBE(CFavTeamSelectionState)
DESCRIBE(CCreditsAndInfoState)
DESCRIBE(CLiveScenarioState)
DESCRIBE(CVersusState)
DESCRIBE(CTeamManagementNewState)
DESCRIBE(CFixturesState)
DESCRIBE(CCreateAccountPageState)
DESCRIBE(CSettingsPageState)
DESCRIBE(CTeamSelectionState)
DESCRIBE(TestMatchTeamSelectionState)
DESCRIBE(CNewTeamSelectionState)
DESCRIBE(CPracticeNetSelectionPageState)
DESCRIBE(CPlayerUpgradeState)
DESCRIBE(CSwapPlayerRState)
DESCRIBE(ScoreCardState)
DESCRIBE(CRewardPopupState)
DESCRIBE(CRewardedCardsCollectState)
DESCRIBE(CYouLostYouWinPageState, m_stateEvent)
