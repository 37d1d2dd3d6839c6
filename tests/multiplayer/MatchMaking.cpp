#include "multiplayer/MatchMaking.h"

#include "Play.h"
#include "data/BallEnums.h"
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
#include "foundation/RunningGame.h"
#include "foundation/VQ_UIManager.h"
#include "match/InningEntryStates.h"
#include "multiplayer/BallDataInputsForMultiplayer.h"
#include "multiplayer/MatchMakingController.h"
#include "multiplayer/TestRelay.h"
#include "netmatch/CustomProperties.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"
#include "services/EmptyBackend.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "tournaments/TournamentEnums.h"

using Keys = MatchMaking::Keys;
using EGameMode = CGameFSM::EGameMode;

class OpponentSearch : public Play {
protected:
    std::shared_ptr<TestRelay> Rooms = std::make_shared<TestRelay>();
    void SetUp() override {
        Play::SetUp();
        ServiceSlot<Relay>() = Rooms;
        Open("BaseScene");
    }
    void TearDown() override {
        Play::TearDown();
        ServiceSlot<Relay>().reset();
    }
    std::shared_ptr<Match> Ask(int fillTimeout = 0) {
        MatchRequest request;
        request.Type = EMatchRequestType::JoinOrCreateRandom;
        request.ExpectedPlayers = request.MinStartPlayers = 2;
        request.AutoStart = true;
        request.FillTimeout = fillTimeout;
        request.TeamId = "7";
        return MatchMaking::Instance->Run(request);
    }
    int Left() { return std::get<int32_t>(Rooms->Properties("")[Keys::FillTimeout].Value); }
};

TEST_F(OpponentSearch, StartsWithTheSecondPlayer) {
    const auto match = Ask();
    int waits = 0, starts = 0;
    match->WaitingForPlayers.Add([&](Match&) { ++waits; });
    match->Started.Add([&](Match&) { ++starts; });
    Pass(3);
    EXPECT_TRUE(match->IsInRoom());
    EXPECT_GT(waits, 100);
    Rooms->Comes("spectator", {{Keys::IsSpectator, {true}}});
    Pass(2);
    EXPECT_EQ(starts, 0);
    EXPECT_EQ(match->GetPlayerCount(true), 2);
    Rooms->Comes("other", {{Keys::TeamId, {std::string("9")}}});
    Pass(2);
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(match->LocalTeamId(), "7");
    EXPECT_TRUE(Rooms->Properties("").contains("C1_me"));
}

TEST_F(OpponentSearch, GoesOnWithWhoeverIsThereWhenTheTimeIsOver) {
    const auto match = Ask(3);
    Pass(2);
    EXPECT_LT(Left(), 3);
    EXPECT_FALSE(match->HasStarted);
    Pass(4);
    EXPECT_TRUE(match->HasStarted);
}

TEST_F(OpponentSearch, WaitsForNobodyWhoComesButDoesNotBegin) {
    Rooms->Rules = false;
    const auto match = Ask();
    Rooms->Comes("other");
    Pass(8);
    EXPECT_EQ(match->GetPlayerCount(true), 2);
    Pass(4);
    EXPECT_EQ(match->GetPlayerCount(true), 1);
    EXPECT_FALSE(match->HasStarted);
}

TEST_F(OpponentSearch, LeavesTheDecisionsToTheMaster) {
    Rooms->Rules = false;
    const auto match = Ask(3);
    Rooms->Comes("other");
    Pass(6);
    EXPECT_EQ(Left(), 3);
    EXPECT_FALSE(match->HasStarted);
    Rooms->SetProperties({{Keys::MatchReady, {true}}}, "");
    Pass(0.1f);
    EXPECT_TRUE(match->HasStarted);
}

TEST_F(OpponentSearch, ServesOnlyTheLatestRequestAndNeverLooksForAMatchAgainThatHasBegun) {
    const auto first = Ask(), second = Ask();
    Pass(0.1f);
    EXPECT_EQ(MatchMaking::Instance->CurrentMatch(), second);
    Rooms->Comes("other");
    Pass(2);
    ASSERT_TRUE(second->HasStarted);
    std::vector<std::string> lost;
    second->Disconnected.Add([&](Match&, std::string why) { lost.push_back(why); });
    Rooms->Leave();
    Pass(3);
    Rooms->Now = RelayState::InRoom;
    Pass(0.1f);
    Rooms->Now = RelayState::Idle;
    Pass(3);
    EXPECT_EQ(lost, (std::vector<std::string>{"Room Disconnected", "Connection lost"}));
    EXPECT_EQ(Rooms->Now, RelayState::Ready); // connected again, but not in a room
    const auto third = Ask();
    Pass(2);
    EXPECT_EQ(Rooms->Now, RelayState::InRoom);
    MatchMaking::Instance->Leave();
    EXPECT_EQ(Rooms->Now, RelayState::Ready);
    EXPECT_FALSE(MatchMaking::Instance->CurrentMatch());
}

