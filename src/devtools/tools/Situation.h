// Puts a running match, or a saved test match, into the situation that somebody wants to try.
#pragma once

class CMatchData;
struct CMatchDataVO;

namespace DebugSimulationController {
std::shared_ptr<CMatchData> Match(); // none where nothing is played
bool AreWeBatting(const CMatchData& match);
CMatchDataVO& Batting();
CMatchDataVO& Bowling();
void SaveScore(int player, int opponent);
void SaveWickets(int wickets);
void SaveBallsBowled(int balls);
void CompleteOver();            // four balls of it have been bowled then
void SavePlayerScore(int runs); // of both who are in
} // namespace DebugSimulationController

class Debug_TestSimulation {
public:
    std::shared_ptr<CMatchData> debugMatchData;
    bool LoadData();
    void SaveData() const;
    void SetTestDay(int day);
    void SetBallBowled(int ball); // of that day
    void SetWickets(int wickets);
    void SetRuns(int player, int opponent);
    void SetInning(int inning);

private:
    CMatchDataVO& Side(bool isBatting) const;
};

namespace GeneralPanel {
void OnUnlimitedOverToggleChange(bool isOn);
}
