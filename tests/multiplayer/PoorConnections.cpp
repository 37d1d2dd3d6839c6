#include "multiplayer/PoorConnections.h"
#include "batting/CBattingPrecisionMeter.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "foundation/EUIPageId.h"
#include "match/FieldWatch.h"
#include "match/RandomPlayer.h"
#include "match_screens/CNewBattingSelection.h"
#include "multiplayer/MatchMakingController.h"
#include "platform/application/Application.h"
#include "platform/core/Random.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/services/Relay.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"

// Both users do everything that is possible online, and the score and the batsmen must always agree with what the field shows.
// Every second match has good connections, every third one is a league match. SECONDS=3600 JOBS=3 SEED=1000 runs for an hour.
class MatchWithAllControls : public MatchOnPoorConnectionsTest {
protected:
    RandomPlayer Controls;
    bool HasRandomFreezes = false;
    bool HappensWithProbability(float chance) { return RandomFloat(0, 1) < chance; }
    void PlayShot() override {
        S::BattingControlType == BattingControlType::Touch ? MatchOnPoorConnectionsTest::PlayShot() : Controls.Bat();
    }
    void RunBetweenWickets() override {}
    void PressExtraButtons() override {
        Controls.CallRuns();
        const bool waits = Shown(Page::BATTING_CONTROL_PAGE) && CBallFSM::Instance()->IsInState(CBallState_StateEvents::InHand);
        const float way = waits ? std::sin(static_cast<float>(Time::Now()) * 2) : 0;
        SetControl("Keyboard/leftArrow", way < -0.8f ? 1.0f : 0.0f);
        SetControl("Keyboard/rightArrow", way > 0.8f ? 1.0f : 0.0f);
        if (HappensWithProbability(0.0005f)) Press(Page::PAUSE_BUTTON_PAGE, "Pause");
        if (HappensWithProbability(0.05f)) Press(Page::PAUSE_PAGE, "Panel/Resume");
        if (HasRandomFreezes && HappensWithProbability(0.0005f)) SimulatedNetwork::Freeze(RandomFloat(0.1f, 2.5f));
    }
    void PlayMatch() {
        const bool isGood = Seed % 2 == 0;
        if (isGood) Conditions = {{{.Loss = 0}, {.Loss = 0}}};
        Start([this] {
            Random::Shared().Seed(static_cast<uint64_t>(Seed) * 2 + ThisDevice);
            HasRandomFreezes = Seed % 4 == 3;
            FieldWatch::StartCheckingScore([this] { Controls.ChooseRandomStyle(); });
            FindOpponent(Seed % 3 ? "ONE AGAINST ONE" : "LEAGUE MATCH");
            PlayToTheEnd();
            WaitForOtherDeviceAtBarrier();
        });
        for (size_t device : {0, 1}) ExpectProcessEnd(device);
        for (const char* kind : {"diary", "read"})
            EXPECT_EQ(ReadFile(DeviceFilePath(0, kind)), ReadFile(DeviceFilePath(1, kind)));
        // On a poor connection, several changes of the field may arrive at once, so that some are missing from the log.
        if (isGood) EXPECT_EQ(ReadFile(DeviceFilePath(0, "moves")), ReadFile(DeviceFilePath(1, "moves")));
        const std::string diary = ReadFile(DeviceFilePath(0, "diary"));
        // A bowler whose controls are covered by a page may run out of time. This ends the match early.
        const bool isCutShort = diary.find("the bowler took too long") != std::string::npos;
        // a complete log has lines for the teams, the scorecards and the balls of two innings
        EXPECT_TRUE(isCutShort || std::ranges::count(diary, '\n') > 52) << diary;
    }
};
TEST_F(MatchWithAllControls, GoesOnToItsEndAsTheFieldShowsIt) {
    PlayTwoMatches([this] { PlayMatch(); });
}

