// Two devices in one room.
#include <chrono>
#include <csignal>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

#include "platform/online/Line.h"
#include "platform/online/Messages.h"
#include "platform/online/Online.h"
#include "platform/online/OnlineRelay.h"
#include "platform/online/Servers.h"

using Online::Line;

TEST(Lines, CarryEverythingOnceAndInOrderWhateverIsLost) {
    std::mt19937 chance(1);
    std::array<Line, 2> ends;
    std::array<std::vector<std::string>, 2> onTheWay, heard;
    std::array<int, 2> shown{};
    for (int i : {0, 1}) {
        ends[i].Send = [&, i](const std::string& packet) {
            if (chance() % 3) onTheWay[1 - i].push_back(packet);
            if (chance() % 10 == 0) onTheWay[1 - i].push_back(packet);
        };
        ends[i].Heard = [&, i](const std::string& text) { heard[i].push_back(text); };
        ends[i].Shown = [&, i](const std::string& text) {
            EXPECT_GT(std::stoi(text), shown[i]);
            shown[i] = std::stoi(text);
        };
    }
    for (int frame = 0; frame < 6000; ++frame) {
        for (int i : {0, 1}) {
            if (frame < 600) ends[i].Say(std::to_string(frame));
            if (frame < 600) ends[i].Show(std::to_string(frame + 1));
            auto packets = std::exchange(onTheWay[i], {});
            if (chance() % 5 == 0) std::ranges::shuffle(packets, chance);
            for (const std::string& packet : packets) ends[i].Take(packet);
            ends[i].Tick(1 / 60.0);
        }
    }
    for (int i : {0, 1}) {
        ASSERT_EQ(heard[i].size(), 600u);
        for (int n = 0; n < 600; ++n) ASSERT_EQ(heard[i][n], std::to_string(n));
        EXPECT_GT(shown[i], 550);
        EXPECT_LT(ends[i].Silence(), 2);
        EXPECT_LT(ends[i].RoundTrip(), 50);
    }
}

TEST(Messages, ReadAsTheyWereWrittenAndNotOtherwise) {
    const RelayValues values{{}, {true}, {uint8_t{27}}, {int32_t{-5}}, {0.5f}, {std::string("a\0b", 3)}, {RelayValues{{std::string()}, {RelayValues{}}}}};
    const std::string bytes = Online::Written(values);
    const auto read = Online::Read(bytes);
    ASSERT_TRUE(read);
    EXPECT_EQ(Online::Written(*read), bytes);
    EXPECT_EQ(std::get<int32_t>((*read)[3].Value), -5);
    for (size_t size = 0; size < bytes.size(); ++size) EXPECT_FALSE(Online::Read(bytes.substr(0, size))) << size;
    EXPECT_FALSE(Online::Read(bytes + "x"));
    for (float number : {NAN, INFINITY, -INFINITY}) EXPECT_FALSE(Online::Read(Online::Written({{number}})));
    RelayValues deep;
    for (int i = 0; i < 6; ++i) deep = {{deep}};
    EXPECT_FALSE(Online::Read(Online::Written(deep)));
    EXPECT_FALSE(Online::Read(Online::Written(RelayValues(5000))));
}

class OnlineRooms : public Play {
protected:
    Relay& Enter(const std::string& who, const std::string& side = "") {
        Online::SignInAs(who);
        auto& rooms = Service<Relay>();
        rooms.Connect("1.0");
        EXPECT_TRUE(WaitInReality([&] { return rooms.State() == RelayState::Ready; }));
        rooms.SetProperties({{"Name", {who}}}, rooms.Me());
        rooms.JoinOrCreate("test", {{"Owner", {who}}}, side);
        return rooms;
    }
    bool Meets(Relay& rooms) {
        return WaitInReality([&] { return rooms.Players().size() == 2; });
    }
};

// What the other device does; its exit status says how far it came.
static int OtherDevice(Relay& rooms, const std::vector<int>& heard) {
    if (!WaitInReality([&] { return heard.size() == 300; })) return 2;
    for (int i = 0; i < 300; ++i)
        if (heard[static_cast<size_t>(i)] != i) return 3;
    if (!WaitInReality([&] { return rooms.Properties().contains("Ball"); })) return 4;
    if (!rooms.IsMaster()) rooms.AskForMaster();
    if (!WaitInReality([&] { return rooms.IsMaster(); })) return 5;
    rooms.SetProperties({{"Ball", {int32_t{2}}}});
    rooms.Call(RelayTarget::Others, "Done", {});
    WaitInReality([] { return false; }, 60); // until it is killed
    return 6;
}

