// Signing in, and the screen that follows it.
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CNewLoadingPage.h"
#include "flow/GameProgram.h"
#include "flow/PageStates.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/VQ_UIManager.h"
#include "loading/CUserProfileJW.h"
#include "loading/StorageManager.h"
#include "loading/VersionData.h"
#include "match/CGameModuleHandler.h"
#include "platform/application/Application.h"
#include "platform/storage/Storage.h"
#include "services/AnalyticsParameters.h"
#include "services/NetworkManager.h"

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;
// Controls the login buttons on the loading page, takes the results of login and registration, and
// picks the screen that follows. A new account stores its team name in the preferences, from where
// `LoginCompleted` copies it into the settings and the profile. A successful login then goes on to
// load the version data. `m_StartedAfterServicesInit` separates a login during the start-up from a
// later one.
void GameProgram::ShowLoginBtns() {
    VQ_UIManager::Instance()->ShowPage(Page::Loading_PAGE);
    const auto page = VQ_UIManager::Instance()->GetPage<CNewLoadingPage>(Page::Loading_PAGE);
    if (page) page->ShowLoginButtons(true);
}
void GameProgram::LoginDoneOrSkip() {
    if (const auto page = VQ_UIManager::Instance()->GetPage<CNewLoadingPage>(Page::Loading_PAGE)) page->ShowLoginButtons(false);
    // during the start-up, `FinishStartUp` calls `OnLoginComplete` later
    if (m_StartedAfterServicesInit) OnLoginComplete();
}
void GameProgram::OnAddressableAssetsLoaded() {
    // The module pointer can be null, in which case the check for an unfinished match is left out.
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->checkIfAnyMatchIsIncomplete();
    CheckForCommentaryPopup();
}
// The order of the tests matters. In `Store` mode a profile without its first cards gets the
// starter pack and not the store; if the starter pack state does not exist, the later branches
// decide as usual.
void GameProgram::TakeGameToCurrentGameMode() {
    if (CurrentGameMode == EGameMode::NetworkLoading)
        // the start-up is not over yet, and `FinishStartUp` will choose the screen
        CGameSettings::m_userPlayedTutorial = CGameSettings::GetUserPlayerTutorial();
    else if (!CUserProfileJW::Instance().JWProfileData().FTUECardsGranted() && GetStateByTransitionEvent(FTUE_STARTER_PACK))
        TransitionTo(FTUE_STARTER_PACK);
    else if (CurrentGameMode == EGameMode::Store)
        ChangeToStore();
    else if (CurrentGameMode == EGameMode::ManageTeam)
        TransitionTo(TEAMMANAGEMENT_STATE);
    else
        ChangeStateToMainMenu();
}
// A missing id reads as an empty string and so counts as not logged in.
bool GameProgram::LocalUserLoggedInOrNot() const { return !Preferences::Get("loginId", "").empty(); }
// The four managers are initialised again before the match is looked at. Offline games, completed
// matches and states other than gameplay are left alone.
void GameProgram::ReinstantiateAllShephertzManager() {
    NetworkManager::Instance().ReInitialize();
    UserManager::Instance().ReInitialize();
    StorageManager::Instance().ReInitialize();
    ScoreManager::Instance().ReInitialize();
    // the opponent has continued without this device, which therefore loses the match
    if (IsMultiplayerOnlineGame() && IsCurrentState(GAMEPLAY_STATE) && !CGameSettings::IsMatchCompleted)
        ModuleHandler()->ForceDeclareWinnerOnMultiplayerDisconnection(
            AnalyticsParameters::EMultiplayerMatchDisconnectionReasons::win_opponent_quit_app, false, true);
}
void GameProgram::LoginCompleted(const GameEventArguments& arguments) {
    // The arguments are optional: the first is a `bool` for failure, the second an `int` code. An
    // empty list means success with code 0, while a value of another type makes `std::any_cast`
    // throw.
    const bool hasError = !arguments.empty() && std::any_cast<bool>(arguments[0]);
    m_ErrorCodeLogin = arguments.size() > 1 ? std::any_cast<int>(arguments[1]) : 0;
    // The team name is refreshed before the error test, so this also happens after a failed login.
    CGameSettings::UserTeamName = Preferences::Get("teamname", "");
    CUserProfileJW::Instance().JWProfileData().SetTeamName(CGameSettings::UserTeamName);
    if (hasError) return Preferences::Set("issueOnLastLogin", "Yes");
    // Set before loading starts, so that the steps after the version data can tell that a login
    // led to them.
    isComingFromLogin = true;
    VersionData::Instance().LoadVersionData();
}
void GameProgram::OnCreateAccountOkClicked(const std::string& teamName, const std::string& email, const std::string& password,
                                           const std::string&) {
    // The name is saved before the request is made, because `LoginCompleted` reads it from the
    // preferences and not from its arguments.
    Preferences::Set("teamname", teamName);
    UserManager::Instance().CreateShepHertzUser(teamName, password, email);
}
void GameProgram::RegisterUserCallBack(bool hasErrors, int code) {
    // The code is stored on success too, which replaces the one left by an earlier failed attempt.
    m_RegisterUserErrorCode = code;
    if (hasErrors) DebugUtils::Log("Error Code :: " + std::to_string(code));
}
