#include "multiplayer/PoorLines.h"

#include "platform/core/Engine.h"
#include "platform/online/Identity.h"
#include "platform/online/OnlineRelay.h"
#include "platform/services/Service.h"

namespace PoorLines {
const Outage* NetworkConditions::At(double time) const {
    const auto found =
        std::ranges::find_if(Outages, [time](const Outage& outage) { return outage.From <= time && time < outage.To; });
    return found == Outages.end() ? nullptr : &*found;
}
void NetworkConditions::Degrade(std::mt19937& fate, double from) {
    const auto between = [&fate](double least, double most) { return std::uniform_real_distribution(least, most)(fate); };
    Most = between(0.04, 0.35);
    Loss = between(0, 0.08);
    while (from < 3600) {
        const double to = from + between(0.5, 3);
        Outages.push_back({from, to, fate() % 2 == 0});
        from = to + between(3, 20);
    }
}

namespace {
// Packets one after the other, each preceded by its arrival time and size.
struct Mailbox {
    std::atomic<size_t> End = 0;
    char Bytes[(1u << 30) - 64];
};
struct SharedNetwork {
    std::array<Mailbox, 2> To;
    std::array<std::atomic<double>, 2> Seeks{INFINITY, INFINITY}; // the times at which the devices began to look for an opponent
};
SharedNetwork* Network = nullptr;

class SimulatedConnection : public Online::ServerConnection {
public:
    explicit SimulatedConnection(unsigned seed) : Luck(seed) {}
    double Now = 0;
    const std::string& Name() const override { return Names[Own]; }
    bool IsConnected() const override { return !IsBroken(Now) && !IsBroken(Now - 0.3); }
    double Outage() const override { return WithoutServer; }
    int RoundTrip() const override { return Now > Conditions[Own].SlowFrom + 6 ? 1200 : 70; }
    void Ask(const std::string& request, const std::string&, bool, Answered answered) override {
        // Whether this is the first request of a new search.
        const bool isFirst = Network->Seeks[Own] < LastMet;
        Network->Seeks[Own] = request != "Seek" ? INFINITY : isFirst ? Now : std::min<double>(Network->Seeks[Own], Now);
        if (request == "Seek") Waiting.emplace_back(Now + 0.3, std::move(answered));
    }
    void ConnectPeer(const std::string&, const std::string&, std::function<void(const std::string&)> heard) override {
        Hears = std::move(heard);
    }
    void DisconnectPeer() override { Hears = {}; }
    void Send(const std::string& packet) override {
        if (Now - Second >= 1) Second = Now, InSecond = 0;
        Busiest = std::max(Busiest, InSecond += packet.size() + Address);
        if (!IsConnected() || (IsMute && packet.compare(0, 4, std::string(4, '\0')) != 0))
            // All packets but signs of life begin with a message's number.
            return;
        const auto due = Pass(Conditions[1 - Own], Pass(Conditions[Own], Now));
        if (!due) return;
        Last = std::max(Last, *due); // packets must arrive in order
        Mailbox& box = Network->To[1 - Own];
        char* end = box.Bytes + box.End;
        const size_t size = packet.size();
        memcpy(end, &Last, 8);
        memcpy(end + 8, &size, 8);
        memcpy(end + 16, packet.data(), size);
        box.End += 16 + size;
    }
    void Turn(double seconds) {
        Now += seconds;
        WithoutServer = IsConnected() ? 0 : WithoutServer + seconds;
        const Mailbox& box = Network->To[Own];
        while (Read < box.End) {
            double due;
            size_t size;
            memcpy(&due, box.Bytes + Read, 8);
            memcpy(&size, box.Bytes + Read + 8, 8);
            if (due > Now) break;
            const std::string packet(box.Bytes + Read + 16, size);
            Read += 16 + size;
            // the connection may break without the sender noticing
            if (const auto hears = Hears; hears && !IsBroken(due)) hears(packet);
        }
        for (auto& [due, answered] : std::exchange(Waiting, {}))
            if (due > Now || !IsConnected())
                Waiting.emplace_back(due, std::move(answered));
            else if (std::max<double>(Network->Seeks[0], Network->Seeks[1]) < Now - 0.1 && Network->Seeks[1 - Own] > LastMet) {
                LastMet = Now;
                answered(R"({"Value":[")" + Names[1 - Own] + R"(",)" + (Own == Host ? "true" : "false") + R"(,"room"]})");
            } else
                answered(R"({"Value":[]})");
    }

private:
    const std::array<std::string, 2> Names{Online::Credentials::OfDevice("a").Self.Name,
                                           Online::Credentials::OfDevice("b").Self.Name};
    std::mt19937 Luck;
    std::function<void(const std::string&)> Hears;
    std::vector<std::pair<double, Answered>> Waiting;
    static constexpr size_t Address = 250; // bytes that a real connection adds to each packet
    size_t Read = 0, InSecond = 0;
    double Second = 0; // start of the second that `BytesInSecond` belongs to
    double Last = 0, WithoutServer = 0;
    // A device that has not searched since this time is still in the room of that match.
    double LastMet = -1;

    static bool IsBroken(double time) {
        const auto* outage = Conditions[Own].At(time);
        return outage && outage->Breaks;
    }
    std::optional<double> Pass(const NetworkConditions& weather, std::optional<double> time) {
        if (!time) return {};
        const double there =
            *time + std::uniform_real_distribution(weather.Least, weather.Most)(Luck) + (*time > weather.SlowFrom ? 0.55 : 0);
        const auto* outage = weather.At(there);
        if ((outage && outage->Breaks) || std::uniform_real_distribution(0.0, 1.0)(Luck) < weather.Loss) return {};
        return outage ? outage->To : there;
    }
};
// Writes all messages to the log.
struct TellingRelay : Online::OnlineRelay {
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
std::shared_ptr<SimulatedConnection> Carrier;
std::shared_ptr<Online::OnlineRelay> Rooms;
[[maybe_unused]] const bool CarriesOn = OnTurn(Turn::Services, -1, [](float seconds) {
    if (!Carrier) return;
    Carrier->Turn(seconds);
    Rooms->Update(seconds);
});
} // namespace

void ShareNetwork() {
    Shared = ShareMemory<Clocks>();
    Shared->IsReal = false;
    Network = ShareMemory<SharedNetwork>();
    Conditions = {};
}
void Connect(int seed) {
    Carrier = std::make_shared<SimulatedConnection>(static_cast<unsigned>(seed * 2) + static_cast<unsigned>(Own));
    Rooms = std::make_shared<TellingRelay>([] { return Carrier; });
    ServiceSlot<Relay>() = Rooms;
}
double Now() { return Carrier->Now; }
void Freeze(double seconds) {
    Shared->Now[Own] = Shared->Now[Own] + seconds;
    Carrier->Now += seconds; // packets that have arrived meanwhile are delivered in the next frame
    if (seconds >= 1) Rooms->OnResumed(seconds);
}
} // namespace PoorLines
