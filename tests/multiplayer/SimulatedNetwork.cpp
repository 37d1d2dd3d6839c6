#include "multiplayer/SimulatedNetwork.h"

#include "platform/core/Engine.h"
#include "platform/online/Identity.h"
#include "platform/online/OnlineRelay.h"
#include "platform/services/Service.h"

namespace SimulatedNetwork {
const SimulatedOutage* NetworkConditions::OutageAt(double time) const {
    const auto found =
        std::ranges::find_if(Outages, [time](const SimulatedOutage& outage) { return outage.From <= time && time < outage.To; });
    return found == Outages.end() ? nullptr : &*found;
}
void NetworkConditions::Degrade(std::mt19937& random, double firstOutageTime) {
    const auto between = [&random](double least, double most) { return std::uniform_real_distribution(least, most)(random); };
    MaxLatency = between(0.04, 0.35);
    Loss = between(0, 0.08);
    while (firstOutageTime < 3600) {
        const double to = firstOutageTime + between(0.5, 3);
        Outages.push_back({firstOutageTime, to, random() % 2 == 0});
        firstOutageTime = to + between(3, 20);
    }
}

namespace {
// Packets one after the other, each preceded by its arrival time and size.
struct PacketQueue {
    std::atomic<size_t> End = 0;
    char PacketData[(1u << 30) - 64];
};
struct NetworkInSharedMemory {
    std::array<PacketQueue, 2> IncomingPackets;
    std::array<std::atomic<double>, 2> SearchStartTimes{INFINITY,
                                                        INFINITY}; // INFINITY while a device does not look for an opponent
    std::array<std::atomic<size_t>, 2> SearchedMatches{};          // which kind of match each device looks for, as a hash
};
NetworkInSharedMemory* Network = nullptr;

class SimulatedConnection : public Online::ServerConnection {
public:
    explicit SimulatedConnection(unsigned seed) : Random(seed) {}
    double Now = 0;
    const std::string& DevicePublicKey() const override { return Names[ThisDevice]; }
    bool IsConnected() const override { return !IsConnectionBrokenAt(Now) && !IsConnectionBrokenAt(Now - 0.3); }
    double SecondsDisconnected() const override { return SecondsWithoutServer; }
    int RoundTrip() const override { return Now > Conditions[ThisDevice].SlowdownStartTime + 6 ? 1200 : 70; }
    void StartRequest(const std::string& request, const std::string& body, bool, ResponseCallback answered) override {
        if (request == "Seek") Network->SearchedMatches[ThisDevice] = std::hash<std::string>()(body.substr(0, body.find(',')));
        // A device that has not searched since the last pairing begins a new search.
        const bool isFirst = Network->SearchStartTimes[ThisDevice] < LastPairingTime;
        Network->SearchStartTimes[ThisDevice] = request != "Seek" ? INFINITY
                                                : isFirst         ? Now
                                                                  : std::min<double>(Network->SearchStartTimes[ThisDevice], Now);
        if (request == "Seek") Waiting.emplace_back(Now + 0.3, std::move(answered));
    }
    void ConnectPeer(const std::string&, const std::string&, std::function<void(const std::string&)> heard) override {
        OnPacket = std::move(heard);
    }
    void DisconnectPeer() override { OnPacket = {}; }
    void Send(const std::string& packet) override {
        if (Now - ByteCountStartTime >= 1) ByteCountStartTime = Now, SentBytesThisSecond = 0;
        PeakBytesPerSecond = std::max(PeakBytesPerSecond, SentBytesThisSecond += packet.size() + PacketOverheadBytes);
        if (!IsConnected() || (AreMessagesBlocked && packet.compare(0, 4, std::string(4, '\0')) != 0))
            // Packets with a message begin with the message's number. Keep-alive packets begin with 0, and are never blocked.
            return;
        const auto due = ArrivalTime(Conditions[1 - ThisDevice], ArrivalTime(Conditions[ThisDevice], Now));
        if (!due) return;
        LastSentPacketArrivalTime = std::max(LastSentPacketArrivalTime, *due); // packets must arrive in order
        PacketQueue& box = Network->IncomingPackets[1 - ThisDevice];
        char* end = box.PacketData + box.End;
        const size_t size = packet.size();
        memcpy(end, &LastSentPacketArrivalTime, 8);
        memcpy(end + 8, &size, 8);
        memcpy(end + 16, packet.data(), size);
        box.End += 16 + size;
    }
    void Turn(double seconds) {
        Now += seconds;
        SecondsWithoutServer = IsConnected() ? 0 : SecondsWithoutServer + seconds;
        const PacketQueue& box = Network->IncomingPackets[ThisDevice];
        while (IncomingPacketReadPosition < box.End) {
            double due;
            size_t size;
            memcpy(&due, box.PacketData + IncomingPacketReadPosition, 8);
            memcpy(&size, box.PacketData + IncomingPacketReadPosition + 8, 8);
            if (due > Now) break;
            const std::string packet(box.PacketData + IncomingPacketReadPosition + 16, size);
            IncomingPacketReadPosition += 16 + size;
            // a packet is lost if the connection is broken when it arrives
            if (const auto hears = OnPacket; hears && !IsConnectionBrokenAt(due)) hears(packet);
        }
        for (auto& [due, answered] : std::exchange(Waiting, {}))
            if (due > Now || !IsConnected())
                Waiting.emplace_back(due, std::move(answered));
            else if (std::max<double>(Network->SearchStartTimes[0], Network->SearchStartTimes[1]) < Now - 0.1 &&
                     Network->SearchStartTimes[1 - ThisDevice] > LastPairingTime &&
                     Network->SearchedMatches[0] == Network->SearchedMatches[1]) {
                LastPairingTime = Now;
                answered(R"({"Value":[")" + Names[1 - ThisDevice] + R"(",)" + (ThisDevice == Host ? "true" : "false") +
                         R"(,"room"]})");
            } else
                answered(R"({"Value":[]})");
    }

private:
    const std::array<std::string, 2> Names{Online::Credentials::OfDevice("a").User.PublicKey,
                                           Online::Credentials::OfDevice("b").User.PublicKey};
    std::mt19937 Random;
    std::function<void(const std::string&)> OnPacket;
    std::vector<std::pair<double, ResponseCallback>> Waiting;
    static constexpr size_t PacketOverheadBytes = 250; // bytes that a real connection adds to each packet
    size_t IncomingPacketReadPosition = 0, SentBytesThisSecond = 0;
    double ByteCountStartTime = 0; // start of the second that `SentBytesThisSecond` belongs to
    double LastSentPacketArrivalTime = 0, SecondsWithoutServer = 0;
    // When this device was last paired with the other one, or -1. A new pairing needs a newer search of the other device.
    double LastPairingTime = -1;

