// A tournament goes on after the user's match.
#include "scoring/CMatchScoreManager.h"

void CMatchScoreManager::SetQPLTournamentResult() { NOT_BUILT(); }
void CMatchScoreManager::MatchResultForCurrentGroupFixture() { NOT_BUILT(); }
void CMatchScoreManager::UpdateMatchDataAfterMatchComplete(CWorldTour&, const CWorldTourTeam&) { NOT_BUILT(); }
bool CMatchScoreManager::SetSemiFinalMatchResult(CFixtures&, int, const teamstats&, bool) {
    NOT_BUILT();
    return {};
}
bool CMatchScoreManager::IsUserQualifiedForSemiFinal(const teamstats&) {
    NOT_BUILT();
    return {};
}
