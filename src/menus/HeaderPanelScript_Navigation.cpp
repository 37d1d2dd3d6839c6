// Where the buttons Back and Home lead from each page.
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/ZRTAcademyManager.h"
#include "menus/CMainMenu.h"
#include "menus/CSettingsPanel.h"
#include "menus/HeaderPanelScript.h"
#include "menus/QuitGame.h"
#include "modes/TutorialManager.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

bool HeaderPanelScript::HideQuitPopup() {
    const auto popup = VQ_UIManager::Instance()->GetPagebyID(Page::QUIT_GAME_POPUP);
    if (!popup || !popup->Active) return false;
    VQ_UIManager::Instance()->HidePage(Page::QUIT_GAME_POPUP);
    return true;
}
bool HeaderPanelScript::CheckIfSettingsPanelOpenedFromMatch() {
    const auto settings = VQ_UIManager::Instance()->GetPage<CSettingsPanel>(Page::SETTINGS_PAGE);
    if (!settings || !settings->Active || !settings->m_IsMatchRunningInBackground) return false;
    VQ_UIManager::Instance()->HidePage(Page::SETTINGS_PAGE);
    return true;
}

void HeaderPanelScript::OpenPauseGamePopUp() { VQ_UIManager::Instance()->ShowPage(Page::PAUSE_PAGE); }
void HeaderPanelScript::QuitMatchAndReturnToMainMenu() {
    if (const auto quit = VQ_UIManager::Instance()->GetPage<QuitGame>(Page::QUIT_GAME_POPUP)) quit->QuitMatch();
}

namespace {
void ClearCurrentChallenge() {
    auto& series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (const auto academy = series.As<ZRTAcademyManager>()) academy->ClearCachedData();
    series = {};
}
} // namespace

void HeaderPanelScript::OnClickBack() {
    const auto settings = CSettingsPanel::Instance;
    // the user must first choose between the device's and the account's coins
    if (settings && settings->Active && settings->isDataComparePopupOn) return;
    for (const char* step : {"HighlightBackafterPlayerSwap", "HighlightBackToGoCareerMode",
                             "ClickOnBackInMyTeamsAfterPlayerUpgrade", "ClickBackAfterSuperStarPackPurchase"})
        if (TutorialManager::CompleteStepIfCurrent(step)) break;
    MenuSounds::PlayClick();
    if (HideQuitPopup()) return;
    CGameFSM& game = *CGameFSM::S_FSM;
    if (!game.CurrentState) return;
    switch (game.CurrentState->m_stateEvent) {
    case MAINMENU_STATE: return VQ_UIManager::Instance()->ShowPage(Page::QUIT_GAME_POPUP);
    case LIVE_SCENARIO_STATE:
    case TOURNAMENT_MODE_SELECTION_STATE:
    case ZRT_ACADEMY_SEASON_SELECTION_STATE:
    case ZRT_VAULT_SEASON_SELECTION_STATE:
    case FLASHBACK_SUPER_OVER_STATE:
    case CUSTOM_SUPER_OVER_STATE:
    case USER_PROFILE_STATE:
    case MULTIPLAYER_MODE_SELECTION_STATE:
    case CUSTOM_SUPER_OVER_SCORECARD_STATE: // the user can resume this match later, because its set-up stays saved
    case WORLD_CUP_2023: return game.ChangeStateToMainMenu();
    case MATCH_OF_THE_DAY_TEAMSELECTION_STATE: game.ChangeStateToMainMenu(); return ClearCurrentChallenge();
    case TEAMSELECTION_STATE: return game.onQuickMatchBackClick();
    case TEST_MATCH_TEAM_SELECTION_STATE: return game.onTestMatchBackClick();
    case SWAP_PLAYER_STATE: return game.OnSwapBackClick();
    case STORE_PAGE: return game.OnStoreBackClick();
    case PLAYER_UPGRADE_STATE: return game.onPlayerUpgradeBackClick();
    case TEAM_MANAGEMENT_STATE: return game.OnTeamManagementBackClick();
    case UPGRADE_BEFORE_MATCH: return game.OnUpgradeBeoreMatchBackClick();
    case TEAM_UPGRADE_STATE: return game.OnTeamUpgradeBackClick();
    case QPL_TOURNAMENT_STATE:
    case VADUDO_DOV_ROUND_ROBIN_STATE:
    case GROUP_TOURNAMENT_STATE:
    case CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE:
    case CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE:
    case VORN_PREMIER_LEAGUE_TOURNAMENT_STATE:
    case TOURNAMENT_LEAGUE_STATE:
    case FAV_TEAM_SELECTION_STATE:
    case ONLY_BATTING_TOURNAMENT_MAP_STATE:
    case NEW_TEAM_SELECTION_STATE: return game.ChangeStateToTournamentSelection();
    case ZRT_ACADEMY_SELECTION_STATE: ClearCurrentChallenge(); return game.ChangeStateToAcademySeasonSelection();
    case ZRT_VAULT_CHALLENGE_SELECTION_STATE: game.ChangeStateToZRTVaultSeasonSelection(); return ClearCurrentChallenge();
    case MY_TEAM_STATE: return game.OnMyTeamBackClick();
    case STADIUM_SELECTION_STATE: return game.OnStadiumSelectionBackClick();
    case COMMENTATOR_SELECTION_STATE: return game.OnCommentatorSelectionBackClick();
    case NEWS_FEED: return game.onNewsFeedBackClick();
    case SETTINGS_STATE:
        if (!CheckIfSettingsPanelOpenedFromMatch()) return game.onMenuSettingsBackClick();
        game.onMenuSettingsBackClick(); // the settings were opened from the pause menu, so the user returns to it
        return OpenPauseGamePopUp();
    case SUPER_OVER_SCORECARD_STATE: return game.ChangeStateToFlashBackSuperOver();
    case FLASHBACK_TEAMSELECTION_STATE: return game.ChangeStateToSuperOverScoreCard();
    case MULTI_PLAYER_TEAM_SELECTION_STATE: return game.ChangeStateToMultiplayerModeSelection();
    default: return;
    }
}

