#include "flow/SmallStates.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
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