// The bowler oversteps with the first ball, which must be a no-ball. No-balls and cancelled balls that the bowler's device
// reports only after the release must change neither this ball nor the next one.
TEST_F(MatchOnPoorConnectionsTest, BooksWhatWasBowled) {
    Conditions = {};
    DoesUserChooseRandomly = false;
    Start([this] {
        FindOpponent();
        bool hasOverstepped = false;
        PlayOnlineUntil([&] {
            const auto hub = CGameModuleHandler::Instance();
            const auto ball = CBallFSM::Instance();
            if (Shown(Page::BOWLING_CONTROL_PAGE) &&
                CBowlingFSM::Instance()->IsInState(CBowlingState_EStateEvents::BowlingIdleState) &&
                !std::exchange(hasOverstepped, true))
                // The last value is the bowling speed. At 0.9 the bowler oversteps.
                CBowlingInput_DPad::OnInputComplete({0, 0, 6}, 0, 0.9f);
            if (!S::IsPlayerBatting && ball && ball->m_currentState && ball->IsInState(CBallState_StateEvents::ThirdProjectile))
                hub->CancelBall();
            if (!S::IsPlayerBatting && IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall)) hub->NoBall();
            return LastBall && Score->BowlingSide()->m_BallsBowled >= 3;
        });
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    const std::string diary = ReadFile(DeviceFilePath(0, "diary"));
    EXPECT_EQ(diary, ReadFile(DeviceFilePath(1, "diary")));
    const size_t first = diary.find("NO_BALL");
    EXPECT_LT(first, diary.find('\n')) << diary;
    EXPECT_EQ(diary.find("NO_BALL", first + 1), std::string::npos) << diary;
}

// Eight are out, so the next wicket leaves one man who can come in. Neither user is asked who it shall be. An older game asks
// nevertheless, here because its list has one man more: then the bowler is told what he waits for.
class LastManOnline : public MatchOnPoorConnectionsTest, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(AgainstAnOlderGame, LastManOnline, testing::Bool());
TEST_P(LastManOnline, ComesInUnasked) {
    Conditions = {};
    IsScoreChecked = false; // the wicket is made up
    Start([this] {
        FindOpponent();
        int framesOpen = 0, framesSeenByBowler = 0;
        PlayOnlineUntil([&] {
            const auto side = Score->BattingSide();
            const size_t last = GetParam() && S::IsPlayerBatting ? 9 : 10;
            if (IsBallDue() && side->m_TotalWickets == 0) {
                side->m_TotalWickets = 8;
                if (S::ECurrentInning == S::EMatchInnings::FirstInning) side->m_TotalScore = 99; // more than they can chase
                for (size_t i = 2; i < last; ++i) side->m_TeamData[i]->m_bStillToBat = false;
            }
            if (S::IsPlayerBatting && side->m_TotalWickets == 8 &&
                CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile)) {
                const auto hub = CGameModuleHandler::Instance();
                hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
                hub->SetGameReadyForReset(false);
            }
            const auto page = Shown(Page::BATTING_ORDER_SELECTION_PAGE).As<CNewBattingSelectionPage>();
            if (page && S::IsPlayerBatting) page->m_PlayButton->SetActive(++framesOpen > 8 * 60);
            framesSeenByBowler += page && !S::IsPlayerBatting && page->Object().IsActive();
            return Score->GetTotalWickets() == 9 && IsBallDue() && S::ECurrentInning == S::EMatchInnings::SecondInning;
        });
        EXPECT_EQ(framesOpen > 0, GetParam());
        EXPECT_EQ(framesSeenByBowler > 0, GetParam());
        WaitForOtherDeviceAtBarrier();
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    EXPECT_EQ(ReadFile(DeviceFilePath(0, "diary")), ReadFile(DeviceFilePath(1, "diary")));
}

// A user who is about to lose might cheat: keep the opponent waiting for the ball or its outcome, or claim that the opponent
// has left. The opponent must win.
class MatchWithACheat : public MatchOnPoorConnectionsTest, public testing::WithParamInterface<int> {
protected:
    enum { WithholdsBall, WithholdsOutcome, ClaimsOpponentLeft, CancelsBalls, NeverStopsAiming };
    // Cancels every ball during the bowler's run-up.
    static void CancelBall() {
        static bool didRun = false;
        const bool runs = CBowlingFSM::Instance()->IsInState(CBowlingState_EStateEvents::BowlingRunupState);
        if (!std::exchange(didRun, runs) && runs) CGameModuleHandler::Instance()->CancelBall();
    }
    // This device runs slower than the opponent's, so its countdown is still running when the opponent's ends.
    void AimUntilOpponentEndsMatch() {
        EXPECT_TRUE(WaitUntil(
            [frames = 0]() mutable {
                const auto controls = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
                if (controls && ++frames % 60 == 0) controls->OnBowlingControlTouched();
                SimulatedNetwork::Freeze(Time::RealDelta() * 0.8f);
                return static_cast<bool>(Shown(Page::RESULT_PAGE));
            },
            130));
        EXPECT_GT(MatchMakingController::Instance->Timeouts.SecondsLeftToBowl(), 1) << "he has given up himself";
    }
};
INSTANTIATE_TEST_SUITE_P(Ways, MatchWithACheat, testing::Range(0, 5));
TEST_P(MatchWithACheat, IsWonByTheOther) {
    Conditions = {};
    Start([this] {
        FindOpponent();
        PlayOnlineUntil([this] {
            return LastBall && Score->BowlingSide()->m_BallsBowled >= 2 &&
                   (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE));
        });
        // Both devices must have finished the last ball, because its outcome would otherwise be blocked, too.
        WaitForOtherDeviceAtBarrier();
        const bool isCheat = S::IsPlayerBatting == (GetParam() == WithholdsOutcome);
        SimulatedNetwork::AreMessagesBlocked = isCheat && GetParam() < ClaimsOpponentLeft;
        if (isCheat && GetParam() == ClaimsOpponentLeft) Service<Relay>().GiveUpOnPeer();
        const double since = SimulatedNetwork::Now();
        if (isCheat && GetParam() == NeverStopsAiming) AimUntilOpponentEndsMatch();
        std::set<std::string> words; // what the batsman's device shows about each ball
        PlayOnlineUntil([&] {
            if (isCheat && GetParam() == CancelsBalls) CancelBall();
            const auto meter = VQ_UIManager::Instance()->GetPage<CBattingPrecisionMeter>(Page::BATTING_PRECISION_TIMER_PAGE);
            if (!isCheat && meter && meter->m_PointerUI->IsActiveInScene()) words.insert(meter->m_TimingFeedBack->Text);
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
        if (!isCheat) {
            EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::WIN);
            EXPECT_TRUE(GetParam() == ClaimsOpponentLeft || SimulatedNetwork::Now() - since > 60) << "he may take his time";
            EXPECT_LT(SimulatedNetwork::Now() - since, GetParam() == CancelsBalls ? 200 : 130);
        } else if (GetParam() >= CancelsBalls) {
            EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::LOSE);
        }
        if (!isCheat && GetParam() == CancelsBalls) EXPECT_EQ(words, std::set<std::string>{"DEAD BALL"});
        if (GetParam() == NeverStopsAiming)
            EXPECT_TRUE(Score->MatchResultDescription.ends_with(" won: the bowler took too long"));
        WaitForOtherDeviceAtBarrier();
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

// At any time, one device or both lose the connection or become slow, or one game is killed or closed. In any case both must show
// the same result, both users must be told the reason, and each pays the fee once, and only if the match was played.
class InterruptedMatch : public MatchOnPoorConnectionsTest, public testing::WithParamInterface<int> {
protected:
    enum { ConnectionLost, BothConnectionsLost, ConnectionSlow, BothConnectionsSlow, GameKilled, GameClosed };
    const bool IsLeagueMatch = Seed % 2 == 1;
    int Fee(const std::string& end) const { return IsLeagueMatch ? LeagueMatchCostAfterPrize(end) : 0; }
};
INSTANTIATE_TEST_SUITE_P(Ways, InterruptedMatch, testing::Range(0, 6));
TEST_P(InterruptedMatch, EndsForBoth) {
    const int what = GetParam();
    const size_t who = Random() % 2;
    // For every third seed, the connection fails early, often before the first ball.
    const double when = Between(12, Seed % 3 ? 450 : 60);
    if (what == GameClosed)
        // No packets may get lost in this case, because a device reports only once that its game is being closed.
        for (NetworkConditions& weather : Conditions) weather.Loss = 0;
    const double back =
        // an interruption of 10 seconds ends the match; a league match that went on would take too long here
        when + Between(what == BothConnectionsLost || IsLeagueMatch ? 10 : 4, 30);
    for (size_t device : {0, 1}) {
        if (what != BothConnectionsLost && (what != ConnectionLost || device != who)) continue;
        std::erase_if(Conditions[device].Outages, [&](const SimulatedOutage& outage) { return outage.To > when; });
        Conditions[device].Outages.push_back({when, back, true});
    }
    for (size_t device : {0, 1})
        if (what == BothConnectionsSlow || (what == ConnectionSlow && device == who)) Conditions[device].SlowdownStartTime = when;
    Start([&, this] {
        S::IsMatchCompleted = true; // as a super over or a match of the daily world cup leaves it
        const int coins = S::GetUserCurrency();
        FindOpponent(IsLeagueMatch ? "LEAGUE MATCH" : "ONE AGAINST ONE");
        const bool leaves = what >= GameKilled && ThisDevice == who;
        PlayOnlineUntil([&] {
            return (leaves && SimulatedNetwork::Now() > when) || Shown(Page::RESULT_PAGE) || Shown(Page::MAIN_MENU_PAGE);
        });
        if (leaves && SimulatedNetwork::Now() > when) {
            MatchLog << "gone" << std::endl;
            std::ofstream(DeviceFilePath(ThisDevice, "costs"))
                << (Preferences::Get("OnlineMatchUntold", "").empty() ? 0 : Fee("LOSE"));
            if (what == GameClosed) Application::Quitting();
            ClocksInSharedMemory->Now[ThisDevice] = INFINITY;
            _exit(0);
        }
        const std::string end = Shown(Page::RESULT_PAGE) ? NameOf(Score->MatchResult) : "menu";
        MatchLog << end << " " << SimulatedNetwork::Now() << std::endl;
        EXPECT_TRUE(end != "menu" || WaitUntil([] { return static_cast<bool>(Shown(Page::GENERIC_DB)); }, 1))
            << "nobody says why there is no match";
        if (what < GameKilled) WaitForOtherDeviceAtBarrier();
        ReturnToMenu();
        AdvanceTime(10);
        EXPECT_TRUE(Shown(Page::MAIN_MENU_PAGE)) << "the match has come after him";
        EXPECT_EQ(coins - S::GetUserCurrency(), Fee(end)) << end;
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    std::array<std::string, 2> ends;
    std::array<double, 2> times{};
    for (size_t device : {0, 1}) {
        std::istringstream lines(ReadFile(DeviceFilePath(device, "diary")));
        for (std::string line; std::getline(lines, line);) std::istringstream(line) >> ends[device] >> times[device];
    }
    const std::string said = ends[who] + " " + ends[1 - who];
    SCOPED_TRACE("what: " + std::to_string(what) + " at " + std::to_string(when) + ": " + said + " at " +
                 std::to_string(times[1 - who]));
    if (ends[who] == "gone") {
        Start(
            who,
            // The user of the closed game starts it again.
            [&, this] {
                ReturnToMenu();
                EXPECT_EQ(std::to_string(25000 - S::GetUserCurrency()), ReadFile(DeviceFilePath(who, "costs")));
            },
            ProcessIds[who]);
        ExpectProcessEnd(who);
        EXPECT_TRUE(said == "gone WIN" || said == "gone menu");
        // The goodbye only counts after all earlier messages. If an outage has swallowed one, it is sent again up to 2.5 seconds
        // later, but not by a game that is closed by then.
        const auto isGoodbyeLost = [when](const NetworkConditions& line) {
            return std::ranges::any_of(line.Outages, [when](const SimulatedOutage& outage) {
                return outage.From < when + 0.4 && outage.To > when - 2.5;
            });
        };
        const bool isHeard = what == GameClosed && std::ranges::none_of(Conditions, isGoodbyeLost);
        EXPECT_LT(times[1 - who], when + (isHeard ? 3 : 16));
        // Each device lost its own connection, so each user sees a defeat, but the server counts the match for neither.
    } else if (what == BothConnectionsLost && times[who] > when)
        EXPECT_TRUE(said == "LOSE LOSE" || said == "menu menu");
    else
        EXPECT_TRUE(said == "LOSE WIN" || said == "menu menu" || said == "DRAW DRAW" ||
                    (said == "WIN LOSE" && (what == BothConnectionsSlow || times[who] > when + 30 || times[who] < when)));
}
