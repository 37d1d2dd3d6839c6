// One of the users leaves the game for some seconds, for example because of a phone call. This may happen at any moment, also
// between two states of the game. No match may hang or show up on top of the menu, and both devices must report the same result.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Online.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/WaitingCover.h"
#include "match/Overs.h"
#include "menus/QuitGame.h"
#include "multiplayer/MatchMakingController.h"
#include "multiplayer/PoorConnections.h"
#include "platform/services/Relay.h"

class MatchWithShortAbsence : public MatchOnPoorConnectionsTest, public testing::WithParamInterface<int> {
protected:
    enum {
        LeaveDuringTossLoad,
        LeaveBeforeGroundLoad,
        LeaveDuringGroundLoad,
        LeaveBeforeSecondInningsLoad,
        LeaveDuringSecondInningsLoad,
        LeaveDuringLastBallOutcome,
        LeaveDuringMenuLoad
    };
    const size_t LeavingDevice = static_cast<size_t>(GetParam() + Seed) % 2;
    bool IsTimeToLeave() const {
        using enum CGameState_StateEvents;
        const bool isReply = S::ECurrentInning == S::EMatchInnings::SecondInning;
        const bool isLoading = static_cast<bool>(Shown(Page::Loading_PAGE));
        switch (GetParam()) {
        case LeaveDuringTossLoad:
            return Game->IsCurrentState(TOSS_STATE) &&
                   !Shown(Page::TossResult_PAGE).As<CNewTossPage>()->m_IsFadeOutEffectCompleted;
        case LeaveBeforeGroundLoad: return Game->IsCurrentState(FIRST_INNING_ENTRY_STATE) && isLoading;
        case LeaveDuringGroundLoad: return Game->IsCurrentState(LOADING_STATE) && !isReply;
        case LeaveBeforeSecondInningsLoad: return Game->IsCurrentState(SECOND_INNING_ENTRY_STATE) && isLoading;
        case LeaveDuringSecondInningsLoad: return Game->IsCurrentState(LOADING_STATE) && isReply;
        case LeaveDuringLastBallOutcome:
            return isReply && Score->GetTotalBalls() >= S::MaxBallToLoopAGame - 1 &&
                   IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall);
        default: return false;
        }
    }
    // The user is away for five seconds: the device is frozen, or the game is paused behind another window.
    void Leave() {
        Engine::NotifyAppPaused(true);
        Seed % 2 ? SimulatedNetwork::Freeze(5) : AdvanceTime(5);
        Engine::NotifyAppPaused(false);
    }
};
INSTANTIATE_TEST_SUITE_P(Moments, MatchWithShortAbsence, testing::Range(0, 7));
TEST_P(MatchWithShortAbsence, EndsForBoth) {
    Conditions = {};
    Start([this] {
        const int coins = S::GetUserCurrency();
        FindOpponent("LEAGUE MATCH");
        bool hasLeft = false;
        PlayOnlineUntil([&] {
            if (S::MaxBallToLoopAGame > Overs::BallsPerOver() &&
                Game->IsCurrentState(CGameState_StateEvents::FIRST_INNING_ENTRY_STATE))
                S::MaxBallToLoopAGame = static_cast<int16_t>(Overs::BallsPerOver());
            if (ThisDevice == LeavingDevice && !hasLeft && IsTimeToLeave()) {
                hasLeft = true;
                Leave();
            }
            return Shown(Page::RESULT_PAGE) || Shown(Page::MAIN_MENU_PAGE);
        });
        EXPECT_TRUE(hasLeft || ThisDevice != LeavingDevice ||
                    GetParam() >= LeaveDuringLastBallOutcome); // the match may end before its last ball
        const std::string end = Shown(Page::RESULT_PAGE) ? NameOf(Score->MatchResult) : "menu";
        MatchLog << end << std::endl;
        WaitForOtherDeviceAtBarrier();
        EXPECT_TRUE(end != "menu" || WaitUntil([] { return static_cast<bool>(Shown(Page::GENERIC_DB)); }, 1))
            << "nobody says why there is no match";
        if (end == "menu")
            EXPECT_EQ(Preferences::Get("OnlineMatchUntold", ""), "") << "he would lose a match that was never played";
        if (GetParam() == LeaveDuringMenuLoad && ThisDevice == LeavingDevice) {
            EXPECT_TRUE(WaitUntil(
                [frames = 0]() mutable {
                    if (++frames % 30 == 0)
                        for (const char* button : {"Reward/Won/Collect", "Reward/Lost/Collect", "Next"})
                            Press(Page::RESULT_PAGE, button);
                    Press(Page::SCORE_CARD_PAGE, "Next");
                    return static_cast<bool>(Shown(Page::Loading_PAGE));
                },
                90));
            Leave();
        }
        ReturnToMenu();
        AdvanceTime(10);
        EXPECT_TRUE(Shown(Page::MAIN_MENU_PAGE)) << "the match has come after him";
        EXPECT_EQ(coins - S::GetUserCurrency(), LeagueMatchCostAfterPrize(end)) << end;
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    const std::string his = ReadFile(DeviceFilePath(LeavingDevice, "diary")),
                      others = ReadFile(DeviceFilePath(1 - LeavingDevice, "diary"));
    const auto said = [](const std::string& diary) { // the file has a line for each ball, and the result in the last line
        const size_t last = diary.find_last_of('\n', diary.size() - 2);
        return diary.substr(last == std::string::npos ? 0 : last + 1);
    };
    const std::string both = said(his) + said(others);
    if (GetParam() <= LeaveDuringGroundLoad)
        EXPECT_EQ(both, "menu\nmenu\n");
    else if (GetParam() <= LeaveDuringSecondInningsLoad)
        EXPECT_EQ(both, "LOSE\nWIN\n");
    else
        EXPECT_TRUE(both == "LOSE\nWIN\n" || both == "WIN\nLOSE\n" || both == "DRAW\nDRAW\n") << both;
}

// Somebody does not do what is needed before the first ball. Both users must read who that was.
TEST_F(MatchOnPoorConnectionsTest, TellsBothWhyItNeverBegan) {
    Conditions = {};
    Start([this] {
        struct {
            bool IsReady[2];
            const char* Reasons[2];
        } const cases[]{
            {{false, false}, {"YOU DID NOT TAP GET READY.", "YOU DID NOT TAP GET READY."}},
            {{true, false}, {"YOUR OPPONENT WAS NOT READY.", "YOU DID NOT TAP GET READY."}},
            {{false, true}, {"YOU DID NOT TAP GET READY.", "YOUR OPPONENT WAS NOT READY."}},
            // The first user does not call the toss, so the second one wins it, but does not choose either.
            {{true, true}, {"YOUR OPPONENT DID NOT CHOOSE BAT OR BOWL IN TIME.", "YOU DID NOT CHOOSE BAT OR BOWL IN TIME."}},
        };
        for (const auto& [isReady, reasons] : cases) {
            FindOpponent("ONE AGAINST ONE", false, isReady[ThisDevice]);
            EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::GENERIC_DB)); }, 90));
            EXPECT_EQ(CGenericDB::Get()->m_TxtDescription->Text, std::string("SESSION TIMED OUT!\n") + reasons[ThisDevice]);
            WaitForOtherDeviceAtBarrier();
            ReturnToMenu();
        }
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

