/*
 * Defines the `DataManager` lookups by team and player id whose results are an empty list or a
 * null pointer.
 */
#include "data/DataManager.h"

#include "platform/core/Describe.h"

DESCRIBE(DataManager)

std::vector<int> DataManager::GetPlayersOfTeam(int) const {
    NOT_BUILT();
    return {};
}
std::shared_ptr<QWPlayerData> DataManager::GetPlayerDataById(int) const {
    NOT_BUILT();
    return {};
}
std::shared_ptr<QWTeamData> DataManager::GetTeamDataByID(int, CGameSettings_TeamIdMode) const {
    NOT_BUILT();
    return {};
}
std::shared_ptr<const Sprite> DataManager::GetTeamIconByID(int) const {
    NOT_BUILT();
    return {};
}
