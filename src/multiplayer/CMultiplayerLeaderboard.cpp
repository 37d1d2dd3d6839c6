#include "multiplayer/CMultiplayerLeaderboard.h"

#include "data/CGameSettings_Online.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"

using enum CMultiplayerLeaderboard_eLeaderBoardState;
using Reward = LeagueRewardHandler::rewardHandlerState;

std::string CMultiplayerLeaderboard::m_lastLeagueName, CMultiplayerLeaderboard::m_UserScoreId,
    CMultiplayerLeaderboard::m_opponentScoreID;
double CMultiplayerLeaderboard::userScoreOnLeaderboard = 0;
int CMultiplayerLeaderboard::m_UserRank = NoRank;

void CMultiplayerLeaderboard::GetUserLatestScore() {
    m_CurrentLeaderboardState = m_UserRank == NoRank ? GetOpponentlatestScore : eLeaderBoardState::GetUserLatestScore;
}
void CMultiplayerLeaderboard::GetLeaderBoardRecord() {
    offset = m_UserRank == NoRank ? 0 : m_UserRank - CGameSettings::LeaderboardMaxRecordToShow / 2 - 1;
    m_CurrentLeaderboardState = offset > 0 ? GetTop_3_Rankers : GetLeaderBoardList;
}
void CMultiplayerLeaderboard::SetLastLeagueName(const std::string& name) {
    m_lastLeagueName = name;
    Run(RequestLastLeagueRecord());
}
Routine CMultiplayerLeaderboard::RequestLastLeagueRecord() {
    co_await NextFrame();
    LeagueRewardHandler::Instance().SetStateIfNone(Reward::GetTotalRecordForLastLeague);
}
DESCRIBE(CMultiplayerLeaderboard)
