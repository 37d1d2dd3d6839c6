/*
 * Forwards ball events to the game module handler, or for a hit to its ball module handler.
 */
#include "match/GameplayManager.h"
#include "bowling/CBallModuleHandler.h"
#include "match/CGameModuleHandler.h"

void GameplayManager::BallInBatZone(bool updateBallPositionInBattingGrid) {
    CGameModuleHandler::Instance()->BallInBatZone(updateBallPositionInBattingGrid);
}
void GameplayManager::BallHit() { CGameModuleHandler::Instance()->BallModuleHandler()->BallHit(); }
