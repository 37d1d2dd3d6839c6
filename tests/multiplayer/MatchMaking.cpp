#include "multiplayer/MatchMaking.h"

#include <unistd.h>

#include "GameTest.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGamePlayState.h"
#include "flow/CLoadingState.h"
#include "foundation/CGenericDB.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/InningEntryStates.h"
#include "match/WholeMatch.h"
#include "multiplayer/BallDataInputsForMultiplayer.h"
#include "multiplayer/MatchMakingController.h"
#include "multiplayer/TestRelay.h"
#include "netmatch/CustomProperties.h"
#include "platform/interface/Interface.h"
#include "platform/online/Identity.h"
#include "platform/online/OnlineRelay.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "services/StubServerBackend.h"
#include "tournaments/TournamentEnums.h"

using Keys = MatchMaking::Keys;
using EGameMode = CGameFSM::EGameMode;

class OpponentSearch : public GameTest {
protected:
    std::shared_ptr<TestRelay> RoomRelay = std::make_shared<TestRelay>();
    void SetUp() override {
        GameTest::SetUp();
        ServiceSlot<Relay>() = RoomRelay;
        OpenScene("BaseScene");
    }
    void TearDown() override {
        GameTest::TearDown();
        ServiceSlot<Relay>().reset();
    }
    std::shared_ptr<Match> RequestMatch(int fillTimeout = 0) {
        MatchRequest request;
        request.Type = EMatchRequestType::JoinOrCreateRandom;
        request.ExpectedPlayers = request.MinStartPlayers = 2;
        request.AutoStart = true;
        request.FillTimeout = fillTimeout;
        request.TeamId = "7";
        return MatchMaking::Instance->Run(request);
    }
    int RemainingFillTimeout() { return std::get<int32_t>(RoomRelay->Properties("")[Keys::FillTimeout].Value); }
};

TEST_F(OpponentSearch, StartsWithTheSecondPlayer) {
    const auto match = RequestMatch();
    int waits = 0, starts = 0;
    match->WaitingForPlayers.Add([&](Match&) { ++waits; });
    match->Started.Add([&](Match&) { ++starts; });
    AdvanceTime(3);
    EXPECT_TRUE(match->IsInRoom());
    EXPECT_GT(waits, 100);
    RoomRelay->AddPlayer("spectator", {{Keys::IsSpectator, {true}}});
    AdvanceTime(2);
    EXPECT_EQ(starts, 0);
    EXPECT_EQ(match->GetPlayerCount(true), 2);
    RoomRelay->AddPlayer("other", {{Keys::TeamId, {std::string("9")}}});
    AdvanceTime(2);
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(match->LocalTeamId(), "7");
    EXPECT_TRUE(RoomRelay->Properties("").contains("C1_me"));
}

TEST_F(OpponentSearch, GoesOnWithWhoeverIsThereWhenTheTimeIsOver) {
    const auto match = RequestMatch(3);
    AdvanceTime(2);
    EXPECT_LT(RemainingFillTimeout(), 3);
    EXPECT_FALSE(match->HasStarted);
    AdvanceTime(4);
    EXPECT_TRUE(match->HasStarted);
}

TEST_F(OpponentSearch, WaitsForNobodyWhoComesButDoesNotBegin) {
    RoomRelay->IsRoomMaster = false;
    const auto match = RequestMatch();
    RoomRelay->AddPlayer("other");
    AdvanceTime(8);
    EXPECT_EQ(match->GetPlayerCount(true), 2);
    AdvanceTime(4);
    EXPECT_EQ(match->GetPlayerCount(true), 1);
    EXPECT_FALSE(match->HasStarted);
}

// The connection of a device that the server pairs with `Other` at each search. Packets arrive at once.
struct ConnectionToOne : Online::ServerConnection {
    const std::string Key;
    const bool IsMaster;
    ConnectionToOne* Other = nullptr;
    std::function<void(const std::string&)> OnPacket;
    double SecondsWithoutServer = 0;
    explicit ConnectionToOne(bool isMaster)
        : Key(Online::Credentials::OfDevice(isMaster ? "master" : "guest").User.PublicKey), IsMaster(isMaster) {}
    const std::string& DevicePublicKey() const override { return Key; }
    bool IsConnected() const override { return SecondsWithoutServer == 0; }
    double SecondsDisconnected() const override { return SecondsWithoutServer; }
    int RoundTrip() const override { return 20; }
    void StartRequest(const std::string& request, const std::string&, bool, ResponseCallback answered) override {
        if (request == "Seek")
            answered(R"({"Value":[")" + Other->Key + (IsMaster ? R"(",true,"room"]})" : R"(",false,"room"]})"));
    }
    void ConnectPeer(const std::string&, const std::string&, std::function<void(const std::string&)> heard) override {
        OnPacket = std::move(heard);
    }
    void DisconnectPeer() override { OnPacket = {}; }
    void Send(const std::string& packet) override {
        if (Other->OnPacket) Other->OnPacket(packet);
    }
};

