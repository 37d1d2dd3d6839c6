// Tests of rooms that two devices share, with real servers.
#include <nats/nats.h>

#include <chrono>
#include <csignal>
#include <nlohmann/json.hpp>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

#include "platform/online/BrowserSocket.h"
#include "platform/online/Messages.h"
#include "platform/online/NatsCredentials.h"
#include "platform/online/Online.h"
#include "platform/online/OnlineRelay.h"
#include "platform/online/ReliableChannel.h"
#include "platform/online/ServerLink.h"
#include "platform/online/Servers.h"
#include "platform/services/Service.h"

using Online::ReliableChannel;

TEST(Lines, CarryEverythingOnceAndInOrderWhateverIsLost) {
    std::mt19937 chance(1);
    std::array<ReliableChannel, 2> ends;
    std::array<std::vector<std::string>, 2> onTheWay, heard;
    std::array<int, 2> shown{};
    for (int i : {0, 1}) {
        ends[i].SendPacket = [&, i](const std::string& packet) {
            if (chance() % 3) onTheWay[1 - i].push_back(packet);
            if (chance() % 10 == 0) onTheWay[1 - i].push_back(packet);
        };
        ends[i].OnMessage = [&, i](const std::string& text) { heard[i].push_back(text); };
        ends[i].OnLatestState = [&, i](const std::string& text) {
            EXPECT_GT(std::stoi(text), shown[i]);
            shown[i] = std::stoi(text);
        };
    }
    for (int frame = 0; frame < 6000; ++frame) {
        for (int i : {0, 1}) {
            if (frame < 600) ends[i].Send(std::to_string(frame));
            if (frame < 600) ends[i].SendLatestState(std::to_string(frame + 1));
            auto packets = std::exchange(onTheWay[i], {});
            if (chance() % 5 == 0) std::ranges::shuffle(packets, chance);
            for (const std::string& packet : packets) ends[i].ReceivePacket(packet);
            ends[i].Tick(1 / 60.0);
        }
    }
    for (int i : {0, 1}) {
        ASSERT_EQ(heard[i].size(), 600u);
        for (int n = 0; n < 600; ++n) ASSERT_EQ(heard[i][n], std::to_string(n));
        EXPECT_GT(shown[i], 550);
        EXPECT_LT(ends[i].SecondsSinceLastPacket(), 2);
    }
}

