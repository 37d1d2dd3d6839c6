// Is the innings over, the day, the match?
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "flow/GameModes.h"
#include "foundation/Counted.h"
#include "foundation/DebugUtils.h"
#include "modes/ChaptersConfig.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Innings = CGameSettings_EMatchInnings;
using Status = CGameSettings_EMatchStatus;

bool CMatchScoreManager::isInningsCompleted() const {
    const bool isTest = CGameFSM::S_FSM->CurrentGameMode == CGameFSM::EGameMode::TestMatch;
    return isAllWicketsGone() ||
           (isTest ? BattingSide()->isInningsDeclared : GetTotalBalls() >= CGameSettings::MaxBallToLoopAGame);
}
bool CMatchScoreManager::isAllWicketsGone() const { return GetTotalWickets() >= CGameSettings::m_MaxWickets; }
bool CMatchScoreManager::isOverCompleted() const { return GetTotalBalls() % 6 == 0; }
bool CMatchScoreManager::isDayCompleted() const {
    return CGameSettings::t_DayBallsPlayedCount_TestMatch >= CGameSettings::MaxBallToLoopAGame;
}

int CMatchScoreManager::getTestMatchStatus() {
    const int total = GetTotalScore(), target = GetTargetScore();
    const bool isUserIn = CGameSettings::IsPlayerBatting;
    const Innings innings = CGameSettings::ECurrentInning;
    const std::string& name = m_UserMatchData->m_TeamFullName;
    const auto end = [this](Status status, std::string text) {
        MatchResult = static_cast<EMatchStatus>(status);
        MatchResultDescription = std::move(text);
        return static_cast<int>(status);
    };
    const auto byWickets = [&] {
        const int left = CGameSettings::m_MaxWickets - m_UserMatchData->m_TotalWickets;
        return end(Status::WIN, name + " won the match" + (left > 0 ? " by " + Counted(left, "wicket") : ""));
    };
    const auto lose = [&] { return end(Status::LOSE, name + " lost the match"); };
    const auto draw = [&] { return end(Status::DRAW, "Match sets to a draw."); };

    if (innings == Innings::FourthInning && total > target) return isUserIn ? byWickets() : lose();

    bool isClosed = isAllWicketsGone();
    if (CGameSettings::testMatchDay >= 5 && isDayCompleted()) {
        if (innings == Innings::None)
            DebugUtils::Error("Why is this on none State bro!!!");
        else if (innings != Innings::FourthInning)
            return draw();
        else
            isClosed = true; // who bats last wins or loses on the scores as they stand
    }
    if (isClosed && innings == Innings::FourthInning) {
        if (total == target) return draw();
        if (isUserIn) return lose();
        return end(Status::WIN, name + " won the match by " + Counted(target - total, "run"));
    }
    if (isClosed && innings == Innings::ThirdInning && total < target) // by an innings
        return isUserIn ? lose() : end(Status::WIN, name + " won the match");
    return static_cast<int>(checkAIDeclare(total, target) ? Status::InningsChange : Status::OnGoing);
}

bool CMatchScoreManager::checkAIDeclare(int totalScore, int targetScore) {
    if (CGameSettings::IsPlayerBatting || CGameSettings::MaxBallToLoopAGame < 50) return false;
    if (CGameSettings::ECurrentInning == Innings::FirstInning && CGameSettings::testMatchDay == 2 && isDayCompleted())
        return true;
    struct {
        int Lead;
        bool& IsUsed;
        bool (*Draw)();
    } const chances[] = {{400, CGameSettings::is25PercentUsed, is25PercentChance},
                         {450, CGameSettings::is50PercentUsed, is50PercentChance},
                         {500, CGameSettings::is75PercentUsed, is75PercentChance}};
    for (const auto& chance : chances)
        if (totalScore > targetScore + chance.Lead && !std::exchange(chance.IsUsed, true)) return chance.Draw();
    return false;
}
bool CMatchScoreManager::is25PercentChance() { return Chance::Shared().Between(0, 4) == 0; }
bool CMatchScoreManager::is50PercentChance() { return Chance::Shared().Between(0, 2) == 0; }
bool CMatchScoreManager::is75PercentChance() { return Chance::Shared().Between(0, 4) != 0; }
