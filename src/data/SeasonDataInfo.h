#pragma once
#include "data/QWTeamData.h"

struct SeasonDataInfo { // a season of the academy or the vault
    std::string SeasonId, SeasonName, MatchData, PlayerData, TeamData, IAPKey, AdsKeyAndroid, AdsKeyIOS;
    std::string Picture; // on its tile, one of resources/Pictures
    QWPlayerAndTeamDataInfo GetPlayerAndTeamDataInfo() const { return {PlayerData, TeamData}; }
};
