#pragma once

struct teamstats { // a row of a points table
    int ID = 0;
    std::string name;
    int Played = 0, Win = 0, Lose = 0, Draw = 0, TotalPoints = 0;
    float Runrate = 0; // the sum of the run rates of all matches

    float AverageRunRate() const { return Runrate / static_cast<float>(std::max(1, Played)); } // as shown in points tables

    teamstats() = default;
    explicit teamstats(int teamId); // a row for a team that has not played yet
};