TEST(Lines, KeepOnlySoMuchThatComesBeforeItsTurn) {
    ReliableChannel other, line;
    std::vector<std::string> packets;
    size_t heard = 0;
    other.SendPacket = [&](const std::string& packet) { packets.push_back(packet); };
    line.SendPacket = [](const std::string&) {};
    line.OnMessage = [&](const std::string& text) { heard += text.size(); };
    for (int i = 0; i < 100; ++i) other.Send(std::string(900'000, 'a'));
    for (size_t i = packets.size(); i-- > 0;) line.ReceivePacket(packets[i]);
    EXPECT_GE(heard, 900'000u);
    EXPECT_LE(heard, 6'000'000u);
    for (const std::string& packet : packets) { // packets that arrive twice must be ignored
        line.ReceivePacket(packet);
        line.Tick(0.01);
    }
    EXPECT_EQ(heard, 90'000'000u);
}
// A peer could stop this game for seconds, if it had to deal with thousands of messages in one frame.
TEST(Lines, SpreadManyMessagesOverSeveralFrames) {
    ReliableChannel other, line;
    int heard = 0;
    other.SendPacket = [&](const std::string& packet) { line.ReceivePacket(packet); };
    line.SendPacket = [](const std::string&) {};
    line.OnMessage = [&](const std::string& text) { EXPECT_EQ(text, std::to_string(heard++)); };
    for (int i = 0; i < 100; ++i) other.Send(std::to_string(i));
    EXPECT_LT(heard, 50);
    for (int frame = 0; frame < 10; ++frame) line.Tick(0.01);
    EXPECT_EQ(heard, 100);
}

TEST(Messages, ReadAsTheyWereWrittenAndNotOtherwise) {
    const RelayValues values{{},
                             {true},
                             {uint8_t{27}},
                             {int32_t{-5}},
                             {0.5f},
                             {std::string("a\0b", 3)},
                             {RelayValues{{std::string()}, {RelayValues{}}}}};
    const std::string bytes = Online::ToBytes(values);
    const auto read = Online::FromBytes(bytes);
    ASSERT_TRUE(read);
    EXPECT_EQ(Online::ToBytes(*read), bytes);
    EXPECT_EQ(std::get<int32_t>((*read)[3].Value), -5);
    for (size_t size = 0; size < bytes.size(); ++size) EXPECT_FALSE(Online::FromBytes(bytes.substr(0, size))) << size;
    EXPECT_FALSE(Online::FromBytes(bytes + "x"));
    for (float number : {NAN, INFINITY, -INFINITY}) EXPECT_FALSE(Online::FromBytes(Online::ToBytes({{number}})));
    RelayValues deep;
    for (int i = 0; i < 6; ++i) deep = {{deep}};
    EXPECT_FALSE(Online::FromBytes(Online::ToBytes(deep)));
    EXPECT_FALSE(Online::FromBytes(Online::ToBytes(RelayValues(5000))));
}

class OnlineRooms : public GameTest {
protected:
    Relay& Enter(const std::string& who, const std::string& side = "") {
        Online::ConnectToServerWithSecret(who);
        auto& rooms = Service<Relay>();
        rooms.Connect("1.0");
        EXPECT_TRUE(WaitInRealTime([&] { return rooms.State() == RelayState::Ready; }));
        rooms.SetProperties({{"Name", {who}}}, rooms.MyPlayerId());
        rooms.JoinOrCreate("test", {{"Owner", {who}}}, side);
        return rooms;
    }
    bool WaitForPeer(Relay& rooms) {
        return WaitInRealTime([&] { return rooms.Players().size() == 2; });
    }
};

// Runs in the second process. The exit status tells which step has failed.
static int RunOtherDevice(Relay& rooms, const std::vector<int>& heard) {
    if (!WaitInRealTime([&] { return heard.size() == 300; })) return 2;
    for (int i = 0; i < 300; ++i)
        if (heard[static_cast<size_t>(i)] != i) return 3;
    if (!WaitInRealTime([&] { return rooms.Properties().contains("Ball"); })) return 4;
    if (!rooms.IsMaster()) rooms.RequestToBecomeMaster();
    if (!WaitInRealTime([&] { return rooms.IsMaster(); })) return 5;
    rooms.SetProperties({{"Ball", {int32_t{2}}}});
    rooms.Call(RelayTarget::Others, "Done", {});
    WaitInRealTime([] { return false; }, 60); // keeps the room open until the test kills this process
    return 6;
}

TEST_F(OnlineRooms, AreSharedByTwoProcesses) {
    TestServers servers;
    const int other = fork();
    if (other == 0)
        _exit([&] {
            std::vector<int> heard;
            Service<Relay>().Register("Count",
                                      [&](const RelayValues& values) { heard.push_back(std::get<int32_t>(values.at(0).Value)); });
            auto& rooms = Enter("other");
            return WaitForPeer(rooms) ? RunOtherDevice(rooms, heard) : 1;
        }());
    auto& rooms = Enter("one");
    std::vector<std::string> left;
    std::vector<int> own;
    std::vector<int32_t> balls;
    bool isDone = false;
    rooms.PlayerLeft.Add([&](std::string who) { left.push_back(who); });
    rooms.PropertiesChanged.Add([&](std::string player, RelayProperties changes) {
        if (player.empty() && changes.contains("Ball")) balls.push_back(std::get<int32_t>(changes["Ball"].Value));
    });
    rooms.Register("Count", [&](const RelayValues& values) { own.push_back(std::get<int32_t>(values[0].Value)); });
    rooms.Register("Done", [&](const RelayValues&) { isDone = true; });
    ASSERT_TRUE(WaitForPeer(rooms));
    const std::string guest = rooms.Players()[1];
    EXPECT_EQ(std::get<std::string>(rooms.Properties(guest)["Name"].Value), "other");
    EXPECT_EQ(std::get<std::string>(rooms.Properties()["Owner"].Value), rooms.IsMaster() ? "one" : "other");
    for (int i = 0; i < 300; ++i) {
        rooms.Call(RelayTarget::All, "Count", {{i}});
        // `RelayTarget::All` must call the receiver on this device before `Call` returns
        ASSERT_EQ(own.size(), static_cast<size_t>(i) + 1);
    }
    if (!rooms.IsMaster()) rooms.RequestToBecomeMaster();
    ASSERT_TRUE(WaitInRealTime([&] { return rooms.IsMaster(); }));
    rooms.SetProperties({{"Ball", {int32_t{0}}}});
    rooms.SetProperties({{"Ball", {int32_t{1}}}});
    ASSERT_TRUE(WaitInRealTime([&] { return isDone; }));
    EXPECT_TRUE(WaitInRealTime([&] { return balls == std::vector<int32_t>{0, 1, 2}; }, 1));
    EXPECT_FALSE(rooms.IsMaster());
    // the limit of 200 ms is high, because the test may run on a busy machine
    EXPECT_TRUE(WaitInRealTime([&] { return rooms.RoundTrip() < 200; }));
    kill(other, SIGKILL); // ends the other process without a goodbye to this one
    EXPECT_TRUE(WaitInRealTime([&] { return !left.empty(); }, 12));
    EXPECT_EQ(left, std::vector{guest});
    EXPECT_TRUE(rooms.IsMaster());
    int status = 0;
    waitpid(other, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status)) << "the other device ended with " << WEXITSTATUS(status);
}

namespace {
double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// A device without the rest of the game, so that one process can run many.
struct Device {
    std::shared_ptr<Online::ServerLink> Link;
    Online::OnlineRelay RoomRelay{[this] { return Link; }};
    std::vector<int> ReceivedValues;
    Device(const std::string& address, const std::string& secret, Online::TransportFactory wire = &Online::MakeTransport)
        : Link(std::make_shared<Online::ServerLink>(address, secret, wire)) {
        RoomRelay.Connect("1.0");
    }
    bool HasPeer() const { return RoomRelay.Players().size() == 2; }
};
using Devices = std::vector<std::unique_ptr<Device>>;
bool WaitForAll(const Devices& devices, const std::function<bool(Device&)>& holds, double seconds) {
    static double last = Now();
    for (const double end = Now() + seconds; Now() < end; usleep(500)) {
        // At most 0.01 seconds count for each round. On a busy machine this process may have to wait, and the devices would
        // otherwise give up on each other.
        const double now = Now(), passed = std::min(now - std::exchange(last, now), 0.01);
        for (const auto& device : devices) {
            device->Link->Update(passed);
            device->RoomRelay.Update(passed);
        }
        if (std::ranges::all_of(devices, [&](const auto& device) { return holds(*device); })) return true;
    }
    return false;
}
bool PairDevicesInRooms(const Devices& devices) {
    if (!WaitForAll(devices, [](Device& device) { return device.RoomRelay.State() == RelayState::Ready; }, 30)) return false;
    for (const auto& device : devices) device->RoomRelay.JoinOrCreate("crowd", {}, "", "");
    return WaitForAll(devices, [](Device& device) { return device.HasPeer(); }, 60);
}
} // namespace

// Devices with invented keys that disturb matchmaking: they search for opponents all the time, and then do not play. Some never
// answer their opponent, some also take a new key after each opponent, and some only send keep-alive packets.
enum class UnresponsiveStrangerKind { Silent, SilentWithNewKeys, OnlyKeepsAlive };
struct UnresponsiveStranger {
    static inline std::set<std::string> All; // the keys of all strangers, by which a stranger recognises and ignores the others
    std::string Server, Name;
    UnresponsiveStrangerKind How;
    std::unique_ptr<Online::ServerLink> Link = {};
    std::unique_ptr<Online::ReliableChannel> Channel = {};
    nlohmann::json FoundPeer = {};
    double SecondsSinceSearch = 0;
    void Update(double seconds) {
        if (!Link) {
            Link = std::make_unique<Online::ServerLink>(Server, Name += "'");
            All.insert(Link->DevicePublicKey());
        }
        Link->Update(seconds);
        if (Channel) Channel->Tick(seconds);
        if (const auto met = std::exchange(FoundPeer, {}); met.size() == 3 && !All.contains(met[0])) Play(met[0], met[2]);
        if (!Link || !Link->IsConnected() || (Channel && How == UnresponsiveStrangerKind::OnlyKeepsAlive) ||
            (SecondsSinceSearch += seconds) < 0.3)
            return;
        SecondsSinceSearch = 0;
        Link->StartRequest("Seek", R"(["1.0 crowd", "", ""])", false, [this](const std::optional<std::string>& answer) {
            const auto reply = nlohmann::json::parse(answer.value_or("{}"));
            if (reply.contains("Value") && reply["Value"].size() == 3) FoundPeer = reply["Value"];
        });
    }
    void Play(const std::string& other, const std::string& room) {
        if (How == UnresponsiveStrangerKind::SilentWithNewKeys) Link.reset();
        if (How != UnresponsiveStrangerKind::OnlyKeepsAlive) return;
        Channel = std::make_unique<Online::ReliableChannel>();
        Channel->SendPacket = [this](const std::string& packet) { Link->Send(packet); };
        Link->ConnectPeer(other, room, [this](const std::string& packet) { Channel->ReceivePacket(packet); });
    }
};
class OnlineRoomsWithStrangers : public OnlineRooms, public testing::WithParamInterface<UnresponsiveStrangerKind> {};
INSTANTIATE_TEST_SUITE_P(Manners, OnlineRoomsWithStrangers,
                         testing::Values(UnresponsiveStrangerKind::Silent, UnresponsiveStrangerKind::SilentWithNewKeys,
                                         UnresponsiveStrangerKind::OnlyKeepsAlive));

TEST_P(OnlineRoomsWithStrangers, BringTwoNewPlayersTogether) {
    TestServers servers;
    std::vector<UnresponsiveStranger> strangers;
    for (int i = 0; i < 10; ++i)
        strangers.push_back({servers.ServerMachineAddresses[0], "stranger " + std::to_string(i), GetParam()});
    Devices devices;
    for (const char* name : {"ann", "bob"}) devices.push_back(std::make_unique<Device>(servers.ServerMachineAddresses[0], name));
    const auto wait = [&](double seconds, const std::function<bool(Device&)>& holds) {
        double last = Now();
        return WaitForAll(
            devices,
            [&](Device& device) {
                const double now = Now();
                for (UnresponsiveStranger& stranger : strangers) stranger.Update(now - last);
                last = now;
                return holds(device);
            },
            seconds);
    };
    ASSERT_TRUE(wait(30, [&](Device& device) {
        return device.RoomRelay.State() == RelayState::Ready &&
               std::ranges::all_of(strangers, [](const UnresponsiveStranger& stranger) { return stranger.Link->IsConnected(); });
    }));
    // Turns on SQLite's write-ahead log, as on every server; without it each search waits for the disk.
    devices[0]->Link->StartRequest("SignIn", "[]", true, [](const auto&) {});
    wait(2, [](Device&) { return false; }); // gives the strangers time to look for opponents before the players do
    for (const auto& device : devices) {
        device->RoomRelay.JoinOrCreate("crowd", {}, "", "");
        wait(3, [](Device&) { return false; });
    }
    EXPECT_TRUE(wait(30, [&](Device& device) {
        const auto players = device.RoomRelay.Players();
        return players.size() == 2 && !UnresponsiveStranger::All.contains(players[1]);
    }));
}

// The parameter is the number of devices, 0 to 2, that connect like a phone's browser.
class OnlineRoomsWithPhoneBrowsersTest : public OnlineRooms, public testing::WithParamInterface<size_t> {};
INSTANTIATE_TEST_SUITE_P(Phones, OnlineRoomsWithPhoneBrowsersTest, testing::Values(0, 1, 2));

TEST_P(OnlineRoomsWithPhoneBrowsersTest, LoseNothingWithTheMachineThatCarriedThem) {
    TestServers servers(2);
    Devices devices;
    for (const size_t i : {0u, 1u}) {
        const std::string& address = servers.ServerMachineAddresses[i];
        Device& device = *devices.emplace_back(std::make_unique<Device>(
            address, "at " + address, i < GetParam() ? &MakeSimulatedBrowserTransport : &Online::MakeTransport));
        device.RoomRelay.Register(
            "Ball", [&](const RelayValues& values) { device.ReceivedValues.push_back(std::get<int32_t>(values[0].Value)); });
    }
    ASSERT_TRUE(PairDevicesInRooms(devices));
    std::vector<int> all;
    for (int ball = 0; ball < 300; ++ball) {
        if (ball == 100) servers.Stop(0, SIGKILL);
        for (const auto& device : devices) device->RoomRelay.Call(RelayTarget::Others, "Ball", {{ball}});
        all.push_back(ball);
        WaitForAll(devices, [](Device&) { return false; }, 0.01);
    }
    EXPECT_TRUE(WaitForAll(devices, [&](Device& device) { return device.ReceivedValues == all && device.HasPeer(); }, 15));
}

TEST_F(OnlineRooms, AreClosedToStrangersWhoKnowAllNames) {
    TestServers servers;
    Devices devices;
    for (const char* name : {"ann", "bob"}) {
        Device& device = *devices.emplace_back(std::make_unique<Device>(servers.ServerMachineAddresses[0], name));
        device.RoomRelay.Register(
            "Ball", [&](const RelayValues& values) { device.ReceivedValues.push_back(std::get<int32_t>(values[0].Value)); });
    }
    ASSERT_TRUE(PairDevicesInRooms(devices));
    const std::string ann = devices[0]->RoomRelay.MyPlayerId(), bob = devices[1]->RoomRelay.MyPlayerId(),
                      room = devices[0]->RoomRelay.CurrentRoom();

    auto thief = Online::Credentials::OfDevice("thief");
    natsOptions* options = nullptr;
    natsOptions_Create(&options);
    natsOptions_SetURL(options, ("nats://" + servers.ServerMachineAddresses[0] + ":4333").c_str());
    natsOptions_SetErrorHandler(options, [](natsConnection*, natsSubscription*, natsStatus, void*) {}, nullptr);
    Online::SetCredentials(thief, options);
    natsConnection* link = nullptr;
    for (int tries = 0; tries < 5 && natsConnection_Connect(&link, options) != NATS_OK; ++tries) {}
    ASSERT_TRUE(link);
    std::vector<natsSubscription*> ears;
    for (const std::string& subject : {std::string(">"), std::string("to.>"), std::string("ask.>"), "to." + ann + ".>",
                                       "to." + ann + "." + bob + "." + room, "ask." + ann + ".*"})
        if (natsConnection_SubscribeSync(&ears.emplace_back(), link, subject.c_str()) != NATS_OK) ears.pop_back();
    Online::ReliableChannel forged;
    for (const std::string& subject :
         {"to." + ann + "." + bob + "." + room, "to." + ann + ".server.1", "ask." + ann + ".SignIn"}) {
        forged.SendPacket = [&](const std::string& packet) {
            natsConnection_Publish(link, subject.c_str(), packet.data(), static_cast<int>(packet.size()));
        };
        for (int i = 0; i < 5; ++i)
            forged.Send(static_cast<char>(3) + Online::ToBytes({{std::string("Ball")}, {RelayValues{{666}}}}));
    }
    natsConnection_Flush(link);
    const auto phone = MakeSimulatedBrowserTransport(servers.ServerMachineAddresses[0], thief,
                                                     std::make_shared<Online::ReceivedPacketQueue>(thief.User.PublicKey));
    EXPECT_TRUE(WaitForAll(devices, [&](Device&) { return phone->Update(0.001), phone->IsConnected(); }, 10));
    forged.SendPacket = [&](const std::string& packet) { phone->Publish("to." + ann + "." + bob + "." + room, packet, ""); };
    forged.Send(static_cast<char>(3) + Online::ToBytes({{std::string("Ball")}, {RelayValues{{666}}}}));
    for (int ball : {1, 2}) devices[0]->RoomRelay.Call(RelayTarget::Others, "Ball", {{ball}});
    EXPECT_TRUE(
        WaitForAll(devices, [&](Device& device) { return &device == devices[0].get() || device.ReceivedValues.size() == 2; }, 5));
    WaitForAll(devices, [&](Device&) { return phone->Update(0.001), false; }, 0.5);
    EXPECT_EQ(devices[0]->ReceivedValues, std::vector<int>{});
    EXPECT_EQ(devices[1]->ReceivedValues, (std::vector{1, 2}));
    for (natsSubscription* ear : ears) {
        natsMsg* message = nullptr;
        EXPECT_NE(natsSubscription_NextMsg(&message, ear, 20), NATS_OK);
        natsMsg_Destroy(message);
        natsSubscription_Destroy(ear);
    }
    natsConnection_Destroy(link);
    natsOptions_Destroy(options);
}

TEST_F(OnlineRooms, GoOnOnPhonesWhenTheOnlyServerWasGoneForThreeSeconds) {
    TestServers servers;
    Devices devices;
    for (const auto& [name, wire] : {std::pair("phone", &MakeSimulatedBrowserTransport), {"window", &Online::MakeTransport}}) {
        Device& device = *devices.emplace_back(std::make_unique<Device>(servers.ServerMachineAddresses[0], name, wire));
        device.RoomRelay.Register(
            "Ball", [&](const RelayValues& values) { device.ReceivedValues.push_back(std::get<int32_t>(values[0].Value)); });
    }
    ASSERT_TRUE(PairDevicesInRooms(devices));
    std::vector<int> all;
    for (int ball = 0; ball < 500; ++ball) {
        if (ball == 100) servers.Stop(0, SIGKILL);
        if (ball == 400) {
            // A server takes long to start on a busy machine. The two devices are not updated meanwhile, so no time passes for
            // them.
            servers.Start(0);
            Online::ServerLink phone(servers.ServerMachineAddresses[0], "early phone", &MakeSimulatedBrowserTransport),
                window(servers.ServerMachineAddresses[0], "early");
            ASSERT_TRUE(WaitInRealTime(
                [&] {
                    phone.Update(0.002);
                    return phone.IsConnected() && window.IsConnected();
                },
                60));
        }
        for (const auto& device : devices) device->RoomRelay.Call(RelayTarget::Others, "Ball", {{ball}});
        all.push_back(ball);
        WaitForAll(devices, [](Device&) { return false; }, 0.01);
    }
    EXPECT_TRUE(WaitForAll(devices, [&](Device& device) { return device.ReceivedValues == all && device.HasPeer(); }, 15));
}

// A connection that is still open when the program ends would use libraries that have cleaned up already, and crash.
TEST_F(OnlineRooms, LetGoOfTheConnectionWhenTheGameEnds) {
    TestServers servers;
    Enter("Ann");
    const std::weak_ptr link = Online::SharedLink();
    Online::Disconnect();
    EXPECT_TRUE(link.expired());
}

// The NATS library blocks for seconds when the server stops responding, but that must not block the game's thread.
TEST_F(OnlineRooms, HoldNobodyUpWhileTheServerSaysNothing) {
    TestServers servers;
    auto leaves = std::make_unique<Online::ServerLink>(servers.ServerMachineAddresses[0], "Ann");
    Online::ServerLink stays(servers.ServerMachineAddresses[0], "Ben");
    ASSERT_TRUE(WaitInRealTime([&] { return leaves->IsConnected() && stays.IsConnected(); }));
    kill(-servers.ProcessIds[0], SIGSTOP);
    const auto now = [] { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); };
    double longest = 0;
    const auto measure = [&](const auto& work) {
        const double before = now();
        work();
        longest = std::max(longest, now() - before);
    };
    bool isCut = false;
    // All connections of a process share one timer in the NATS library. While one connection waits to write, the other one does
    // not notice either that its server is dead.
    for (const double start = now(); now() < start + (isCut ? 11 : 30); usleep(20'000))
        measure([&] {
            for (auto* link : {leaves.get(), &stays}) {
                link->ConnectPeer(link->DevicePublicKey(), "room", [](const std::string&) {});
                // long packets soon fill the operating system's send buffer, so that writing blocks
                link->Send(std::string(link == &stays ? 10 : 50'000, 'x'));
                link->DisconnectPeer();
                link->Update(0.02);
            }
            isCut |= !stays.IsConnected();
        });
    EXPECT_TRUE(isCut);
    measure([&] { leaves.reset(); });
    EXPECT_LT(longest, 0.5);
    kill(-servers.ProcessIds[0], SIGCONT);
    EXPECT_TRUE(WaitInRealTime([&] { return stays.Update(0.002), stays.IsConnected(); }));
}

// A game in the background does not read its mailbox, so another device must not be able to fill its memory.
TEST_F(OnlineRooms, FillNobodysMemoryWhoStandsStill) {
    TestServers servers;
    Online::ServerLink flooder(servers.ServerMachineAddresses[0], "flooder"), still(servers.ServerMachineAddresses[0], "still");
    size_t heard = 0;
    const double end = Now() + 20;
    while (!(flooder.IsConnected() && still.IsConnected()) && Now() < end) usleep(1000);
    flooder.ConnectPeer(still.DevicePublicKey(), "room", [](const std::string&) {});
    still.ConnectPeer(flooder.DevicePublicKey(), "room", [&](const std::string& packet) { heard += packet.size(); });
    for (int i = 0; i < 60; ++i) {
        flooder.Send(std::string(900'000, 'a'));
        usleep(10'000);
    }
    usleep(500'000);
    still.Update(0.01);
    EXPECT_GT(heard, 1'000'000u);
    EXPECT_LT(heard, 10'000'000u);
    std::optional<std::string> answer; // responses of the server must still arrive after the flood
    still.StartRequest("SignIn", "[]", true, [&](std::optional<std::string> text) { answer = text; });
    while (!answer && Now() < end + 20) still.Update(0.001), usleep(1000);
    EXPECT_TRUE(answer);
    const size_t before = heard;
    flooder.Send(std::string(900'000, 'a'));
    while (heard == before && Now() < end + 40) still.Update(0.001), usleep(1000);
    EXPECT_GT(heard, before) << "packets that have been read make room for others";
}

// The environment variable ROOMS sets the number of rooms. This process runs all devices.
TEST_F(OnlineRooms, ManyAtOnceKeepToThemselves) {
    TestServers servers;
    const char* asked = std::getenv("ROOMS");
    const size_t count = asked ? static_cast<size_t>(std::atoi(asked)) * 2 : 40;
    Devices devices;
    std::vector<double> trips;
    double sent = 0;
    for (size_t i = 0; i < count; ++i) {
        Device& device =
            *devices.emplace_back(std::make_unique<Device>(servers.ServerMachineAddresses[0], "device " + std::to_string(i),
                                                           i % 2 ? &MakeSimulatedBrowserTransport : &Online::MakeTransport));
        device.RoomRelay.Register("Ball", [&](const RelayValues& values) {
            EXPECT_EQ(std::get<std::string>(values[0].Value), device.RoomRelay.Players()[1]);
            device.ReceivedValues.push_back(0);
            device.RoomRelay.Call(RelayTarget::Others, "Back", {});
        });
        device.RoomRelay.Register("Back", [&](const RelayValues&) { trips.push_back(Now() - sent); });
    }
    ASSERT_TRUE(PairDevicesInRooms(devices));
    for (size_t ball = 1; ball <= 20; ++ball) {
        sent = Now();
        for (const auto& device : devices)
            device->RoomRelay.Call(RelayTarget::Others, "Ball", {{device->RoomRelay.MyPlayerId()}});
        ASSERT_TRUE(WaitForAll(
            devices, [&](Device& device) { return device.ReceivedValues.size() == ball && trips.size() == count * ball; }, 20));
    }
    std::ranges::sort(trips);
    std::printf("%zu rooms: round trip %.1f ms, 99 %%: %.1f ms\n", count / 2, trips[trips.size() / 2] * 1000,
                trips[trips.size() * 99 / 100] * 1000);
}