TEST_F(OpponentSearch, MeetsOnlyThoseOfTheSameVersion) {
    for (const auto& [given, shared] : {std::pair("2.3", "2.3"), {"2.3.0", "2.3.0"}, {"1.05.3", "1.5.3"}})
        EXPECT_EQ(PhotonAppSettings::AppVersion(given), shared);
    for (const char* wrong : {"", "1", "1.", "1.2.3.4.5", "1.a", "-1.2", "1 2"})
        EXPECT_THROW(PhotonAppSettings::AppVersion(wrong), std::invalid_argument) << wrong;
}

class OnlineMatch : public OpponentSearch {
protected:
    void Begin(EGameMode mode) {
        CGameFSM::S_FSM->CurrentGameMode = mode;
        CGameSettings::m_PlayerTeamIDForMultiplayer = 7;
        MatchMakingController::Instance->StartMatchMaking(mode);
        Pass(1);
        Rooms->Comes("other", {{Keys::TeamId, {std::string("9")}}});
        Pass(1);
    }
    std::string Dialog() {
        const auto dialog = CGenericDB::Get();
        return dialog && dialog->Object().IsActive() ? dialog->m_TxtDescription->Text : "";
    }
};

TEST_F(OnlineMatch, OfTheLeagueIsNeverAgainstTheOwnTeam) {
    bool hasBegun = false;
    MatchMakingController::Instance->OnStartGameEvent.Add([&] { hasBegun = true; });
    Begin(EGameMode::VPLMultiplayer);
    EXPECT_TRUE(hasBegun);
    EXPECT_EQ(Rooms->Side, "7");
    MatchMaking::Instance->Leave();
    Begin(EGameMode::Multiplayer);
    EXPECT_EQ(Rooms->Side, "");
}

TEST_F(OnlineMatch, IsNeverAgainstASideThatDoesNotExist) {
    const auto side = [](int id) {
        auto team = std::make_shared<QWTeamData>();
        team->ID = id;
        return team;
    };
    int begun = 0;
    MatchMakingController::Instance->OnStartGameEvent.Add([&] { ++begun; });
    DataManager::Instance()->teamsData = {side(7), side(8)};
    Begin(EGameMode::Multiplayer);
    EXPECT_EQ(begun, 0);
    Pass(3);
    EXPECT_TRUE(MatchMaking::Instance->CurrentMatch()) << "somebody else is looked for";
    MatchMaking::Instance->Leave();
    DataManager::Instance()->teamsData = {side(7), side(9)};
    Begin(EGameMode::Multiplayer);
    EXPECT_EQ(begun, 1);
}

TEST_F(OnlineMatch, BooksABallAsItsMasterDidAndOnlyWhatABallCanBe) {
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
    Begin(EGameMode::Multiplayer);
    RoomProperties::Get().SetBallDataInput(ball.GetParameters()); // this device is the master and has booked the ball before
    EXPECT_TRUE(booked.empty());
    Rooms->Rules = false;
    RoomProperties::Get().SetBallDataInput(ball.GetParameters());
    RoomProperties::Get().SetBallDataInput(ball.GetParameters());
    EXPECT_EQ(booked, (std::vector{4, 4}));
    for (const auto& [at, wrong] : {std::pair(0, RelayValue{1000}), {1, {5}}, {0, {4.0f}}, {21, {1}}}) {
        RelayValues values = ball.GetParameters();
        values[static_cast<size_t>(at)] = wrong;
        RoomProperties::Get().SetBallDataInput(values);
    }
    Rooms->SetProperties({{"BallDataInput", {}}}, "");
    EXPECT_EQ(Logged.back(), "error: BallDataInputsForMultiplayer is null!!!");
    EXPECT_EQ(booked.size(), 2u);
}

