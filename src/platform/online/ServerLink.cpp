#include "platform/online/ServerLink.h"

#include <nats/nats.h>

#include <atomic>
#include <chrono>
#include <deque>
#include <mutex>
#include <thread>

#include "platform/online/Identity.h"

namespace Online {
namespace {
struct Packet {
    std::string Subject, Text;
    bool IsRefused = false; // nobody was there to answer
};
// What floods a device, in the background perhaps, is lost, and said again by those who mean it. The server's answers always
// come.
constexpr size_t MostWaiting = 20000, MostBytesWaiting = 8 << 20;

constexpr size_t MostTrips = 40; // some eight seconds of them
double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

std::string AddressOf(const std::string& asked) {
    const size_t scheme = asked.find("://");
    const std::string place = scheme == std::string::npos ? asked : asked.substr(scheme + 3);
    const bool hasPort = place.find(':', place.starts_with('[') ? place.find(']') : 0) != std::string::npos;
    return (scheme == std::string::npos ? "nats://" : asked.substr(0, scheme + 3)) + place + (hasPort ? "" : ":4333");
}
std::string HostOf(const std::string& address) {
    const std::string place = address.substr(address.find("://") + 3);
    return place.substr(0, place.rfind(':'));
}
} // namespace

struct ServerLink::Wire {
    Wire(const std::string& address, std::string_view secret) : Address(AddressOf(address)), Who(Credentials::OfDevice(secret)) {}
    ~Wire() { natsConnection_Destroy(Link); }
    const std::string Address;
    Credentials Who;
    natsConnection* Link = nullptr;
    std::vector<natsSubscription*> Ears; // to the server and to itself
    natsSubscription* PartnersEar = nullptr;
    std::atomic<bool> IsOpen = false, IsLeft = false, IsClosing = false;
    std::mutex Lock;
    std::vector<Packet> Arrived;
    size_t BytesArrived = 0; // of the other player's
    std::deque<int> Trips;   // milliseconds
    std::string Partner;     // only the server's answers and this one's packets are kept

