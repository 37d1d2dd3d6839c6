#include <random>

#include "GameTest.h"
#include "bowling/BowlingEnums.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/MPMatchMakingPage.h"
#include "multiplayer/TestRelay.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/online/Messages.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"

class MatchMessagesTest : public GameTest {
protected:
    std::shared_ptr<TestRelay> RoomRelay = std::make_shared<TestRelay>();
    std::vector<std::string> Received;
    void SetUp() override {
        GameTest::SetUp();
        ServiceSlot<Relay>() = RoomRelay;
        OpenScene("BaseScene");
        CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::Multiplayer;
        RoomRelay->CurrentState = RelayState::InRoom;
    }
    void TearDown() override {
        GameTest::TearDown();
        ServiceSlot<Relay>().reset();
    }
    void Listen(const std::string& id, const std::string& as = "") {
        CRPCManager::Instance->RegisterCallBackForRPC(id, [=, this](const RelayValues& values) {
            Received.push_back((as.empty() ? id : as) + " " + std::to_string(values.size()));
        });
    }
    void SimulateMessageFromPeer(const std::string& id, RelayValues values) {
        RoomRelay->Receivers.at("RPC_CallRPC")({{id}, {std::move(values)}});
    }
    std::vector<std::string> TakeReceived() { return std::exchange(Received, {}); }
};
using Texts = std::vector<std::string>;
struct Listener : Behaviour {
    std::string Received;
    int Count = 0;
    void ReceiveValues(int number, bool isTrue, const std::string& text) {
        Received += std::to_string(number) + (isTrue ? " yes " : " no ") + text;
    }
    void ReceiveList(const RelayValues& values) { Received += std::to_string(values.size()); }
    template <class... A> void Receive(A...) { ++Count; }
    void ReceiveVerdict(CBallModuleHandler_eLBWStates verdict, Vec3 place, bool, bool) {
        ASSERT_TRUE(verdict >= CBallModuleHandler_eLBWStates::ContinueAsItIs && verdict <= CBallModuleHandler_eLBWStates::Out);
        ASSERT_LT(glm::length(place), 200);
        ++Count;
    }
};
DESCRIBE(Listener)

TEST_F(MatchMessagesTest, ReachTheLatestReceiverAndTheSenderFirst) {
    const auto post = CRPCManager::Instance;
    Listen("RPC_TimerEnded", "old");
    Listen("RPC_TimerEnded", "new");
    post->PushRPC("RPC_TimerEnded", RelayTarget::All, {});
    EXPECT_EQ(TakeReceived(), Texts{"new 0"});
    post->PushRPC("RPC_TimerEnded", RelayTarget::Others, {});
    EXPECT_EQ(TakeReceived(), Texts{});
    EXPECT_EQ(RoomRelay->Sent.size(), 2u);
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::QuickMatch;
    post->PushRPC("RPC_TimerEnded", RelayTarget::All, {});
    EXPECT_EQ(RoomRelay->Sent.size(), 2u);
    SimulateMessageFromPeer("RPC_TimerEnded", {});
    EXPECT_EQ(TakeReceived(), Texts{}) << "the match has been left";
}

TEST_F(MatchMessagesTest, BringTheirValuesToAMemberWhileItLives) {
    const auto listener = SceneObject::Create("listener")->Add<Listener>();
    const RelayValues values{{3}, {true}, {std::string("text")}};
    CRPCManager::Listen(listener.Get(), "RPC_Values", &Listener::ReceiveValues);
    CRPCManager::Listen(listener.Get(), "RPC_List", &Listener::ReceiveList);
    for (const char* id : {"RPC_Values", "RPC_List"}) CRPCManager::Instance->RPC_CallRPC(id, values);
    CRPCManager::Instance->RPC_CallRPC("RPC_Values", {{3}, {true}}); // one value is missing, so the message must be ignored
    EXPECT_EQ(listener->Received, "3 yes text3");
    CRPCManager::Send("RPC_Values", RelayTarget::Others, 3, true, std::string("text"));
    EXPECT_EQ(RoomRelay->Sent.size(), 1u);
    Destroy(Ref(&listener->Object()));
    AdvanceFrames(2);
    CRPCManager::Instance->RPC_CallRPC("RPC_Values", values);
}

