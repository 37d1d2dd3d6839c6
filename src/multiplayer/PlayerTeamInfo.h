#pragma once

// The team with which another user accepts a challenge.
struct PlayerTeamInfo {
    std::string userName;
    std::vector<int> m_CardID, tier;
    int xpLevel = 0, currentLeaderboardScore = -99; // -99: no score yet
};