TEST_F(OpponentSearch, GoesOnWhenTheOpponentLeavesJustBeforeTheMatchBegins) {
    const auto own = std::make_shared<ConnectionToOne>(true), other = std::make_shared<ConnectionToOne>(false);
    own->Other = other.get();
    other->Other = own.get();
    const auto relay = std::make_shared<Online::OnlineRelay>([own] { return own; });
    Online::OnlineRelay opponent([other] { return other; });
    ServiceSlot<Relay>() = relay;
    const auto match = RequestMatch();
    const auto isReady = [&] { return relay->Properties("").contains(Keys::MatchReady); };
    const auto waitUntil = [&](const std::function<bool()>& holds) {
        return WaitUntil([&] {
            relay->Update(1 / 60.0);
            opponent.Update(1 / 60.0);
            return holds();
        });
    };
    opponent.Connect("1.0");
    opponent.JoinOrCreate("", {}, "", "");
    ASSERT_TRUE(waitUntil(isReady));
    ASSERT_FALSE(match->HasStarted);
    opponent.Leave();
    AdvanceTime(1);
    EXPECT_FALSE(match->HasStarted);
    EXPECT_FALSE(isReady());
    opponent.JoinOrCreate("", {}, "", "");
    EXPECT_TRUE(waitUntil([&] { return match->HasStarted; }));
    EXPECT_EQ(match->GetPlayerCount(true), 2);
}

// An opponent can send so much that the server disconnects this device for a moment. If he then claims that it has timed out, he
// must not win by that. After a longer outage it is true.
TEST_F(OpponentSearch, FindsNobodyWhoWinsByBreakingTheLineForAMoment) {
    for (const double outage : {0.3, 5.0}) {
        const auto own = std::make_shared<ConnectionToOne>(true), other = std::make_shared<ConnectionToOne>(false);
        own->Other = other.get();
        other->Other = own.get();
        Online::OnlineRelay relay([own] { return own; }), opponent([other] { return other; });
        const auto play = [&](int seconds) {
            for (int frame = 0; frame < seconds * 60; ++frame)
                for (Online::OnlineRelay* each : {&relay, &opponent}) each->Update(1 / 60.0);
        };
        for (Online::OnlineRelay* each : {&relay, &opponent}) {
            each->Connect("1.0");
            each->JoinOrCreate("", {}, "", "");
        }
        play(30);
        ASSERT_EQ(relay.Players().size(), 2u);
        own->SecondsWithoutServer = outage;
        relay.Update(1 / 60.0);
        own->SecondsWithoutServer = 0;
        play(1);
        opponent.GiveUpOnPeer();
        EXPECT_EQ(relay.State() == RelayState::InRoom, outage < 1) << outage;
    }
}

TEST_F(OpponentSearch, LeavesTheDecisionsToTheMaster) {
    RoomRelay->IsRoomMaster = false;
    const auto match = RequestMatch(3);
    RoomRelay->AddPlayer("other");
    AdvanceTime(6);
    EXPECT_EQ(RemainingFillTimeout(), 3);
    EXPECT_FALSE(match->HasStarted);
    RoomRelay->SetProperties({{Keys::MatchReady, {true}}}, "");
    AdvanceTime(0.1f);
    EXPECT_TRUE(match->HasStarted);
}

