#include "match/GameStatus.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"

namespace {
std::string Bold(const std::string& text) { return "<b>" + text + "</b>"; }
std::string Bold(int number) { return Bold(std::to_string(number)); }
} // namespace

std::string Inning::GetStatus() {
    if (++counter >= std::ssize(status)) counter = 0;
    return status.at(static_cast<size_t>(counter));
}
void Inning::SetRunRates(const std::string& current, const std::string& required) {
    status[0] = "RUN RATE " + Bold(current);
    if (!CurrentMode().IsTestMatch) status[0] += "   REQUIRED RATE " + Bold(required);
}
void Inning::SetDay(int line, int day) { status.at(static_cast<size_t>(line)) = "Day " + Bold(day); }
void Inning::SetTrailBy(int line, int runs) { status.at(static_cast<size_t>(line)) = "TRAIL BY " + Bold(runs); }
void Inning::SetLeadBy(int line, int runs) { status.at(static_cast<size_t>(line)) = "LEAD BY " + Bold(runs); }
void Inning::SetRemainingOvers(int line, int overs) {
    status.at(static_cast<size_t>(line)) = "Remaining " + NumberAndNoun(overs, "over");
}

std::string FirstInning::GetStatus() {
    return CurrentMode().IsTestMatch && CGameSettings::IsDayEnded ? "STUMPS" : Inning::GetStatus();
}
void FirstInning::SetRunRate(const std::string& rate) { status[0] = "RUN RATE " + Bold(rate); }
void FirstInning::SetProjectedScore(float score) {
    std::string whole = std::to_string(std::lround(score));
    if (whole.size() < 2) whole = "0" + whole;
    status[1] = "PROJECTED SCORE " + Bold(whole);
}
void SecondInning::SetRunsInBall(int runs, int balls, const std::string& prefix) {
    status[1] = prefix + " " + Bold(runs) + " " + SingularOrPlural(runs, "RUN") + " FROM " + Bold(balls) + " " +
                SingularOrPlural(balls, "BALL");
}
void SecondInning::SetTraget(int runs) { status[2] = "TARGET " + Bold(runs); }
void FourthInning::SetWinByRuns(int runs) { status[1] = "TEAM NEEDS " + NumberAndNoun(runs, "RUN") + " TO WIN"; }
void FourthInning::SetWinByWickets(int wickets) { status[1] = "TEAM NEEDS " + NumberAndNoun(wickets, "WICKET") + " TO WIN"; }
void FourthInning::AppendRunsToDefend(int runs) { status[0] += "   THEY NEED " + Bold(runs); }