    void Open(const std::shared_ptr<Wire>& self) { // on a thread of its own: it waits for the network
        natsOptions* options = nullptr;
        natsOptions_Create(&options);
        natsOptions_SetURL(options, Address.c_str());
        if (Address.starts_with("tls://")) { // without both, an address "tls://" is content with a server that offers none
            natsOptions_SetSecure(options, true);
            natsOptions_SetExpectedHostname(options, HostOf(Address).c_str());
        }
        Who.ApplyTo(options);
        natsOptions_SetSendAsap(options, true);
        natsOptions_SetTimeout(options, 1000);
        natsOptions_SetPingInterval(options, 1000);
        natsOptions_SetMaxPingsOut(options, 2);
        natsOptions_SetMaxReconnect(options, -1);
        natsOptions_SetReconnectWait(options, 250);
        natsOptions_SetReconnectJitter(options, 50, 50);
        natsOptions_SetErrorHandler(
            options, [](natsConnection*, natsSubscription*, natsStatus, void*) {}, nullptr); // not to the console
        while (!IsLeft && natsConnection_Connect(&Link, options) != NATS_OK)
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        natsOptions_Destroy(options);
        if (IsLeft) return;
        for (const std::string& sender : {std::string("server.>"), Who.Self.Name + ".echo"}) Ears.push_back(Listen(self, sender));
        natsConnection_Flush(Link);
        IsOpen = true;
        if (IsLeft) Close(self);
    }
    // Anybody may send to a device: what it does not listen to never takes up its line.
    static natsSubscription* Listen(const std::shared_ptr<Wire>& wire, const std::string& sender) {
        // The library may still be delivering: what it uses goes only when it has said that it is done.
        const auto done = [](void* held) {
            std::thread([last = static_cast<std::shared_ptr<Wire>*>(held)] {
                delete last;
            }).detach(); // not from the library's own thread
        };
        natsSubscription* ear = nullptr;
        natsConnection_Subscribe(&ear, wire->Link, ("to." + wire->Who.Self.Name + "." + sender).c_str(), &Wire::Hear, wire.get());
        auto* held = new std::shared_ptr<Wire>(wire);
        if (natsSubscription_SetOnCompleteCB(ear, done, held) != NATS_OK) delete held;
        return ear;
    }
    static void Hear(natsConnection*, natsSubscription*, natsMsg* message, void* self) {
        Wire& wire = *static_cast<Wire*>(self);
        Packet packet{natsMsg_GetSubject(message),
                      {natsMsg_GetData(message), static_cast<size_t>(natsMsg_GetDataLength(message))},
                      natsMsg_IsNoResponders(message)};
        natsMsg_Destroy(message);
        const std::string_view sender = std::string_view(packet.Subject).substr(sizeof "to." - 1 + wire.Who.Self.Name.size() + 1);
        const std::lock_guard guard(wire.Lock);
        if (sender == wire.Who.Self.Name + ".echo") return wire.Time(packet.Text);
        if (!sender.starts_with("server.")) {
            if (wire.Partner.empty() || sender != wire.Partner || wire.Arrived.size() >= MostWaiting) return;
            if (wire.BytesArrived + packet.Text.size() > MostBytesWaiting) return;
            wire.BytesArrived += packet.Text.size();
        }
        wire.Arrived.push_back(std::move(packet));
    }
    void Time(const std::string& sent) { // measured where it arrives: the game may be busy
        double then = 0;
        if (sent.size() == sizeof then) memcpy(&then, sent.data(), sizeof then);
        if (const double trip = (Now() - then) * 1000; trip >= 0 && trip < 60'000) Trips.push_back(static_cast<int>(trip));
        if (Trips.size() > MostTrips) Trips.pop_front();
    }
    static void Close(std::shared_ptr<Wire> wire) {
        wire->IsLeft = true;
        if (!wire->IsOpen || wire->IsClosing.exchange(true)) return; // the thread that connects closes it itself
        natsConnection_FlushTimeout(wire->Link, 200);                // a last word
        for (natsSubscription* ear : wire->Ears) natsSubscription_Destroy(ear);
        natsSubscription_Destroy(wire->PartnersEar);
    }
};

ServerLink::ServerLink(const std::string& address, std::string_view secret) : Shared(std::make_shared<Wire>(address, secret)) {
    std::thread([wire = Shared] { wire->Open(wire); }).detach();
}
ServerLink::~ServerLink() { Wire::Close(std::move(Shared)); }
const std::string& ServerLink::Name() const { return Shared->Who.Self.Name; }
bool ServerLink::IsThere() const { return Shared->IsOpen && natsConnection_Status(Shared->Link) == NATS_CONN_STATUS_CONNECTED; }
int ServerLink::RoundTrip() const { // what stood still for three seconds and goes on is no slow connection: most were quick
    const std::lock_guard guard(Shared->Lock);
    std::vector<int> trips(Shared->Trips.begin(), Shared->Trips.end());
    if (trips.empty()) return 0;
    std::ranges::nth_element(trips, trips.begin() + static_cast<long>(trips.size() / 4));
    return trips[trips.size() / 4];
}

void ServerLink::Ask(const std::string& request, const std::string& body, bool isRepeatable, Answered answered) {
    const std::string reply = "to." + Name() + ".server." + std::to_string(++Asked);
    auto& question = Questions[reply] = {"ask." + Name() + "." + request, body, isRepeatable, std::move(answered)};
    Put(reply, question);
}
void ServerLink::Put(const std::string& reply, Question& question) {
    question.Pause = 0;
    if (IsThere())
        natsConnection_PublishRequest(Shared->Link, question.Request.c_str(), reply.c_str(), question.Body.data(),
                                      static_cast<int>(question.Body.size()));
    else
        question.Pause = 0.1;
}

void ServerLink::Meet(const std::string& device, const std::string& room, std::function<void(const std::string&)> heard) {
    Hears = std::move(heard);
    Outwards = "to." + device + "." + Name() + "." + room;
    Inwards = "to." + Name() + "." + device + "." + room;
    HearPartner(device + "." + room);
}
void ServerLink::Part() {
    Outwards.clear();
    Inwards.clear();
    HearPartner("");
}
void ServerLink::HearPartner(const std::string& sender) {
    {
        const std::lock_guard guard(Shared->Lock);
        Shared->Partner = sender;
    }
    natsSubscription_Destroy(std::exchange(Shared->PartnersEar, nullptr));
    if (Shared->IsOpen && !sender.empty()) Shared->PartnersEar = Wire::Listen(Shared, sender);
}
void ServerLink::Send(const std::string& packet) { // while there is no server, the line says it again later
    if (!Outwards.empty() && IsThere())
        natsConnection_Publish(Shared->Link, Outwards.c_str(), packet.data(), static_cast<int>(packet.size()));
}

void ServerLink::Turn(double seconds) {
    WithoutServer = IsThere() ? 0 : WithoutServer + seconds;
    if ((SinceEcho += seconds) > 0.2 && IsThere()) { // a word to itself, through the server
        SinceEcho = 0;
        const double now = Now();
        natsConnection_Publish(Shared->Link, ("to." + Name() + "." + Name() + ".echo").c_str(), &now, sizeof now);
    }
    std::vector<Packet> arrived;
    {
        const std::lock_guard guard(Shared->Lock);
        arrived.swap(Shared->Arrived);
        Shared->BytesArrived = 0;
    }
    for (Packet& packet : arrived) {
        const auto question = Questions.find(packet.Subject);
        if (question == Questions.end()) {
            const auto hears = Hears; // it may meet somebody else
            if (packet.Subject == Inwards && !packet.IsRefused) hears(packet.Text);
        } else if (packet.IsRefused)
            question->second.Pause = 0.25; // a worker is on its way back
        else
            Questions.extract(question).mapped().Back(std::move(packet.Text));
    }
    std::vector<Answered> lost;
    for (auto at = Questions.begin(); at != Questions.end();) {
        auto& [reply, question] = *at++;
        question.Waited += seconds;
        if (question.Waited > Patience || WithoutServer > LongestChange) {
            lost.push_back(std::move(question.Back));
            Questions.erase(reply);
        } else if (question.Pause > 0 && (question.Pause -= seconds) <= 0)
            Put(reply, question);
        else if (question.Pause <= 0 && question.IsRepeatable && std::fmod(question.Waited, 4) < seconds && question.Waited > 1)
            Put(reply, question);
    }
    for (const Answered& back : lost) back({});
}
} // namespace Online