TEST_F(OpponentSearch, ServesOnlyTheLatestRequestAndNeverLooksForAMatchAgainThatHasBegun) {
    const auto first = RequestMatch(), second = RequestMatch();
    AdvanceTime(0.1f);
    EXPECT_EQ(MatchMaking::Instance->CurrentMatch(), second);
    RoomRelay->AddPlayer("other");
    AdvanceTime(2);
    ASSERT_TRUE(second->HasStarted);
    std::vector<std::string> lost;
    second->Disconnected.Add([&](Match&, std::string why) { lost.push_back(why); });
    RoomRelay->Leave();
    AdvanceTime(3);
    RoomRelay->CurrentState = RelayState::InRoom;
    AdvanceTime(0.1f);
    RoomRelay->CurrentState = RelayState::Idle;
    AdvanceTime(3);
    EXPECT_EQ(lost, (std::vector<std::string>{"Room Disconnected", "Connection lost"}));
    EXPECT_EQ(RoomRelay->CurrentState, RelayState::Ready); // the relay has connected again, but has not entered a room
    const auto third = RequestMatch();
    AdvanceTime(2);
    EXPECT_EQ(RoomRelay->CurrentState, RelayState::InRoom);
    MatchMaking::Instance->Leave();
    EXPECT_EQ(RoomRelay->CurrentState, RelayState::Ready);
    EXPECT_FALSE(MatchMaking::Instance->CurrentMatch());
}

TEST_F(OpponentSearch, MeetsOnlyThoseOfTheSameVersion) {
    for (const auto& [given, shared] : {std::pair("2.3", "2.3"), {"2.3.0", "2.3.0"}, {"1.05.3", "1.5.3"}})
        EXPECT_EQ(PhotonAppSettings::AppVersion(given), shared);
    for (const char* wrong : {"", "1", "1.", "1.2.3.4.5", "1.a", "-1.2", "1 2"})
        EXPECT_THROW(PhotonAppSettings::AppVersion(wrong), std::invalid_argument) << wrong;
}

class OnlineMatchTest : public OpponentSearch {
protected:
    void StartMatch(EGameMode mode) {
        CGameFSM::S_FSM->CurrentGameMode = mode;
        CGameSettings::m_PlayerTeamIDForMultiplayer = 7;
        MatchMakingController::Instance->StartMatchMaking(mode);
        AdvanceTime(1);
        RoomRelay->AddPlayer("other", {{Keys::TeamId, {std::string("9")}}});
        AdvanceTime(1);
    }
    std::string DialogText() {
        const auto dialog = CGenericDB::Get();
        return dialog && dialog->Object().IsActive() ? dialog->m_TxtDescription->Text : "";
    }
};

TEST_F(OnlineMatchTest, OfTheLeagueIsNeverAgainstTheOwnTeam) {
    bool hasBegun = false;
    MatchMakingController::Instance->OnStartGameEvent.Add([&] { hasBegun = true; });
    StartMatch(EGameMode::VPLMultiplayer);
    EXPECT_TRUE(hasBegun);
    EXPECT_EQ(RoomRelay->AvoidedTeam, "7");
    MatchMaking::Instance->Leave();
    StartMatch(EGameMode::Multiplayer);
    EXPECT_EQ(RoomRelay->AvoidedTeam, "");
}

TEST_F(OnlineMatchTest, IsNeverAgainstASideThatDoesNotExist) {
    const auto side = [](int id) {
        auto team = std::make_shared<QWTeamData>();
        team->ID = id;
        return team;
    };
    int begun = 0;
    MatchMakingController::Instance->OnStartGameEvent.Add([&] { ++begun; });
    DataManager::Instance()->teamsData = {side(7), side(8)};
    StartMatch(EGameMode::Multiplayer);
    EXPECT_EQ(begun, 0);
    AdvanceTime(3);
    EXPECT_TRUE(MatchMaking::Instance->CurrentMatch()) << "somebody else is looked for";
    MatchMaking::Instance->Leave();
    DataManager::Instance()->teamsData = {side(7), side(9)};
    StartMatch(EGameMode::Multiplayer);
    EXPECT_EQ(begun, 1);
}

