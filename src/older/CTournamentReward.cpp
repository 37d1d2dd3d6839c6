#include "older/CTournamentReward.h"
#include "platform/core/Describe.h"

DESCRIBE(CTournamentRewardInfoEntry, tournamentRewardType, tournamentReward, tournamentRewardType1, tournamentReward1,
         tournamentRewardType2, tournamentReward2, tournamentRewardID, tournamentWinRankFrom, tournamentWinRankTo,
         tournamentRewardText)
DESCRIBE(CTournamentReward, rewardID, Rewards)
