// Elevens, player models and what a tile says of a player.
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
void SortPlaying11(CCareerModeMatchDataVO& careerModeTeamData); // batsmen first, the best of each kind before the others
std::shared_ptr<CQBModelPlayer> CreateCQBModelPlayer(const QWPlayerData& playerData);
CPlayerAttributes RetrievePlayerAttributeBasedOnUpgradeValues(const CQBModelPlayer& player);
CPlayerAttributes RetrieveAIPlayerAttributeBasedOnUserUpgradeValues(const CQBModelPlayer& player,
                                                                    const CQBModelPlayer& userTeamPlayer);
std::string GetBowlerTypeString(const CQBModelPlayer& player);
std::string GetBatsmanHandnessText(const QWPlayerData& playerData);
} // namespace ExtensionMethods
