// Switching between screens. The back button of a screen returns to the screen from which it was opened.
#include "data/CGameSettings_Features.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/PageStates.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "menus/CSendEmail.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"
#include "store/CNewStorePanel.h"

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

void CGameFSM::PushScreen(StateEvents screen) {
    const auto state = GetStateByTransitionEvent(screen);
    // without this check, the back buttons of two screens could lead to each other forever
    const bool leadsBack = CurrentState && CurrentState->m_lastState == state;
    if (state && state != CurrentState && !leadsBack) state->m_lastState = CurrentState;
    TransitionTo(screen);
}
void CGameFSM::GoBackFrom(StateEvents screen) {
    const auto state = GetStateByTransitionEvent(screen);
    const StateEvents before = state && state->m_lastState ? state->m_lastState->m_stateEvent : MAINMENU_STATE;
    if (const auto opened = GetStateByTransitionEvent(before)) opened->HasUserComeBack = true;
    TransitionTo(before);
}

bool HasUserComeBack() {
    const auto game = CGameFSM::S_FSM;
    return game && game->CurrentState && game->CurrentState->HasUserComeBack;
}

void CGameFSM::ChangeToMenuSettingsPage() { PushScreen(SETTINGS_STATE); }
void CGameFSM::ChangeToCommentatorSelectionPage() { PushScreen(COMMENTATOR_SELECTION_STATE); }
void CGameFSM::ChangeToStadiumSelectionState() { PushScreen(STADIUM_SELECTION_STATE); }
void CGameFSM::ChangeToNewsFeedPage() { PushScreen(NEWS_FEED); }
void CGameFSM::ChangeToTeamManagement() { PushScreen(TEAM_MANAGEMENT_STATE); }
void CGameFSM::ChangeToTeamUpgradeState() { PushScreen(TEAM_UPGRADE_STATE); }
void CGameFSM::ChangeToPlayerSelection() { TransitionTo(START_PLAYER_SELECTION_STATE); }
void CGameFSM::ChangeToPlayerUpgradeState(std::optional<int> playerId) {
    if (const auto state = GetStateByTransitionEvent<CPlayerUpgradeState>(PLAYER_UPGRADE_STATE); state && playerId)
        state->LastPlayerClickID = *playerId;
    PushScreen(PLAYER_UPGRADE_STATE);
}
void CGameFSM::ChangeToSwapPlayerState(std::optional<int> playerId) {
    if (const auto state = GetStateByTransitionEvent<CSwapPlayerRState>(SWAP_PLAYER_STATE); state && playerId)
        state->LastPlayerClickID = *playerId;
    PushScreen(SWAP_PLAYER_STATE);
}
void CGameFSM::ChangeToScorecard() {
    // an online match continues behind the page
    if (IsMultiplayerGame()) return VQ_UIManager::Instance()->ShowPage(Page::SCORECARD);
    for (const auto page : {Page::BATTING_CONTROL_PAGE, Page::BOWLING_CONTROL_PAGE, Page::PAUSE_PAGE})
        VQ_UIManager::Instance()->HidePage(page);
    PushScreen(SCORECARD_STATE);
}
void CGameFSM::ChangeStateToMyTeam() { PushScreen(MY_TEAM_STATE); }
void CGameFSM::ChangeStateToUserProfile() { PushScreen(USER_PROFILE_STATE); }
void CGameFSM::ChangeStateToTournamentSelection() { PushScreen(TOURNAMENT_MODE_SELECTION_STATE); }
void CGameFSM::ChangeStateToTournamentLeagueSelection() { TransitionTo(TOURNAMENT_LEAGUE_STATE); }
void CGameFSM::ChangeStateToTeamSelection() { TransitionTo(NEW_TEAM_SELECTION_STATE); }
void CGameFSM::ChangeStateToWorldCup2023() { PushScreen(WORLD_CUP_2023); }
void CGameFSM::ChangeStateToCareerMode() { TransitionTo(CAREER_MODE_STATE); }
void CGameFSM::ChangeStateToSuperOverScoreCard() { PushScreen(SUPER_OVER_SCORECARD_STATE); }
void CGameFSM::ChangeStateToCustomSuperOverScoreCard() { PushScreen(CUSTOM_SUPER_OVER_SCORECARD_STATE); }
void CGameFSM::ChangeStateToFlashbackTeamSelection() { PushScreen(FLASHBACK_TEAMSELECTION_STATE); }
void CGameFSM::ChangeStateToAcademySeasonSelection() { TransitionTo(ZRT_ACADEMY_SEASON_SELECTION_STATE); }
void CGameFSM::ChangeStateToZRTAcademySelection() { PushScreen(ZRT_ACADEMY_SELECTION_STATE); }
void CGameFSM::ChangeStateToZRTVaultSeasonSelection() { TransitionTo(ZRT_VAULT_SEASON_SELECTION_STATE); }
void CGameFSM::ChangeStateToZRTVaultChallengeSelection() { PushScreen(ZRT_VAULT_CHALLENGE_SELECTION_STATE); }
void CGameFSM::ChangeStateToMatchResume() { PushScreen(MATCH_RESUME_STATE); }
void CGameFSM::ChangeStateToMultiplayerModeSelection() { TransitionTo(MULTIPLAYER_MODE_SELECTION_STATE); }
void CGameFSM::ShowMultiplayerMatchStartPage() { PushScreen(MULTIPAYER_MATCH_START_STATE); }

