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

// The leaderboard of the leagues. The server of the leagues has been shut down, so requests are only stored here and never sent.
class CMultiplayerLeaderboard : public MBSingleton<CMultiplayerLeaderboard> {
public:
    using eLeaderBoardState = CMultiplayerLeaderboard_eLeaderBoardState;
    static constexpr int NoRank = -99;
    eLeaderBoardState m_CurrentLeaderboardState{}; // the request that would be sent next
    int offset = 0;
    // Whether the user's own rank has been received; always false since the server was shut down
    bool isGetLeaderBoardRecord = false;
    static std::string m_lastLeagueName, m_UserScoreId, m_opponentScoreID;
    static double userScoreOnLeaderboard;
    static int m_UserRank;

    eLeaderBoardState M_CurrentLeaderboardState() const { return m_CurrentLeaderboardState; }
    void Initialize() { isGetLeaderBoardRecord = false; }
    void ReInitialize() {}
    void GetUserLatestScore();
    void GetLeaderBoardRecord();
    void SetLastLeagueName(const std::string& name);

    void OnSuccess() {}
    void OnException() {}

    // Obsolete: only the code in src/older still uses the functions from here on.
    static double& UserScoreOnLeaderboard() { return userScoreOnLeaderboard; }
    void getChallengersScore(std::string_view) { m_CurrentLeaderboardState = eLeaderBoardState::GetChallengersScore; }
    void GetOpponentLatestScore() { m_CurrentLeaderboardState = eLeaderBoardState::GetOpponentlatestScore; }
    void GetOpponentRankingIDForLeagueLeaderboard() { m_CurrentLeaderboardState = eLeaderBoardState::GetOpponentRank; }
    void SaveScoreToLeaderboard(double score);
    void GetRankForRewardSummary();
    Routine GetGameTotalRecord();
    void GetTodaysLeagueLeaderBoard() {}
    void GetLeaderboardTop_3_Rankers() {}
    void GetUserRankingIDForLeagueLeaderboard() {}
    void EditScoreForLeagueLeaderboard() {}
    void SaveScoreToLeagueLeaderboard() {}

private:
    Routine RequestLastLeagueRecord();
};

class LeagueRewardHandler : public Singleton<LeagueRewardHandler> {
public:
    enum class rewardHandlerState { none, GetTotalRecord, GetuserRankForLastLeague, GetTotalRecordForLastLeague };
    rewardHandlerState currentState{};
    void SetStateIfNone(rewardHandlerState what) {
        if (currentState == rewardHandlerState::none) currentState = what;
    }
    void OnSuccess() {}
    void OnException() {}

private:
    friend class Singleton<LeagueRewardHandler>;
    LeagueRewardHandler() = default;
};
