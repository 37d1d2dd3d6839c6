// Two games on poor connections: slow, lossy, and now and then gone. Their time is the games' own, which both share: the same
// seed gives the same match, however busy the machine is. SEED=7 tries another, SEEDS=20 as many from there on.
#include "multiplayer/TwoDevices.h"
#include "platform/online/Identity.h"
#include "platform/online/OnlineRelay.h"

namespace {
struct Outage {
    double From, To;
    bool Breaks; // the connection, with all that was under way; else everything only stands still
};
struct Weather { // of the way between one device and the server
    double Least = 0.02, Most = 0.08; // seconds in each direction
    double Loss = 0.02;
    std::vector<Outage> Outages;
    const Outage* At(double time) const {
        const auto found = std::ranges::find_if(Outages, [time](const Outage& outage) { return outage.From <= time && time < outage.To; });
        return found == Outages.end() ? nullptr : &*found;
    }
};
struct Mailbox { // packets one after the other, each behind its time and size
    std::atomic<size_t> End = 0;
    char Bytes[(1u << 30) - 64];
};
struct Between {
    std::array<Mailbox, 2> To;
    std::array<std::atomic<double>, 2> Seeks{INFINITY, INFINITY}; // since when
};
Between* Air = nullptr;
std::array<Weather, 2> Weathers;

class PoorPost : public Online::Post {
public:
    explicit PoorPost(unsigned seed) : Luck(seed) {}
    double Now = 0;
    const std::string& Name() const override { return Names[Own]; }
    bool IsThere() const override { return !IsBroken(Now) && !IsBroken(Now - 0.3); }
    double Outage() const override { return WithoutServer; }
    int RoundTrip() const override { return static_cast<int>((Weathers[Own].Least * 1.5 + Weathers[Own].Most * 0.5) * 1000); }
    void Ask(const std::string& request, const std::string&, bool, Answered answered) override {
        Air->Seeks[Own] = request == "Seek" ? std::min<double>(Air->Seeks[Own], Now) : INFINITY;
        if (request == "Seek") Waiting.emplace_back(Now + 0.3, std::move(answered));
    }
    void Meet(const std::string&, const std::string&, std::function<void(const std::string&)> heard) override { Hears = std::move(heard); }
    void Part() override { Hears = {}; }
    void Send(const std::string& packet) override {
        if (!IsThere()) return;
        const auto due = Pass(Weathers[1 - Own], Pass(Weathers[Own], Now));
        if (!due) return;
        Last = std::max(Last, *due); // in order
        Mailbox& box = Air->To[1 - Own];
        char* end = box.Bytes + box.End;
        const size_t size = packet.size();
        memcpy(end, &Last, 8);
        memcpy(end + 8, &size, 8);
        memcpy(end + 16, packet.data(), size);
        box.End += 16 + size;
    }
    void Turn(double seconds) {
        Now += seconds;
        WithoutServer = IsThere() ? 0 : WithoutServer + seconds;
        const Mailbox& box = Air->To[Own];
        while (Read < box.End) {
            double due;
            size_t size;
            memcpy(&due, box.Bytes + Read, 8);
            memcpy(&size, box.Bytes + Read + 8, 8);
            if (due > Now) break;
            const std::string packet(box.Bytes + Read + 16, size);
            Read += 16 + size;
            if (const auto hears = Hears) hears(packet);
        }
        for (auto& [due, answered] : std::exchange(Waiting, {}))
            if (due > Now || !IsThere())
                Waiting.emplace_back(due, std::move(answered));
            else if (std::max<double>(Air->Seeks[0], Air->Seeks[1]) < Now - 0.1)
                answered(R"({"Value":[")" + Names[1 - Own] + R"(",)" + (Own ? "false" : "true") + R"(,"room"]})");
            else
                answered(R"({"Value":[]})");
    }

private:
    const std::array<std::string, 2> Names{Online::Credentials::OfDevice("a").Self.Name, Online::Credentials::OfDevice("b").Self.Name};
    std::mt19937 Luck;
    std::function<void(const std::string&)> Hears;
    std::vector<std::pair<double, Answered>> Waiting;
    size_t Read = 0;
    double Last = 0, WithoutServer = 0;