TEST_F(OnlineMatch, PropertiesHaveTypesAndDefaults) {
    Begin(EGameMode::Multiplayer);
    auto& me = PlayerProperties::GetOrCreate("me");
    EXPECT_EQ(&me, &PlayerProperties::GetOrCreate("me"));
    EXPECT_FALSE(me.IsBatting());
    EXPECT_EQ(me.TeamId(), 0u);
    EXPECT_FALSE(me.PrefabName());
    EXPECT_EQ(RoomProperties::Get().BallCollisionParams(), "");
    me.SetIsBatting(true);
    EXPECT_EQ(std::get<int32_t>(Rooms->Properties("me")["is-batting"].Value), 1);
    me.SetTeamId(INT32_MAX);
    EXPECT_THROW(me.SetTeamId(1u + INT32_MAX), std::runtime_error);
    EXPECT_EQ(me.TeamId(), static_cast<uint32_t>(INT32_MAX));
    EXPECT_THROW(me.Get_string("is-batting"), std::bad_variant_access);
    EXPECT_THROW(PlayerProperties::GetOrCreate(""), std::runtime_error);
    Rooms->Rules = false;
    EXPECT_THROW(PhotonUtils::AssertIsMaster(), std::runtime_error);
}

TEST_F(Play, NobodyIsLookedForOverALineThatIsTooSlow) {
    const auto rooms = std::make_shared<TestRelay>();
    ServiceSlot<Relay>() = rooms;
    StartToMenu();
    Do("tap \"CAREER AND MORE\"\npause 1\ntap \"MULTIPLAYER\"\nwait \"ONE AGAINST ONE\"\ntap \"ONE AGAINST ONE\"\n"
       "tap \"NEXT\"\nwait \"FIND OPPONENT\"\npause 1");
    rooms->Trip = CGameFSM::S_FSM->m_MaxAcceptablePingRate() + 1;
    Do("tap \"FIND OPPONENT\"\nwait \"SLOW CONNECTION\"\ntap \"OK\"\npause 2\nexpect \"FIND OPPONENT\"");
    EXPECT_EQ(rooms->Rooms, 0);
    --rooms->Trip;
    Do("tap \"FIND OPPONENT\"\npause 2");
    EXPECT_EQ(rooms->Rooms, 1);
    ServiceSlot<Relay>().reset();
}

TEST_F(OnlineMatch, EndsBeforePlayWhenTheOtherLeavesOrTheConnectionIsTooSlow) {
    const auto game = CGameFSM::S_FSM;
    const auto entry = FindFirst<CFirstInningEntryState>();
    ASSERT_TRUE(entry);
    for (const bool isSlow : {false, true}) {
        game->CurrentState = entry; // in the menu there is no match that could end
        Begin(EGameMode::Multiplayer);
        if (isSlow) {
            Rooms->Trip = game->m_MaxAcceptablePingRate();
            Pass(3);
            EXPECT_EQ(Dialog(), "");
            ++Rooms->Trip;
            Pass(1.5f);
            EXPECT_EQ(Dialog(), "");
            Pass(1);
        } else
            Rooms->Goes("other");
        Pass(1);
        EXPECT_EQ(Dialog(), isSlow ? "SESSION TIMED OUT! UNSTABLE CONNECTION DETECTED." : "SESSION TIMED OUT!");
        EXPECT_TRUE(game->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE));
        EXPECT_FALSE(RunningGame::Get().IsOnline) << "upgrades of one's own players count again";
        EXPECT_FALSE(MatchMaking::Instance->CurrentMatch());
        EXPECT_EQ(Rooms->Now, RelayState::Ready);
        CGenericDB::Get()->OnOkClick();
        Pass(1);
        Rooms->Trip = 20;
    }
    Begin(EGameMode::Multiplayer); // a bad connection must not end the search for an opponent
    game->CurrentState = FindFirst<CMainMenuState>();
    Rooms->Disconnected("cable");
    Pass(3);
    EXPECT_EQ(Dialog(), "");
}

