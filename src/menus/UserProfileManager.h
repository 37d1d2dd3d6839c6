// The user's career statistics, by length of match. They are saved as one text in the account's user data.
#pragma once
#include "data/MostPlayedTeam.h"
#include "foundation/Singletons.h"

struct OverBasedProfileData {
    int TotalRuns = 0, HighestScore = 0;
    float BattingAverage = 0;
    int TotalTimesGotOut = 0;
    float StrikeRate = 0;
    int TotalBallsFaced = 0, FoursCount = 0, SixCount = 0, FiftyCount = 0, HundredsCount = 0;
    int RunsConsumed = 0, TotalWickets = 0, TotalBallsDelivered = 0;
    float Economy = 0, BowlingAverage = 0;
    int Maidens = 0, Hattricks = 0, FivePlusWickets = 0;
    std::string BestBowling; // wickets and runs conceded, such as "3-40"
    int TotalMatches = 0, UserTeamID = 0;
    std::vector<MostPlayedTeam> mostPlayedTeams;
};
struct UserProfileData {
    using Statistics = std::shared_ptr<OverBasedProfileData>;
    Statistics m_2Overs, m_5Overs, m_10Overs, m_T20, m_ODI, m_Test; // `StatisticsForOvers` returns `m_Test` for any other length
    Statistics& StatisticsForOvers(int overs);
    // The running match's overs, rounded up to 2, 5, 10, 20 or 50; 90 for a test match.
    static int MatchOversRoundedToStandard();
};

class UserProfileManager : public MBSingleton<UserProfileManager> {
public:
    std::string m_ProfileKey; // the statistics are saved under this key in the account's user data
    std::shared_ptr<UserProfileData> m_UserProfileData = std::make_shared<UserProfileData>();

    void InitializeProfileData();
    void InitilizeUserProfileData(); // creates empty records for a new user
    void SaveUserProfileData();
    // To change a record: get it, change it, set it, and call `SaveUserProfileData`. `GetOverBasedProfileData` loads all records
    // again, and returns null if nothing is saved.
    std::shared_ptr<OverBasedProfileData> GetOverBasedProfileData(int overs);
    void SetOverBasedProfileData(std::shared_ptr<OverBasedProfileData> data, int overs);

protected:
    void Start() override;

private:
    bool LoadData();
};
