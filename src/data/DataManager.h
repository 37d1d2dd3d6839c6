// Teams and players of the modes, and what the game loads at its start.
#pragma once
#include "data/CGameSettingsEnums.h"
#include "foundation/Singletons.h"

class QWPlayerData;
class QWTeamData;
struct Sprite;

class DataManager : public MBSingleton<DataManager> {
public:
    std::shared_ptr<const Sprite> GetTeamIconByID(int teamId) const; // null where none is loaded
    std::vector<int> GetPlayersOfTeam(int teamId) const;
    std::shared_ptr<QWPlayerData> GetPlayerDataById(int playerId) const; // null for an unknown one
    std::shared_ptr<QWTeamData> GetTeamDataByID(int teamId, CGameSettings_TeamIdMode mode) const;
};