// One user is away for longer, because a laptop was closed or a phone sleeps. After eight seconds the opponent wins the match. If
// both users were away, the server decides that nobody has won.
class MatchWithLongAbsenceTest : public MatchOnPoorConnectionsTest, public testing::WithParamInterface<std::array<int, 2>> {};
INSTANTIATE_TEST_SUITE_P(Seconds, MatchWithLongAbsenceTest,
                         testing::Values(std::array{12, 0}, std::array{100, 0}, std::array{12, 30}));
TEST_P(MatchWithLongAbsenceTest, IsWonOnlyByWhoStays) {
    Conditions = {};
    Start([this] {
        const int coins = S::GetUserCurrency();
        FindOpponent("LEAGUE MATCH");
        PlayOnlineUntil([this] { return LastBall && (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE)); });
        WaitForOtherDeviceAtBarrier();
        const size_t who = (ThisDevice + static_cast<size_t>(Seed)) % 2;
        const int seconds = GetParam()[who], others = GetParam()[1 - who];
        if (seconds > 60)
            Conditions[ThisDevice].Outages.push_back({SimulatedNetwork::Now(), SimulatedNetwork::Now() + seconds, true});
        if (seconds) SimulatedNetwork::Freeze(seconds);
        PlayOnlineUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        WaitForOtherDeviceAtBarrier(160);
        const std::string end = seconds ? "LOSE" : "WIN";
        EXPECT_EQ(NameOf(Score->MatchResult), end);
        const std::string word = !seconds ? "won" : others || seconds > 60 ? "cut" : "lost";
        EXPECT_EQ(Preferences::Get("OnlineMatchUntold", ""), "room " + word); // the result that will be reported to the server
        ReturnToMenu();
        EXPECT_EQ(coins - S::GetUserCurrency(), LeagueMatchCostAfterPrize(end));
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

// Something happens on the bowler's device just after the last ball was entered into the score, of which this device has not
// heard yet. Each innings lasts only one ball.
class MatchAtItsLastBall : public MatchOnPoorConnectionsTest {
protected:
    std::atomic<bool>& IsLastBallInScore = *AllocateSharedMemory<std::atomic<bool>>();
    void PlayToResult(const std::function<void()>& actAsBowler) {
        bool hasActed = false;
        PlayOnlineUntil([&] {
            const bool isReply = S::ECurrentInning == S::EMatchInnings::SecondInning;
            if (IsBallDue() && Score->GetTotalBalls() == 0)
                Score->BowlingSide()->m_BallsBowled = static_cast<int16_t>(S::MaxBallToLoopAGame - 1);
            if (isReply) HasPlayedStroke = true; // the batsman leaves the last ball alone, so he does not win
            if (isReply && S::IsPlayerBatting && Score->GetTotalBalls() == S::MaxBallToLoopAGame) IsLastBallInScore = true;
            if (isReply && !S::IsPlayerBatting && IsLastBallInScore && !std::exchange(hasActed, true)) actAsBowler();
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
    }
};

// The batsman makes the winning run, and closes the game as soon as he reads that he has won. This is lost with the packets that
// are under way then. The bowler must not win, too.
TEST_F(MatchOnPoorConnectionsTest, HasOneWinnerWhoClosesTheGameAtOnce) {
    Conditions = {{{.MinLatency = 0.3, .MaxLatency = 0.35, .Loss = 0}, {.MinLatency = 0.3, .MaxLatency = 0.35, .Loss = 0}}};
    IsScoreChecked = false; // the runs before the last ball are made up
    std::atomic<bool>& isClosed = *AllocateSharedMemory<std::atomic<bool>>();
    Start([&, this] {
        FindOpponent();
        PlayOnlineUntil([&] {
            if (IsBallDue() && Score->GetTotalBalls() == 0)
                S::ECurrentInning == S::EMatchInnings::SecondInning
                    ? Score->BattingSide()->m_TotalScore = static_cast<int16_t>(Score->GetTargetScore())
                    : Score->BowlingSide()->m_BallsBowled = static_cast<int16_t>(S::MaxBallToLoopAGame - 1);
            return isClosed || Shown(Page::RESULT_PAGE);
        });
        if (S::IsPlayerBatting) {
            EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::WIN);
            isClosed = true;
            return;
        }
        Conditions[ThisDevice].Outages.push_back({SimulatedNetwork::Now(), SimulatedNetwork::Now() + 2, true});
        PlayOnlineUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::LOSE);
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

// The bowler gives up. The batsman's device may already show and report the result, so that must not change, and both must agree
// on it.
TEST_F(MatchAtItsLastBall, CannotBeGivenUp) {
    Conditions = {};
    Start([&, this] {
        FindOpponent();
        PlayToResult([] {
            const bool isDecidedHere = MatchMakingController::IsResultDecided();
            VQ_UIManager::Instance()->GetPage<QuitGame>(Page::QUIT_GAME_POPUP)->onClickYes();
            EXPECT_TRUE(isDecidedHere || FindFirstInScenes<WaitingCover>()->m_Cover->IsActive())
                << "he could resume before the other device has answered";
        });
        const std::string result = NameOf(Score->MatchResult);
        AdvanceTime(3);
        EXPECT_EQ(NameOf(Score->MatchResult), result) << "it has changed on the result page";
        EXPECT_EQ(Preferences::Get("OnlineMatchUntold", ""), result == "WIN"    ? "room won"
                                                             : result == "LOSE" ? "room lost"
                                                                                : "room tied");
        std::ofstream(DeviceFilePath(ThisDevice, "result")) << result;
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    const std::string both = ReadFile(DeviceFilePath(0, "result")) + " " + ReadFile(DeviceFilePath(1, "result"));
    EXPECT_TRUE(both == "WIN LOSE" || both == "LOSE WIN" || both == "DRAW DRAW") << both;
}

// The bowler minimises the game, and only the batsman's device knows that he has won. His device must not report a defeat,
// either.
TEST_F(MatchAtItsLastBall, IsNotLostByTheBowlerWhoMinimisesTheGameAtIt) {
    Conditions = {{{.MinLatency = 0.06}, {.MinLatency = 0.06}}}; // the outcome of the last ball is still on its way
    Start([this] {
        FindOpponent();
        PlayOnlineUntil(IsBallDue);
        Score->BattingSide()->m_TotalScore = 10; // more than a wide or a no-ball can bring the other side
        PlayToResult([] {
            Engine::NotifyAppPaused(true);
            SimulatedNetwork::Freeze(5);
            Engine::NotifyAppPaused(false);
        });
        // While the banner of a wicket is shown, minimising the game does not end the match.
        const bool isKnown = Score->MatchResult == CWorldTourTeam_EMatchStatus::WIN;
        EXPECT_EQ(Preferences::Get("OnlineMatchUntold", ""), S::IsPlayerBatting ? "room lost"
                                                             : isKnown          ? "room won"
                                                                                : "room left");
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

// The bowler's connection breaks, so that he never hears of his victory. His device must not report a defeat: the server then
// tells it that the batsman has lost.
TEST_F(MatchAtItsLastBall, IsNotLostByTheBowlerWhoNeverHearsOfIt) {
    Conditions = {{{.MinLatency = 0.06}, {.MinLatency = 0.06}}}; // the outcome of the last ball is still on its way
    Start([this] {
        FindOpponent();
        PlayOnlineUntil(IsBallDue);
        Score->BattingSide()->m_TotalScore = 10; // more than a wide or a no-ball can bring the other side
        PlayToResult([] { Conditions[ThisDevice].Outages.push_back({SimulatedNetwork::Now(), INFINITY, true}); });
        EXPECT_EQ(Preferences::Get("OnlineMatchUntold", ""), S::IsPlayerBatting ? "room lost" : "room cut");
        EXPECT_EQ(Score->MatchResultDescription == "The server cannot be reached", !S::IsPlayerBatting);
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}
