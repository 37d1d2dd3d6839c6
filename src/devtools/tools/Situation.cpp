#include "devtools/tools/Situation.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/tools/ToolWindows.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
constexpr int BallsPerOver = 6; // not `m_ballsPerOver`, which is 9999 while overs are unlimited

namespace DebugSimulationController {
std::shared_ptr<CMatchData> Match() {
    return CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->m_matchdata : nullptr;
}
bool AreWeBatting(const CMatchData& match) {
    return match.m_UserMatchData && match.m_Current_BattingTeam_ID == match.m_UserMatchData->m_TeamId;
}
static CMatchDataVO& Side(bool isBatting) {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    return AreWeBatting(*Match()) == isBatting ? *score->m_UserMatchData : *score->m_OpponentMatchData;
}
CMatchDataVO& Batting() { return Side(true); }
CMatchDataVO& Bowling() { return Side(false); }
void SaveScore(int player, int opponent) {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    score->m_UserMatchData->m_TotalScore = static_cast<int16_t>(player);
    score->m_OpponentMatchData->m_TotalScore = static_cast<int16_t>(opponent);
}
void SetFallenWickets(int wickets) { Batting().m_TotalWickets = static_cast<int16_t>(std::clamp(wickets, 0, 9)); }
void SetTotalBallsBowled(int balls) {
    Bowling().m_BallsBowled = static_cast<int16_t>(std::clamp(balls, 0, std::max(0, S::MaxBallToLoopAGame - 1)));
}
void SkipToFifthBall() {
    const int balls = Bowling().m_BallsBowled, inOver = balls % BallsPerOver;
    if (inOver == 5) return DebugUtils::Log("Already at the last ball");
    Bowling().m_BallsBowled =
        static_cast<int16_t>(std::clamp(balls + std::max(0, 4 - inOver), 0, std::max(0, S::MaxBallToLoopAGame - 2)));
}
void SetRunsOfBothBatsmen(int runs) {
    auto& side = Batting();
    for (const auto& player : side.m_TeamData)
        if (const int id = player->m_ModelPlayer->m_iID; id == side.m_CurrentStrikerId || id == side.m_CurrentNonStrikerId)
            player->m_RunsScored = static_cast<int16_t>(runs);
}
} // namespace DebugSimulationController

static std::string TestMatchSaveFile() { return S::GetMatchFileNameFromGameMode(CGameFSM_EGameMode::TestMatch); }
bool Debug_TestSimulation::LoadData() {
    debugMatchData = nullptr;
    SerializedSave::Load(TestMatchSaveFile(), debugMatchData);
    if (debugMatchData &&
        !(debugMatchData->m_UserMatchData && debugMatchData->m_OpponentMatchData && debugMatchData->testMatchData))
        debugMatchData = nullptr;
    if (!debugMatchData) DebugUtils::Error("Failed to load File");
    return debugMatchData != nullptr;
}
void Debug_TestSimulation::SaveData() const {
    if (!debugMatchData) return;
    SerializedSave::Save(TestMatchSaveFile(), *debugMatchData);
    DebugUtils::Log("File Saved");
}
CMatchDataVO& Debug_TestSimulation::Side(bool isBatting) const {
    return DebugSimulationController::AreWeBatting(*debugMatchData) == isBatting ? *debugMatchData->m_UserMatchData
                                                                                 : *debugMatchData->m_OpponentMatchData;
}
void Debug_TestSimulation::SetDayOfTestMatch(int day) {
    debugMatchData->testMatchData->matchDay = static_cast<int16_t>(std::clamp(day, 1, 5));
}
void Debug_TestSimulation::SetBallsBowledToday(int ball) {
    const int daily = debugMatchData->OverCount * BallsPerOver;
    auto& test = *debugMatchData->testMatchData;
    ball = std::clamp(ball, 0, std::max(0, daily - 1));
    test.t_DayBallsPlayedCount_TestMatch = static_cast<int16_t>(ball);
    Side(false).m_BallsBowled = static_cast<int16_t>(ball + daily * std::clamp(test.matchDay - 1, 0, 5));
}
void Debug_TestSimulation::SetWickets(int wickets) {
    Side(true).m_TotalWickets = static_cast<int16_t>(std::clamp(wickets, 0, 10));
}
void Debug_TestSimulation::SetRuns(int player, int opponent) {
    debugMatchData->m_UserMatchData->m_TotalScore = static_cast<int16_t>(std::clamp(player, 0, 5000));
    debugMatchData->m_OpponentMatchData->m_TotalScore = static_cast<int16_t>(std::clamp(opponent, 0, 5000));
}
void Debug_TestSimulation::SetInning(int inning) {
    debugMatchData->currentMatchInning = static_cast<CGameSettings_EMatchInnings>(inning);
}

