// A new user's first match, and where it continues after an interruption.
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameProgram.h"
#include "foundation/CDebugSettings.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "loading/CUserProfileJW.h"
#include "match/CGameModuleHandler.h"
#include "modes/CFTUEManager.h"
#include "modes/ChaptersConfig.h"
#include "modes/WorldTourProgressionStates.h"
#include "officials/CCameraSetting.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchScoreManager.h"

using enum CGameState_StateEvents;

// Starts or resumes the introduction of a new user from the stage stored in the profile.
// `CheckForFTUE` first brings this stage into line with the debug settings and a preference, then
// `CheckForFTUEStatus` translates it into a screen. Early stages lead to `SetGameToStartOfFTUE`,
// which prepares a short match. `OnSkipFTUEClicked` tears the match down and sets
// `SkipFTUEClicked`, which makes the back button of the login screen resume the introduction
// instead of opening the main menu.
CFTUEManager_eFTUEStatus GameProgram::CheckForFTUEStatus() {
    using Status = CFTUEManager_eFTUEStatus;
    using Step = CFTUEManager_eFTUEState;
    const Status stored = CUserProfileJW::Instance().GetFTUEStatus();
    // Records the step before the resume point as complete, so that the manager continues with the
    // one after it. Without a manager only the screen is changed.
    const auto resumeAfter = [this](Status status, Step step) {
        if (const auto manager = FTUEManager()) manager->Set(status, step, CFTUEManager_eFTUEStateStatus::Complete);
    };
    switch (stored) {
    case Status::Start:
    case Status::Splash:
    case Status::Batting:
    case Status::Bowling:
    // The match cannot be resumed halfway. A user who stopped at `Bowling`, for example, is put
    // back to the end of the splash step and plays the match from its first ball.
    case Status::QuickMatchResult:
        resumeAfter(Status::Splash, Step::SplashEnd);
        SetGameToStartOfFTUE(1);
        break;
    case Status::MainMenuWorldCupMatch:
        resumeAfter(Status::QuickMatchResult, Step::QuickMatchResultEnd);
        ChangeStateToMainMenu();
        break;
    case Status::ResultPageDetails:
        resumeAfter(Status::MainMenuWorldCupMatch, Step::MainMenuWorldTourEnd);
        // The mode is not derived from the stored stage, so it has to be set before the world tour
        // results open.
        SetCurrentMode(EGameMode::WorldTour);
        ReturnToWorldTourResults();
        break;
    case Status::Complete:
        resumeAfter(Status::Complete, Step::Complete);
        ChangeStateToMainMenu();
        break;
    }
    // This is the stage as it was read at the top. For a stored `Bowling` the caller gets
    // `Bowling`, although the manager was set to `Splash`.
    return stored;
}
void GameProgram::ReturnToWorldTourResults() {
    // The flag is set before the transition, so it is already in place when the state is entered.
    if (const auto results = GetStateByTransitionEvent<CWorldTourProgressionResultsState>(WORLD_TOUR_RESULTS_STATE))
        results->SetUpdateProfileAtWorldTour(false); // the profile already includes this match
    TransitionTo(WORLD_TOUR_RESULTS_STATE);
}

void GameProgram::CheckForFTUE(bool a_save) {
    auto& profile = CUserProfileJW::Instance();
    if (CDebugSettings::IsOn(&CDebugSettings::resetFTUE)) profile.SetFTUEStatus(CDebugSettings::Instance->FTUEResetPoint, true);
    // This comes after the reset, so `Complete` wins if both debug settings are on.
    if (CDebugSettings::IsOn(&CDebugSettings::skipFTUE)) profile.SetFTUEStatus(CFTUEManager_eFTUEStatus::Complete, true);
    constexpr const char* firstPart = "ftueFirstPartComplete";
    // The preference remembers that the first part is done, even if the profile falls behind. With
    // the preference at 1, a profile at `Batting` is raised to `MainMenuWorldCupMatch`. The
    // comparison relies on the enum listing the stages in order of play.
    if (profile.GetFTUEStatus() >= CFTUEManager_eFTUEStatus::MainMenuWorldCupMatch)
        Preferences::Set(firstPart, 1);
    else if (Preferences::Get(firstPart, 0) == 1)
        profile.SetFTUEStatus(CFTUEManager_eFTUEStatus::MainMenuWorldCupMatch, a_save);
    CGameSettings::SkipFTUEClicked = false;
}

// `teamId` only becomes the favourite team; the two sides of the match have fixed ids.
void GameProgram::SetGameToStartOfFTUE(int teamId) {
    ignorecalls = false;
    SetCurrentMode(EGameMode::QuickMatch);
    CUserProfileJW::Instance().SetFavouriteTeam(teamId);
    CGameSettings::CurrentStadiumID = 1;
    SetUserTeamID(50001);
    SetOppositionTeamID(50002);
    // The ids above must be set before the teams are initialised, and the sorting below needs the
    // match data of both teams.
    MatchScoreManager->InitialiseTeams();
    CGameSettings::MaxBallToLoopAGame =
        CDebugSettings::IsOn(&CDebugSettings::m_bOneBallOver) ? CDebugSettings::Instance->m_iNumberOfBall : int16_t{6};
    // One over covers the whole innings of six balls.
    CGameSettings::PowerPlayOvers = 1;
    CGameSettings::IsPlayerBatting = true;
    CGameSettings::ECurrentInning = CGameSettings::EMatchInnings::FirstInning;
    // The user bats first, so the opponents are sorted as bowlers and the user's team as batsmen.
    CBowlingModuleHandler::SortTeamByBowlingData(*MatchScoreManager->m_OpponentMatchData);
    CBatsmanModuleHandler::SortTeamByBattingData(*MatchScoreManager->m_UserMatchData);
    CCameraSetting::m_SwitchInGameCamera = false;
    TransitionTo(FIRST_INNING_ENTRY_STATE);
}

void GameProgram::OnCrossPromotionLoginBackClicked() {
    MenuSounds::PlayClick();
    if (!CGameSettings::SkipFTUEClicked) return ChangeStateToMainMenu();
    CheckForFTUEStatus();
    // Cleared after use, so the next press leads to the main menu.
    CGameSettings::SkipFTUEClicked = false;
}
void GameProgram::OnSkipFTUEClicked() {
    const auto hub = ModuleHandler();
    // The ball is made idle before the avatars and the match data are removed. A match module must
    // exist here, because `hub` is used without a test.
    hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
    CGameSettings::SkipFTUEClicked = true;
    hub->DestroyAllAvatar();
    hub->CleanUpAfterMatch();
    using enum CGameSettings_EGameScenes;
    CSceneLoadingHandler::Instance()->SwitchLevel(GameSceneUI, EmptyScene);
}
