#pragma once
#include "data/QWTeamData.h"

struct SeasonDataInfo { // a season of the academy or vault mode
    std::string SeasonId, SeasonName, MatchData, PlayerData, TeamData, IAPKey, AdsKeyAndroid, AdsKeyIOS;
    std::string Picture; // name of the picture on the season's tile, from resources/Pictures
    QWPlayerAndTeamDataInfo GetPlayerAndTeamDataInfo() const { return {PlayerData, TeamData}; }
};