void CGameFSM::ChangeToStore() {
    if (IsCurrentState(MAINMENU_STATE)) CNewStorePanel::LeftPageAboveMenu = CNewStorePanel::FindPageAboveMenu();
    if (CGameSettings::m_UseEconomy && GetStateByTransitionEvent(STORE_PAGE))
        PushScreen(STORE_PAGE);
    else
        ShowCommingSoonPopup("Store");
    const auto signIn = PlatformServices::Instance()->GetService<Tavmo::Framework::PlatformServices::AuthService::IAuthService>();
    if (!signIn || !signIn->IsInitialized()) return;
    Service<Backend>().SendAnalyticsEvent("store_opened", "{}").Then([](const Reply<>& reply) {
        const auto answer = reply.Result();
        DebugUtils::Log(answer ? "Success" : answer.Error + ": " + answer.Message);
    });
}

void CGameFSM::DisplayTeamSelectionPage() {
    VQ_UIManager::Instance()->HideAllpages();
    VQ_UIManager::Instance()->ShowPage(Page::TEAM_SELECTION_PAGE);
}

void CGameFSM::ShowCommingSoonPopup(std::string_view title) {
    if (!m_CommingSoonPop) return;
    m_CommingSoonPop->SetActive(true);
    if (m_CommingSoonHeaderText) m_CommingSoonHeaderText->Text = CUtilities::ToUpper(title);
}
void CGameFSM::ShowCommentaryNoAdsPopup() {
    if (m_CommentaryNoAdsPopup) return m_CommentaryNoAdsPopup->SetActive(true);
    CGenericDB::ShowMessage("NO VIDEO", "There is no video to watch now, or it was not watched to its end. Nothing was rented.");
}
void CGameFSM::DisplayWelcomePopUp() {
    if (!CDebugSettings::IsOn(&CDebugSettings::m_CanOnlyUseDefaultCommentary))
        VQ_UIManager::Instance()->ShowPage(Page::NPC_WELCOM_BY_COMMENTATOR);
}

void CGameFSM::OnLeaderBoardReportTeamNameClicked(int, const std::string& teamName, const std::string& reason) {
    MenuSounds::PlayClick();
    Application::OpenLink(Links::MailTo(Links::Support, "Abusive Team Name", "Team Name : " + teamName + " Reason : " + reason));
}

void CGameFSM::onMenuSettingsBackClick() { GoBackFrom(StateEvents::SETTINGS_STATE); }
void CGameFSM::OnStoreBackClick() {
    GoBackFrom(StateEvents::STORE_PAGE);
    const auto page = CNewStorePanel::LeftPageAboveMenu;
    if (page && IsCurrentState(MAINMENU_STATE)) VQ_UIManager::Instance()->ShowPage(*page);
}
void CGameFSM::onPlayerUpgradeBackClick() { GoBackFrom(StateEvents::PLAYER_UPGRADE_STATE); }
void CGameFSM::OnMyTeamBackClick() { GoBackFrom(StateEvents::MY_TEAM_STATE); }
void CGameFSM::OnTeamManagementBackClick() { GoBackFrom(StateEvents::TEAM_MANAGEMENT_STATE); }
void CGameFSM::OnSwapBackClick() { GoBackFrom(StateEvents::SWAP_PLAYER_STATE); }
void CGameFSM::OnTeamUpgradeBackClick() { GoBackFrom(StateEvents::TEAM_UPGRADE_STATE); }
void CGameFSM::OnScorecardBackClick() { GoBackFrom(StateEvents::SCORECARD_STATE); }
void CGameFSM::OnStadiumSelectionBackClick() { GoBackFrom(StateEvents::STADIUM_SELECTION_STATE); }
void CGameFSM::onNewsFeedBackClick() { GoBackFrom(StateEvents::NEWS_FEED); }
void CGameFSM::OnUpgradeBeoreMatchBackClick() { TransitionTo(StateEvents::MAINMENU_STATE); }
void CGameFSM::PlayClickAndOpenScreen(std::optional<StateEvents> screen) {
    MenuSounds::PlayClick();
    if (screen && GetStateByTransitionEvent(*screen)) TransitionTo(*screen); // some buttons lead to screens that no longer exist
}
