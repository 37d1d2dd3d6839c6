// Tests the functions behind the developers' windows.
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "data/SerializedSave.h"
#include "devtools/tools/CEventManager.h"
#include "devtools/tools/Console.h"
#include "devtools/tools/Situation.h"
#include "foundation/CDebugSettings.h"
#include "foundation/GameModes.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchData.h"
#include "scoring/Scores.h"
#include "services/PlatformServices.h"

class DeveloperToolsTest : public Scores {
protected:
    void SetUp() override {
        Scores::SetUp();
        if (!CDebugSettings::Instance) SceneObject::Create("Switches")->Add<CDebugSettings>();
    }
    static void RunConsoleCommand(const char* line) { Console::Instance().RunCommand(line); }
};

TEST_F(DeveloperToolsTest, TheConsoleUnderstandsWholeNumbersOnly) {
    auto& switches = *CDebugSettings::Instance;
    for (const char* line : {"over x", "over 0", "over", "over  3", "OVER", "speed fast", "addruns four", "buffman", "   "})
        RunConsoleCommand(line);
    EXPECT_FALSE(switches.m_bOneBallOver || switches.m_SpeedCheatOn || switches.m_enableBuffInAllModes);
    RunConsoleCommand(" OVER 3 ");
    RunConsoleCommand("buff man");
    RunConsoleCommand("buff 7");
    EXPECT_TRUE(switches.m_bOneBallOver && switches.m_enableBuffInAllModes);
    EXPECT_EQ(std::pair(int(switches.m_iNumberOfBall), switches.m_buffValue), std::pair(3, 7));
}

TEST_F(DeveloperToolsTest, RunsFromTheConsoleCountOnce) {
    CGameModuleHandler::Instance()->m_matchdata = std::make_shared<CMatchData>();
    const int before = ScoreManager->GetTotalScore();
    RunConsoleCommand("addruns 4");
    RunConsoleCommand("addruns 2");
    EXPECT_EQ(ScoreManager->GetTotalScore(), before + 6);
    EXPECT_EQ(S::ScoreScored, 0); // otherwise the next ball would add the runs again
}

TEST_F(DeveloperToolsTest, AMatchIsPutWhereOneWantsIt) {
    using namespace DebugSimulationController;
    CGameModuleHandler::Instance()->m_matchdata = std::make_shared<CMatchData>();
    auto& match = *Match();
    match.m_UserMatchData = ScoreManager->m_UserMatchData;
    match.m_Current_BattingTeam_ID = ScoreManager->m_UserMatchData->m_TeamId;
    S::MaxBallToLoopAGame = 60;
    S::m_ballsPerOver = 9999; // the developers can make overs endless; `SkipToFifthBall` must still count six balls
    for (const auto& [balls, then] : {std::pair(11, 11), {12, 16}, {15, 16}, {0, 4}}) {
        Bowling().m_BallsBowled = static_cast<int16_t>(balls);
        SkipToFifthBall();
        EXPECT_EQ(ScoreManager->m_OpponentMatchData->m_BallsBowled, then);
    }
    SetFallenWickets(12);
    SetTotalBallsBowled(100);
    SetRunsOfBothBatsmen(49);
    EXPECT_EQ(Batting().m_TotalWickets, 9);
    EXPECT_EQ(Bowling().m_BallsBowled, 59);
    EXPECT_EQ(Batting().GetPlayerByID(101)->m_RunsScored, 49);
}

TEST_F(DeveloperToolsTest, ASavedTestMatchGoesOnOnAnotherDay) {
    Preferences::Set(PlatformServices::PLAYER_ID, "ANN"); // each account has its own saved match
    Debug_TestSimulation test;
    EXPECT_FALSE(test.LoadData());
    CMatchData match;
    match.m_UserMatchData = ScoreManager->m_UserMatchData;
    match.m_OpponentMatchData = ScoreManager->m_OpponentMatchData;
    match.m_Current_BattingTeam_ID = ScoreManager->m_UserMatchData->m_TeamId;
    match.testMatchData = std::make_shared<CMatchData::TestMatchData>();
    match.OverCount = 90;
    CGameFSM::S_FSM->CurrentGameMode = Mode::TestMatch;
    SerializedSave::Save(S::GetMatchFileName(), match);
    ASSERT_TRUE(test.LoadData());
    S::m_ballsPerOver = 9999; // endless overs in the running match must not change how the balls of the saved match are counted
    test.SetDayOfTestMatch(3);
    test.SetBallsBowledToday(5);
    test.SetRuns(-1, 9000);
    test.SaveData();
    ASSERT_TRUE(test.LoadData());
    EXPECT_EQ(test.debugMatchData->m_OpponentMatchData->m_BallsBowled, 5 + 2 * 540);
    EXPECT_EQ(test.debugMatchData->m_UserMatchData->m_TotalScore, 0);
    EXPECT_EQ(test.debugMatchData->m_OpponentMatchData->m_TotalScore, 5000);
}

TEST_F(GameTest, EventsReachWhoeverListensToThem) {
    auto& events = CEventManager::Instance();
    std::vector<Ref<LevelUpEventCounter>> listeners{SceneObject::Create("1")->Add<EventListner1>(),
                                                    SceneObject::Create("2")->Add<EventListner2>(),
                                                    SceneObject::Create("3")->Add<EventListner3>()};
    AdvanceFrames(1);
    CEventLevelUp level;
    events.Raise(level);
    EXPECT_EQ(level.m_intToPrint, 130);
    CEventBallHit hit;
    events.Raise(hit); // this event has no listener
    listeners[0]->Object().SetActive(false);
    events.Raise(Vec3(10, 11, 12), eGameEventSystemData::LevelUpTriggeredVector);
    EXPECT_EQ(listeners[0]->ReceivedEvents + listeners[1]->ReceivedEvents + listeners[2]->ReceivedEvents, 3 + 2);
    for (const auto& listener : listeners) listener->Object().SetActive(false);
    EXPECT_TRUE(events.m_lstOfDelegates.empty() && events.m_lstOfDelegatesNoParams.empty() &&
                events.m_lstOfDelegatesSystemData.empty());
}