    static bool IsBroken(double time) {
        const auto* outage = Weathers[Own].At(time);
        return outage && outage->Breaks;
    }
    std::optional<double> Pass(const Weather& weather, std::optional<double> time) {
        if (!time) return {};
        const double there = *time + std::uniform_real_distribution(weather.Least, weather.Most)(Luck);
        const auto* outage = weather.At(there);
        if ((outage && outage->Breaks) || std::uniform_real_distribution(0.0, 1.0)(Luck) < weather.Loss) return {};
        return outage ? outage->To : there;
    }
};
struct TellingRelay : Online::OnlineRelay { // tells in the log what is said
    using OnlineRelay::OnlineRelay;
    static void Tell(const char* how, const RelayValues& values) {
        const auto* id = values.empty() ? nullptr : std::get_if<std::string>(&values[0].Value);
        if (id) std::fprintf(stderr, "%.2f %s %s\n", Time::RealNow(), how, id->c_str());
    }
    void Call(RelayTarget target, std::string name, RelayValues values) override {
        Tell("says", values);
        OnlineRelay::Call(target, std::move(name), std::move(values));
    }
    void Register(std::string name, std::function<void(const RelayValues&)> receiver) override {
        OnlineRelay::Register(std::move(name), [receiver](const RelayValues& values) {
            Tell("hears", values);
            receiver(values);
        });
    }
};
std::shared_ptr<PoorPost> Carrier;
std::shared_ptr<Online::OnlineRelay> Rooms;
[[maybe_unused]] const bool CarriesOn = OnTurn(Turn::Services, -1, [](float seconds) {
    if (!Carrier) return;
    Carrier->Turn(seconds);
    Rooms->Turn(seconds);
});
template <class T> T* ShareMemory() {
    return new (mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0)) T;
}
} // namespace

class MatchOnABadLine : public MatchOnTwoDevices {
protected:
    int Seed = 1;
    void SetUp() override {
        Place = (std::filesystem::temp_directory_path() / ("cricket-lines-" + std::to_string(getpid()))).string();
        std::filesystem::create_directories(Place);
        Shared = ShareMemory<Clocks>();
        Shared->IsReal = false;
        Air = ShareMemory<Between>();
    }
    void TearDown() override { std::filesystem::remove_all(Place); }
    void Connect() override {
        Carrier = std::make_shared<PoorPost>(static_cast<unsigned>(Seed * 2) + static_cast<unsigned>(Own));
        Rooms = std::make_shared<TellingRelay>([] { return Carrier; });
        ServiceSlot<Relay>() = Rooms;
    }
};

TEST_F(MatchOnABadLine, GoesOnToItsEnd) {
    if (const char* asked = std::getenv("SEED")) Seed = std::atoi(asked);
    std::mt19937 luck(static_cast<unsigned>(Seed));
    const auto draw = [&](double least, double most) { return std::uniform_real_distribution(least, most)(luck); };
    for (Weather& weather : Weathers)
        for (double from = draw(20, 60); from < 3600;) {
            const double to = from + draw(0.5, 3);
            weather.Outages.push_back({from, to, luck() % 2 == 0});
            from = to + draw(3, 20);
        }
    Start([this] {
        Meet();
        PlayOnline([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)) || Shown(Page::BOWLING_CONTROL_PAGE); });
        TellSides();
        PlayOnline([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        TellCards();
        ++Shared->Done;
        EXPECT_TRUE(Wait([] { return Shared->Done == 2; }, 60));
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    if (const char* folder = std::getenv("LOGS"))
        for (size_t device : {0, 1}) std::filesystem::copy_file(FileOf(device, "log"), std::string(folder) + "/device" + std::to_string(device) + ".log", std::filesystem::copy_options::overwrite_existing);
    const std::string diary = Text(FileOf(0, "diary"));
    EXPECT_EQ(diary, Text(FileOf(1, "diary")));
    EXPECT_GT(std::ranges::count(diary, '\n'), 60) << diary;
}
