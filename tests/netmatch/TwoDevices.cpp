// A whole match between two devices, each a process of its own, through a real server. The computer presses for both players.
#include <csignal>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "netmatch/CoinToss.h"
#include "netmatch/GameController.h"
#include "netmatch/Lobby.h"
#include "netmatch/MatchController.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/UserControllers.h"
#include "platform/application/Application.h"
#include "platform/application/Hand.h"
#include "platform/interface/Interface.h"
#include "platform/online/Servers.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"

using namespace tAvmo::CricketGame;
using namespace tAvmo::CricketGame::Match;

class TwoDevices : public Play {
protected:
    Ref<MatchController> Match;
    double NextPress = 0;
    int Strokes = 0, Own = 0; // the other device plays otherwise
    bool LeavesBallsAlone = false, HasChosen = false;

    void OpenMatch() {
        Open("MultiplayerMain");
        Match = FindFirst<MatchController>();
    }
    // What a player would do now.
    void Press() {
        const auto room = FindFirst<RoomController>();
        const bool isDue = Time::RealNow() > NextPress;
        if (isDue) NextPress = Time::RealNow() + 0.3;
        if (room->IsEnabled() && isDue) {
            if (Own > 0 && !std::exchange(HasChosen, true)) room->OnTeamNext();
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
        const int stroke = Strokes + Own;
        const float z = ball->CurrentPosition().z, best = 0.7f * static_cast<float>(stroke % 5); // now early, now late
        if (z > best && ball->PreviousPosition.z < best && ball->PreviousPosition.z > -8) {
            ++Strokes;
            batting->OnShot(stroke % 2 == 0, 0.1f * static_cast<float>(stroke * 3 % 10));
        }
        if (z > 0) batting->OnRun();
    }
    bool PlayUntil(const std::function<bool()>& holds, double seconds = 120) {
        return WaitInReality(
            [&] {
                Press();
                return holds();
            },
            seconds);
    }
    bool IsOver() { return VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::MP_RESULT_PAGE)->Active; }
    std::string Result() const {
        std::ostringstream text;
        for (const auto& side : {Match->TeamOne(), Match->TeamTwo()})
            text << side.Name << side.Id << " " << side.Score << "/" << side.Wickets << "\n";
        return text.str();
    }
    int Fork(const std::function<int()>& device) {
        const int process = fork();
        if (process != 0) return process;
        DataFolder::SetPlace(Folder + "-other");
        int status = 9;
        try {
            status = device();
        } catch (const std::exception& problem) { std::fprintf(stderr, "the other device: %s\n", problem.what()); }
        std::filesystem::remove_all(Folder + "-other");
        _exit(status);
    }
};

TEST_F(TwoDevices, PlayAnOverASideToTheSameResult) {
    Servers servers;
    const std::string told = servers.Folder + "/result";
    const int other = Fork([&] {
        Own = 3;
        OpenMatch();
        if (!PlayUntil([&] { return IsOver(); })) return 1;
        std::ofstream(told) << Result();
        WaitInReality([] { return false; }, 1);
        return Log::CaughtCount;
    });
    OpenMatch();
    std::set<bool> masters; // in the first innings, and in the second
    EXPECT_TRUE(PlayUntil([&] {
        if (Match->Ball()) masters.insert(Match->Inning() == 2);
        return IsOver();
    }));
    int status = 0;
    waitpid(other, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 0);
    std::ostringstream heard;
    heard << std::ifstream(told).rdbuf();
    EXPECT_EQ(heard.str(), Result());
    EXPECT_NE(Match->TeamOne().Name, Match->TeamTwo().Name);
    EXPECT_GT(Match->TeamOne().Score + Match->TeamTwo().Score + Match->TeamOne().Wickets + Match->TeamTwo().Wickets, 0)
        << Result();
    EXPECT_EQ(masters.size(), 1u) << "each bats once";
}

TEST_F(TwoDevices, TellWhoIsLeftAndShowHimTheWayOut) {
    Servers servers;
    const int other = Fork([&] {
        OpenMatch();
        PlayUntil([] { return false; }, 200);
        return 0;
    });
    OpenMatch();
    int balls = 0;
    EXPECT_TRUE(PlayUntil([&, was = false]() mutable {
        const bool isHeld = FindFirst<BowlingUserController>()->IsEnabled() || FindFirst<BattingUserController>()->IsEnabled();
        if (isHeld && !std::exchange(was, isHeld)) ++balls;
        return Match->IsPlayed() && balls > 0;
    }));
    PlayUntil([] { return false; }, 2);
    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    const auto game = FindFirst<GameController>();
    EXPECT_TRUE(PlayUntil([&] { return game->m_OverView->IsActive(); }));
    EXPECT_FALSE(Match->IsPlayed());
    EXPECT_EQ(game->m_OverText->Text, "Your opponent has left the match.");
    game->OnClick_Next();
    WaitInReality([] { return false; }, 0.5);
    EXPECT_TRUE(FindFirst<MatchmakingController>()->m_SearchButton->IsActiveInScene());
    EXPECT_NE(Service<Relay>().State(), RelayState::InRoom);
    std::filesystem::remove_all(Folder + "-other");
}

TEST_F(TwoDevices, PlayABallThroughTheirPages) {
    Servers servers;
    LeavesBallsAlone = true;
    const auto playOneBall = [&] {
        OpenMatch();
        bool isBowler = false, isBatsman = false;
        const bool hasBegun = PlayUntil([&] {
            isBowler = FindFirst<BowlingUserController>()->IsEnabled();
            isBatsman = FindFirst<BattingUserController>()->IsEnabled();
            return isBowler || isBatsman;
        });
        if (!hasBegun) return std::string("the match does not begin");
        const auto hand = CarryOut(isBowler ? R"(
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
        if (!WaitInReality([&] { return hand.IsDone(); }, 40)) return std::string("the steps do not end");
        if (const auto problem = hand.Result()) return *problem;
        const auto again = CarryOut("wait \"0.1\""); // the next ball, on both
        WaitInReality([&] { return again.IsDone(); }, 40);
        return again.IsDone() ? again.Result().value_or("") : "the ball does not end";
    };
    const int other = Fork([&] {
        const std::string problem = playOneBall();
        std::fprintf(stderr, "%s", problem.c_str());
        const auto out = CarryOut("tap Leave/Door\ntap \"LEAVE\"\nwait \"FIND AN OPPONENT\"");
        WaitInReality([&] { return out.IsDone(); }, 20);
        WaitInReality([] { return false; }, 0.5);
        return problem.empty() && out.IsDone() && !out.Result() ? Log::CaughtCount : 1;
    });
    EXPECT_EQ(playOneBall(), "");
    const auto told = CarryOut("wait \"Your opponent has left the match.\"\ntap \"CONTINUE\"\nwait \"FIND AN OPPONENT\"");
    EXPECT_TRUE(WaitInReality([&] { return told.IsDone(); }, 20));
    EXPECT_EQ(told.IsDone() ? told.Result().value_or("") : "", "");
    int status = 0;
    waitpid(other, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 0);
}
