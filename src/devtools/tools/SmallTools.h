// Small tools for experiments: the speed of time, the schedule of a world cup, run rates.
#pragma once
#include "tournaments/SO_WorldCup23Data.h"

class CUITester : public Behaviour { // starts the page of the same object without the rest of the game
protected:
    void Start() override;
};
class RotationTets : public Behaviour {
protected:
    void Update() override;
};

class Test_CustomWraper {
public:
    struct ContryCode {
        std::string country;
        int id = 0;
    };
    std::vector<ContryCode> availabelContry;
    WorldCup::WorldCup2023 worldcupData;
    int totalRun_Player = 0, ballPlayed_Player = 0, totalRun_Opponent = 0;

    std::string serialoze(); // returns the schedule as a JSON document
    bool Deserialoze(const std::string& json);
    bool DeserialozeRawJson(const std::string& json); // reads the export of a spreadsheet: {"data": [matches]}
    int GetContryCode(const std::string& name) const; // 0 if the country is unknown
    void Cehck();                                     // sets the leaderboard id of each match
    void ResetDates();
    static float OverInPercantage(int ballPlayed); // balls as a decimal number of overs: 9 balls are 1.5
    float GetRunrate(bool returnPlayerRR) const;
};
