// Points tables, and the matches that the computer's sides play among themselves.
#include "scoring/CMatchScoreManager.h"

float CMatchScoreManager::GetNetRunrate() {
    NOT_BUILT();
    return {};
}
void CMatchScoreManager::GivePoints() { NOT_BUILT(); }
void CMatchScoreManager::GivePointsForVPL() { NOT_BUILT(); }
void CMatchScoreManager::GivePointsForGroupFixture() { NOT_BUILT(); }
void CMatchScoreManager::CalculateAIMatchTillNextUserMatch() { NOT_BUILT(); }
void CMatchScoreManager::CalculateAIMatchTillNextUserMatchInGroupFixture() { NOT_BUILT(); }
