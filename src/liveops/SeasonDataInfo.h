#pragma once
#include "data/QWTeamData.h"

struct SeasonDataInfo { // a season of the academy or the vault
    std::string SeasonId, SeasonName, MatchData, PlayerData, TeamData, IAPKey, AdsKeyAndroid, AdsKeyIOS;
    QWPlayerAndTeamDataInfo GetPlayerAndTeamDataInfo() const { return {PlayerData, TeamData}; }
};