TEST_F(OnlineMatchTest, BooksABallAsItsMasterDidAndOnlyWhatABallCanBe) {
    BallDataInputsForMultiplayer ball;
    EXPECT_EQ(ball.GetParameters().size(), 54u);
    ball.a_RunsScored = 4;
    ball.m_LastBallShotType = "Drive";
    ball.a_WicketType = CGameSettings::EWicketType::CATCH;
    ball.m_CurrentBowlerId = 31;
    std::vector<int> booked;
    MatchMakingController::OnBallInputReceived = [&](const BallDataInputsForMultiplayer& block) {
        EXPECT_EQ(block.m_LastBallShotType, "Drive");
        EXPECT_EQ(block.m_CurrentBowlerId, 31);
        booked.push_back(block.a_RunsScored);
    };
    StartMatch(EGameMode::Multiplayer);
    // This device is the master, so the ball is already in its score.
    RoomProperties::Get().ShareBallDataInput(ball.GetParameters());
    EXPECT_TRUE(booked.empty());
    RoomRelay->IsRoomMaster = false;
    RoomProperties::Get().ShareBallDataInput(ball.GetParameters());
    RoomProperties::Get().ShareBallDataInput(ball.GetParameters());
    EXPECT_EQ(booked, (std::vector{4, 4}));
    for (const auto& [at, wrong] : {std::pair(0, RelayValue{1000}), {1, {5}}, {0, {4.0f}}, {21, {1}}}) {
        RelayValues values = ball.GetParameters();
        values[static_cast<size_t>(at)] = wrong;
        RoomProperties::Get().ShareBallDataInput(values);
    }
    RoomRelay->SetProperties({{"BallDataInput", {}}}, "");
    EXPECT_EQ(LogLines.back(), "error: BallDataInputsForMultiplayer is null!!!");
    EXPECT_EQ(booked.size(), 2u);
}

TEST_F(OnlineMatchTest, PropertiesHaveTypesAndDefaults) {
    StartMatch(EGameMode::Multiplayer);
    auto& me = PlayerProperties::GetOrCreate("me");
    EXPECT_EQ(&me, &PlayerProperties::GetOrCreate("me"));
    EXPECT_FALSE(me.IsBatting());
    EXPECT_EQ(me.TeamId(), 0u);
    EXPECT_FALSE(me.PrefabName());
    EXPECT_EQ(RoomProperties::Get().BallCollisionParams(), "");
    me.ShareIsBatting(true);
    EXPECT_EQ(std::get<int32_t>(RoomRelay->Properties("me")["is-batting"].Value), 1);
    me.ShareTeamId(INT32_MAX);
    EXPECT_THROW(me.ShareTeamId(1u + INT32_MAX), std::runtime_error);
    EXPECT_EQ(me.TeamId(), static_cast<uint32_t>(INT32_MAX));
    EXPECT_THROW(me.Get_string("is-batting"), std::bad_variant_access);
    EXPECT_THROW(PlayerProperties::GetOrCreate(""), std::runtime_error);
    RoomRelay->IsRoomMaster = false;
    EXPECT_THROW(PhotonUtils::AssertIsMaster(), std::runtime_error);
}

TEST_F(GameTest, NobodyIsLookedForOverALineThatIsTooSlow) {
    const auto rooms = std::make_shared<TestRelay>();
    ServiceSlot<Relay>() = rooms;
    StartGameToMenu();
    CarryOutSteps("tap \"CAREER AND MORE\"\npause 1\ntap \"MULTIPLAYER\"\nwait \"ONE AGAINST ONE\"\ntap \"ONE AGAINST ONE\"\n"
                  "tap \"NEXT\"\nwait \"FIND OPPONENT\"\npause 1");
    rooms->RoundTripMilliseconds = CGameFSM::S_FSM->m_MaxAcceptablePingRate() + 1;
    CarryOutSteps("tap \"FIND OPPONENT\"\nwait \"SLOW CONNECTION\"\ntap \"OK\"\npause 2\nexpect \"FIND OPPONENT\"");
    EXPECT_EQ(rooms->EnteredRoomCount, 0);
    --rooms->RoundTripMilliseconds;
    CarryOutSteps("tap \"FIND OPPONENT\"\npause 2");
    EXPECT_EQ(rooms->EnteredRoomCount, 1);
    ServiceSlot<Relay>().reset();
}

