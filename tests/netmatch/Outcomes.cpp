// Tests of what a ball in the one-over online match can lead to. This device bats and decides; the test itself plays the other
// device, which bowls.
#include "GameTest.h"
#include "foundation/Choices.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIToast.h"
#include "foundation/VQ_UIManager.h"
#include "multiplayer/RelayFields.h"
#include "multiplayer/TestRelay.h"
#include "netmatch/BallEntity.h"
#include "netmatch/BattingTeamController.h"
#include "netmatch/CameraSystem.h"
#include "netmatch/CoinToss.h"
#include "netmatch/GameController.h"
#include "netmatch/Lobby.h"
#include "netmatch/MPFullHUDPanel.h"
#include "netmatch/MPUIBattingInputPage.h"
#include "netmatch/MPUIBowlingInputPage.h"
#include "netmatch/MatchController.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/PlayerEntity.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "netmatch/UserControllers.h"
#include "platform/audio/Audio.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "presentation/CGameSoundManager.h"

using namespace tAvmo::CricketGame;
using namespace tAvmo::CricketGame::Match;

class OnlineBallOutcomes : public GameTest {
protected:
    std::shared_ptr<TestRelay> RoomRelay = std::make_shared<TestRelay>();
    Ref<MatchController> Match;
    Ref<BattingUserController> BattingUser;
    Ref<MPFullHUDPanel> Score;

    void SetUp() override {
        GameTest::SetUp();
        ServiceSlot<Relay>() = RoomRelay;
        OpenScene("MultiplayerMain");
        FindFirstInScenes<GameController>()->m_CheatStartMatchInstantly = true;
        BattingUser = FindFirstInScenes<BattingUserController>();
        Match = FindFirstInScenes<MatchController>();
        Score = FindFirstInScenes<MPFullHUDPanel>();
        StartMatch();
    }
    void StartMatch() {
        AdvanceTime(2);
        RoomRelay->AddPlayer("other", {{"team-id", {int32_t{40010}}}, {"is-at-the-ground", {int32_t{1}}}});
        AdvanceTime(2);
        ProjectInstaller::Get().Signals->Fire(StartMatchSignal{});
        ASSERT_TRUE(WaitUntil([&] { return BattingUser->IsEnabled(); }));
    }
    // Starts the second innings, as if the opponent had batted first.
    void StartChase(int target) {
        RoomRelay->IsRoomMaster = false;
        SimulateMessageFromPeer("SetFirstTeamScore", target, 10);
        SimulateMessageFromPeer("ChangeInningNumber");
        SimulateMessageFromPeer("SetTargetScore", target);
        RoomRelay->IsRoomMaster = true;
    }
    void TearDown() override {
        GameTest::TearDown();
        ServiceSlot<Relay>().reset();
    }
    template <class... A> void SimulateMessageFromPeer(const char* name, A... values) {
        RoomRelay->Receivers.at(name)(RelayFields::WriteAll(values...));
    }
    std::vector<std::string> BallResultSymbols() const {
        std::vector<std::string> marks;
        for (const auto& ball : Score->m_OversContent->InChildren<RunTemplate>()) marks.push_back(ball->Run->Text);
        return marks;
    }
    // Bowls one ball, and returns the score, the ball's symbol and the announcement, such as "1/1 W OUT - BOWLED". `atTheBat` is
    // called once the ball has passed the z coordinate `from`.
    std::string Bowl(float across, const std::function<void()>& atTheBat, float from = 3) {
        const size_t before = BallResultSymbols().size();
        SimulateMessageFromPeer("RPC_OnDoBowling", across, 0.8f, 0.25f, 0.9f, 0.0f, 100);
        bool isPast = false;
        const auto hasEnded = [&] {
            const float at = Match->Ball() ? Match->Ball()->CurrentPosition().z : -20;
            if (!isPast && at > from && at < from + 5) isPast = (atTheBat(), true);
            return BallResultSymbols().size() > before;
        };
        if (!WaitUntil(hasEnded, 40)) return "the ball does not end";
        return Score->m_ScoreText->Text + " " + BallResultSymbols().back() + " " + FindFirstInScenes<UIToast>()->m_Text->Text;
    }
};

