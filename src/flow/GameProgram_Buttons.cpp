// Buttons that do little more than open another screen. Layouts refer to these functions by name.
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameProgram.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"
#include "presentation/SoundEnums.h"
#include "services/NetworkManager.h"

using enum CGameState_StateEvents;

// Turns presses of menu buttons into state changes, either straight through `TransitionTo` or
// through `PlayClickAndOpenScreen`. Some handlers have a fixed target, while others look at
// `PreviousState` or the current game mode. The trip from a match result to the profile and back
// relies on flags in `CGameSettings`: `OpenProfilePageClicked` sets `ComingFromResultPage`, and
// the back handlers test it to choose between the result and their usual target. The action list
// at the end makes the handlers available to layouts.
void GameProgram::MainMenuCallBack() {
    PlayIngameEventSounds(CSFX_Type::old_button_over_effect);
    switch (CurrentGameMode) {
    case EGameMode::QuickMatch: return TransitionTo(QUICKMATCH_MAIN_MENU_STATE);
    case EGameMode::CareerMode:
    case EGameMode::Multiplayer:
    // For these three modes the press has no effect beyond the sound.
    case EGameMode::VPLMultiplayer: return;
    case EGameMode::Test: return CSceneLoadingHandler::Instance()->SwitchToGamePlay();
    case EGameMode::Store:
    // This detour matters for a profile without its first cards: `TakeGameToCurrentGameMode` then
    // opens the starter pack, if that state exists, instead of the store or team management.
    case EGameMode::ManageTeam: return TakeGameToCurrentGameMode();
    case EGameMode::CardDeckManagement: m_stateEventCardDeckManagement = CardDeckManagementMenu; return ChangeToStore();
    case EGameMode::DailyObjective: return TransitionTo(DAILY_OBJECTIVE_STATE);
    case EGameMode::QPLTournament: return TransitionTo(QPL_TOURNAMENT_STATE);
    // A mode without a case, such as `WorldTour`, ends here: it is logged and the screen stays.
    default: DebugUtils::Log("******* OPPS Invalid mode " + NameOf(CurrentGameMode));
    }
}
void GameProgram::OnSettingsClicked() { PlayClickAndOpenScreen(SETTINGS_STATE); }
void GameProgram::OnInfoClicked() { PlayClickAndOpenScreen(CREDITS_AND_INFO_STATE); }
void GameProgram::OnAchievementsClicked() { PlayClickAndOpenScreen(ACHIEVEMENTS_STATE); }
void GameProgram::OnLeaderBoardClicked() {
    // Without a signed-in user an empty optional is passed, so no target state is named. The
    // explicit `std::optional` gives both branches of the conditional a common type.
    PlayClickAndOpenScreen(UserManager::Instance().IsLoggedin() ? std::optional(LEADERBOARD_STATE) : std::nullopt);
}
// This target and those of the next handlers are fixed, whatever screen came before.
void GameProgram::OnSettingsButtonBack() { PlayClickAndOpenScreen(MAINMENU_STATE); }
void GameProgram::OnMultiplayerBackButtonClick() { PlayClickAndOpenScreen(MAINMENU_STATE); }
void GameProgram::TeamSelectionBackButtonClicked() { PlayClickAndOpenScreen(QUICKMATCH_MAIN_MENU_STATE); }
void GameProgram::OnPracticeSettingsBackClicked() { PlayClickAndOpenScreen(QUICKMATCH_MAIN_MENU_STATE); }
void GameProgram::OnPracticeSettingsNextClicked() { PlayClickAndOpenScreen(QUICKMATCH_MAIN_MENU_STATE); }
void GameProgram::TournamentSelectionBackButtonClickCallBack() { PlayClickAndOpenScreen(TEAMMANAGEMENT_STATE); }
void GameProgram::TeamSelectionBackCallBack() {
    // With no previous state there is nothing to return to, and the press is ignored.
    if (PreviousState) TransitionTo(PreviousState->m_stateEvent);
}

