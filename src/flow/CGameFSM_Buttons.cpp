// Buttons of pages that have no more logic than where they lead. Layouts bind them.
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameModes.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"
#include "presentation/SoundEnums.h"
#include "services/NetworkManager.h"

using enum CGameState_StateEvents;

// The click sounds even if no transition follows. An empty `screen` is how a caller refuses a
// button for now, as `OnLeaderBoardClicked` does without a login.
void CGameFSM::Press(std::optional<StateEvents> screen) {
    MenuSounds::Button();
    if (screen && GetStateByTransitionEvent(*screen)) TransitionTo(*screen); // some of them have no screen any more
}
// Leads on from the main menu by `CurrentGameMode`, which must therefore be set before the call.
// The sound and the music start for each mode, even for those that change no state here.
void CGameFSM::MainMenuCallBack() {
    PlayIngameEventSounds(CSFX_Type::old_button_over_effect);
    MenuSounds::PlayMusic();
    switch (CurrentGameMode) {
    case EGameMode::QuickMatch: return TransitionTo(QUICKMATCH_MAIN_MENU_STATE);
    // These modes end here without a transition; returning keeps them out of the log below, which
    // is for modes the switch does not know.
    case EGameMode::CareerMode:
    case EGameMode::Multiplayer:
    case EGameMode::VPLMultiplayer: return;
    case EGameMode::Test: return CSceneLoadingHandler::Instance()->SwitchToGamePlay();
    case EGameMode::Store:
    case EGameMode::ManageTeam: return TakeGameToCurrentGameMode();
    // The event is stored before `ChangeToStore` runs, so that it is already in place during that
    // change.
    case EGameMode::CardDeckManagement: m_stateEventCardDeckManagement = CardDeckManagementMenu; return ChangeToStore();
    case EGameMode::DailyObjective: return TransitionTo(DAILY_OBJECTIVE_STATE);
    case EGameMode::QPLTournament: return TransitionTo(QPL_TOURNAMENT_STATE);
    default: DebugUtils::Log("******* OPPS Invalid mode " + NameOf(CurrentGameMode));
    }
}
void CGameFSM::OnSettingsClicked() { Press(SETTINGS_STATE); }
void CGameFSM::OnInfoClicked() { Press(CREDITS_AND_INFO_STATE); }
void CGameFSM::OnAchievementsClicked() { Press(ACHIEVEMENTS_STATE); }
void CGameFSM::OnLeaderBoardClicked() {
    // Without a login the button still clicks, but the empty value keeps `Press` from changing the
    // state.
    Press(UserManager::Instance().IsLoggedin() ? std::optional(LEADERBOARD_STATE) : std::nullopt);
}
void CGameFSM::OnSettingsButtonBack() { Press(MAINMENU_STATE); }
void CGameFSM::OnMultiplayerBackButtonClick() { Press(MAINMENU_STATE); }
void CGameFSM::TeamSelectionBackButtonClicked() { Press(QUICKMATCH_MAIN_MENU_STATE); }
void CGameFSM::OnPracticeSettingsBackClicked() { Press(QUICKMATCH_MAIN_MENU_STATE); }
void CGameFSM::OnPracticeSettingsNextClicked() { Press(QUICKMATCH_MAIN_MENU_STATE); }
void CGameFSM::TournamentSelectionBackButtonClickCallBack() { Press(TEAMMANAGEMENT_STATE); }
// Returns to wherever the player came from, without a click; with no previous state it does
// nothing.
void CGameFSM::TeamSelectionBackCallBack() {
    if (PreviousState) TransitionTo(PreviousState->m_stateEvent);
}