TEST_F(OnlineBallOutcomes, AreBookedAndCalledOut) {
    const auto leave = [] {};
    const auto along = [this](float direction, bool isGroundShot, bool runs) {
        return [=, this] {
            BattingUser->OnShot(isGroundShot, direction);
            if (runs) BattingUser->OnRun();
        };
    };
    const struct {
        float BouncePointX;
        bool HasOverstepped;
        std::function<void()> Stroke;
        const char* Outcome;
    } balls[]{{0.02f, false, along(0.9f, true, false), "1/0 WB WIDE"},
              {0.475f, false, leave, "1/1 W OUT - BOWLED"},
              {0.45f, true, along(0.2f, false, false), "2/1 NB NO BALL"},
              {0.45f, false, along(0.2f, false, false), "2/2 W OUT - CAUGHT"},
              {0.45f, false, along(0.12f, true, true), "2/3 W OUT - RUN OUT"}};
    std::string partner;
    for (const auto& [across, hasOverstepped, stroke, outcome] : balls) {
        partner = Score->m_NonStrikerName->Text;
        SimulateMessageFromPeer("SetNoBall", hasOverstepped);
        EXPECT_EQ(Bowl(across, stroke), outcome);
    }
    EXPECT_EQ(Score->m_StrikerName->Text, partner) << "they had crossed, and the one who ran to the stumps is out";
}

TEST_F(OnlineBallOutcomes, AreNoFourForWhoNeverAims) {
    for (const auto& [isGroundShot, from] : {std::pair(true, 1.0f), {true, 5.0f}, {false, -2.0f}, {false, 1.0f}, {false, 5.0f}}) {
        const std::string outcome = Bowl(0.45f, [&] { BattingUser->OnShot(isGroundShot, 0); }, from);
        EXPECT_EQ(outcome.find("FOUR"), std::string::npos) << from << outcome;
        EXPECT_NE(outcome.find('/'), std::string::npos) << outcome;
    }
}

TEST_F(OnlineBallOutcomes, AreNotForTheOtherDeviceToDecide) {
    SimulateMessageFromPeer("SetScoreRPC", 99, 0);
    SimulateMessageFromPeer("RPC_SetRole", false);
    SimulateMessageFromPeer("RPC_TakeOverForBatting");
    SimulateMessageFromPeer("ShowResultPage");
    SimulateMessageFromPeer("RPC_OnDoBowling", std::string("fast"));
    SimulateMessageFromPeer("RPC_OnFielderPresetChanged", std::string("nobody at all"));
    SimulateMessageFromPeer("RPC_OnDoBowling", 1e9f, -1e9f, 5.0f, 1e9f, -7.0f, 99999);
    AdvanceTime(1);
    // a ball has been bowled already, so this one must be ignored
    SimulateMessageFromPeer("RPC_OnDoBowling", 0.475f, 0.8f, 0.25f, 0.9f, 0.0f, 100);
    SimulateMessageFromPeer("RPC_OnShot", 1, 0.0f);
    ASSERT_TRUE(WaitUntil([&] { return BallResultSymbols().size() == 1; }, 40));
    EXPECT_TRUE(Match->IsInProgress());
    EXPECT_TRUE(BattingUser->IsEnabled());
    EXPECT_EQ(Score->m_ScoreText->Text, "1/0"); // the invalid values were clamped, which gave a wide
}

TEST_F(OnlineBallOutcomes, AreHeard) {
    const auto sounds = CGameSoundManager::Instance;
    const auto isHeard = [](const Ref<CSFX>& sound) { return sound && sound->GetAudioSource()->IsPlaying(); };
    EXPECT_TRUE(isHeard(sounds->GetCrowdSound(CSFX_Type::sfx_Crowd_Hum)));
    sounds->StopLastPlayedCrowdSound(true);
    SimulateMessageFromPeer("RPC_OnDoBowling", 0.475f, 0.8f, 0.25f, 0.9f, 0.0f, 100);
    const auto comes = [&](CSFX_Type type) { return WaitUntil([&] { return isHeard(sounds->GetCrowdSound(type)); }, 10); };
    EXPECT_TRUE(comes(CSFX_Type::sfx_Medium_landing));
    EXPECT_TRUE(comes(CSFX_Type::sfx_cricket_inGame_bowled_out_01));
    EXPECT_TRUE(isHeard(sounds->m_LastPlayedCrowdSound)) << "a wicket";
    EXPECT_TRUE(comes(CSFX_Type::sfx_ball_keeper_contact_direct));
    Match->Leave();
    AdvanceTime(0.1f);
    EXPECT_FALSE(sounds->m_LastPlayedCrowdSound);
}

