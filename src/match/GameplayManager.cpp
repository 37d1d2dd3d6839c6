#include "match/GameplayManager.h"

#include "data/CGameSettings.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

void GameplayManager::ShowPauseButton(CGameFSM_EGameMode) { NOT_BUILT(); }
void GameplayManager::OnPauseButtonClicked() { NOT_BUILT(); }
void GameplayManager::OnResumeButtonClicked() { NOT_BUILT(); }
void GameplayManager::OnStumpsBowledState() { NOT_BUILT(); }
void GameplayManager::OnDirectHitState(bool) { NOT_BUILT(); }
void GameplayManager::PlayBallHitStumpsSound(Vec3, bool) { NOT_BUILT(); }
void GameplayManager::BowlingInputDone() { NOT_BUILT(); }
void GameplayManager::BallInBatZone(bool) { NOT_BUILT(); }
void GameplayManager::BallHit() { NOT_BUILT(); }
void GameplayManager::OnWicketkeeperRunState() { NOT_BUILT(); }
void GameplayManager::BatsmanSelected(int, int) { NOT_BUILT(); }
void GameplayManager::ShowCelebrationCutscene() { NOT_BUILT(); }
void GameplayManager::SetIsInGameCameraSwitched() { NOT_BUILT(); }
bool GameplayManager::CheckNoBallOrFreeBall() {
    return CGameSettings::m_EBallType == CGameSettings::EBallType::NO_BALL || CGameSettings::m_bIsFreeHit;
}
void GameplayManager::LoadBowlingMarker() { NOT_BUILT(); }
void GameplayManager::EnableBowlingMarker(bool) { NOT_BUILT(); }
void GameplayManager::ShowReplay() { CGameModuleHandler::Instance()->ShowReplay(); }
void GameplayManager::SetQueuedRunning() { CGameSettings::m_bQueueContinuousRun = true; }

DESCRIBE(GameplayManager)
