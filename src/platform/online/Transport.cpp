// The transport of the native game: the NATS library, which has threads of its own.
#include "platform/online/Transport.h"

#include <nats/nats.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "platform/online/NatsCredentials.h"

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

struct NatsSession { // shared with the library's threads
    NatsSession(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox)
        : Address(AddressOf(address)), Who(std::move(who)), Arrived(std::move(mailbox)) {}
    ~NatsSession() { natsConnection_Destroy(Link); }
    const std::string Address;
    const Credentials Who;
    const std::shared_ptr<Mailbox> Arrived;
    natsConnection* Link = nullptr;
    std::vector<natsSubscription*> Subscriptions; // to the server and to itself
    natsSubscription* PeerSubscription = nullptr;
    std::atomic<bool> IsOpen = false, IsLeft = false, IsClosing = false;
    // Set by callbacks, as natsConnection_Status blocks for seconds while the library reconnects.
    const std::shared_ptr<std::atomic<bool>> IsCut = std::make_shared<std::atomic<bool>>(false);

    void Open(const std::shared_ptr<NatsSession>& self) { // blocks, so it runs on a thread of its own
        natsOptions* options = nullptr;
        natsOptions_Create(&options);
        natsOptions_SetURL(options, Address.c_str());
        if (Address.starts_with("tls://")) { // without both, "tls://" accepts an unencrypted server
            natsOptions_SetSecure(options, true);
            natsOptions_SetExpectedHostname(options, HostOf(Address).c_str());
        }
        SetCredentials(Who, options);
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
        auto* const flag = new Flag(IsCut); // the callbacks may outlive this object, so the flag is theirs
        natsOptions_SetDisconnectedCB(options, [](natsConnection*, void* cut) { **static_cast<Flag*>(cut) = true; }, flag);
        natsOptions_SetReconnectedCB(options, [](natsConnection*, void* cut) { **static_cast<Flag*>(cut) = false; }, flag);
        natsOptions_SetClosedCB(options, [](natsConnection*, void* cut) { delete static_cast<Flag*>(cut); }, flag);
        while (!IsLeft && natsConnection_Connect(&Link, options) != NATS_OK)
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        natsOptions_Destroy(options);
        if (!Link) delete flag;
        if (IsLeft) return;
        for (const std::string& sender : {std::string("server.>"), Who.Self.Name + ".echo"})
            Subscriptions.push_back(Subscribe(self, sender));
        natsConnection_Flush(Link);
        IsOpen = true;
        if (IsLeft) Close(self);
    }
    static natsSubscription* Subscribe(const std::shared_ptr<NatsSession>& wire, const std::string& sender) {
        // The library may still be delivering messages: the session is freed only after its completion callback.
        const auto done = [](void* held) {
            std::thread([last = static_cast<std::shared_ptr<NatsSession>*>(held)] {
                delete last;
            }).detach(); // not from the library's own thread
        };
        natsSubscription* ear = nullptr;
        natsConnection_Subscribe(&ear, wire->Link, ("to." + wire->Who.Self.Name + "." + sender).c_str(), &Hear, wire.get());
        auto* held = new std::shared_ptr<NatsSession>(wire);
        if (natsSubscription_SetOnCompleteCB(ear, done, held) != NATS_OK) delete held;
        return ear;
    }
    static void Hear(natsConnection*, natsSubscription*, natsMsg* message, void* self) {
        Packet packet{natsMsg_GetSubject(message),
                      {natsMsg_GetData(message), static_cast<size_t>(natsMsg_GetDataLength(message))},
                      natsMsg_IsNoResponders(message)};
        natsMsg_Destroy(message);
        static_cast<NatsSession*>(self)->Arrived->Put(std::move(packet));
    }
    static void Close(std::shared_ptr<NatsSession> wire) {
        wire->IsLeft = true;
        if (!wire->IsOpen || wire->IsClosing.exchange(true)) return; // the thread that connects closes it itself
        natsConnection_FlushTimeout(wire->Link, 200);                // sends what is still buffered
        for (natsSubscription* ear : wire->Subscriptions) natsSubscription_Destroy(ear);
        natsSubscription_Destroy(wire->PeerSubscription);
    }
};

class NatsTransport : public Transport {
public:
    explicit NatsTransport(std::shared_ptr<NatsSession> shared) : Shared(std::move(shared)) {
        std::thread([wire = Shared] { wire->Open(wire); }).detach();
    }
    ~NatsTransport() override { NatsSession::Close(std::move(Shared)); }
    bool IsConnected() const override { return Shared->IsOpen && !*Shared->IsCut; }
    void Publish(const std::string& subject, std::string_view text, const std::string& reply) override {
        const int size = static_cast<int>(text.size());
        if (!IsConnected()) return;
        if (reply.empty())
            natsConnection_Publish(Shared->Link, subject.c_str(), text.data(), size);
        else
            natsConnection_PublishRequest(Shared->Link, subject.c_str(), reply.c_str(), text.data(), size);
    }
    void SubscribeToPeer(const std::string& sender) override {
        natsSubscription_Destroy(std::exchange(Shared->PeerSubscription, nullptr));
        if (Shared->IsOpen && !sender.empty()) Shared->PeerSubscription = NatsSession::Subscribe(Shared, sender);
    }

private:
    std::shared_ptr<NatsSession> Shared;
};
} // namespace

std::unique_ptr<Transport> MakeTransport(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox) {
    return std::make_unique<NatsTransport>(std::make_shared<NatsSession>(address, std::move(who), std::move(mailbox)));
}
} // namespace Online
