// Whether the innings, the day or the match is over.
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "match/AIControl.h"
#include "match/BookedBall.h"
#include "match/Overs.h"
#include "modes/ChaptersConfig.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Innings = CGameSettings_EMatchInnings;
using Status = CGameSettings_EMatchStatus;

bool CMatchScoreManager::isInningsCompleted() const {
    return isAllWicketsGone() || GetTotalBalls() >= Overs::MaxBallsPerInnings() ||
           (CurrentMode().IsTestMatch && BattingSide()->isInningsDeclared);
}
bool CMatchScoreManager::isAllWicketsGone() const { return GetTotalWickets() >= CGameSettings::m_MaxWickets; }
bool CMatchScoreManager::isOverCompleted() const { return Overs::IsBetweenOvers(GetTotalBalls()); }
bool CMatchScoreManager::isDayCompleted() const {
    return CGameSettings::t_DayBallsPlayedCount_TestMatch >= CGameSettings::MaxBallToLoopAGame;
}

int CMatchScoreManager::getTestMatchStatus() {
    const int total = GetTotalScore(), target = GetTargetScore();
    const Innings innings = CGameSettings::ECurrentInning;
    const auto end = [this](Status status, std::string text) {
        MatchResult = static_cast<EMatchStatus>(status);
        MatchResultDescription = std::move(text);
        return static_cast<int>(status);
    };
    const auto won = [&](bool isSideIn, const std::string& margin) {
        const bool isUsers = isSideIn == CGameSettings::IsPlayerBatting;
        return end(isUsers ? Status::WIN : Status::LOSE,
                   WinnerText((isUsers ? m_UserMatchData : m_OpponentMatchData)->m_TeamFullName, margin));
    };
    const std::string why = isAllWicketsGone() ? "" : ": time is up";
    switch (ResultOfTestMatch(*this)) {
    case TestMatchResult::WonByBattingSide: return won(true, WicketsLeftText());
    case TestMatchResult::WonByBowlingSide:
        if (innings == Innings::ThirdInning) return won(false, "an innings and " + NumberAndNoun(target - total, "run"));
        return won(false, NumberAndNoun(target - total, "run") + why);
    case TestMatchResult::Tied:
        return end(Status::DRAW, (why.empty() ? "It's a tie: both sides scored " : "Time is up: both sides scored ") +
                                     NumberAndNoun(total, "run"));
    case TestMatchResult::Drawn: // the text gives a reason, because one team may have been far ahead
        return end(Status::DRAW, innings == Innings::FourthInning ? "A draw: the last innings lasted less than a day"
                                                                  : "The match is drawn: time is up");
    case TestMatchResult::None:
        if (innings == Innings::None && CGameSettings::testMatchDay >= 5 && isDayCompleted())
            DebugUtils::Error("Why is this on none State bro!!!");
    }
    return static_cast<int>(checkAIDeclare(total, target) ? Status::InningsChange : Status::OnGoing);
}

bool CMatchScoreManager::checkAIDeclare(int totalScore, int targetScore) {
    const int day = CGameSettings::MaxBallToLoopAGame;
    if (!AIControl::IsBatting() || day < 50 || isAllWicketsGone()) return false;
    // If days have few overs, hardly any test match would be won without declarations. The AI declares once its lead is large
    // enough to win.
    const bool isThird = CGameSettings::ECurrentInning == Innings::ThirdInning;
    // After a declaration on the fourth evening the opponent has to bat for the whole last day.
    const bool isLastEvening = isThird && CGameSettings::testMatchDay == 4 && isDayCompleted();
    const int least = isThird ? targetScore * 3 / 2 : targetScore;
    if (day < 50 * 6 && (GetTotalBalls() >= Overs::ExpectedBallsPerInnings() || isLastEvening) && isOverCompleted() &&
        totalScore > least)
        return true;
    if (CGameSettings::ECurrentInning == Innings::FirstInning && CGameSettings::testMatchDay == 2 && isDayCompleted())
        return true;
    struct {
        int MinLeadToDeclare;
        bool& IsDeclarationChanceUsed;
        bool (*Draw)();
    } const chances[] = {{400, CGameSettings::is25PercentUsed, is25PercentChance},
                         {450, CGameSettings::is50PercentUsed, is50PercentChance},
                         {500, CGameSettings::is75PercentUsed, is75PercentChance}};
    for (const auto& chance : chances)
        if (totalScore > targetScore + chance.MinLeadToDeclare && !std::exchange(chance.IsDeclarationChanceUsed, true))
            return chance.Draw();
    return false;
}
bool CMatchScoreManager::is25PercentChance() { return Random::Shared().Between(0, 4) == 0; }
bool CMatchScoreManager::is50PercentChance() { return Random::Shared().Between(0, 2) == 0; }
bool CMatchScoreManager::is75PercentChance() { return Random::Shared().Between(0, 4) != 0; }
void CMatchScoreManager::SetTestMatchResult() {
    getTestMatchStatus();
    DebugUtils::Log("[Test Match] " + MatchResultDescription + " after " + ScoresText());
}