    static bool IsConnectionBrokenAt(double time) {
        const auto* outage = Conditions[ThisDevice].OutageAt(time);
        return outage && outage->LosesPackets;
    }
    std::optional<double> ArrivalTime(const NetworkConditions& conditions, std::optional<double> time) {
        if (!time) return {};
        const double there = *time + std::uniform_real_distribution(conditions.MinLatency, conditions.MaxLatency)(Random) +
                             (*time > conditions.SlowdownStartTime ? 0.55 : 0);
        const auto* outage = conditions.OutageAt(there);
        if ((outage && outage->LosesPackets) || std::uniform_real_distribution(0.0, 1.0)(Random) < conditions.Loss) return {};
        return outage ? outage->To : there;
    }
};
// Writes the id of each message to the log, which helps to explain a failed test.
struct LoggingRelay : Online::OnlineRelay {
    using OnlineRelay::OnlineRelay;
    static void LogMessageId(const char* how, const RelayValues& values) {
        const auto* id = values.empty() ? nullptr : std::get_if<std::string>(&values[0].Value);
        if (id) std::fprintf(stderr, "%.2f %s %s\n", Time::RealNow(), how, id->c_str());
    }
    std::map<std::string, std::function<void(const RelayValues&)>> OwnReceivers;
    void Call(RelayTarget target, std::string name, RelayValues values) override {
        LogMessageId("says", values);
        auto* const arguments = ChangeSentValues && values.size() == 2 ? std::get_if<RelayValues>(&values[1].Value) : nullptr;
        if (arguments) {
            if (target == RelayTarget::All) OwnReceivers.at(name)(values); // this device itself gets the true values
            target = RelayTarget::Others;
            ChangeSentValues(std::get<std::string>(values[0].Value), *arguments);
        }
        OnlineRelay::Call(target, std::move(name), std::move(values));
    }
    void SetProperties(RelayProperties changes, std::string player) override {
        for (auto& [name, value] : changes)
            if (auto* const list = std::get_if<RelayValues>(&value.Value); list && ChangeSentValues)
                ChangeSentValues(name, *list);
        OnlineRelay::SetProperties(std::move(changes), std::move(player));
    }
    void SendLatest(RelayValues values) override {
        if (ChangeSentValues) ChangeSentValues("", values);
        OnlineRelay::SendLatest(std::move(values));
    }
    void Register(std::string name, std::function<void(const RelayValues&)> receiver) override {
        OwnReceivers[name] = receiver;
        OnlineRelay::Register(std::move(name), [receiver](const RelayValues& values) {
            LogMessageId("hears", values);
            receiver(values);
        });
    }
};
std::shared_ptr<SimulatedConnection> ConnectionOfThisDevice;
std::shared_ptr<Online::OnlineRelay> RelayOfThisDevice;
[[maybe_unused]] const bool IsSimulatedNetworkUpdateRegistered = OnFramePhase(FramePhase::Services, -1, [](float seconds) {
    if (!ConnectionOfThisDevice) return;
    ConnectionOfThisDevice->Turn(seconds);
    RelayOfThisDevice->Update(seconds);
});
} // namespace

void CreateSharedNetwork() {
    ClocksInSharedMemory = AllocateSharedMemory<Clocks>();
    ClocksInSharedMemory->IsServerReal = false;
    Network = AllocateSharedMemory<NetworkInSharedMemory>();
    Conditions = {};
}
void Connect(int seed) {
    ConnectionOfThisDevice =
        std::make_shared<SimulatedConnection>(static_cast<unsigned>(seed * 2) + static_cast<unsigned>(ThisDevice));
    RelayOfThisDevice = std::make_shared<LoggingRelay>([] { return ConnectionOfThisDevice; });
    ServiceSlot<Relay>() = RelayOfThisDevice;
}
double Now() { return ConnectionOfThisDevice->Now; }
void Freeze(double seconds) {
    ClocksInSharedMemory->Now[ThisDevice] = ClocksInSharedMemory->Now[ThisDevice] + seconds;
    ConnectionOfThisDevice->Now += seconds; // packets that have arrived meanwhile are delivered in the next frame
    if (seconds >= 1) RelayOfThisDevice->OnResumed(seconds);
}
} // namespace SimulatedNetwork
