// A whole one-over online match between two devices, each in its own process, over connections that are slow, lossy and sometimes
// interrupted. The test plays for both users. SEED=7 plays another match; LOGS=FOLDER saves both devices' logs.
#include <unistd.h>

#include <filesystem>

#include "Play.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "multiplayer/PoorLines.h"
#include "netmatch/CoinToss.h"
#include "netmatch/GameController.h"
#include "netmatch/Lobby.h"
#include "netmatch/MatchController.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/UserControllers.h"
#include "platform/application/Hand.h"
#include "platform/interface/Interface.h"
#include "platform/online/Servers.h"
#include "platform/services/Service.h"

using namespace tAvmo::CricketGame;
using namespace tAvmo::CricketGame::Match;

class TwoDevices : public Play, protected TwoProcesses {
protected:
    std::mt19937 Fate{static_cast<unsigned>(Seed)};
    Ref<MatchController> Match;
    double NextPress = 0;
    int Strokes = 0, Waits = 0;
    // The first is set by tests that press the buttons themselves; the second once this device has loaded the ground.
    bool LeavesBallsAlone = false, HasLoaded = false;

    double Between(double least, double most) { return std::uniform_real_distribution(least, most)(Fate); }
    // Runs in the process that only watches the two devices; each device sets up its own game.
    void SetUp() override {
        Place = (std::filesystem::temp_directory_path() / ("cricket-net-" + std::to_string(getpid()))).string();
        std::filesystem::create_directories(Place);
        PoorLines::ShareNetwork();
        for (auto& weather : PoorLines::Conditions) weather.Degrade(Fate, Between(2, 40));
    }
    void TearDown() override {
        KeepLogs();
        std::filesystem::remove_all(Place);
    }
    void Start(const std::function<void()>& play) {
        for (size_t device : {0, 1})
            Launch(device, [&] {
                Play::SetUp();
                Connect();
                Open("MultiplayerMain");
                Match = FindFirst<MatchController>();
                play();
                Shared->Now[Own] = INFINITY; // the other device need not wait while this one cleans up
                Play::TearDown();
            });
    }
    virtual void Connect() { PoorLines::Connect(Seed); }
    // Does what a user would do at this moment.
    void Press() {
        // one of the two devices takes longer to load the ground
        if (!HasLoaded && FindFirst<GameController>()->m_LoadingView->IsActive()) {
            HasLoaded = true;
            if (Service<Relay>().IsMaster() == (Seed % 2 == 1)) PoorLines::Freeze(Between(0, 5));
            NextPress = 0; // afterwards, this device's user presses a button at once
        }
        const auto room = FindFirst<RoomController>();
        const bool isDue = Time::RealNow() > NextPress;
        if (isDue) NextPress = Time::RealNow() + 0.3;
        if (room->IsEnabled() && isDue) {
            room->OnReadyToggled(true);
            if (Service<Relay>().IsMaster()) room->OnStartClicked();
        }
        if (const auto toss = FindFirst<CoinTossController>(); isDue && toss->m_CoinTossView->IsActive()) {
            toss->OnClick_Heads();
            toss->OnClick_Batting();
        }
        if (LeavesBallsAlone) return;
        if (const auto bowling = FindFirst<BowlingUserController>(); isDue && bowling->IsEnabled())
            bowling->OnDoBowling({{0.4f, 0.8f}, 0.25f, 0.9f, 0.1f, 95, GameLogic::BowlingPrecisionRegion::Perfect});
        const auto batting = FindFirst<BattingUserController>();
        const auto ball = Match->Ball();
        if (!batting->IsEnabled() || !ball) return;
        const int stroke = Strokes + static_cast<int>(Own) * 3 + Seed;
        // sometimes early, sometimes late
        const float z = ball->CurrentPosition().z, best = 0.7f * static_cast<float>(stroke % 5);
        if (z > best && ball->PreviousPosition.z < best && ball->PreviousPosition.z > -8) {
            ++Strokes;
            batting->OnShot(stroke % 2 == 0, 0.1f * static_cast<float>(stroke * 3 % 10));
        }
        if (z > 0) batting->OnRun();
    }
    bool PlayUntil(const std::function<bool()>& holds, float seconds = 120) {
        return Wait(
            [&] {
                Press();
                return holds();
            },
            seconds);
    }
    static bool IsOver() { return VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::MP_RESULT_PAGE)->Active; }
    static bool IsBrokenOff() { return FindFirst<GameController>()->m_OverView->IsActive(); }
    void TellResult() {
        for (const auto& side : {Match->TeamOne(), Match->TeamTwo()})
            EventLog << side.Name << side.Id << " " << side.Score << "/" << side.Wickets << "\n";
    }
    // A device that ends at once would lose its last messages.
    void WaitForTheOther() {
        const int both = ++Waits * 2;
        ++Shared->Done;
        EXPECT_TRUE(Wait([both] { return Shared->Done >= both; }, 120));
    }
};