TEST_F(MatchMessagesTest, ComeAlsoToWhoeverListensLater) {
    // Only the master device may send this message, so it is ignored while this device is the master.
    SimulateMessageFromPeer("RPC_SetupPitchStadiumAndMatchId", {{1}, {2}, {std::string("mp_1")}});
    RoomRelay->IsRoomMaster = false;
    SimulateMessageFromPeer("RPC_SetupPitchStadiumAndMatchId", {{1}, {2}, {std::string("mp_1")}});
    EXPECT_EQ(LogLines.back(), "error: Key not present : RPC_SetupPitchStadiumAndMatchId");
    Listen("RPC_SetupPitchStadiumAndMatchId");
    EXPECT_EQ(TakeReceived(), Texts{"RPC_SetupPitchStadiumAndMatchId 3"});
    const auto page = SceneObject::Create("of the last match")->Add<Listener>();
    CRPCManager::Listen(page.Get(), "RPC_MakePlayerReady", &Listener::ReceiveList);
    Destroy(Ref(&page->Object()));
    AdvanceFrames(2);
    SimulateMessageFromPeer("RPC_MakePlayerReady", {{true}});
    Listen("RPC_MakePlayerReady");
    EXPECT_EQ(TakeReceived(), Texts{"RPC_MakePlayerReady 1"});
    SimulateMessageFromPeer("RPC_TimerEnded", {});
    RoomRelay->AddPlayer("next");
    Listen("RPC_TimerEnded"); // the message came before the new opponent, so it belongs to the last match
    EXPECT_EQ(TakeReceived(), Texts{});
}

TEST_F(MatchMessagesTest, ShowNoPicturesOfStrangers) {
    CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::Multiplayer;
    CGameFSM::S_FSM->RPC_SetOpponentPlayerPicForMultiplayer(Deflate(std::string(4, '\xff')), 1, 1, 0);
    EXPECT_EQ(CGameSettings::m_OpponentProfilePicTextureForMultiplayer, MPMatchMakingPage::GuestPicture());
}

TEST_F(MatchMessagesTest, AreCheckedBeforeTheyCount) {
    const std::string text = "x";
    const RelayValue place{RelayValues{{0.0f}, {0.0f}, {0.0f}}};
    struct Case {
        bool IsMaster;
        const char* Id;
        RelayValues Values;
        bool Counts;
    };
    const auto listener = SceneObject::Create("listener")->Add<Listener>();
    const auto listen = [&](const char* id, auto member) { CRPCManager::Listen(listener.Get(), id, member); };
    listen("RPC_SetLBWParameters", &Listener::ReceiveVerdict);
    listen("RPC_MakePlayerReady", &Listener::Receive<bool>);
    listen("RPC_ForceDeclareWinnerOnMultiplayerDisconnection", &Listener::Receive<bool, std::string>);
    listen("RPC_UpdateMasterFieldSetId", &Listener::Receive<int>);
    CGameSettings::isUserPlayerOfMultiplayer = true;
    for (const Case& c : {
             Case{false, "RPC_SetLBWParameters", {{3}, place, {true}, {true}}, true},
             // only the master device decides whether a batsman is out
             Case{true, "RPC_SetLBWParameters", {{3}, place, {true}, {true}}, false},
             Case{false, "RPC_SetLBWParameters", {{3}, place, {true}}, false},
             Case{false, "RPC_SetLBWParameters", {{3}, {RelayValues{{0.0f}}}, {true}, {true}}, false},
             Case{false, "RPC_SetLBWParameters", {{text}, place, {true}, {true}}, false},
             Case{false, "RPC_SetLBWParameters", {{99}, place, {true}, {true}}, false},
             Case{false, "RPC_SetLBWParameters", {{3}, {RelayValues{{0.0f}, {1e9f}, {0.0f}}}, {true}, {true}}, false},
             Case{false, "RPC_SetLBWParameters", {{3}, {RelayValues{{0.0f}, {NAN}, {0.0f}}}, {true}, {true}}, false},
             Case{true, "RPC_MakePlayerReady", {{false}}, true},
             Case{true, "RPC_MakePlayerReady", {{true}}, false}, // a device cannot declare the other user ready
             Case{true, "RPC_ForceDeclareWinnerOnMultiplayerDisconnection", {{true}, {text}}, true},
             Case{true,
                  "RPC_ForceDeclareWinnerOnMultiplayerDisconnection",
                  {{false}, {text}},
                  // A device cannot declare its own user the winner.
                  false},
             Case{true, "RPC_UpdateMasterFieldSetId", {{2}}, true},
             Case{true, "RPC_Anything", {}, false},
         }) {
        RoomRelay->IsRoomMaster = c.IsMaster;
        SimulateMessageFromPeer(c.Id, c.Values);
        EXPECT_EQ(std::exchange(listener->Count, 0), c.Counts) << c.Id << " " << c.Values.size();
    }
    for (const RelayValues& broken : {RelayValues{}, {{1}, {2}}, {{text}}, {{text}, {text}}})
        RoomRelay->Receivers.at("RPC_CallRPC")(broken);
    EXPECT_EQ(listener->Count, 0);
    CRPCManager::Send("RPC_UpdateMasterFieldSetId", RelayTarget::Others, true);
    EXPECT_EQ(LogLines.back(), "error: RPC_UpdateMasterFieldSetId is sent with values that its receiver does not take");
}

