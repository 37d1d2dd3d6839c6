// Who has won, and what the player gets for it.
#include "scoring/CMatchScoreManager.h"

void CMatchScoreManager::SetMatchResult() { NOT_BUILT(); }
void CMatchScoreManager::SetQuikMatchResult() { NOT_BUILT(); }
void CMatchScoreManager::CheckForQPLMatchResult() { NOT_BUILT(); }
void CMatchScoreManager::SetMultiplayerMatchResult() { NOT_BUILT(); }
void CMatchScoreManager::MakeOpponentWinnerDueToDisconnection(bool) { NOT_BUILT(); }
void CMatchScoreManager::SetTotalPlayedAndWinningMatches() { NOT_BUILT(); }
float CMatchScoreManager::GetRunrate(bool) {
    NOT_BUILT();
    return {};
}
float CMatchScoreManager::OverInPercantage(int) {
    NOT_BUILT();
    return {};
}
void CMatchScoreManager::PlayMatchStatusCommentary() { NOT_BUILT(); }
bool CMatchScoreManager::GetIfAnyBatsmanOutBy(CGameSettings_OutTypeForAchievement) {
    NOT_BUILT();
    return {};
}
int CMatchScoreManager::GetDuckCountOfOpponent() {
    NOT_BUILT();
    return {};
}
int CMatchScoreManager::GetHighestRunScorer() {
    NOT_BUILT();
    return {};
}