// The first search is given up. It must leave nothing behind that also pays when the second one finds an opponent.
TEST_F(GameTest, ALeagueMatchIsOpenToWhoeverHasItsFeeAndCostsItOnce) {
    const auto rooms = std::make_shared<TestRelay>();
    ServiceSlot<Relay>() = rooms;
    StartGameToMenu();
    const int coins = CGameSettings::GetUserCurrency();
    const std::string choose = "tap \"CAREER AND MORE\"\npause 1\ntap \"MULTIPLAYER\"\nwait \"LEAGUE MATCH\"\npause 0.5\n",
                      search = "tap \"NEXT\"\nwait \"FIND OPPONENT\"\npause 1\ntap \"FIND OPPONENT\"\nwait \"CANCEL\"\npause 1\n";
    CGameSettings::DeductUserCurrency(coins - 499);
    CarryOutSteps(choose + "tap \"NEXT\"\nwait \"NOT ENOUGH COINS\"\npause 0.5\ntap \"CANCEL\"\npause 0.5\n" +
                  "tap \"ONE AGAINST ONE\"\ntap \"NEXT\"\nwait \"FIND OPPONENT\"\npause 1\ntap Back\n" + // this one is free
                  "wait \"LEAGUE MATCH\"");
    CGameSettings::AddUserCurrency(1);
    CarryOutSteps("pause 0.5\n" + search + "tap \"CANCEL\"\nwait \"QUICK MATCH\"\npause 1");
    CGameSettings::AddUserCurrency(coins - 500);
    CarryOutSteps(choose + search);
    rooms->AddPlayer("other", {{Keys::TeamId, {std::string("40010")}}});
    CarryOutSteps("wait \"GET READY\"\npause 1");
    EXPECT_EQ(CGameSettings::GetUserCurrency(), coins - 500);
    ServiceSlot<Relay>().reset();
}

class LeagueMatchThatNeverBegins : public WholeMatch {
protected:
    std::shared_ptr<TestRelay> RoomRelay = std::make_shared<TestRelay>();
    void SetUp() override {
        GameTest::SetUp();
        ServiceSlot<Relay>() = RoomRelay;
    }
    void TearDown() override {
        SimulatedBackendFault = nullptr;
        GameTest::TearDown();
        ServiceSlot<Relay>().reset();
    }
    void FindOpponent() {
        CarryOutSteps("tap \"CAREER AND MORE\"\npause 1\ntap \"MULTIPLAYER\"\nwait \"LEAGUE MATCH\"\npause 0.5\ntap \"NEXT\"\n"
                      "wait \"FIND OPPONENT\"\npause 1\ntap \"FIND OPPONENT\"\nwait \"CANCEL\"\npause 1");
        RoomRelay->AddPlayer("other", {{Keys::TeamId, {std::string("40010")}}});
        CarryOutSteps("wait \"GET READY\"\npause 6");
    }
    void ExpectCoinsInAccount(int coins) {
        AdvanceTime(30);
        const auto account = Service<Backend>().Inventory();
        AdvanceTime(1);
        EXPECT_EQ(account.Result().Value.Currencies["GC"], coins);
        EXPECT_EQ(S::GetUserCurrency(), coins);
    }
};
// Whoever has exactly the fee could otherwise never play for it.
TEST_F(LeagueMatchThatNeverBegins, GivesItsFeeBackOnce) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        S::DeductUserCurrency(S::GetUserCurrency() - 500);
        AdvanceTime(1);
        // The connection breaks right after the payment, so the device does not know that it was successful. Or the account has
        // not taken the fee, because the coins were spent on another device.
        for (const char* answer : {"ResponseLost", "InsufficientFunds"}) {
            SimulatedBackendFault = [answer](std::string_view request) {
                return request == "ChangeCurrency" ? std::optional<std::string>(answer) : std::nullopt;
            };
            FindOpponent();
            RoomRelay->RemovePlayer("other");
            CarryOutSteps("wait \"SESSION ENDED\"\npause 1\ntap \"OK\"\nwait \"QUICK MATCH\"\npause 1");
            SimulatedBackendFault = nullptr;
            ExpectCoinsInAccount(500);
        }
        // The game is killed as soon as the payment is answered.
        SimulatedBackendFault = [](std::string_view request) -> std::optional<std::string> {
            static bool isPaid = false;
            if (isPaid) {
                FlushSaves();
                _exit(HasFailure());
            }
            isPaid = request == "ChangeCurrency";
            return std::nullopt;
        };
        FindOpponent();
        AdvanceTime(30);
        ADD_FAILURE() << "nothing was paid";
    });
    LaunchToMainMenu(false);
    ExpectCoinsInAccount(500);
}

