// Small things to try something with: time, a world cup's schedule, run rates.
#pragma once
#include "tournaments/SO_WorldCup23Data.h"

class CUITester : public Behaviour { // runs the page on its object by itself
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

    std::string serialoze(); // the schedule as its document
    bool Deserialoze(const std::string& json);
    bool DeserialozeRawJson(const std::string& json); // a sheet's export: {"data": [matches]}
    int GetContryCode(const std::string& name) const; // 0: there is none
    void Cehck();                                     // numbers the leaderboards
    void ResetDates();
    static float OverInPercantage(int ballPlayed); // 9 balls are 1.5, 13 are 2.16
    float GetRunrate(bool returnPlayerRR) const;
};
