#include "multiplayer/CMultiplayerLeaderboard.h"

#include "platform/core/Tween.h"

using enum CMultiplayerLeaderboard_eLeaderBoardState;
using Reward = LeagueRewardHandler::rewardHandlerState;

void CMultiplayerLeaderboard::SaveScoreToLeaderboard(double) {
    if (m_CurrentLeaderboardState == none) m_CurrentLeaderboardState = m_UserRank == NoRank ? addRecord : editRecord;
}

void CMultiplayerLeaderboard::GetRankForRewardSummary() {
    Delay(&Object(), 2, [] { LeagueRewardHandler::Instance().currentState = Reward::GetuserRankForLastLeague; });
}

Routine CMultiplayerLeaderboard::GetGameTotalRecord() {
    co_await NextFrame();
    LeagueRewardHandler::Instance().SetStateIfNone(Reward::GetTotalRecord);
}
