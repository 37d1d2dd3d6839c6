// The player's figures of all his matches, by match length. Kept as one text of his user data.
#pragma once
#include "data/MostPlayedTeam.h"
#include "foundation/Singletons.h"

struct OverBasedProfileData {
    int TotalRuns = 0, HighestScore = 0;
    float BattingAverage = 0;
    int TotalTimesGotOut = 0;
    float StrikeRate = 0; // runs from a hundred balls
    int TotalBallsFaced = 0, FoursCount = 0, SixCount = 0, FiftyCount = 0, HundredsCount = 0;
    int RunsConsumed = 0, TotalWickets = 0, TotalBallsDelivered = 0;
    float Economy = 0, BowlingAverage = 0;
    int Maidens = 0, Hattricks = 0, FivePlusWickets = 0;
    std::string BestBowling; // wickets and runs: "3-40"
    int TotalMatches = 0, UserTeamID = 0;
    std::vector<MostPlayedTeam> mostPlayedTeams;
};
struct UserProfileData {
    using Record = std::shared_ptr<OverBasedProfileData>;
    Record m_2Overs, m_5Overs, m_10Overs, m_T20, m_ODI, m_Test; // any other length is a test match
    Record& Of(int overs);
    static int LengthOfMatch(); // that is played: the shortest one above that it fits into
};

class UserProfileManager : public MBSingleton<UserProfileManager> {
public:
    std::string m_ProfileKey; // of the user data
    std::shared_ptr<UserProfileData> m_UserProfileData = std::make_shared<UserProfileData>();

    void InitializeProfileData();
    void InitilizeUserProfileData(); // a new player's
    void SaveUserProfileData();
    // To change a record: get it, change it, set it, save.
    std::shared_ptr<OverBasedProfileData> GetOverBasedProfileData(int overs); // read anew; none where nothing is stored
    void SetOverBasedProfileData(std::shared_ptr<OverBasedProfileData> data, int overs);

protected:
    void Start() override;

private:
    bool Read();
};