void GameProgram::OpenProfilePageClicked() {
    MenuSounds::PlayClick();
    // When the profile is opened from the results, the flags and the current mode are recorded
    // before the transition, while `IsCurrentState` still reports the results.
    if (IsCurrentState(WORLD_TOUR_RESULTS_STATE)) {
        CGameSettings::ComingFromResultPage = CGameSettings::ComingToResultPageFromProfilePage = true;
        CGameSettings::GameModeBeforeGoingToProfilePageFromResultPage = CurrentGameMode;
    }
    // The profile needs a signed-in user, and a second press while it is open must not enter the
    // state again.
    if (UserManager::Instance().IsLoggedin() && !IsCurrentState(PROFILE_STATE)) TransitionTo(PROFILE_STATE);
}
void GameProgram::OnProfilePageBackClicked() {
    MenuSounds::PlayClick();
    // `std::exchange` reads and clears the flag in one step. After results, profile, back, the
    // flag was true and the results return; the next press finds false and takes the ordinary path
    // below.
    if (std::exchange(CGameSettings::ComingFromResultPage, false)) {
        CGameSettings::ComingToResultPageFromProfilePage = true;
        return ReturnToWorldTourResults();
    }
    if (!PreviousState) return;
    // The event is copied first, so the choice of target no longer depends on `PreviousState`.
    const auto before = PreviousState->m_stateEvent;
    // Going back to the achievements or leaderboard could trap the user in a loop. For example,
    // after profile, leaderboard, back, the previous state is the leaderboard, whose own back
    // button leads to the profile again. The main menu breaks this circle.
    TransitionTo(before == ACHIEVEMENTS_STATE || before == LEADERBOARD_STATE ? MAINMENU_STATE : before);
}
void GameProgram::OnLeaderBoardBackClicked() {
    MenuSounds::PlayClick();
    // Only the main menu and the profile are accepted as targets. With another previous state, or
    // none, the leaderboard stays open.
    if (PreviousState && (PreviousState->m_stateEvent == MAINMENU_STATE || PreviousState->m_stateEvent == PROFILE_STATE))
        TransitionTo(PreviousState->m_stateEvent);
}
void GameProgram::TeamManagementBackButtonClickCallBack() {
    MenuSounds::PlayClick();
    // The flag is cleared here as well, so it counts for one press only. If it was false, the user
    // came from the menus and returns there.
    if (!std::exchange(CGameSettings::ComingFromResultPage, false)) return ChangeStateToMainMenu();
    CGameSettings::ComingToResultPageFromStoreOrManageTeam = true;
    // The result is a state of the match module and not of this state machine, so the module is
    // asked to change. Without a module this step is skipped.
    if (const auto hub = CGameModuleHandler::Instance()) hub->InGameChangeStateTo(CInGameState_StateEvents::ResultState);
}
void GameProgram::StoreOnBackButtonClickedCallback() {
    MenuSounds::PlayClick();
    if (!CGameSettings::ComingFromResultPage) return ChangeStateToMainMenu();
    CGameSettings::ComingToResultPageFromStoreOrManageTeam = true;
}
void GameProgram::TeamSelectionCallBack() { TransitionTo(StateEvents::TEAMMANAGEMENT_STATE); }
void GameProgram::SkipKeyPressed() { TransitionTo(StateEvents::TEAMMANAGEMENT_STATE); }
void GameProgram::OnProfileBuyMoreClicked() { TransitionTo(StateEvents::TEAMMANAGEMENT_STATE); }
void GameProgram::OnProfileViewPlayersClicked() { TransitionTo(StateEvents::TEAMMANAGEMENT_STATE); }
void GameProgram::TournamentSelectionCallback() { TransitionTo(StateEvents::FIXTURE_STATE); }
void GameProgram::OnContinueVersusScreen() { TransitionTo(StateEvents::TOSS_STATE); }
void GameProgram::OnHomeTeamSelectBackClick() { TransitionTo(StateEvents::QUICKMATCH_MAIN_MENU_STATE); }
void GameProgram::OnLoginBackClicked() { PlayClickAndOpenScreen(StateEvents::CROSS_PROMOTION_LOGIN_STATE); }
void GameProgram::OnLoginCreateAccountClicked() { PlayClickAndOpenScreen(StateEvents::CREATE_ACCOUNT_STATE); }
void GameProgram::OnCreateAccountBackClicked() { PlayClickAndOpenScreen(StateEvents::CROSS_PROMOTION_LOGIN_STATE); }

// A handler that layouts should reach must be listed here by its exact name. The list also covers
// functions defined inline in the header, those for the first run, and the inherited
// `OnSimulateButtonClicked`.
DESCRIBE_ACTIONS(GameProgram, TeamSelectionCallBack, SkipKeyPressed, OnProfileBuyMoreClicked, OnProfileViewPlayersClicked,
                 TournamentSelectionCallback, OnContinueVersusScreen, MainMenuCallBack, OnLoginBackClicked,
                 OnLoginCreateAccountClicked, OnCreateAccountBackClicked, OnCrossPromotionLoginBackClicked, OnSkipFTUEClicked,
                 OnSettingsClicked, OnInfoClicked, OnAchievementsClicked, OnLeaderBoardClicked, OpenProfilePageClicked,
                 BackButtonClicked, QuickMatcheBackButtonPressed, MultiplayerBackKeyPressed, DailyObjectiveBackKeyPressed,
                 CardDeckmanagementBackButtonClicked, OnSettingsButtonBack, OnMultiplayerBackButtonClick,
                 TeamSelectionBackCallBack, TeamSelectionBackButtonClicked, OnHomeTeamSelectBackClick,
                 OnPracticeSettingsBackClicked, OnPracticeSettingsNextClicked, TournamentSelectionBackButtonClickCallBack,
                 TeamManagementBackButtonClickCallBack, StoreOnBackButtonClickedCallback, OnProfilePageBackClicked,
                 OnLeaderBoardBackClicked, OnMailBoxClicked, OnOptionsButtonClicked, OnSimulateButtonClicked,
                 OnLeaderBoardButtonsClicked, OnSyncClicked)