TEST_F(OnlineMatchTest, EndsBeforePlayWhenTheOtherLeavesOrTheConnectionIsTooSlow) {
    const auto game = CGameFSM::S_FSM;
    const auto entry = FindFirstInScenes<CFirstInningEntryState>();
    ASSERT_TRUE(entry);
    for (const bool isSlow : {false, true}) {
        game->CurrentState = entry; // a lost connection ends only matches that have left the menu
        StartMatch(EGameMode::Multiplayer);
        if (isSlow) {
            RoomRelay->RoundTripMilliseconds = game->m_MaxAcceptablePingRate();
            AdvanceTime(3);
            EXPECT_EQ(DialogText(), "");
            ++RoomRelay->RoundTripMilliseconds;
            AdvanceTime(1.5f);
            EXPECT_EQ(DialogText(), "");
            AdvanceTime(1);
        } else
            RoomRelay->RemovePlayer("other");
        AdvanceTime(1);
        EXPECT_EQ(DialogText(),
                  std::string("SESSION TIMED OUT!\n") + (isSlow ? "UNSTABLE CONNECTION DETECTED." : "YOUR OPPONENT IS GONE."));
        EXPECT_TRUE(game->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE));
        EXPECT_FALSE(CurrentMode().IsOnline) << "upgrades of one's own players count again";
        EXPECT_FALSE(MatchMaking::Instance->CurrentMatch());
        EXPECT_EQ(RoomRelay->CurrentState, RelayState::Ready);
        CGenericDB::Get()->OnOkClick();
        AdvanceTime(1);
        RoomRelay->RoundTripMilliseconds = 20;
    }
    StartMatch(EGameMode::Multiplayer); // a bad connection must not end the search for an opponent
    game->CurrentState = FindFirstInScenes<CMainMenuState>();
    RoomRelay->Disconnected("cable");
    AdvanceTime(3);
    EXPECT_EQ(DialogText(), "");
}

struct ServerWithReports : StubServerBackend {
    Texts Others; // the opponents' reports, by room
    std::vector<std::string> Purchases;
    Reply<std::string> ReportMatch(std::string room, std::string) override { return Answering(Others[room]); }
    Reply<> Buy(std::string, std::string item, std::string, int, std::string, std::string once) override {
        Purchases.push_back(item + " " + once);
        return Answering(Nothing());
    }
    static std::shared_ptr<ServerWithReports> SignIn() {
        const auto server = std::make_shared<ServerWithReports>();
        ServiceSlot<Backend>() = server;
        PlayfabManager::PlayfabId = "P1";
        Preferences::Set(PlatformServices::PLAYER_ID, PlayfabManager::PlayfabId);
        return server;
    }
};

// The phone ended the game before a result was stored, perhaps right after the last ball. At the next start, the opponent's
// report decides.
TEST_F(OnlineMatchTest, PaysForAMatchDuringWhichThePhoneEndedTheGameWhatTheOpponentReports) {
    const auto server = ServerWithReports::SignIn();
    using Purchases = std::vector<std::string>;
    for (const auto& [others, purchases, text] :
         {std::tuple("lost", Purchases{"VPL_MP_REWARD Prize lost"},
                     "YOU WERE GONE BEFORE THE END, BUT YOUR OPPONENT HAS LOST THE ONLINE MATCH. THE PRIZE IS YOURS."),
          {"tied", Purchases{"VPL_MP_REFUND Refund tied"}, "YOUR ONLINE MATCH WAS A TIE. YOUR ENTRY FEE IS BACK."},
          {"won", Purchases(), "YOU LEFT YOUR ONLINE MATCH BEFORE ITS END."}}) {
        server->Purchases.clear();
        server->Others[others] = others; // the room is named after the report
        Preferences::Set("OnlineFeePlayed_P1", others);
        Preferences::Set("OnlineMatchUntold", std::string(others) + " left");
        CGameFSM::S_FSM->CurrentState = FindFirstInScenes<CMainMenuState>();
        AdvanceTime(7);
        EXPECT_EQ(server->Purchases, purchases);
        EXPECT_EQ(DialogText(), text);
        CGenericDB::Get()->OnOkClick();
        AdvanceTime(1);
    }
}