void CGameFSM::OpenProfilePageClicked() {
    MenuSounds::Button();
    // Leaving the results for the profile is recorded here, with the mode, because
    // `OnProfilePageBackClicked` takes its way back from `ComingFromResultPage` and not from
    // `PreviousState`.
    if (IsCurrentState(WORLD_TOUR_RESULTS_STATE)) {
        CGameSettings::ComingFromResultPage = CGameSettings::ComingToResultPageFromProfilePage = true;
        CGameSettings::GameModeBeforeGoingToProfilePageFromResultPage = CurrentGameMode;
    }
    // Pressed on the profile page itself, the button only clicks, so the page is not entered a
    // second time.
    if (UserManager::Instance().IsLoggedin() && !IsCurrentState(PROFILE_STATE)) TransitionTo(PROFILE_STATE);
}
void CGameFSM::OnProfilePageBackClicked() {
    MenuSounds::Button();
    // Reading the flag also clears it, so one visit from the results leads back there once, and a
    // later visit to the profile goes by `PreviousState` again.
    if (std::exchange(CGameSettings::ComingFromResultPage, false)) {
        CGameSettings::ComingToResultPageFromProfilePage = true;
        return ReturnToWorldTourResults();
    }
    if (!PreviousState) return;
    const auto before = PreviousState->m_stateEvent;
    // The leaderboard's own back button returns to the profile if the player came from there, so
    // going back to it would send the player round in a circle. For example, main menu,
    // leaderboard, profile, back ends in the main menu.
    TransitionTo(before == ACHIEVEMENTS_STATE || before == LEADERBOARD_STATE ? MAINMENU_STATE : before);
}
// Only the main menu and the profile are accepted as places to return to; after another state, or
// none, the button just clicks.
void CGameFSM::OnLeaderBoardBackClicked() {
    MenuSounds::Button();
    if (PreviousState && (PreviousState->m_stateEvent == MAINMENU_STATE || PreviousState->m_stateEvent == PROFILE_STATE))
        TransitionTo(PreviousState->m_stateEvent);
}
void CGameFSM::TeamManagementBackButtonClickCallBack() {
    MenuSounds::Button();
    // The flag is cleared as it is read, so that the next press of this button, without a new
    // visit from the results, leads to the main menu.
    if (!std::exchange(CGameSettings::ComingFromResultPage, false)) return ChangeStateToMainMenu();
    CGameSettings::ComingToResultPageFromStoreOrManageTeam = true;
    // The results belong to the match's own state machine, so the change goes through the module
    // handler and not through `TransitionTo`. The mark above is set first, so that the result
    // state can find it on entry. Without a handler there is no change.
    if (const auto hub = CGameModuleHandler::Instance()) hub->InGameChangeStateTo(CInGameState_StateEvents::ResultState);
}
void CGameFSM::StoreOnBackButtonClickedCallback() {
    MenuSounds::Button();
    if (!CGameSettings::ComingFromResultPage) return ChangeStateToMainMenu();
    CGameSettings::ComingToResultPageFromStoreOrManageTeam = true;
}
// This handler and those down to `OnHomeTeamSelectBackClick` call `TransitionTo` directly: unlike
// `Press`, they play no click and do not check first that the state exists.
void CGameFSM::TeamSelectionCallBack() { TransitionTo(StateEvents::TEAMMANAGEMENT_STATE); }
void CGameFSM::SkipKeyPressed() { TransitionTo(StateEvents::TEAMMANAGEMENT_STATE); }
void CGameFSM::OnProfileBuyMoreClicked() { TransitionTo(StateEvents::TEAMMANAGEMENT_STATE); }
void CGameFSM::OnProfileViewPlayersClicked() { TransitionTo(StateEvents::TEAMMANAGEMENT_STATE); }
void CGameFSM::TournamentSelectionCallback() { TransitionTo(StateEvents::FIXTURE_STATE); }
void CGameFSM::OnContinueVersusScreen() { TransitionTo(StateEvents::TOSS_STATE); }
void CGameFSM::OnHomeTeamSelectBackClick() { TransitionTo(StateEvents::QUICKMATCH_MAIN_MENU_STATE); }
void CGameFSM::OnLoginBackClicked() { Press(StateEvents::CROSS_PROMOTION_LOGIN_STATE); }
void CGameFSM::OnLoginCreateAccountClicked() { Press(StateEvents::CREATE_ACCOUNT_STATE); }
void CGameFSM::OnCreateAccountBackClicked() { Press(StateEvents::CROSS_PROMOTION_LOGIN_STATE); }

// The list also names handlers defined outside this file, such as `OnSkipFTUEClicked`. A handler
// that is renamed or removed must be changed here too.
DESCRIBE_ACTIONS(CGameFSM, TeamSelectionCallBack, SkipKeyPressed, OnProfileBuyMoreClicked, OnProfileViewPlayersClicked,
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
