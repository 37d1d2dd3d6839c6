// The leaderboards of the dated world cup: one for each match, by the net run rate of the player's best win in it, and one for
// the whole cup, by matches won and then by their average rate.
#pragma once

struct Rank;

class LeaderboardHandler : public Behaviour {
public:
    static constexpr const char* key_PlayerLeaderboard = "Worldcup2023Leaderboard";
    static constexpr const char* key_PlayerLeaderboardMatchStatus = "WC_23_MatchStatus";
    struct PlayerLeaderboard {
        std::map<std::string, int> leaderboard; // the best win in each match
    };
    struct PlayerLeaderboardMatcheStatus {
        std::map<std::string, std::string> matchStatus;
    };
    struct LocalWorldcup {
        std::map<std::string, int> leaderboard; // last known positions, from 0; -1: not ranked
    };

    Listeners<> OnRankRefreshed;
    std::string testLeaderboard; // for Check_Save
    int rank = 0;

    void UpdateLeaderboard(float runrate, std::function<void()> done); // after a win
    // The player's row, or null. wcCheck: it is the table of the whole cup.
    void FetchRank(std::string name, bool wcCheck, std::function<void(const Rank*)> callback);

    int GetLeaderboardRank(const std::string& name) const;
    std::optional<LocalWorldcup> GetLocalLeaderboardRanks() const;
    void SaveLocalRank(const std::string& name, int position);
    void RemoveSavedRank(const std::string& name);
    int Register_RankRefreshed(std::function<void()> callback) { return OnRankRefreshed.Add(std::move(callback)); }
    void Remove_RankRefreshed(int listener) { OnRankRefreshed.Remove(listener); }

    bool DidWePlayedThisMatchBefore(const std::string& name) const;
    bool AreWeInTheWCLeaderboard() const;
    int MatchesWon() const; // in this cup
    void Check_Save() { SaveLocalRank(testLeaderboard, rank); }

protected:
    void Awake() override;

private:
    std::optional<PlayerLeaderboard> Record() const; // empty where it cannot be read
    void Write(const PlayerLeaderboard& record, const PlayerLeaderboardMatcheStatus& lines, std::function<void()> done);
};
