// The schedule of the daily world cup, as the server publishes it: a match for every day, and the prizes for the best players.
#pragma once
#include "platform/core/Time.h"

enum class WorldCup_WorldCupMatchType { Qualifier, SemiFinal, Final };

namespace WorldCup {
using WorldCupMatchType = WorldCup_WorldCupMatchType;

class ScheduleData {
public:
    int matchId = 0; // counted from 1, in the order of the schedule
    WorldCupMatchType matchType{};
    int team1 = 0, team2 = 0; // 0 if the team is not decided yet
    std::string nameTeam1, nameTeam2, date, time;
    // begins with the ground's key, such as "Harbour" in "Harbour Stadium"
    std::string venue;
    std::string LeaderboardId;

    DateTime MatchDay() const; // midnight at the beginning of the match's day, in Indian time
    bool HasBothTeams() const { return team1 != 0 && team2 != 0; }
};
struct WorldCup2023 {
    int overs = 2;
    std::string worldCupEndDate, nextCupDate, LeaderboardId;
    std::vector<ScheduleData> qualifiMatches, semiMatches;
    ScheduleData finalMatch;
};
} // namespace WorldCup

struct CFrolTamberRewardElement {
    int MinRank = 0, MaxRank = 0, TamberGold = 0;
};
struct CFrolTamberRewardData {
    std::vector<CFrolTamberRewardElement> m_RewardData;
};

class SO_WorldCup23Data {
public:
    static SO_WorldCup23Data& Shared(); // all pages use this instance

    bool isLoaded = false;
    WorldCup::WorldCup2023 worldCupData;
    CFrolTamberRewardData m_RewardData;

    bool LoadWorldCup2023Data();
    bool IsLoaded() const { return isLoaded; }
    const std::vector<WorldCup::ScheduleData>& GetQualifierList() const { return worldCupData.qualifiMatches; }
    const std::vector<WorldCup::ScheduleData>& GetSemiFinalList() const { return worldCupData.semiMatches; }
    const WorldCup::ScheduleData& GetFinalMatch() const { return worldCupData.finalMatch; }
    std::vector<WorldCup::ScheduleData> AllMatches() const; // in playing order
    int16_t GetMaxOvers() const { return static_cast<int16_t>(worldCupData.overs); }
    void SetMaxOvers(int overs) { worldCupData.overs = overs; } // only valid until the schedule is loaded again
    const std::string& WorldCupLeaderboardId() const { return worldCupData.LeaderboardId; }
    const CFrolTamberRewardData& GetRewardList() const { return m_RewardData; }
    DateTime WorldCupEndDay() const;
    void CheckThings() const;
};
