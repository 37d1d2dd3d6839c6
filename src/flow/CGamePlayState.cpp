#include "flow/CGamePlayState.h"
#include "batting/StrokeNote.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using Innings = CGameSettings_EMatchInnings;
using Page = VQ_UIPage_EUIPageId;

Routine CGamePlayState::ExecuteLoading() {
    const auto game = CGameFSM::S_FSM;
    const auto hub = CGameModuleHandler::Instance();
    const auto saved = Tournaments::CurrentCup() ? hub->m_Tournamentmatchdata : hub->m_matchdata;
    if (S::ResumeMatch && !saved)
        DebugUtils::Error("There is no saved match to load");
    else
        co_await SetUpInnings();
    game->CurrentState->LoadingComplete();
}
Routine CGamePlayState::SetUpInnings() {
    const auto hub = CGameModuleHandler::Instance();
    const bool isFirst = S::ECurrentInning == Innings::FirstInning, isSecond = S::ECurrentInning == Innings::SecondInning;
    if (S::ResumeMatch || !isSecond) co_await LoadStadium();
    co_await (S::ResumeMatch && !isFirst ? hub->Resume_SetupAllAvatar() : hub->SetupAllAvatar());
    if (isSecond || (S::ResumeMatch && !isFirst)) co_await NextFrame();
    co_await hub->SetupAllModuleHandler();
    co_await NextFrame();
    hub->SetAllPlayerInitialState();
    co_await NextFrame();
}
Routine CGamePlayState::LoadStadium() {
    // the camera was disabled when the last match ended
    if (const auto camera = CGameFSM::S_FSM->MainCamera()) camera->SetEnabled(true);
    const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
    if (cameras && cameras->CinematicHandler_) cameras->CinematicHandler_->PreloadAnimations();
    const std::string scene = NameOf(S::m_SelectedStadiumScene);
    if (!Scenes::IsLoaded(scene)) co_await Scenes::Load(scene, true);
}
void CGamePlayState::LoadingComplete() {
    const bool hasNoFirstInnings = CurrentMode().IsOnlyChase;
    if (hasNoFirstInnings) {
        S::ECurrentInning = Innings::SecondInning;
        CGameFSM::S_FSM->MatchScoreManager->m_OpponentMatchData->m_TotalScore =
            static_cast<int16_t>(CGameFSM::S_FSM->OnlyBattingTargetScore);
    }
    const auto hub = CGameModuleHandler::Instance();
    hub->ResetCutscenes();
    // stored here, because `GameplayLoadingComplete` can reset `ResumeMatch`
    const bool isResumed = S::ResumeMatch;
    hub->GameplayLoadingComplete();
    // A match that is left before the first ball of a later innings must resume with the same batsmen and bowler.
    if (!isResumed && !hasNoFirstInnings && S::ECurrentInning != Innings::FirstInning) {
        hub->MatchScoreManager()->BowlingSide()->isNextBowlerSelected = true;
        hub->SavingLogic();
    }
    if (CGameFSM::S_FSM->CurrentGameMode == CGameFSM::EGameMode::LiveScenario || isResumed || !S::m_userPlayedTutorial)
        VQ_UIManager::Instance()->HidePage(Page::Loading_PAGE);
}
void CGamePlayState::OnEnter() {
    CGameState::OnEnter();
    if (!scoreBoard) scoreBoard = VQ_UIManager::Instance()->GetPage<CNewInGameScoreHud>(Page::INGAME_SCORE_HUD_PAGE);
    if (scoreBoard) scoreBoard->UpdateMatchDescription();
}
void CGamePlayState::OnExit() {
    CGameState::OnExit();
    Commentary::Stop(true);
    if (const auto sounds = CGameSoundManager::Instance) sounds->StopEntireCrowdSound(true);
    if (scoreBoard) scoreBoard->ResetMatchDescription();
    if (StrokeNote::Instance) StrokeNote::Instance->Hide(); // it would still be there when the next innings begins
}
void CGamePlayState::Initialize() { m_stateEvent = StateEvents::GAMEPLAY_STATE; }

DESCRIBE(CGamePlayState)
