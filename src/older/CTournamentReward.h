// Obsolete rewards for the ranks of a tournament: up to three rewards, each with a type and an amount.
#pragma once

struct CTournamentRewardInfoEntry {
    int tournamentRewardType = 0, tournamentReward = 0, tournamentRewardType1 = 0, tournamentReward1 = 0,
        tournamentRewardType2 = 0, tournamentReward2 = 0;
    int tournamentRewardID = 0, tournamentWinRankFrom = 0, tournamentWinRankTo = 0;
    std::string tournamentRewardText;
};
struct CTournamentReward {
    int rewardID = 0;
    std::vector<CTournamentRewardInfoEntry> Rewards;
};