TEST_F(MatchMessagesTest, CountOnlyInThePhaseToWhichTheyBelong) {
    using enum CGameState_StateEvents;
    const std::string text = "x";
    RoomRelay->IsRoomMaster = false;
    CGameSettings::isUserPlayerOfMultiplayer = false;
    const auto game = CGameFSM::S_FSM;
    for (const auto& [state, id, values, counts] :
         std::initializer_list<std::tuple<CGameState_StateEvents, const char*, RelayValues, bool>>{
             {MULTIPAYER_MATCH_START_STATE,
              "RPC_ForceDeclareWinnerOnMultiplayerDisconnection",
              {{false}, {text}},
              // Before the match, there is nothing to win yet.
              false},
             {FIRST_INNING_ENTRY_STATE, "RPC_ForceDeclareWinnerOnMultiplayerDisconnection", {{false}, {text}}, false},
             {GAMEPLAY_STATE, "RPC_ForceDeclareWinnerOnMultiplayerDisconnection", {{false}, {text}}, true},
             // the other device may reach the toss slightly earlier
             {MULTIPAYER_MATCH_START_STATE, "RPC_SelectToss", {{true}, {false}}, true},
             {GAMEPLAY_STATE, "RPC_SelectToss", {{true}, {false}}, false},
             {GAMEPLAY_STATE, "RPC_StartMultiplayerMatch", {}, false},
             {TOSS_STATE, "RPC_NoBall", {}, false},
         }) {
        game->CurrentState = game->GetStateByTransitionEvent(state);
        Listen(id);
        SimulateMessageFromPeer(id, values);
        EXPECT_EQ(TakeReceived().size(), counts) << id << " in " << NameOf(state);
    }
}

// The environment variable MALFORMED sets the number of damaged messages. A million take about a minute.
TEST_F(MatchMessagesTest, OfAnyBytesReachNobodyInAWrongShape) {
    std::mt19937 chance(3);
    const RelayValue place{RelayValues{{0.0f}, {1.0f}, {2.0f}}};
    const std::string whole = Online::ToBytes({{std::string("RPC_SetLBWParameters")}, {RelayValues{{3}, place, {true}, {true}}}});
    RoomRelay->IsRoomMaster = false;
    int read = 0;
    const auto listener = SceneObject::Create("listener")->Add<Listener>();
    CRPCManager::Listen(listener.Get(), "RPC_SetLBWParameters", &Listener::ReceiveVerdict);
    const char* asked = std::getenv("MALFORMED");
    Log::IsEnabled = false;
    for (int i = asked ? std::atoi(asked) : 20'000; i > 0; --i) {
        std::string bytes = whole;
        for (size_t changes = 1 + chance() % 3; changes > 0; --changes)
            bytes[chance() % bytes.size()] = static_cast<char>(chance());
        if (chance() % 4 == 0) bytes.resize(chance() % bytes.size());
        if (const auto values = Online::FromBytes(bytes)) {
            ++read;
            RoomRelay->Receivers.at("RPC_CallRPC")(*values);
        }
    }
    Log::IsEnabled = true;
    EXPECT_GT(listener->Count, 0); // some damaged messages are still valid, because only a number in them has changed
    EXPECT_LT(listener->Count, read);
}
