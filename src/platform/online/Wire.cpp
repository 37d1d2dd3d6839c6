// Through the servers' own library, which has threads of its own.
#include "platform/online/Wire.h"

#include <nats/nats.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "platform/online/LetIn.h"

namespace Online {
namespace {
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

struct Library { // shared with its threads
    Library(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox)
        : Address(AddressOf(address)), Who(std::move(who)), Arrived(std::move(mailbox)) {}
    ~Library() { natsConnection_Destroy(Link); }
    const std::string Address;
    const Credentials Who;
    const std::shared_ptr<Mailbox> Arrived;
    natsConnection* Link = nullptr;
    std::vector<natsSubscription*> Ears; // to the server and to itself
    natsSubscription* PartnersEar = nullptr;
    std::atomic<bool> IsOpen = false, IsLeft = false, IsClosing = false;
    // Whoever asks the library itself waits as long as it tries to connect: some seconds.
    const std::shared_ptr<std::atomic<bool>> IsCut = std::make_shared<std::atomic<bool>>(false);

    void Open(const std::shared_ptr<Library>& self) { // on a thread of its own: it waits for the network
        natsOptions* options = nullptr;
        natsOptions_Create(&options);
        natsOptions_SetURL(options, Address.c_str());
        if (Address.starts_with("tls://")) { // without both, an address "tls://" is content with a server that offers none
            natsOptions_SetSecure(options, true);
            natsOptions_SetExpectedHostname(options, HostOf(Address).c_str());
        }
        LetIn(Who, options);
        natsOptions_SetSendAsap(options, true);
        natsOptions_SetTimeout(options, 5000); // where a round trip takes a second: encrypted it needs four of them
        natsOptions_SetPingInterval(options, 1000);
        natsOptions_SetMaxPingsOut(options, 3);
        natsOptions_SetMaxReconnect(options, -1);
        natsOptions_SetReconnectWait(options, 250);
        natsOptions_SetReconnectJitter(options, 50, 50);
        natsOptions_SetErrorHandler(
            options, [](natsConnection*, natsSubscription*, natsStatus, void*) {}, nullptr); // not to the console
        using Flag = std::shared_ptr<std::atomic<bool>>;
        auto* const flag = new Flag(IsCut); // the library may still tell of its end when the rest is gone
        natsOptions_SetDisconnectedCB(options, [](natsConnection*, void* cut) { **static_cast<Flag*>(cut) = true; }, flag);
        natsOptions_SetReconnectedCB(options, [](natsConnection*, void* cut) { **static_cast<Flag*>(cut) = false; }, flag);
        natsOptions_SetClosedCB(options, [](natsConnection*, void* cut) { delete static_cast<Flag*>(cut); }, flag);
        while (!IsLeft && natsConnection_Connect(&Link, options) != NATS_OK)
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        natsOptions_Destroy(options);
        if (!Link) delete flag;
        if (IsLeft) return;
        for (const std::string& sender : {std::string("server.>"), Who.Self.Name + ".echo"}) Ears.push_back(Listen(self, sender));
        natsConnection_Flush(Link);
        IsOpen = true;
        if (IsLeft) Close(self);
    }
    static natsSubscription* Listen(const std::shared_ptr<Library>& wire, const std::string& sender) {
        // The library may still be delivering: what it uses goes only when it has said that it is done.
        const auto done = [](void* held) {
            std::thread([last = static_cast<std::shared_ptr<Library>*>(held)] {
                delete last;
            }).detach(); // not from the library's own thread
        };
        natsSubscription* ear = nullptr;
        natsConnection_Subscribe(&ear, wire->Link, ("to." + wire->Who.Self.Name + "." + sender).c_str(), &Hear, wire.get());
        auto* held = new std::shared_ptr<Library>(wire);
        if (natsSubscription_SetOnCompleteCB(ear, done, held) != NATS_OK) delete held;
        return ear;
    }
    static void Hear(natsConnection*, natsSubscription*, natsMsg* message, void* self) {
        Packet packet{natsMsg_GetSubject(message),
                      {natsMsg_GetData(message), static_cast<size_t>(natsMsg_GetDataLength(message))},
                      natsMsg_IsNoResponders(message)};
        natsMsg_Destroy(message);
        static_cast<Library*>(self)->Arrived->Put(std::move(packet));
    }
    static void Close(std::shared_ptr<Library> wire) {
        wire->IsLeft = true;
        if (!wire->IsOpen || wire->IsClosing.exchange(true)) return; // the thread that connects closes it itself
        natsConnection_FlushTimeout(wire->Link, 200);                // a last word
        for (natsSubscription* ear : wire->Ears) natsSubscription_Destroy(ear);
        natsSubscription_Destroy(wire->PartnersEar);
    }
};

class LibraryWire : public Wire {
public:
    explicit LibraryWire(std::shared_ptr<Library> shared) : Shared(std::move(shared)) {
        std::thread([wire = Shared] { wire->Open(wire); }).detach();
    }
    ~LibraryWire() override { Library::Close(std::move(Shared)); }
    bool IsThere() const override { return Shared->IsOpen && !*Shared->IsCut; }
    void Publish(const std::string& subject, std::string_view text, const std::string& reply) override {
        const int size = static_cast<int>(text.size());
        if (!IsThere()) return;
        if (reply.empty())
            natsConnection_Publish(Shared->Link, subject.c_str(), text.data(), size);
        else
            natsConnection_PublishRequest(Shared->Link, subject.c_str(), reply.c_str(), text.data(), size);
    }
    void HearPartner(const std::string& sender) override {
        natsSubscription_Destroy(std::exchange(Shared->PartnersEar, nullptr));
        if (Shared->IsOpen && !sender.empty()) Shared->PartnersEar = Library::Listen(Shared, sender);
    }

private:
    std::shared_ptr<Library> Shared;
};
} // namespace

std::unique_ptr<Wire> MakeWire(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox) {
    return std::make_unique<LibraryWire>(std::make_shared<Library>(address, std::move(who), std::move(mailbox)));
}
} // namespace Online
