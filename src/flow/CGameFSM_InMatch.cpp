// Actions during a match: skipping scenes, event sounds, completed runs, and keeping players away from the umpire.
#include "batting/BattingRecords.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/BookedBall.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/Overs.h"
#include "match/SkipAhead.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeManager.h"
#include "modes/SuperOverPages.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/core/Time.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Page = VQ_UIPage_EUIPageId;
using Phase = CInGameState_StateEvents;

CSFX_Type CGameFSM::lastplayed{};

void CGameFSM::AddSkipPage() {
    SkipButtonPress = false;
    const auto pages = VQ_UIManager::Instance();
    if (IsCurrentState(StateEvents::GAMEPLAY_STATE)) pages->HidePage(MatchPages::ScoreDisplayPage());
    const auto phases = CInGameFSM::InGameFSM();
    if (phases && phases->IsCurrentState(Phase::HawkEyeState)) return;
    if (!IsMultiplayerGame() && !SkipAhead::SkipSceneIfSkippingAhead()) pages->ShowPage(Page::SKIP_PAGE);
}
void CGameFSM::RemoveSkipPage() {
    const auto pages = VQ_UIManager::Instance();
    if (IsCurrentState(StateEvents::GAMEPLAY_STATE) && CGameSettings::m_userPlayedTutorial)
        pages->ShowPage(MatchPages::ScoreDisplayPage());
    pages->HidePage(Page::SKIP_PAGE);
}
void CGameFSM::OnSkipButtonClick() {
    const auto hub = ModuleHandler();
    const auto phases = CInGameFSM::InGameFSM();
    if (IsCurrentState(StateEvents::SUPER_OVER_SCORECARD_STATE) ||
        IsCurrentState(StateEvents::CUSTOM_SUPER_OVER_SCORECARD_STATE)) {
        const auto page = VQ_UIManager::Instance()->GetPage<SuperOverScorecardPage>(Page::SUPER_OVER_SCORECARD_PAGE);
        if (page) page->SkipFlipAnimation();
        return;
    }
    if (const auto cameras = hub->CameraModuleHandler(); cameras && cameras->CinematicHandler_)
        cameras->CinematicHandler_->StopCinematic(CinematicScene::NONE);
    const auto finish = [&] {
        SkipButtonPress = true;
        RemoveSkipPage();
    };
    if (CGameSettings::ReplayMode) {
        finish();
        StopRunningCommentry();
        hub->AfterReplayCompleted();
        return hub->BatsmenRunningModuleHandler()->StopActionReplay();
    }
    const auto phase = phases->m_currentInGameState ? phases->m_currentInGameState->m_stateEvent : Phase::None;
    switch (phase) {
    case Phase::BattingEntryState: return hub->GamePlayStartHandler();
    case Phase::BeforeResetForNextBall: return phases->GetCurrentState<CBeforeResetForNextBall>()->SkipButtonCalled();
    case Phase::BatsmanEntry: return phases->m_currentInGameState->OnSkip();
    case Phase::BatsmanExit: return ContinueAfterBatsmanExit();
    case Phase::CupceremonyState: return FielderCupCeremonyCompleted();
    case Phase::ReplayState: return hub->AfterReplayCompleted();
    case Phase::CheerleadersState: return hub->ResetGamePlayBall();
    case Phase::DRSState:
    case Phase::CCutSceneState: return phases->m_currentInGameState->OnSkip();
    default: break;
    }
    finish();
    hub->BatsmenRunningModuleHandler()->StopActionReplay();
}
void CGameFSM::ContinueAfterBatsmanExit() {
    const auto hub = ModuleHandler();
    const auto pages = VQ_UIManager::Instance();
    if (IsMultiplayerOnlineGame()) {
        if (CGameSettings::isResultDeclaredForceFully) return;
        pages->HidePage(Page::MP_WAITING_FOR_BOWLER_TEXT);
        if (CGameSettings::IsPlayerBatting) return hub->InGameChangeStateTo(Phase::BattingSelectionState);
        pages->ShowPage(Page::BATTING_ORDER_SELECTION_PAGE);
        return pages->HidePage(Page::PAUSE_BUTTON_PAGE);
    }
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    pages->HidePage(Page::SKIP_PAGE); // the choice of the next batsman cannot be skipped
    if (!AIControl::IsBatting()) return hub->InGameChangeStateTo(Phase::BattingSelectionState);
    hub->AssignStrikerAndNonStriker(0, 0, true);
    hub->InGameChangeStateTo(Phase::BatsmanEntry);
}
void CGameFSM::OnHawkeyeSkipButtonClick() {
    if (ModuleHandler()->BowlingModuleHandler()->Bowler()) ModuleHandler()->StartOverEndCutscene();
    PlayIngameEventSounds(CSFX_Type::old_button_over_effect);
}
void CGameFSM::OnWicketKeeperMissTheBall() {
    const auto hub = ModuleHandler();
    CGameSettings::IsFirstBounce = true;
    hub->CameraBallBatHit({});
    CFieldingSetting::m_AICalculationTime = Time::SinceSceneLoad();
    hub->GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall();
    if (CGameSettings::m_bShotAnimationPlayed || CGameSettings::m_bWicketkeeperMissTheBall) LoadRunningControlPage();
    const auto running = hub->BatsmenRunningModuleHandler();
    running->ResetTime();
    CGameSettings::m_canBatsmenRun = true;
    if (CGameSettings::ReplayMode) running->StartActionReplay();
}
void CGameFSM::OnWicketKeeperCollectMissedBallState() {
    SetBallSpeedDisplay();
    ModuleHandler()->WicketKeeperModuleHandler()->PlayCatchAnimation();
}
void CGameFSM::LoadRunningControlPage() {
    const bool isWanted = CurrentMode().IsPractice
                              ? CCareerModeManager::Instance && CCareerModeManager::Instance->IsBatsmenRunningDrill()
                              : !CGameSettings::ReplayMode && !CGameSettings::isUmpireInMotion;
    if (isWanted) VQ_UIManager::Instance()->ShowPage(Page::RUNNING_CONTROL_PAGE);
}
void CGameFSM::UnLoadRunningControlPage() {
    if (!CurrentMode().IsPractice && VQ_UIManager::Instance()) VQ_UIManager::Instance()->HidePage(Page::RUNNING_CONTROL_PAGE);
}
void CGameFSM::ProcessSetTrajectory(std::shared_ptr<BallPathByZ> path) {
    const auto hub = CGameModuleHandler::Instance();
    hub->SetBowlingTrajectoryPositions(std::move(path));
    CalculateWicketkeeperAIValues();
    hub->UpdateBallPositionInBattingGrid();
    hub->CheckIfWideBall();
}
void CGameFSM::CalculateWicketkeeperAIValues() {
    const auto hub = CGameModuleHandler::Instance();
    const auto keepers = hub->WicketKeeperModuleHandler();
    if (!keepers || !keepers->m_WicketKeeperInstance) return;
    keepers->CalculateWicketkeeperGrid(
        hub->GetBallPositionAsPerBatingGrid(keepers->m_WicketKeeperInstance->Object().Position().z));
}
void CGameFSM::SetBallSpeedDisplay() {
    if (CurrentMode().IsPractice) return;
    if (const auto board = VQ_UIManager::Instance()->GetPage<CNewInGameScoreHud>(Page::INGAME_SCORE_HUD_PAGE))
        board->EnableTweenForBowlerSpeedPanel();
    else
        DebugUtils::Log("Page is NULL - NewUIPages.EUIPageId.INGAME_SCORE_HUD");
}
bool CGameFSM::IsUserTeam(const std::shared_ptr<CMatchDataVO>& side) const {
    return IsMultiplayerGame() || side == MatchScoreManager->m_UserMatchData;
}
bool CGameFSM::ShouldPlayBowlingStartCrowdCheer() const {
    const auto side = MatchScoreManager ? MatchScoreManager->BowlingSide() : nullptr;
    if (!side) return false;
    const int balls = side->m_BallsBowled;
    if (balls > 0 && balls < Overs::BallsPerOver()) return true;
    const bool isLastOver = Overs::CompletedIn(balls) >= Overs::CompletedIn(Overs::MaxBallsPerInnings()) - 1;
    return (CGameSettings::ECurrentInning == CGameSettings::EMatchInnings::SecondInning && isLastOver) ||
           IsLowRunsOnPreviousBalls() || IsWicketOnLastBall();
}
bool CGameFSM::IsLowRunsOnPreviousBalls() const {
    const auto& over = *MatchScoreManager->m_CurrentOverData;
    if (over.size() < 3) return false;
    int runs = 0;
    for (size_t i = over.size() - 3; i < over.size(); ++i)
        if (CMatchScoreManager::IsNumber(over[i])) runs += std::stoi(over[i]);
    return runs < 4;
}
bool CGameFSM::IsWicketOnLastBall() const {
    const auto& over = *MatchScoreManager->m_CurrentOverData;
    return !over.empty() && over.back().starts_with("WK");
}
void CGameFSM::PlayIngameEventSounds(CSFX_Type sound, float volume, float pitch, bool shouldMuteOnReplay) {
    using enum CSFX_Type;
    const bool isButton = sound == sfx_cricket_zentrabo_button_press1_03 || sound == old_Screen_transition_on_button ||
                          sound == old_button_over_effect;
    if (!CGameSoundManager::Instance || (isButton && !m_UseButtonClickSFX)) return;
    if (const auto before = std::exchange(lastplayed, sound); before != sound) CGameSoundManager::Instance->StopSound(before);
    CGameSoundManager::Instance->PlaySound(sound, volume, pitch, shouldMuteOnReplay);
}
void CGameFSM::PlayIngameEventSounds(CSFX_Type sound, float x, float y, float z, bool shouldMuteOnReplay) {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlaySound(sound, Vec3(x, y, z), shouldMuteOnReplay);
}
void CGameFSM::KeepBowlerAwayFromUmpire() {
    const auto bowler = ModuleHandler()->BowlingModuleHandler()->Bowler();
    if (!bowler) return;
    BowlerLastPosition = bowler->Object().Position();
    bowler->Object().SetPosition({-5, 0, -5});
}
void CGameFSM::ResetBowlerToBowlingPosition() {
    if (const auto bowler = ModuleHandler()->BowlingModuleHandler()->Bowler()) bowler->Object().SetPosition(BowlerLastPosition);
}
void CGameFSM::KeepBatsmanAwayFromUmpire() {
    using Area = Batsman_Constants::Config::BatsmanRestrictedCordinatesOnUmpireFocus;
    const auto isWithin = [](float value, const FloatMinMax& range) { return value > range.Min && value < range.Max; };
    for (const auto& batsman : {ModuleHandler()->GetNonStriker(), ModuleHandler()->GetStriker()}) {
        if (!batsman) continue;
        const Vec3 place = batsman->Object().Position();
        if (!isWithin(place.x, Area::XCordinatesRange) || !isWithin(place.z, Area::ZCordinatesRange)) continue;
        return batsman->Object().SetPosition(CGameSettings::m_BatsmanPositionOnUmpireFocus);
    }
}
void CGameFSM::HandleOtherMiscCalculations() { Run(DisableStrikerColliders(0.5f)); }
// Switches the striker's colliders off, so that the ball cannot hit the striker from behind after the shot.
Routine CGameFSM::DisableStrikerColliders(float seconds) {
    co_await Seconds(seconds);
    const auto hub = CGameModuleHandler::Instance();
    if (const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>()) striker->DisableAllColliders();
}
int CGameFSM::GetUpdatedBatsmanHitFrameNumber() const {
    const auto striker = ModuleHandler()->GetStriker();
    return striker && striker->m_currentShotData ? striker->m_currentShotData->m_HitFrameNumber : 0;
}
void CGameFSM::ShowPauseButton() { GameplayManager::Instance()->ShowPauseButton(CurrentGameMode); }
bool CGameFSM::CheckNoBallOrFreeBall() const { return GameplayManager::CheckNoBallOrFreeBall(); }
void CGameFSM::SetIsInGameCameraSwitched() { GameplayManager::Instance()->SetIsInGameCameraSwitched(); }
CBallState_StateEvents CGameFSM::GetBallFSMCurrentState() const {
    const auto ball = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
    return ball ? ball->m_stateEvent : CBallState_StateEvents::Idle;
}
// A run does not count if the ball has reached the boundary, after a run-out, once the match is won, or in a replay.
bool CGameFSM::ShouldCountCompletedRun() const {
    namespace S = CGameSettings;
    const auto phases = CInGameFSM::InGameFSM();
    const auto fielding = S::m_FieldingAIData;
    if (S::ReplayMode || S::m_bBoundaryHit || (fielding && (fielding->IsFour || fielding->IsSix))) return false;
    if (phases && phases->IsCurrentState(CInGameState_StateEvents::DRSRunoutState)) return false;
    const auto balls = ModuleHandler()->BallModuleHandler();
    const auto ball = balls ? balls->Ball() : Ref<CBall>();
    // in the nets no fielder stops the ball, so it may roll past the boundary while the batsmen run
    const bool isInPlay = !ball || CurrentMode().IsPractice || glm::length(ball->Object().Position()) < S::m_BoundaryCheck;
    return isInPlay && S::WicketType != S::EWicketType::RUNOUT && !S::m_bCancelTheRunNow && !IsMatchWonByThisBall();
}
// Called when both batsmen have completed a run.
void CGameFSM::CalculateRunScored() {
    namespace S = CGameSettings;
    const auto hub = ModuleHandler();
    const auto phases = CInGameFSM::InGameFSM();
    if (!ShouldCountCompletedRun()) return;
    ++S::ScoreScored;
    if (IsMatchWonByThisBall()) hub->EndBallAfterWinningRun();
    if (const auto told = phases ? phases->GetCurrentState<CBeforeResetForNextBall>() : Ref<CBeforeResetForNextBall>())
        told->SaveMatchBeforePresentation();
}
