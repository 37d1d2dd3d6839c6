#pragma once
#include "foundation/Singletons.h"

enum class CMultiplayerLeaderboard_eLeaderBoardState {
    none,
    GetRank,
    GetTop_3_Rankers,
    GetLeaderBoardList,
    editRecord,
    addRecord,
    GetOpponentRank,
    editOpponentRecord,
    GetChallengersScore,
    GetUserLatestScore,
    GetOpponentlatestScore
};

class CMultiplayerLeaderboard : public MBSingleton<CMultiplayerLeaderboard> { // of the leagues; its backend is retired
public:
    using eLeaderBoardState = CMultiplayerLeaderboard_eLeaderBoardState;
    eLeaderBoardState m_CurrentLeaderboardState{};
    bool isGetLeaderBoardRecord = false; // the player's own place has been fetched
    void getChallengersScore(std::string_view) { m_CurrentLeaderboardState = eLeaderBoardState::GetChallengersScore; }
};