TEST_F(OnlineBallOutcomes, EndAChaseOnceItIsWon) {
    StartChase(1);
    Bowl(0.02f, [] {});
    EXPECT_TRUE(Match->IsInProgress()) << "level is not won";
    SimulateMessageFromPeer("RPC_OnDoBowling", 0.02f, 0.8f, 0.25f, 0.9f, 0.0f, 100);
    const auto result = VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::MP_RESULT_PAGE);
    EXPECT_TRUE(WaitUntil([&] { return result->Active; }, 20)) << "a wide was enough";
    EXPECT_EQ(Match->TeamBattingSecond().Score, 2);
    EXPECT_FALSE(Match->IsInProgress());
}

TEST_F(OnlineBallOutcomes, DependOnTheMomentOfRelease) {
    BattingUser->SetEnabled(false);
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::MP_BOWLING_CONTROL_PAGE);
    int precision = -1;
    FindFirstInScenes<MPUIBowlingInputPage>()->OnDoBowling = [&](const auto& input) { precision = input.PrecisionPercent; };
    CarryOutSteps("tap \"LENGTH\"\nswipe \"DRAW A LINE UP\" 0 560\nwait \"RELEASE\"\npause 0.4\ntap \"RELEASE\"");
    ASSERT_TRUE(WaitUntil([&] { return precision >= 0; }, 3));
    EXPECT_LT(precision, 50) << "released too early";
}

TEST_F(OnlineBallOutcomes, AreNotLostByTheBackKey) {
    CarryOutSteps("key escape\nwait \"PLAY ON\"\nkey escape\ngone \"PLAY ON\"\npause 0.5");
    EXPECT_TRUE(Match->IsInProgress());
}

TEST_F(OnlineBallOutcomes, DoNotWaitForWhoNeverBowls) {
    const auto toast = FindFirstInScenes<UIToast>()->m_Text;
    EXPECT_TRUE(WaitUntil([&] { return toast->Text == "Your opponent has 10 seconds left to bowl"; }, 21));
    AdvanceTime(9);
    EXPECT_TRUE(BallResultSymbols().empty());
    EXPECT_TRUE(WaitUntil([&] { return BallResultSymbols().size() == 1; }, 20));
    EXPECT_TRUE(BattingUser->IsEnabled());
    Bowl(0.45f, [] {}); // in time, so that the next delay is the first one again
    EXPECT_TRUE(WaitUntil([&] { return BallResultSymbols().size() == 3; }, 50));
    AdvanceTime(MatchController::SecondsToBowl - 1);
    EXPECT_TRUE(Match->IsInProgress());
    AdvanceTime(2);
    EXPECT_FALSE(Match->IsInProgress());
    EXPECT_EQ(FindFirstInScenes<GameController>()->m_OverText->Text, "Your opponent does not bowl. You have won!");
}

TEST_F(OnlineBallOutcomes, DoNotWaitForWhoNeverChooses) {
    const auto toss = FindFirstInScenes<CoinTossController>();
    const auto mayChoose = [&] { return toss->m_CoinFaceSelectRoot->IsActive() || toss->m_TeamRoleSelectRoot->IsActive(); };
    Match->Leave();
    ProjectInstaller::Get().Signals->Fire(CoinTossStartSignal{});
    AdvanceTime(19);
    EXPECT_TRUE(toss->m_CoinFaceSelectRoot->IsActive());
    AdvanceTime(22);
    EXPECT_FALSE(mayChoose());
}

TEST_F(OnlineBallOutcomes, HangOnNoTossThatWasDrawnBeforeThisDeviceCame) {
    Match->Leave();
    RoomRelay->IsRoomMaster = false;
    SimulateMessageFromPeer("RPC_OnWonCoinToss", true);
    ProjectInstaller::Get().Signals->Fire(CoinTossStartSignal{});
    EXPECT_TRUE(FindFirstInScenes<CoinTossController>()->m_TeamRoleSelectRoot->IsActiveInScene());
    int chosen = 0;
    ProjectInstaller::Get().Signals->Subscribe<CoinTossResultSignal>([&](const auto&) { ++chosen; });
    RoomRelay->IsRoomMaster = true;
    SimulateMessageFromPeer("RPC_AssignIsBatting", true); // the other device has lost the toss, so its choice is ignored
    EXPECT_EQ(chosen, 0);
}

