// One of the two users plays with a changed game. It sends any values in place of the right ones, and any message at any time.
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Online.h"
#include "match_screens/CNewBattingSelection.h"
#include "multiplayer/PoorConnections.h"

// SECONDS=3600 JOBS=3 SEED=1000 plays for an hour.
class MatchAgainstAChangedGame : public MatchOnPoorConnectionsTest {
protected:
    std::map<std::string, RelayValues> SentBefore; // the last true values of each message
    bool IsSendingOwn = false;
    bool Happens(double chance) { return std::uniform_real_distribution(0.0, 1.0)(Random) < chance; }
    template <class List> auto& OneOf(List& list) { return list[Random() % std::size(list)]; }

    RelayValue AnyValue(int depth = 0) {
        static const std::array whole{0, 1, -1, 2, 3, 7, 21, 23, 99, 255, 256, 40009, INT32_MAX, INT32_MIN};
        static const std::array broken{0.0f, -0.0f, 0.5f, 1.0f, -1.0f, 3.0f, -20.0f, 199.0f, 1e6f, -1e9f, 3e38f, -3e38f, 1e-40f};
        switch (Random() % 7) {
        case 0: return {};
        case 1: return {Random() % 2 == 0};
        case 2: return {static_cast<uint8_t>(Random())};
        case 3: return {OneOf(whole)};
        case 4: return {OneOf(broken)};
        case 5: return {std::string(Random() % 3 ? Random() % 8 : Random() % 9000, static_cast<char>(Random()))};
        default: return {depth > 2 ? RelayValues() : AnyValues(depth + 1)};
        }
    }
    RelayValues AnyValues(int depth = 0) {
        RelayValues values(Random() % 5);
        for (auto& value : values) value = AnyValue(depth);
        return values;
    }
    void ChangeValues(RelayValues& values) {
        if (Happens(0.1)) values = AnyValues();
        if (Happens(0.1)) values.push_back(AnyValue());
        if (Happens(0.1) && !values.empty()) values.pop_back();
        for (size_t changes = Random() % 3; changes > 0 && !values.empty(); --changes) {
            RelayValue& changed = OneOf(values);
            RelayValue other = AnyValue();
            for (int tries = 0; tries < 50 && other.Value.index() != changed.Value.index(); ++tries) other = AnyValue();
            auto* const number = std::get_if<int32_t>(&changed.Value);
            auto* const part = std::get_if<float>(&changed.Value);
            auto* const parts = std::get_if<RelayValues>(&changed.Value);
            if (Happens(0.3) || !(number || part || parts))
                changed = std::move(other);
            else if (parts)
                ChangeValues(*parts);
            else if (part)
                *part *= static_cast<float>(Between(-3, 3));
            else if (*number < 1'000'000)
                *number += static_cast<int>(Random() % 9) - 4;
        }
    }
    // Each match has its own share of changed messages, and of additional ones: at a high rate no match gets far.
    void ChangeGame() {
        const double changed = std::pow(10, -Between(0, 3)), additional = std::pow(10, -Between(0.5, 4));
        SimulatedNetwork::ChangeSentValues = [=, this](const std::string& what, RelayValues& values) {
            if (!IsSendingOwn) SentBefore[what] = values;
            if (IsSendingOwn || Happens(changed)) ChangeValues(values);
        };
        OnFramePhase(FramePhase::FrameEnd, 2000, [=, this](float) {
            if (SentBefore.empty() || !Happens(additional)) return;
            IsSendingOwn = true;
            const auto& [id, values] = *std::next(SentBefore.begin(), static_cast<long>(Random() % SentBefore.size()));
            if (id.starts_with("RPC_"))
                Service<Relay>().Call(RelayTarget::Others, "RPC_CallRPC", {{id}, {values}});
            else if (id.empty())
                Service<Relay>().SendLatest(values);
            else if (Service<Relay>().IsMaster())
                Service<Relay>().SetProperties({{id, {values}}});
            IsSendingOwn = false;
        });
    }
    void PlayMatch() {
        Conditions = {};
        IsScoreChecked = false;
        const size_t changed = static_cast<size_t>(Seed) % 2;
        Start([this, changed] {
            const int coins = S::GetUserCurrency(), caught = Log::CaughtExceptions;
            Random.seed(static_cast<unsigned>(Seed));
            if (ThisDevice == changed) ChangeGame();
            FindOpponent("LEAGUE MATCH");
            PlayOnlineUntil([] { return Shown(Page::RESULT_PAGE) || Shown(Page::MAIN_MENU_PAGE); }, 600);
            const std::string end = Shown(Page::RESULT_PAGE) ? NameOf(Score->MatchResult) : "menu";
            // The changed game decides about the balls that its own user faces, but it cannot end the match.
            if (end == "LOSE") EXPECT_EQ(S::matchEndReasonForMultiplayer, "");
            ReturnToMenu();
            EXPECT_EQ(coins - S::GetUserCurrency(), LeagueMatchCostAfterPrize(end)) << end;
            Log::CaughtExceptions = caught;
        });
        waitpid(ProcessIds[changed], nullptr, 0); // what becomes of the changed game does not matter
        ClocksInSharedMemory->Now[changed] = INFINITY;
        ExpectProcessEnd(1 - changed);
    }
};
TEST_F(MatchAgainstAChangedGame, GoesOnOrEnds) {
    PlayTwoMatches([this] { PlayMatch(); });
}

