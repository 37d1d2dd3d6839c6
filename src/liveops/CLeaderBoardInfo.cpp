/*
 * Passes the current event's leaderboard name, or the fallback name if no event matches, to
 * ScoreManager to request rankings.
 */
#include "liveops/CLeaderBoardInfo.h"
#include "liveops/CEventsManager.h"
#include "services/NetworkManager.h"

void CLeaderBoardInfo::GetInfoCurrentEvent() { GetInfo(CEventsManager::Instance()->GetLeaderBoardName()); }
void CLeaderBoardInfo::GetInfo(const std::string& leaderboard) {
    ScoreManager::Instance().GetLeaderboardRankingsForEvent(leaderboard);
}
