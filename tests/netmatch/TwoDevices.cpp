// A whole one-over online match between two devices, each in its own process, over connections that are slow, lossy and sometimes
// interrupted. The test plays for both users. SEED=7 plays another match; LOGS=FOLDER saves both devices' logs.
#include <unistd.h>

#include <filesystem>

#include "GameTest.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "multiplayer/SimulatedNetwork.h"
#include "netmatch/CoinToss.h"
#include "netmatch/GameController.h"
#include "netmatch/Lobby.h"
#include "netmatch/MatchController.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/UserControllers.h"
#include "platform/application/ScriptedInput.h"
#include "platform/interface/Interface.h"
#include "platform/online/Servers.h"
#include "platform/services/Service.h"

using namespace tAvmo::CricketGame;
using namespace tAvmo::CricketGame::Match;

class TwoDevices : public GameTest, protected TwoProcesses {
protected:
    std::mt19937 RandomNumbers{static_cast<unsigned>(Seed)};
    Ref<MatchController> Match;
    double NextPressTime = 0;
    int ShotCount = 0, PassedSyncBarrierCount = 0;
    // If `DoesTestBatAndBowl` is set, `Press` neither bats nor bowls.
    bool DoesTestBatAndBowl = false, WasLoadingDelaySimulated = false;

    double Between(double least, double most) { return std::uniform_real_distribution(least, most)(RandomNumbers); }
    // Runs in the process that only watches the two devices; each device sets up its own game.
    void SetUp() override {
        FolderOfBothDevices = (std::filesystem::temp_directory_path() / ("cricket-net-" + std::to_string(getpid()))).string();
        std::filesystem::create_directories(FolderOfBothDevices);
        SimulatedNetwork::CreateSharedNetwork();
        for (auto& weather : SimulatedNetwork::Conditions) weather.Degrade(RandomNumbers, Between(2, 40));
    }
    void TearDown() override {
        CopyLogs();
        std::filesystem::remove_all(FolderOfBothDevices);
    }
    void Start(const std::function<void()>& play) {
        for (size_t device : {0, 1})
            Launch(device, [&] {
                GameTest::SetUp();
                Connect();
                OpenScene("MultiplayerMain");
                Match = FindFirstInScenes<MatchController>();
                play();
                ClocksInSharedMemory->Now[ThisDevice] = INFINITY; // the other device need not wait while this one cleans up
                GameTest::TearDown();
            });
    }
    virtual void Connect() { SimulatedNetwork::Connect(Seed); }
    // Presses the buttons that a user of this device would press now.
    void Press() {
        // one of the two devices takes longer to load the ground
        if (!WasLoadingDelaySimulated && FindFirstInScenes<GameController>()->m_LoadingView->IsActive()) {
            WasLoadingDelaySimulated = true;
            if (Service<Relay>().IsMaster() == (Seed % 2 == 1)) SimulatedNetwork::Freeze(Between(0, 5));
            NextPressTime = 0; // after this delay the user presses a button at once
        }
        const auto room = FindFirstInScenes<RoomController>();
        const bool isDue = Time::RealNow() > NextPressTime;
        if (isDue) NextPressTime = Time::RealNow() + 0.3;
        if (room->IsEnabled() && isDue) {
            room->OnReadyToggled(true);
            if (Service<Relay>().IsMaster()) room->OnStartClicked();
        }
        if (const auto toss = FindFirstInScenes<CoinTossController>(); isDue && toss->m_CoinTossView->IsActive()) {
            toss->OnClick_Heads();
            toss->OnClick_Batting();
        }
        if (DoesTestBatAndBowl) return;
        if (const auto bowling = FindFirstInScenes<BowlingUserController>(); isDue && bowling->IsEnabled())
            bowling->OnDoBowling({{0.4f, 0.8f}, 0.25f, 0.9f, 0.1f, 95, GameLogic::BowlingPrecisionRegion::Perfect});
        const auto batting = FindFirstInScenes<BattingUserController>();
        const auto ball = Match->Ball();
        if (!batting->IsEnabled() || !ball) return;
        const int stroke = ShotCount + static_cast<int>(ThisDevice) * 3 + Seed;
        // `best` is the ball's z at which the user plays this stroke: sometimes too early, sometimes too late.
        const float z = ball->CurrentPosition().z, best = 0.7f * static_cast<float>(stroke % 5);
        if (z > best && ball->PreviousPosition.z < best && ball->PreviousPosition.z > -8) {
            ++ShotCount;
            batting->OnShot(stroke % 2 == 0, 0.1f * static_cast<float>(stroke * 3 % 10));
        }
        if (z > 0) batting->OnRun();
    }
    bool PlayUntil(const std::function<bool()>& holds, float seconds = 120) {
        return WaitUntil(
            [&] {
                Press();
                return holds();
            },
            seconds);
    }
    static bool IsResultShown() { return VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::MP_RESULT_PAGE)->Active; }
    static bool HasMatchEndedEarly() { return FindFirstInScenes<GameController>()->m_OverView->IsActive(); }
    void LogInningsScores() {
        for (const auto& side : {Match->TeamBattingFirst(), Match->TeamBattingSecond()})
            MatchLog << side.Name << side.Id << " " << side.Score << "/" << side.Wickets << "\n";
    }
    // Both devices wait here for each other, because one that ended at once would lose its last messages.
    void WaitForBothDevices() {
        const int both = ++PassedSyncBarrierCount * 2;
        ++ClocksInSharedMemory->BarrierArrivalCount;
        EXPECT_TRUE(WaitUntil([both] { return ClocksInSharedMemory->BarrierArrivalCount >= both; }, 120));
    }
};

