// Changes a running match, or a saved test match, to a situation that a developer wants to try.
#pragma once

class CMatchData;
struct CMatchDataVO;

namespace DebugSimulationController {
std::shared_ptr<CMatchData> Match(); // null if no match is being played
bool AreWeBatting(const CMatchData& match);
CMatchDataVO& Batting();
CMatchDataVO& Bowling();
void SaveScore(int player, int opponent);
void SetFallenWickets(int wickets);
void SetTotalBallsBowled(int balls);
void SkipToFifthBall(); // skips balls until four balls of the over have been bowled
void SetRunsOfBothBatsmen(int runs);
} // namespace DebugSimulationController

class Debug_TestSimulation {
public:
    std::shared_ptr<CMatchData> debugMatchData;
    bool LoadData();
    void SaveData() const;
    void SetDayOfTestMatch(int day);
    void SetBallsBowledToday(int ball); // `ball`: how many balls of the current day of the Test match have been bowled
    void SetWickets(int wickets);
    void SetRuns(int player, int opponent);
    void SetInning(int inning);

private:
    CMatchDataVO& Side(bool isBatting) const;
};

namespace GeneralPanel {
void OnUnlimitedOverToggleChange(bool isOn);
}