// The changed game enters the last ball into the score, but the message that ends this ball cannot be read.
TEST_F(MatchAgainstAChangedGame, EndsEvenIfItsLastBallDoesNot) {
    Conditions = {};
    IsScoreChecked = false;
    Start([this] {
        FindOpponent();
        PlayOnlineUntil([this] {
            if (IsBallDue() && Score->GetTotalBalls() == 0) // each innings lasts only one ball
                Score->BowlingSide()->m_BallsBowled = static_cast<int16_t>(S::MaxBallToLoopAGame - 1);
            if (S::ECurrentInning == S::EMatchInnings::SecondInning && S::IsPlayerBatting)
                SimulatedNetwork::ChangeSentValues = [](const std::string& what, RelayValues& values) {
                    if (what == "RPC_SetBallStateForMultiplayer") values.clear();
                };
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
        EXPECT_TRUE(S::IsPlayerBatting || Score->MatchResult == CWorldTourTeam_EMatchStatus::WIN);
        WaitForOtherDeviceAtBarrier(150); // the changed game stays, so nobody else ends the ball
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}
// The changed game releases the ball behind the bat, at 200 km/h, straight at the top of the stumps.
TEST_F(MatchAgainstAChangedGame, BowlsFromTheHandAndNoFasterThanOthers) {
    Conditions = {};
    IsScoreChecked = false;
    Start([this] {
        SimulatedNetwork::ChangeSentValues = [](const std::string& what, RelayValues& values) {
            if (what != "RPC_InitiateBowlingDataSetupForMultiplayerMaster") return;
            values[0] = {200};
            values[4] = {80.0f};
            values[5] = {0.0f}, values[6] = {0.5f}, values[7] = {9.3f};
            values[11] = {0.0f}, values[12] = {0.6f}, values[13] = {10.0f};
        };
        FindOpponent();
        PlayOnlineUntil([this] { return LastBall || Shown(Page::RESULT_PAGE); }); // the other device may have left already
        if (!S::IsPlayerBatting) return;
        const auto& delivery = *CGameModuleHandler::Instance()->BowlingData();
        EXPECT_LT(delivery.startPosition.z, -8);
        EXPECT_LE(delivery.bowlingAttributes.Speed, 160);
        EXPECT_LT(delivery.m_spinAngle, 30);
        EXPECT_LT(delivery.bouncePosition.y, 0.3f);
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}
// The bowler's changed game sends in the last two men of the other side.
TEST_F(MatchAgainstAChangedGame, ChoosesNobodyElsesBatsmen) {
    Conditions = {};
    Start([this] {
        FindOpponent();
        PlayOnlineUntil([] { return static_cast<bool>(Shown(Page::BattingSelection_PAGE)); });
        const auto page = Shown(Page::BattingSelection_PAGE).As<CNewBattingSelection>();
        for (const size_t row : {0, 1, 9, 10}) // taps the first two off, and the last two on
            if (!S::IsPlayerBatting)
                Service<Relay>().Call(RelayTarget::Others, "RPC_CallRPC",
                                      {{std::string("RPC_BatsmanSelected_CNewBattingSelection")},
                                       {RelayValues{{page->m_lstOfBatsmanStrips[row]->m_playerID}}}});
        AdvanceTime(2);
        EXPECT_EQ(page->strikerIndex, 0);
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}
// While a ball that was hit is still in play, the changed game bowls and cancels another one. And one player bowls every over.
TEST_F(MatchAgainstAChangedGame, CancelsNoStrokeAndChangesItsBowler) {
    Conditions = {};
    DoesUserChooseRandomly = IsScoreChecked = false;
    Start([this] {
        constexpr const char* delivery = "RPC_InitiateBowlingDataSetupForMultiplayerMaster";
        SimulatedNetwork::ChangeSentValues = [this](const std::string& what, RelayValues& values) {
            if (what == delivery) SentBefore[what] = values;
            if (what == "RPC_OnBowlerSelectionByUser") values = {{int32_t{LastBall->m_BowlerId}}};
        };
        FindOpponent();
        std::set<int> bowlers;
        int strokes = 0;
        bool isHit = false;
        PlayOnlineUntil([&] {
            const auto ball = CBallFSM::Instance();
            const bool isInAir = ball && ball->m_currentState && ball->IsInState(CBallState_StateEvents::ThirdProjectile);
            if (isInAir && !std::exchange(isHit, true) && !S::IsPlayerBatting) {
                SentBefore[delivery].back() = {true}; // cancelled
                Service<Relay>().Call(RelayTarget::Others, "RPC_CallRPC", {{std::string(delivery)}, {SentBefore[delivery]}});
            }
            if (isHit && IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall)) {
                isHit = false;
                ++strokes;
                if (S::IsPlayerBatting) EXPECT_NE(S::m_EBallType, S::EBallType::DEAD_BALL);
            }
            if (LastBall) bowlers.insert(LastBall->m_BowlerId);
            return (LastBall && Score->BowlingSide()->m_BallsBowled > 6) || Shown(Page::RESULT_PAGE);
        });
        EXPECT_GT(strokes, 0);
        if (S::IsPlayerBatting) EXPECT_EQ(bowlers.size(), 2u);
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}