TEST_F(TwoDevices, PlayAnOverASideToTheSameResult) {
    Start([this] {
        std::set<int> innings; // the innings in which this device was the master
        EXPECT_TRUE(PlayUntil(
            [&] {
                if (Match->Ball()) innings.insert(Match->Inning());
                return IsOver() || IsBrokenOff();
            },
            600));
        EXPECT_EQ(innings.size(), 1u) << "each bats once";
        EXPECT_NE(Match->TeamOne().Name, Match->TeamTwo().Name);
        EXPECT_GT(Match->TeamOne().Score + Match->TeamTwo().Score + Match->TeamOne().Wickets + Match->TeamTwo().Wickets, 0);
        EXPECT_FALSE(IsBrokenOff());
        TellResult();
        WaitForTheOther();
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    EXPECT_EQ(Text(FileOf(0, "diary")), Text(FileOf(1, "diary")));
}

// At any time, one device is gone, for good or for some seconds. The other user must be told the reason, and must find the way
// back to the lobby.
class TwoDevicesOfWhichOne : public TwoDevices, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(Ways, TwoDevicesOfWhichOne, testing::Bool());
TEST_P(TwoDevicesOfWhichOne, IsGoneTellWhoIsLeftAndShowHimTheWayOut) {
    const bool isKilled = GetParam();
    const size_t who = Fate() % 2;
    const double when = Between(2, Seed % 3 ? 150 : 20), back = when + Between(4, 30);
    auto& outages = PoorLines::Conditions[who].Outages;
    std::erase_if(outages, [&](const auto& outage) { return outage.To > when; });
    if (!isKilled) outages.push_back({when, back, true});
    Start([&, this] {
        const auto game = FindFirst<GameController>();
        const auto matches = FindFirst<MatchmakingController>();
        const bool leaves = isKilled && Own == who;
        const auto isAlone = [&] { return isKilled && !leaves && PoorLines::Now() > when + 20; };
        EXPECT_TRUE(
            PlayUntil([&] { return IsOver() || IsBrokenOff() || (leaves && PoorLines::Now() > when) || isAlone(); }, 900));
        if (leaves && !IsOver()) {
            EventLog << "gone" << std::endl;
            Shared->Now[Own] = INFINITY;
            _exit(0);
        }
        if (IsOver())
            TellResult();
        else
            EventLog << game->m_OverText->Text << std::endl;
        if (!IsOver() && !IsBrokenOff()) { // the match had not begun, so another opponent is looked for
            EXPECT_FALSE(Match->IsPlayed());
            EXPECT_TRUE(matches->m_LobbyView->IsActiveInScene());
        } else {
            EXPECT_FALSE(Match->IsPlayed());
            game->OnClick_Next();
            Pass(0.5f);
            EXPECT_TRUE(matches->m_SearchButton->IsActiveInScene());
            EXPECT_NE(Service<Relay>().State(), RelayState::InRoom);
        }
        if (!isKilled) WaitForTheOther();
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    const std::array said{Text(FileOf(0, "diary")), Text(FileOf(1, "diary"))};
    SCOPED_TRACE("device " + std::to_string(who) + " at " + std::to_string(when) + " until " +
                 std::to_string(isKilled ? INFINITY : back) + ": " + said[0] + said[1]);
    if (said[who] == "gone\n") return;
    const auto isPlayedOut = [](const std::string& text) { return text.find('/') != std::string::npos; };
    EXPECT_EQ(isPlayedOut(said[0]), isPlayedOut(said[1]));
    if (isPlayedOut(said[0])) EXPECT_EQ(said[0], said[1]);
}

TEST_F(TwoDevices, PlayABallThroughTheirPages) {
    PoorLines::Conditions = {};
    LeavesBallsAlone = true;
    Start([this] {
        bool isBowler = false, isBatsman = false;
        ASSERT_TRUE(PlayUntil([&] {
            isBowler = FindFirst<BowlingUserController>()->IsEnabled();
            isBatsman = FindFirst<BattingUserController>()->IsEnabled();
            return isBowler || isBatsman;
        }));
        Do(isBowler ? R"(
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
        Do("wait \"0.1\""); // both devices show the next ball
        WaitForTheOther();
        Do(Own ? "tap Leave/Door\ntap \"LEAVE\"\nwait \"FIND AN OPPONENT\""
               : "wait \"Your opponent has left the match.\"\ntap \"CONTINUE\"\nwait \"FIND AN OPPONENT\"");
        PoorLines::Host = 1; // they meet again, and the other device is the master
        Do("tap \"FIND AN OPPONENT\"\nwait \"CHOOSE YOUR SIDE\"\npause 2");
        const auto room = FindFirst<RoomController>();
        const auto expectTwoSides = [&] {
            EXPECT_NE(room->m_LocalPlayerView->m_TeamShortName->Text, room->m_RemotePlayerView->m_TeamShortName->Text);
        };
        expectTwoSides();
        if (Own) Do("tap Own/Next\npause 1"); // now there is one team between those of the two users
        WaitForTheOther();
        // both users select this team at the same time
        Do(Own ? "tap Own/Before\ntap \"I AM READY\"" : "tap Own/Next\ntap \"I AM READY\"");
        Do("pause 1\nexpect View/Own \"READY\"\nexpect View/Other \"READY\"");
        expectTwoSides();
        WaitForTheOther();
        if (Own) room->OnCancel();
        Do(Own ? "wait \"FIND AN OPPONENT\"" : "wait \"Looking for an opponent ...\"");
        Pass(5);
        EXPECT_FALSE(room->IsEnabled()) << "he has left this opponent";
        WaitForTheOther();
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
}

class TwoDevicesAtAServer : public TwoDevices {
protected:
    std::unique_ptr<Servers> Server;
    void SetUp() override {
        Shared = ShareMemory<Clocks>();
        Server = std::make_unique<Servers>();
        Place = Server->Folder;
    }
    void TearDown() override { Server.reset(); }
    void Connect() override {
        HasLoaded = true;           // this test does not simulate a slow device
        Shared->Pace = 3;           // slower than usual, because the server answers in real time
        if (Own) WaitForTheOther(); // otherwise the two devices would find each other immediately
    }
};
TEST_F(TwoDevicesAtAServer, PlayTheMatchThatOneOpensAndTheOtherChoosesAndThenAnother) {
    Start([this] {
        const auto status = FindFirst<MatchmakingController>()->m_MatchMakingStatus;
        Do("wait Ways/Open\ntap Ways/Open"); // the button also shows the number of open matches
        if (Own == 0) {
            Do("wait \"Nobody is waiting. Open a match, and others see it here.\"\ntap \"NEW MATCH\"");
            EXPECT_TRUE(Wait([&] { return status->Text.ends_with(" waits for an opponent ..."); }, 20));
            WaitForTheOther();
            const std::string told = status->Text;
            EXPECT_TRUE(Wait(
                [&] {
                    EXPECT_EQ(status->Text, told);
                    return FindFirst<RoomController>()->IsEnabled();
                },
                60));
        } else {
            FindFirst<MatchmakingController>()->Join("Match 1");
            Do("wait \"This match is gone, or somebody was quicker.\"\nwait row=0\ntap row=0\npause 3\ntap \"JOIN\"");
        }
        Do("wait \"CHOOSE YOUR SIDE\"\npause 2\nexpect \"YOUR OPPONENT\"");
        for (int match = 0; match < 2; ++match) { // two matches without closing the game
            Shared->Pace = 10;
            EXPECT_TRUE(PlayUntil([] { return IsOver() || IsBrokenOff(); }, 600));
            EXPECT_TRUE(IsOver()) << FindFirst<GameController>()->m_OverText->Text;
            TellResult();
            Shared->Pace = 3;
            WaitForTheOther();
            FindFirst<GameController>()->OnClick_Next();
            Pass(1);
            if (match == 0) FindFirst<MatchmakingController>()->Search();
        }
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    EXPECT_EQ(Text(FileOf(0, "diary")), Text(FileOf(1, "diary")));
}
