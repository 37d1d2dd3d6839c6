// Texts about the state of the match for one line of the score display. Each innings has several, shown in turn.
#pragma once

class Inning {
public:
    int counter = 0;
    std::vector<std::string> status;
    explicit Inning(size_t lines) : status(lines) {}
    virtual ~Inning() = default;
    virtual std::string GetStatus(); // moves on to the next text and returns it

    void SetDay(int line, int day);
    void SetTrailBy(int line, int runs);
    void SetLeadBy(int line, int runs);
    void SetRemainingOvers(int line, int overs);

protected:
    void SetRunRates(const std::string& current, const std::string& required);
};
class FirstInning : public Inning {
public:
    FirstInning() : Inning(2) {}
    std::string GetStatus() override;
    void SetRunRate(const std::string& rate);
    void SetDay(int day) { Inning::SetDay(1, day); }
    void SetProjectedScore(float score);
};
class SecondInning : public Inning {
public:
    SecondInning() : Inning(3) {}
    void SetRunRate(const std::string& current, const std::string& required) { SetRunRates(current, required); }
    void SetRunsInBall(int runs, int balls, const std::string& prefix);
    void SetTrailBy(int runs) { Inning::SetTrailBy(1, runs); }
    void SetLeadBy(int runs) { Inning::SetLeadBy(1, runs); }
    void SetDay(int day) { Inning::SetDay(2, day); }
    void SetTraget(int runs);
};
class ThirdInning : public Inning {
public:
    ThirdInning() : Inning(4) {}
    void SetRunRate(const std::string& current, const std::string& required) { SetRunRates(current, required); }
    void SetDay(int day) { Inning::SetDay(1, day); }
    void SetTrailBy(int runs) { Inning::SetTrailBy(2, runs); }
    void SetLeadBy(int runs) { Inning::SetLeadBy(2, runs); }
    void SetRemainingOvers(int overs) { Inning::SetRemainingOvers(3, overs); }
};
class FourthInning : public Inning {
public:
    FourthInning() : Inning(4) {}
    void SetRunRate(const std::string& current, const std::string& required) { SetRunRates(current, required); }
    void SetWinByRuns(int runs);
    void SetWinByWickets(int wickets);
    void AppendRunsToDefend(int runs); // must be called after `SetRunRate`, whose text it extends
    void SetRemainingOvers(int overs) { Inning::SetRemainingOvers(2, overs); }
    void SetDay(int day) { Inning::SetDay(3, day); }
};
struct GameStatus {
    FirstInning m_FirstInning;
    SecondInning m_SecondInning;
    ThirdInning m_ThirdInning;
    FourthInning m_FourthInning;
};