TEST_F(OnlineBallOutcomes, CountNoRunThatWasBrokenOff) {
    const auto running = FindFirstInScenes<MPUIRunningInputPage>();
    const auto isShown = [](const Ref<Button>& button) { return button->Object().IsActiveInScene(); };
    SimulateMessageFromPeer("RPC_OnDoBowling", 0.45f, 0.8f, 0.25f, 0.9f, 0.0f, 100);
    ASSERT_TRUE(WaitUntil([&] { return Match->Ball()->CurrentPosition().z > 3 && Match->Ball()->CurrentPosition().z < 8; }));
    BattingUser->OnShot(true, 0.05f);
    ASSERT_TRUE(WaitUntil([&] { return isShown(running->m_RunButton); }, 3));
    running->OnClick_Run();
    AdvanceTime(0.5f);
    EXPECT_TRUE(isShown(running->m_CancelRunButton));
    running->OnClick_CancelRun();
    EXPECT_TRUE(isShown(running->m_RunButton));
    ASSERT_TRUE(WaitUntil([&] { return BallResultSymbols().size() == 1; }, 40));
    EXPECT_EQ(Score->m_ScoreText->Text + " " + BallResultSymbols().back(), "0/0 ")
        << "the same run, not broken off, is a run out";
}

TEST_F(OnlineBallOutcomes, LeaveTheBatsmenAtTheirEndsWhenAFourFollowsARun) {
    const auto batting = FindFirstInScenes<Batting::BattingTeamController>();
    const uint32_t striker = batting->Striker->PlayerData.ID;
    EXPECT_EQ(Bowl(0.45f,
                   [this] {
                       BattingUser->OnShot(false, 0.5f);
                       BattingUser->OnRun();
                   }),
              "4/0 4 FOUR RUNS");
    EXPECT_TRUE(HasLogged("Single run completed"));
    EXPECT_EQ(batting->Striker->PlayerData.ID, striker);
}

// The last ball of the match before was a wicket, which must not affect the new match.
TEST_F(OnlineBallOutcomes, BeginAnewWithEveryMatch) {
    SimulateMessageFromPeer("RPC_OnDoBowling", 0.475f, 0.8f, 0.25f, 0.9f, 0.0f, 100);
    ASSERT_TRUE(WaitUntil([] { return FindFirstInScenes<UIToast>()->m_Text->Text == "OUT - BOWLED"; }));
    FindFirstInScenes<GameController>()->OnClick_Leave();
    AdvanceTime(1);
    FindFirstInScenes<MatchmakingController>()->Search();
    StartMatch();
    AdvanceTime(1);
    EXPECT_EQ(Bowl(0.45f, [this] { BattingUser->OnShot(false, 0.5f); }), "4/0 4 FOUR RUNS");
}

TEST_F(OnlineBallOutcomes, WinAChaseWithTheRunThatWinsIt) {
    StartChase(0);
    SimulateMessageFromPeer("RPC_OnDoBowling", 0.45f, 0.8f, 0.25f, 0.9f, 0.0f, 100);
    ASSERT_TRUE(WaitUntil([&] { return Match->Ball()->CurrentPosition().z > 3 && Match->Ball()->CurrentPosition().z < 8; }));
    BattingUser->OnShot(true, 0.2f);
    const auto result = VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::MP_RESULT_PAGE);
    EXPECT_TRUE(WaitUntil([&] { return BattingUser->OnRun(), result->Active; }, 20))
        << "the second run, which is run out, took it back";
    EXPECT_EQ(Match->TeamBattingSecond().Score, 1);
    EXPECT_EQ(Match->TeamBattingSecond().Wickets, 0);
}

// All wickets fall by run outs off no-balls, which do not count as balls of the over.
TEST_F(OnlineBallOutcomes, EndTheInningsWithTheLastMan) {
    StartChase(100);
    const auto result = VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::MP_RESULT_PAGE);
    for (int ball = 0; ball < 10; ++ball) {
        ASSERT_FALSE(result->Active);
        SimulateMessageFromPeer("SetNoBall", true);
        SimulateMessageFromPeer("RPC_OnDoBowling", 0.45f, 0.8f, 0.25f, 0.9f, 0.0f, 100);
        ASSERT_TRUE(WaitUntil([&] { return Match->Ball()->CurrentPosition().z > 3 && Match->Ball()->CurrentPosition().z < 8; }));
        BattingUser->OnShot(true, 0.12f);
        BattingUser->OnRun();
        const std::string out = "/" + std::to_string(ball + 1);
        ASSERT_TRUE(WaitUntil([&] { return result->Active || Score->m_ScoreText->Text.ends_with(out); }, 40)) << ball;
    }
    EXPECT_TRUE(result->Active);
    EXPECT_EQ(Match->TeamBattingSecond().Wickets, 10);
}