void GeneralPanel::OnUnlimitedOverToggleChange(bool isOn) {
    static int overs = 0; // of the match, while its overs are unlimited
    if (isOn) overs = Overs::PerInnings();
    S::m_ballsPerOver = isOn ? 9999 : 6;
    S::MaxBallToLoopAGame = static_cast<int16_t>(std::min<int>(overs * S::m_ballsPerOver, std::numeric_limits<int16_t>::max()));
}

namespace {
[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Situation", [] {
    using namespace DebugSimulationController;
    if (!Match() || !Match()->m_UserMatchData) {
        Tools::Text("Failed To Load: there is no match");
    } else {
        const auto score = CGameFSM::S_FSM->MatchScoreManager;
        Tools::Heading(std::string("We are ") + (AreWeBatting(*Match()) ? "Batting" : "Bowling") + ", " +
                       NameOf(S::ECurrentInning));
        int player = score->m_UserMatchData->m_TotalScore, opponent = score->m_OpponentMatchData->m_TotalScore;
        const bool isOursNew = Tools::Number("our runs", player, 0, 5000);
        if (Tools::Number("their runs", opponent, 0, 5000) || isOursNew) SaveScore(player, opponent);
        int wickets = Batting().m_TotalWickets, balls = Bowling().m_BallsBowled;
        if (Tools::Number("wickets", wickets, 0, 9)) SetFallenWickets(wickets);
        if (Tools::Number("balls of " + std::to_string(S::MaxBallToLoopAGame), balls, 0, std::max(0, S::MaxBallToLoopAGame - 1)))
            SetTotalBallsBowled(balls);
        if (Tools::Button("to the last balls of the over")) SkipToFifthBall();
        static int runs = 0;
        Tools::Number("runs of the batsmen", runs, 0, 999);
        Tools::SameLine();
        if (Tools::Button("set")) SetRunsOfBothBatsmen(runs);
    }
    bool isUnlimited = S::m_ballsPerOver == 9999;
    if (Tools::Checkbox("overs without end", isUnlimited)) GeneralPanel::OnUnlimitedOverToggleChange(isUnlimited);

    static Debug_TestSimulation test;
    Tools::Heading("Saved test match");
    if (Tools::Button("load")) test.LoadData();
    if (!test.debugMatchData) return Tools::Text("none is loaded");
    auto& match = *test.debugMatchData;
    int day = match.testMatchData->matchDay, ball = match.testMatchData->t_DayBallsPlayedCount_TestMatch;
    const bool isOurs = AreWeBatting(match);
    int wickets = (isOurs ? match.m_UserMatchData : match.m_OpponentMatchData)->m_TotalWickets;
    int player = match.m_UserMatchData->m_TotalScore, opponent = match.m_OpponentMatchData->m_TotalScore;
    int inning = static_cast<int>(match.currentMatchInning);
    if (Tools::Number("day", day, 1, 5)) test.SetDayOfTestMatch(day);
    if (Tools::Number("ball of the day", ball, 0, match.OverCount * BallsPerOver)) test.SetBallsBowledToday(ball);
    if (Tools::Number("wickets in it", wickets, 0, 10)) test.SetWickets(wickets);
    const bool isOurTotalNew = Tools::Number("our total", player, 0, 5000);
    if (Tools::Number("their total", opponent, 0, 5000) || isOurTotalNew) test.SetRuns(player, opponent);
    // the first innings is shown as well, because the lead depends on it
    const auto told = [](const char* side, const auto& first) {
        if (first)
            Tools::Text(std::string(side) + std::to_string(first->m_TotalScore) + "/" + std::to_string(first->m_TotalWickets));
    };
    told("our first innings: ", match.testMatchData->rec_m_UserMatchData_1_2);
    told("their first innings: ", match.testMatchData->rec_m_OpponentMatchData_1_2);
    if (Tools::ComboBox("innings", inning, Types::EnumNames(typeid(S::EMatchInnings)))) test.SetInning(inning);
    if (Tools::Button("save")) test.SaveData();
});
} // namespace
