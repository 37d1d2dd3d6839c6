// Functions that choose the eleven players of a team, create player models and describe players in words
#pragma once
#include "data/QWPlayerData.h"

class CQBModelPlayer;
class QWTeamData;
struct CCareerModeMatchDataVO;

namespace ExtensionMethods {
std::vector<int> GetUsersInitialPlaying11(const QWTeamData& teamData); // in batting order
std::vector<int> GetAIPlaying11(int AITeamId, const std::vector<int>& userTeamPlayers);
std::vector<int> FilterPlayers(const QWPlayerDataList& players, int noOfWicketKeeper, int noOfAllRounder, int noOfBatsman,
                               int noOfBowler, bool getRandom);
QWPlayerDataList PickFromPredefinedOrder(const QWPlayerDataList& players, int startOrder, int endOrder);
std::vector<int> PickSomeInRandomOrder(std::vector<int> someTypes, int maxCount);
// batsmen first, then wicketkeepers, all-rounders and bowlers; the best ones of each role first
void SortPlaying11(CCareerModeMatchDataVO& careerModeTeamData);
void SetNames(CQBModelPlayer& player, const QWPlayerData& record); // the name that the user has given him, otherwise his own
std::shared_ptr<CQBModelPlayer> CreateCQBModelPlayer(const QWPlayerData& playerData);
CPlayerAttributes RetrievePlayerAttributeBasedOnUpgradeValues(const CQBModelPlayer& player);
CPlayerAttributes RetrieveAIPlayerAttributeBasedOnUserUpgradeValues(const CQBModelPlayer& player,
                                                                    const CQBModelPlayer& userTeamPlayer);
std::string GetBowlerTypeString(const CQBModelPlayer& player);
std::string GetBatsmanHandnessText(const QWPlayerData& playerData);
} // namespace ExtensionMethods