TEST_F(OnlineRooms, AreSharedByTwoProcesses) {
    Servers servers;
    const int other = fork();
    if (other == 0) _exit([&] {
        std::vector<int> heard;
        Service<Relay>().Register("Count", [&](const RelayValues& values) { heard.push_back(std::get<int32_t>(values.at(0).Value)); });
        auto& rooms = Enter("other");
        return Meets(rooms) ? OtherDevice(rooms, heard) : 1;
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
    ASSERT_TRUE(Meets(rooms));
    const std::string guest = rooms.Players()[1];
    EXPECT_EQ(std::get<std::string>(rooms.Properties(guest)["Name"].Value), "other");
    EXPECT_EQ(std::get<std::string>(rooms.Properties()["Owner"].Value), rooms.IsMaster() ? "one" : "other");
    for (int i = 0; i < 300; ++i) {
        rooms.Call(RelayTarget::All, "Count", {{i}});
        ASSERT_EQ(own.size(), static_cast<size_t>(i) + 1); // before the call returns
    }
    if (!rooms.IsMaster()) rooms.AskForMaster();
    ASSERT_TRUE(WaitInReality([&] { return rooms.IsMaster(); }));
    rooms.SetProperties({{"Ball", {int32_t{0}}}});
    rooms.SetProperties({{"Ball", {int32_t{1}}}});
    ASSERT_TRUE(WaitInReality([&] { return isDone; }));
    EXPECT_TRUE(WaitInReality([&] { return balls == std::vector<int32_t>{0, 1, 2}; }, 1));
    EXPECT_FALSE(rooms.IsMaster());
    EXPECT_LT(rooms.RoundTrip(), 200);
    kill(other, SIGKILL); // without a word
    EXPECT_TRUE(WaitInReality([&] { return !left.empty(); }, 12));
    EXPECT_EQ(left, std::vector{guest});
    EXPECT_TRUE(rooms.IsMaster());
    int status = 0;
    waitpid(other, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status)) << "the other device ended with " << WEXITSTATUS(status);
}

// ROOMS says how many; one process plays all their devices.
TEST_F(OnlineRooms, ManyAtOnceKeepToThemselves) {
    Servers servers;
    const char* asked = std::getenv("ROOMS");
    const size_t count = asked ? static_cast<size_t>(std::atoi(asked)) * 2 : 40;
    struct Device {
        std::shared_ptr<Online::ServerLink> Link;
        std::unique_ptr<Online::OnlineRelay> Rooms;
        std::vector<std::string> Heard;
        double Sent = 0;
    };
    const auto now = [] { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); };
    std::vector<std::unique_ptr<Device>> devices;
    std::vector<double> trips;
    for (size_t i = 0; i < count; ++i) {
        auto& device = *devices.emplace_back(std::make_unique<Device>());
        device.Link = std::make_shared<Online::ServerLink>(servers.Address, "device " + std::to_string(i));
        device.Rooms = std::make_unique<Online::OnlineRelay>([link = device.Link] { return link; });
        device.Rooms->Connect("1.0");
        device.Rooms->Register("Ball", [&](const RelayValues& values) {
            device.Heard.push_back(std::get<std::string>(values[0].Value));
            device.Rooms->Call(RelayTarget::Others, "Back", {});
        });
        device.Rooms->Register("Back", [&](const RelayValues&) { trips.push_back(now() - device.Sent); });
    }
    double last = now();
    const auto all = [&](auto holds, double seconds) {
        for (const double end = now() + seconds; now() < end; usleep(500)) {
            const double passed = now() - std::exchange(last, now());
            for (auto& device : devices) {
                device->Link->Turn(passed);
                device->Rooms->Turn(passed);
            }
            if (std::ranges::all_of(devices, holds)) return true;
        }
        return false;
    };
    ASSERT_TRUE(all([](auto& device) { return device->Rooms->State() == RelayState::Ready; }, 30));
    for (auto& device : devices) device->Rooms->JoinOrCreate("crowd", {}, "");
    ASSERT_TRUE(all([](auto& device) { return device->Rooms->Players().size() == 2; }, 60));
    for (int ball = 1; ball <= 20; ++ball) {
        for (auto& device : devices) {
            device->Sent = now();
            device->Rooms->Call(RelayTarget::Others, "Ball", {{device->Rooms->Me()}});
        }
        ASSERT_TRUE(all([&](auto& device) { return device->Heard.size() == static_cast<size_t>(ball); }, 10));
    }
    ASSERT_TRUE(all([&](auto&) { return trips.size() == count * 20; }, 10));
    for (auto& device : devices)
        for (const std::string& from : device->Heard) ASSERT_EQ(from, device->Rooms->Players()[1]);
    std::ranges::sort(trips);
    std::printf("%zu rooms: round trip %.1f ms, 99 %%: %.1f ms\n", count / 2, trips[trips.size() / 2] * 1000, trips[trips.size() * 99 / 100] * 1000);
}