// The server was unreachable, and each user of a match was cut off. A user who plays again before the opponent has reported has
// two matches whose results are open.
TEST_F(OnlineMatch, GivesTheFeeOfABrokenOneBackWhoeverPlaysAgainMeanwhile) {
    struct Server : EmptyBackend {
        Texts Others; // the opponents' reports, by room
        std::vector<std::string> Paid;
        Reply<std::string> ReportMatch(std::string room, std::string) override { return Answering(Others[room]); }
        Reply<> Buy(std::string, std::string item, std::string, int, std::string, std::string once) override {
            Paid.push_back(item + " " + once);
            return Answering(Nothing());
        }
    };
    const auto server = std::make_shared<Server>();
    ServiceSlot<Backend>() = server;
    PlayfabManager::PlayfabId = "P1";
    Preferences::Set(PlatformServices::PLAYER_ID, PlayfabManager::PlayfabId);
    CGameSettings::m_UseEconomy = false; // so that the fee is paid immediately
    const auto game = CGameFSM::S_FSM;
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    ASSERT_TRUE(score);
    const auto controller = MatchMakingController::Instance;
    using enum CMatchScoreManager::EMatchStatus;
    struct Evening {
        // Whether the opponent's report arrives before the next match or after it, and whether the next match is against the AI.
        bool IsHeardAtOnce, IsComputerNext;
    };
    for (const auto& [isHeardAtOnce, isComputerNext] : {Evening{false, false}, {true, false}, {true, true}}) {
        const std::string room = "room" + std::to_string(Rooms->Rooms + 1);
        const std::vector refund{"VPL_MP_REFUND Refund " + room};
        server->Paid.clear();
        for (const bool isBroken : {true, false}) {
            CGameSettings::IsMatchCompleted = false;
            CGameSettings::isMultiplayerMatchWithBot = !isBroken && isComputerNext;
            game->CurrentState = FindFirst<CFirstInningEntryState>();
            if (!CGameSettings::isMultiplayerMatchWithBot) {
                Begin(EGameMode::VPLMultiplayer);
                controller->PayFee(500);
            }
            Pass(1);
            game->CurrentState = FindFirst<CSecondInningEntryState>(); // so that the match counts as begun
            Pass(1);
            if (isBroken) Rooms->Disconnected("ServerTimeout");
            score->MatchResult = isBroken ? LOSE : WIN;
            CGameSettings::IsMatchCompleted = true;
            Pass(1);
            MatchMaking::Instance->Leave();
            if (isHeardAtOnce) server->Others[room] = "cut";
            Pass(6);
        }
        EXPECT_EQ(server->Paid, isHeardAtOnce ? refund : std::vector<std::string>());
        server->Others[room] = "cut";
        Pass(6);
        EXPECT_EQ(server->Paid, refund);
        CGameSettings::isMultiplayerMatchWithBot = false;
        game->CurrentState = FindFirst<CMainMenuState>();
        Pass(20);
        EXPECT_EQ(server->Paid, refund);
        EXPECT_EQ(Dialog(), "BOTH OF YOU WERE CUT OFF: YOUR EARLIER ONLINE MATCH DOES NOT COUNT. YOUR ENTRY FEE IS BACK.");
        CGenericDB::Get()->OnOkClick();
        Pass(1);
    }
}

// The opponent's device has loaded the ground sooner and has left it again. This device learns of it only when its own ground is
// loaded.
TEST_F(OnlineMatch, IsToldToTheServerAlsoIfItWasWonWhileTheGroundLoaded) {
    struct Server : EmptyBackend {
        std::vector<std::string> Told;
        Reply<std::string> ReportMatch(std::string room, std::string word) override {
            Told.push_back(room + " " + word);
            return Answering(std::string("lost"));
        }
    };
    const auto server = std::make_shared<Server>();
    ServiceSlot<Backend>() = server;
    const auto game = CGameFSM::S_FSM;
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    const auto ground = FindFirst<CGamePlayState>();
    ASSERT_TRUE(ground && score);
    using enum CMatchScoreManager::EMatchStatus;
    score->MatchResult = LOSE; // the result of the match before
    CGameSettings::IsMatchCompleted = true;
    game->CurrentState = FindFirst<CFirstInningEntryState>();
    Begin(EGameMode::VPLMultiplayer);
    Pass(1);
    EXPECT_EQ(server->Told, std::vector<std::string>());
    score->MatchResult = WIN;
    game->CurrentState = ground;
    Pass(1);
    CGameSettings::IsMatchCompleted = false; // the user leaves the result page before the result has been reported
    Pass(6);
    EXPECT_EQ(server->Told, std::vector<std::string>{"room1 won"});
    EXPECT_EQ(Preferences::Get("OnlineMatchUntold", ""), "");
}