TEST_F(OnlineBallOutcomes, TellWhoWasAwayThatHeWas) {
    const auto text = FindFirstInScenes<GameController>()->m_OverText;
    const auto stand = [](int seconds) {
        setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(std::getenv("CRICKET_CLOCK_AHEAD")) + seconds).c_str(), true);
    };
    stand(60);
    RoomRelay->RemovePlayer("other");
    EXPECT_EQ(text->Text, "You were away for too long.");
    FindFirstInScenes<GameController>()->OnClick_Next();
    FindFirstInScenes<MatchmakingController>()->Search();
    StartMatch();
    stand(3);
    RoomRelay->RemovePlayer("other");
    EXPECT_EQ(text->Text, "Your opponent has left the match.");
}

TEST_F(OnlineBallOutcomes, KeepTheBatsmanOnThePitch) {
    const auto page = FindFirstInScenes<MPUIBattingInputPage>();
    const auto batting = FindFirstInScenes<Batting::BattingTeamController>();
    for (const float side : {-1.0f, 1.0f}) {
        for (int i = 0; i < 26; ++i) { // few enough steps to fit into the time that the bowler has
            side < 0 ? page->OnClick_MoveLeft() : page->OnClick_MoveRight();
            AdvanceTime(0.5f);
        }
        EXPECT_NEAR(batting->StrikerPosition().x, side * page->m_OneSideDistance3d, 0.13f);
        EXPECT_LE(std::abs(batting->StrikerPosition().x), page->m_OneSideDistance3d);
    }
}

// The device that is not the master shows all movements slightly late, so its camera must change equally late.
TEST_F(OnlineBallOutcomes, AreFollowedByViewAndPeopleAtOnce) {
    RoomRelay->IsRoomMaster = false;
    const auto somebody = FindFirstInScenes<Entities::PlayerEntity>(Search::Active);
    const int id = somebody->Object().Get<NetworkObject>()->Id;
    const auto behindBowler = FindFirstInScenes<CameraSystem>()->m_BowlingCamera;
    float at = 100;
    int balls = 0;
    const auto show = [&](int id, int jumps, float x) {
        at += 1.0f / 60;
        RoomRelay->LatestReceived(
            {{at}, {0}, {balls}, {0.0f}, {0.0f}, {0.0f}, {0.0f}, {id}, {jumps}, {x}, {0.0f}, {0.0f}, {0.0f}});
        AdvanceTime(1.0f / 60);
    };
    for (int i = 0; i < 30; ++i) show(id, 100, 1);
    for (const int ball : {0, 1, 2, 3}) {
        const float before = somebody->Position().x, now = before + 1;
        const bool wasBehind = behindBowler->IsActive();
        if (wasBehind)
            SimulateMessageFromPeer("RPC_OnBatHitHappened", Vec3(0, 0, 9));
        else if (ball == 1)
            SimulateMessageFromPeer("RPC_OnNewBall");
        else
            ++balls; // the message about the new ball is late, but the snapshot already counts the ball
        for (int i = 0; i < 12; ++i) {
            show(id, 101 + ball, now);
            EXPECT_EQ(somebody->Position().x == now, behindBowler->IsActive() != wasBehind) << i;
        }
        EXPECT_EQ(somebody->Position().x, now);
    }
    int next = 0;
    for (const auto& object : FindAllInScenes<NetworkObject>()) next = std::max(next, object->Id + 1);
    SimulateMessageFromPeer("RPC_Create", std::string("yellow_player"), next, Vec3(0), static_cast<int>(somebody->PlayerData.ID));
    const auto made = NetworkObjects::Instance->Find(next);
    AdvanceTime(0.1f);
    EXPECT_LT(made->Position().y, -2) << "he stands in mid-pitch";
    for (int i = 0; i < 12; ++i) show(next, 0, 5);
    EXPECT_EQ(made->Position(), Vec3(5, 0, 0));
}