void HeaderPanelScript::OnClickHome() {
    static const std::set<CGameState_StateEvents> screens{LIVE_SCENARIO_STATE,
                                                          TEST_MATCH_TEAM_SELECTION_STATE,
                                                          TEAMSELECTION_STATE,
                                                          SWAP_PLAYER_STATE,
                                                          STORE_PAGE,
                                                          PLAYER_UPGRADE_STATE,
                                                          TEAM_MANAGEMENT_STATE,
                                                          UPGRADE_BEFORE_MATCH,
                                                          TEAM_UPGRADE_STATE,
                                                          QPL_TOURNAMENT_STATE,
                                                          VADUDO_DOV_ROUND_ROBIN_STATE,
                                                          GROUP_TOURNAMENT_STATE,
                                                          CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE,
                                                          CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE,
                                                          TOURNAMENT_MODE_SELECTION_STATE,
                                                          TOURNAMENT_LEAGUE_STATE,
                                                          FAV_TEAM_SELECTION_STATE,
                                                          ONLY_BATTING_TOURNAMENT_MAP_STATE,
                                                          NEW_TEAM_SELECTION_STATE,
                                                          MY_TEAM_STATE,
                                                          STADIUM_SELECTION_STATE,
                                                          MATCH_OF_THE_DAY_TEAMSELECTION_STATE,
                                                          COMMENTATOR_SELECTION_STATE,
                                                          ZRT_ACADEMY_SELECTION_STATE,
                                                          ZRT_VAULT_CHALLENGE_SELECTION_STATE,
                                                          MULTI_PLAYER_TEAM_SELECTION_STATE,
                                                          ZRT_ACADEMY_SEASON_SELECTION_STATE,
                                                          ZRT_VAULT_SEASON_SELECTION_STATE,
                                                          USER_PROFILE_STATE,
                                                          MULTIPLAYER_MODE_SELECTION_STATE,
                                                          WORLD_CUP_2023,
                                                          VORN_PREMIER_LEAGUE_TOURNAMENT_STATE,
                                                          NEWS_FEED};
    const auto menu = VQ_UIManager::Instance()->GetPage<CMainMenu>(Page::MAIN_MENU_PAGE);
    if (menu && menu->m_ActivateMainmenuScrolling)
        if (const auto bullets = menu->PageBullets(); !bullets.empty()) bullets.front()->Set(true);
    MenuSounds::PlayClick();
    if (HideQuitPopup()) return;
    CGameFSM& game = *CGameFSM::S_FSM;
    if (!game.CurrentState) return;
    const auto here = game.CurrentState->m_stateEvent;
    const auto teams = VQ_UIManager::Instance()->GetPagebyID(Page::MP_TEAM_SELECTION_PANEL);
    if (here == SETTINGS_STATE && CheckIfSettingsPanelOpenedFromMatch()) return QuitMatchAndReturnToMainMenu();
    if (here == ZRT_ACADEMY_SELECTION_STATE) ClearCurrentChallenge();
    if (here == SETTINGS_STATE || screens.contains(here) || (teams && teams->Active)) game.ChangeStateToMainMenu();
    if (here == ZRT_VAULT_CHALLENGE_SELECTION_STATE) ClearCurrentChallenge();
}
