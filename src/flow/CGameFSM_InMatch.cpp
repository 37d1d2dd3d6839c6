// Small decisions and actions during a match.
#include "batting/BattingRecords.h"
#include "batting/CBatsman.h"
#include "bowling/CBallFSM.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "presentation/CGameSoundManager.h"

CSFX_Type CGameFSM::lastplayed{};

void CGameFSM::AddSkipPage() { NOT_BUILT(); }
void CGameFSM::RemoveSkipPage() { NOT_BUILT(); }
void CGameFSM::OnSkipButtonClick() { NOT_BUILT(); }
void CGameFSM::OnHawkeyeSkipButtonClick() { NOT_BUILT(); }
void CGameFSM::OnWicketKeeperMissTheBall() { NOT_BUILT(); }
void CGameFSM::OnWicketKeeperCollectMissedBallState() { NOT_BUILT(); }
void CGameFSM::LoadRunningControlPage() { NOT_BUILT(); }
void CGameFSM::UnLoadRunningControlPage() { NOT_BUILT(); }
void CGameFSM::ProcessSetTrajectory(std::shared_ptr<BallPath> path) {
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
void CGameFSM::SetBallSpeedDisplay() { NOT_BUILT(); }
bool CGameFSM::IsUserTeam(const std::shared_ptr<CMatchDataVO>&) const {
    NOT_BUILT();
    return {};
}
bool CGameFSM::ShouldPlayBowlingStartCrowdCheer() const {
    NOT_BUILT();
    return {};
}
bool CGameFSM::IsLowRunsOnPreviousBalls() const {
    NOT_BUILT();
    return {};
}
bool CGameFSM::IsWicketOnLastBall() const {
    NOT_BUILT();
    return {};
}
void CGameFSM::PlayIngameEventSounds(CSFX_Type sound, float volume, float pitch, bool shouldMuteOnReplay) {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlaySound(sound, volume, pitch, shouldMuteOnReplay);
}
void CGameFSM::PlayIngameEventSounds(CSFX_Type sound, float x, float y, float z, bool shouldMuteOnReplay) {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlaySound(sound, Vec3(x, y, z), shouldMuteOnReplay);
}
void CGameFSM::KeepBowlerAwayFromUmpire() { NOT_BUILT(); }
void CGameFSM::ResetBowlerToBowlingPosition() { NOT_BUILT(); }
void CGameFSM::KeepBatsmanAwayFromUmpire() { NOT_BUILT(); }
void CGameFSM::HandleOtherMiscCalculations() { Run(DisableStrikerColliders(0.5f)); }
Routine CGameFSM::DisableStrikerColliders(float seconds) { // the ball has left him; it must not hit him from behind
    co_await Seconds(seconds);
    const auto hub = CGameModuleHandler::Instance();
    if (const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>()) striker->DisableAllColliders();
}
int CGameFSM::GetUpdatedBatsmanHitFrameNumber() const {
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    return striker && striker->m_currentShotData ? striker->m_currentShotData->m_HitFrameNumber : 0;
}
void CGameFSM::SetRegionAndGridInfo(const std::string&, const std::string&) { NOT_BUILT(); }
void CGameFSM::ShowPauseButton() { GameplayManager::Instance()->ShowPauseButton(CurrentGameMode); }
bool CGameFSM::CheckNoBallOrFreeBall() const { return GameplayManager::CheckNoBallOrFreeBall(); }
void CGameFSM::SetIsInGameCameraSwitched() { GameplayManager::Instance()->SetIsInGameCameraSwitched(); }
CBallState_StateEvents CGameFSM::GetBallFSMCurrentState() const {
    const auto ball = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
    return ball ? ball->m_stateEvent : CBallState_StateEvents::Idle;
}
void CGameFSM::CalculateRunScored() { NOT_BUILT(); }
Routine CGameFSM::downloadStadium() {
    NOT_BUILT();
    co_return;
}
