// Two games on poor connections: slow, lossy, and now and then gone. Their time is the games' own, which both share: the same
// seed gives the same match, however busy the machine is. SEED=7 tries another; LOGS=FOLDER keeps what both devices tell.
#include "data/CGameSettings_Online.h"
#include "foundation/EUIPageId.h"
#include "multiplayer/TwoDevices.h"
#include "platform/application/Application.h"
#include "platform/interface/Interface.h"
#include "platform/online/Identity.h"
#include "platform/online/OnlineRelay.h"
#include "scoring/CBallDataVO.h"

namespace {
struct Outage {
    double From, To;
    bool Breaks; // the connection, with all that was under way; else everything only stands still
};
struct Weather { // of the way between one device and the server
    double Least = 0.02, Most = 0.08; // seconds in each direction
    double Loss = 0.02, SlowFrom = INFINITY;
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
struct Aether {
    std::array<Mailbox, 2> To;
    std::array<std::atomic<double>, 2> Seeks{INFINITY, INFINITY}; // since when
};
Aether* Air = nullptr;
std::array<Weather, 2> Weathers;

class PoorPost : public Online::Post {
public:
    explicit PoorPost(unsigned seed) : Luck(seed) {}
    double Now = 0;
    const std::string& Name() const override { return Names[Own]; }
    bool IsThere() const override { return !IsBroken(Now) && !IsBroken(Now - 0.3); }
    double Outage() const override { return WithoutServer; }
    int RoundTrip() const override { return Now > Weathers[Own].SlowFrom + 6 ? 1200 : 70; }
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
        const double there = *time + std::uniform_real_distribution(weather.Least, weather.Most)(Luck) + (*time > weather.SlowFrom ? 0.55 : 0);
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
    std::mt19937 Fate;
    double Between(double least, double most) { return std::uniform_real_distribution(least, most)(Fate); }
    void SetUp() override {
        if (const char* asked = std::getenv("SEED")) Seed = std::atoi(asked);
        Fate.seed(static_cast<unsigned>(Seed));
        Place = (std::filesystem::temp_directory_path() / ("cricket-lines-" + std::to_string(getpid()))).string();
        std::filesystem::create_directories(Place);
        Shared = ShareMemory<Clocks>();
        Shared->IsReal = false;
        Air = ShareMemory<Aether>();
        Weathers = {};
        for (Weather& weather : Weathers)
            for (double from = Between(20, 60); from < 3600;) {
                const double to = from + Between(0.5, 3);
                weather.Outages.push_back({from, to, Fate() % 2 == 0});
                from = to + Between(3, 20);
            }
    }
    void TearDown() override {
        if (const char* folder = std::getenv("LOGS"))
            for (size_t device : {0, 1})
                std::filesystem::copy_file(FileOf(device, "log"), std::string(folder) + "/device" + std::to_string(device) + ".log",
                                           std::filesystem::copy_options::overwrite_existing);
        std::filesystem::remove_all(Place);
    }
    void Connect() override {
        Carrier = std::make_shared<PoorPost>(static_cast<unsigned>(Seed * 2) + static_cast<unsigned>(Own));
        Rooms = std::make_shared<TellingRelay>([] { return Carrier; });
        ServiceSlot<Relay>() = Rooms;
    }
    void WaitForTheOther() {
        ++Shared->Done;
        EXPECT_TRUE(Wait(
            [this] {
                TakePictures();
                return Shared->Done == 2;
            },
            60));
    }
};

TEST_F(MatchOnABadLine, GoesOnToItsEndWhenItIsGoneForSeconds) {
    Start([this] {
        Meet();
        PlayOnline([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)) || Shown(Page::BOWLING_CONTROL_PAGE); });
        TellSides();
        PlayOnline([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        TellCards();
        WaitForTheOther();
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    const std::string diary = Text(FileOf(0, "diary"));
    EXPECT_EQ(diary, Text(FileOf(1, "diary")));
    EXPECT_GT(std::ranges::count(diary, '\n'), 60) << diary;
}

// At any time one of them vanishes, for good or not, or one or both get slow. Whatever comes of it, both say the same.
class LostMatch : public MatchOnABadLine, public testing::WithParamInterface<int> {
protected:
    enum { Vanishes, BothVanish, GetsSlow, BothGetSlow, IsKilled, IsClosed };
};
INSTANTIATE_TEST_SUITE_P(Ways, LostMatch, testing::Range(0, 6));
TEST_P(LostMatch, EndsForBoth) {
    const int what = GetParam();
    const size_t who = Fate() % 2;
    const double when = Between(12, Seed % 3 ? 450 : 60); // often before the first ball
    if (what == IsClosed)
        for (Weather& weather : Weathers) weather.Loss = 0; // or he may not be heard when he says so
    const double back = when + Between(what == BothVanish ? 10 : 4, 30);
    for (size_t device : {0, 1}) {
        if (what != BothVanish && (what != Vanishes || device != who)) continue;
        std::erase_if(Weathers[device].Outages, [&](const Outage& outage) { return outage.To > when; });
        Weathers[device].Outages.push_back({when, back, true});
    }
    for (size_t device : {0, 1})
        if (what == BothGetSlow || (what == GetsSlow && device == who)) Weathers[device].SlowFrom = when;
    Start([&, this] {
        Meet();
        const bool leaves = what >= IsKilled && Own == who;
        PlayOnline([&] { return (leaves && Carrier->Now > when) || Shown(Page::RESULT_PAGE) || Shown(Page::MAIN_MENU_PAGE); });
        if (leaves && Carrier->Now > when) {
            Diary << "gone" << std::endl;
            if (what == IsClosed) Application::Quitting();
            Shared->Now[Own] = INFINITY;
            _exit(0);
        }
        Diary << (Shown(Page::RESULT_PAGE) ? NameOf(Score->MatchResult) : "menu") << " " << Carrier->Now << std::endl;
        if (what < IsKilled) WaitForTheOther();
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    std::array<std::string, 2> ends;
    std::array<double, 2> times{};
    for (size_t device : {0, 1}) {
        std::istringstream lines(Text(FileOf(device, "diary")));
        for (std::string line; std::getline(lines, line);) std::istringstream(line) >> ends[device] >> times[device];
    }
    const std::string said = ends[who] + " " + ends[1 - who];
    SCOPED_TRACE("what: " + std::to_string(what) + " at " + std::to_string(when) + ": " + said + " at " + std::to_string(times[1 - who]));
    if (ends[who] == "gone") {
        EXPECT_TRUE(said == "gone WIN" || said == "gone menu");
        const bool isHeard = what == IsClosed && std::ranges::none_of(std::array{-0.4, -0.2, 0.0, 0.2, 0.4}, [&](double about) {
            return Weathers[0].At(when + about) || Weathers[1].At(when + about);
        });
        EXPECT_LT(times[1 - who], when + (isHeard ? 3 : 16));
    } else if (what == BothVanish && times[who] > when) // each has lost by its own connection: the server counts it for neither
        EXPECT_TRUE(said == "LOSE LOSE" || said == "menu menu");
    else
        EXPECT_TRUE(said == "LOSE WIN" || said == "menu menu" || said == "DRAW DRAW" ||
                    (said == "WIN LOSE" && (what == BothGetSlow || times[who] > when + 30 || times[who] < when)));
}
