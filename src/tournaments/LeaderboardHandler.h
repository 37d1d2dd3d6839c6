// The leaderboards of the daily world cup. Each match has its own leaderboard, sorted by the net run rate of each player's best
// win. Another leaderboard for the whole cup is sorted by the number of matches won, then by the average run rate.
#pragma once

struct Rank;

class LeaderboardHandler : public Behaviour {
public:
    static constexpr const char* key_PlayerLeaderboard = "Worldcup2023Leaderboard";
    static constexpr const char* key_PlayerLeaderboardMatchStatus = "WC_23_MatchStatus";
    struct PlayerLeaderboard {
        // key: id of a match's leaderboard; value: the user's best net run rate in a win, times 100
        std::map<std::string, int> leaderboard;
    };
    struct PlayerLeaderboardMatcheStatus {
        std::map<std::string, std::string> matchStatus;
    };
    struct LocalWorldcup {
        // for each leaderboard: the user's last known position, counted from 0; -1 if not ranked
        std::map<std::string, int> leaderboard;
    };

    Listeners<> OnRankRefreshed;
    std::string testLeaderboard; // only used by Check_Save
    int rank = 0;

    // called after the user has won a match
    void UpdateLeaderboard(float runrate, std::function<void()> done);
    // Passes the user's row to `callback`, with position -1 if the user is not ranked, or null if the server sends no row.
    // `wcCheck` is true for the leaderboard of the whole cup.
    void FetchRank(std::string name, bool wcCheck, std::function<void(const Rank*)> callback);

    int GetLeaderboardRank(const std::string& name) const;
    std::optional<LocalWorldcup> GetLocalLeaderboardRanks() const;
    void SaveLocalRank(const std::string& name, int position);
    void RemoveSavedRank(const std::string& name);
    int Register_RankRefreshed(std::function<void()> callback) { return OnRankRefreshed.Add(std::move(callback)); }
    void Remove_RankRefreshed(int listener) { OnRankRefreshed.Remove(listener); }

    bool DidWePlayedThisMatchBefore(const std::string& name) const;
    bool AreWeInTheWCLeaderboard() const;
    int MatchesWonInCurrentCup() const; // how many different matches of this cup the user has won
    void Check_Save() { SaveLocalRank(testLeaderboard, rank); }

protected:
    void Awake() override;

private:
    std::optional<PlayerLeaderboard> LoadUserResults() const; // empty if the saved record cannot be read
    void SaveResultsInAccount(const PlayerLeaderboard& record, const PlayerLeaderboardMatcheStatus& lines,
                              std::function<void()> done);
};
