#pragma once

struct PlayerTeamInfo { // the side with which another player takes up a challenge
    std::string userName;
    std::vector<int> m_CardID, tier;
    int xpLevel = 0, currentLeaderboardScore = -99; // -99: none yet
};
