// Experience, the player's figures and analytics, ball by ball and over by over.
#include "scoring/CMatchScoreManager.h"

void CMatchScoreManager::SetUserXp(const CBallDataVO&) { NOT_BUILT(); }
void CMatchScoreManager::SetUserProfileDataOnBallOutcome(const CBallDataVO&) { NOT_BUILT(); }
void CMatchScoreManager::CheckIfMaidenOver() { NOT_BUILT(); }
bool CMatchScoreManager::MaidenOverCheckForUserProfile() {
    NOT_BUILT();
    return {};
}
void CMatchScoreManager::EventOverComplete() { NOT_BUILT(); }
void CMatchScoreManager::TriggerLastBallBiEvents(const CBallDataVO&) { NOT_BUILT(); }
void CMatchScoreManager::TriggerLastBallEventWithCommanParameters(const std::string&, int) { NOT_BUILT(); }
void CMatchScoreManager::TriggerBatBallContactBIEvent() { NOT_BUILT(); }
void CMatchScoreManager::TournamentFinishEvent(const std::string&) { NOT_BUILT(); }
void CMatchScoreManager::RemoveUnusedTrajectoryPoints() { NOT_BUILT(); }