TEST_F(TwoDevices, PlayAnOverASideToTheSameResult) {
    Start([this] {
        std::set<int> innings; // the innings in which this device was the master
        EXPECT_TRUE(PlayUntil(
            [&] {
                if (Match->Ball()) innings.insert(Match->Inning());
                return IsResultShown() || HasMatchEndedEarly();
            },
            600));
        EXPECT_EQ(innings.size(), 1u) << "each bats once";
        EXPECT_NE(Match->TeamBattingFirst().Name, Match->TeamBattingSecond().Name);
        EXPECT_GT(Match->TeamBattingFirst().Score + Match->TeamBattingSecond().Score + Match->TeamBattingFirst().Wickets +
                      Match->TeamBattingSecond().Wickets,
                  0);
        EXPECT_FALSE(HasMatchEndedEarly());
        LogInningsScores();
        WaitForBothDevices();
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    EXPECT_EQ(ReadFile(DeviceFilePath(0, "diary")), ReadFile(DeviceFilePath(1, "diary")));
}

// At a random moment, one device is killed or loses its connection for some seconds. The other user must be told the reason, and
// must find the way back to the lobby.
class TwoDevicesOneInterrupted : public TwoDevices, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(Ways, TwoDevicesOneInterrupted, testing::Bool());
TEST_P(TwoDevicesOneInterrupted, IsGoneTellWhoIsLeftAndShowHimTheWayOut) {
    const bool isKilled = GetParam();
    const size_t who = RandomNumbers() % 2;
    const double when = Between(2, Seed % 3 ? 150 : 20), back = when + Between(4, 30);
    auto& outages = SimulatedNetwork::Conditions[who].Outages;
    std::erase_if(outages, [&](const auto& outage) { return outage.To > when; });
    if (!isKilled) outages.push_back({when, back, true});
    Start([&, this] {
        const auto game = FindFirstInScenes<GameController>();
        const auto matches = FindFirstInScenes<MatchmakingController>();
        const bool leaves = isKilled && ThisDevice == who;
        const auto isAlone = [&] { return isKilled && !leaves && SimulatedNetwork::Now() > when + 20; };
        EXPECT_TRUE(PlayUntil(
            [&] { return IsResultShown() || HasMatchEndedEarly() || (leaves && SimulatedNetwork::Now() > when) || isAlone(); },
            900));
        if (leaves && !IsResultShown()) {
            MatchLog << "gone" << std::endl;
            ClocksInSharedMemory->Now[ThisDevice] = INFINITY;
            _exit(0);
        }
        if (IsResultShown())
            LogInningsScores();
        else
            MatchLog << game->m_OverText->Text << std::endl;
        if (!IsResultShown() && !HasMatchEndedEarly()) { // the match had not begun, so another opponent is looked for
            EXPECT_FALSE(Match->IsInProgress());
            EXPECT_TRUE(matches->m_LobbyView->IsActiveInScene());
        } else {
            EXPECT_FALSE(Match->IsInProgress());
            game->OnClick_Next();
            AdvanceTime(0.5f);
            EXPECT_TRUE(matches->m_SearchButton->IsActiveInScene());
            EXPECT_NE(Service<Relay>().State(), RelayState::InRoom);
        }
        if (!isKilled) WaitForBothDevices();
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    const std::array said{ReadFile(DeviceFilePath(0, "diary")), ReadFile(DeviceFilePath(1, "diary"))};
    SCOPED_TRACE("device " + std::to_string(who) + " at " + std::to_string(when) + " until " +
                 std::to_string(isKilled ? INFINITY : back) + ": " + said[0] + said[1]);
    if (said[who] == "gone\n") return;
    const auto isPlayedOut = [](const std::string& text) { return text.find('/') != std::string::npos; };
    EXPECT_EQ(isPlayedOut(said[0]), isPlayedOut(said[1]));
    if (isPlayedOut(said[0])) EXPECT_EQ(said[0], said[1]);
}

TEST_F(TwoDevices, PlayABallThroughTheirPages) {
    SimulatedNetwork::Conditions = {};
    DoesTestBatAndBowl = true;
    Start([this] {
        bool isBowler = false, isBatsman = false;
        ASSERT_TRUE(PlayUntil([&] {
            isBowler = FindFirstInScenes<BowlingUserController>()->IsEnabled();
            isBatsman = FindFirstInScenes<BattingUserController>()->IsEnabled();
            return isBowler || isBatsman;
        }));
        CarryOutSteps(isBowler ? R"(
            wait "LENGTH"
            pause 0.5
            tap "LENGTH"
            swipe "DRAW A LINE UP" 0 560
            wait "RELEASE"
            pause 0.8
            tap "RELEASE"
            gone "RELEASE")"
                               : R"(
            wait "GROUND"
            drag Stick 90 0
            tap Steps/Right
            expect "BALLS LEFT")");
        CarryOutSteps("wait \"0.1\""); // the score shows 0.1 overs, so the first ball is over
        WaitForBothDevices();
        CarryOutSteps(ThisDevice ? "tap Leave/Door\ntap \"LEAVE\"\nwait \"FIND AN OPPONENT\""
                                 : "wait \"Your opponent has left the match.\"\ntap \"CONTINUE\"\nwait \"FIND AN OPPONENT\"");
        SimulatedNetwork::Host = 1; // in the second match the other device is the master
        CarryOutSteps("tap \"FIND AN OPPONENT\"\nwait \"CHOOSE YOUR SIDE\"\npause 2");
        const auto room = FindFirstInScenes<RoomController>();
        const auto expectTwoSides = [&] {
            EXPECT_NE(room->m_LocalPlayerView->m_TeamShortName->Text, room->m_RemotePlayerView->m_TeamShortName->Text);
        };
        expectTwoSides();
        if (ThisDevice) CarryOutSteps("tap Own/Next\npause 1"); // now there is one team between those of the two users
        WaitForBothDevices();
        // both users select the team between theirs at the same time
        CarryOutSteps(ThisDevice ? "tap Own/Before\ntap \"I AM READY\"" : "tap Own/Next\ntap \"I AM READY\"");
        CarryOutSteps("pause 1\nexpect View/Own \"READY\"\nexpect View/Other \"READY\"");
        expectTwoSides();
        WaitForBothDevices();
        if (ThisDevice) room->OnCancel();
        CarryOutSteps(ThisDevice ? "wait \"FIND AN OPPONENT\"" : "wait \"Looking for an opponent ...\"");
        AdvanceTime(5);
        EXPECT_FALSE(room->IsEnabled()) << "he has left this opponent";
        WaitForBothDevices();
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

class TwoDevicesAtAServer : public TwoDevices {
protected:
    std::unique_ptr<TestServers> Server;
    void SetUp() override {
        ClocksInSharedMemory = AllocateSharedMemory<Clocks>();
        Server = std::make_unique<TestServers>();
        FolderOfBothDevices = Server->Folder;
    }
    void TearDown() override { Server.reset(); }
    void Connect() override {
        WasLoadingDelaySimulated = true;      // this test does not simulate a slow device
        ClocksInSharedMemory->Pace = 1;       // the time limits of a search are in game time, but the server answers in real time
        if (ThisDevice) WaitForBothDevices(); // otherwise the two devices would find each other immediately
    }
};
TEST_F(TwoDevicesAtAServer, PlayTheMatchThatOneOpensAndTheOtherChoosesAndThenAnother) {
    Start([this] {
        const auto status = FindFirstInScenes<MatchmakingController>()->m_MatchMakingStatus;
        CarryOutSteps("wait Ways/Open\ntap Ways/Open"); // the button also shows the number of open matches
        if (ThisDevice == 0) {
            CarryOutSteps("wait \"Nobody is waiting. Open a match, and others see it here.\"\ntap \"NEW MATCH\"");
            EXPECT_TRUE(WaitUntil([&] { return status->Text.ends_with(" waits for an opponent ..."); }, 20));
            WaitForBothDevices();
            const std::string told = status->Text;
            EXPECT_TRUE(WaitUntil(
                [&] {
                    EXPECT_EQ(status->Text, told);
                    return FindFirstInScenes<RoomController>()->IsEnabled();
                },
                60));
        } else {
            FindFirstInScenes<MatchmakingController>()->Join("Match 1");
            CarryOutSteps("wait \"This match is gone, or somebody was quicker.\"\nwait row=0\ntap row=0\npause 3\ntap \"JOIN\"");
        }
        CarryOutSteps("wait \"CHOOSE YOUR SIDE\"\npause 2\nexpect \"YOUR OPPONENT\"");
        for (int match = 0; match < 2; ++match) { // two matches without closing the game
            WaitForBothDevices();
            ClocksInSharedMemory->Pace = 10;
            EXPECT_TRUE(PlayUntil([] { return IsResultShown() || HasMatchEndedEarly(); }, 600));
            EXPECT_TRUE(IsResultShown()) << FindFirstInScenes<GameController>()->m_OverText->Text;
            LogInningsScores();
            ClocksInSharedMemory->Pace = 1;
            WaitForBothDevices();
            FindFirstInScenes<GameController>()->OnClick_Next();
            AdvanceTime(1);
            if (match == 1) return;
            FindFirstInScenes<MatchmakingController>()->Search();
            CarryOutSteps("wait \"CHOOSE YOUR SIDE\"");
        }
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    EXPECT_EQ(ReadFile(DeviceFilePath(0, "diary")), ReadFile(DeviceFilePath(1, "diary")));
}
