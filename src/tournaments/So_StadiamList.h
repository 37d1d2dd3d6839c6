// Finds the ground for the name of a venue.
#pragma once

enum class CGameSettings_EGameScenes;

struct StadiumData {
    CGameSettings_EGameScenes m_GameScene{};
    std::string m_StadiumLocation;
    std::string m_StadiumItemID() const { return "STADIUM_" + m_StadiumLocation; }
};
struct So_StadiamList {
    StadiumData defaultStadium;
    std::vector<StadiumData> availableStadiums;
    void AfterLoad(); // adds all grounds of the game to availableStadiums
    StadiumData GetStadiumData(const std::string& venue) const;
};