// This user lost the connection to the match. Only the opponent's report decides what it brings: if he was cut off, too, or has
// closed the game, nobody has won. If he has lost by the last ball, this user has won. A user who plays again, before the
// opponent has reported, has two matches without a result.
TEST_F(OnlineMatchTest, PaysForABrokenOneWhatTheOpponentReportsWhoeverPlaysAgainMeanwhile) {
    const auto server = ServerWithReports::SignIn();
    const auto game = CGameFSM::S_FSM;
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    ASSERT_TRUE(score);
    const auto controller = MatchMakingController::Instance;
    using enum CMatchScoreManager::EMatchStatus;
    struct BrokenMatch {
        // Whether the opponent's report arrives before the next match or after it, and whether the next match is against the AI.
        bool HasEarlyOpponentReport, IsNextMatchAgainstAI;
        const char* OpponentReport;
    };
    for (const auto& [isHeardAtOnce, isComputerNext, others] :
         {BrokenMatch{false, false, "cut"}, {true, false, "left"}, {true, true, "cut"}, {false, false, "lost"}}) {
        const std::string room = "room" + std::to_string(RoomRelay->EnteredRoomCount + 1);
        const bool isWon = std::string(others) == "lost";
        const std::vector payment{(isWon ? "VPL_MP_REWARD Prize " : "VPL_MP_REFUND Refund ") + room};
        server->Purchases.clear();
        for (const bool isBroken : {true, false}) {
            CGameSettings::IsMatchCompleted = false;
            CGameSettings::isMultiplayerMatchWithBot = !isBroken && isComputerNext;
            game->CurrentState = FindFirstInScenes<CFirstInningEntryState>();
            if (!CGameSettings::isMultiplayerMatchWithBot) {
                StartMatch(EGameMode::VPLMultiplayer);
                controller->PayEntryFee(500);
            }
            AdvanceTime(1);
            game->CurrentState = FindFirstInScenes<CSecondInningEntryState>(); // makes the match count as begun
            AdvanceTime(1);
            if (isBroken) RoomRelay->Disconnected("ServerTimeout");
            score->MatchResult = isBroken ? LOSE : WIN;
            CGameSettings::IsMatchCompleted = true;
            AdvanceTime(1);
            MatchMaking::Instance->Leave();
            if (isHeardAtOnce) server->Others[room] = others;
            AdvanceTime(6);
        }
        EXPECT_EQ(server->Purchases, isHeardAtOnce ? payment : std::vector<std::string>());
        server->Others[room] = others;
        AdvanceTime(6);
        EXPECT_EQ(server->Purchases, payment);
        CGameSettings::isMultiplayerMatchWithBot = false;
        game->CurrentState = FindFirstInScenes<CMainMenuState>();
        AdvanceTime(20);
        EXPECT_EQ(server->Purchases, payment);
        EXPECT_EQ(DialogText(),
                  isWon ? "YOU WERE GONE BEFORE THE END, BUT YOUR OPPONENT HAS LOST THE EARLIER ONLINE MATCH. THE PRIZE IS YOURS."
                        : "BOTH OF YOU WERE CUT OFF: YOUR EARLIER ONLINE MATCH DOES NOT COUNT. YOUR ENTRY FEE IS BACK.");
        CGenericDB::Get()->OnOkClick();
        AdvanceTime(1);
    }
}

// The opponent has loaded the ground first, and has left the match before this device was ready. This device notices its victory
// only when its own ground is loaded.
TEST_F(OnlineMatchTest, IsToldToTheServerAlsoIfItWasWonWhileTheGroundLoaded) {
    struct Server : StubServerBackend {
        std::vector<std::string> ReportedResults;
        Reply<std::string> ReportMatch(std::string room, std::string word) override {
            ReportedResults.push_back(room + " " + word);
            return Answering(std::string("lost"));
        }
    };
    const auto server = std::make_shared<Server>();
    ServiceSlot<Backend>() = server;
    const auto game = CGameFSM::S_FSM;
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    const auto ground = FindFirstInScenes<CGamePlayState>();
    ASSERT_TRUE(ground && score);
    using enum CMatchScoreManager::EMatchStatus;
    score->MatchResult = LOSE; // the result of the previous match
    CGameSettings::IsMatchCompleted = true;
    game->CurrentState = FindFirstInScenes<CFirstInningEntryState>();
    StartMatch(EGameMode::VPLMultiplayer);
    AdvanceTime(1);
    EXPECT_EQ(server->ReportedResults, std::vector<std::string>());
    score->MatchResult = WIN;
    game->CurrentState = ground;
    AdvanceTime(1);
    CGameSettings::IsMatchCompleted = false; // the user leaves the result page before the result has been reported
    AdvanceTime(6);
    EXPECT_EQ(server->ReportedResults, std::vector<std::string>{"room1 won"});
    EXPECT_EQ(Preferences::Get("OnlineMatchUntold", ""), "");
}
