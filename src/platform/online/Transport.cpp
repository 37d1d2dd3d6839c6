// Connects the native game to the message servers, with the NATS library.
#include "platform/online/Transport.h"

#include <nats/nats.h>
#include <openssl/crypto.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <thread>

#include "platform/online/NatsCredentials.h"
#include "platform/online/ServerLink.h"

namespace Online {
namespace {
// The NATS library's threads may still use OpenSSL while the program ends, and would crash if it cleaned up then.
[[maybe_unused]] const bool IsOpenSslCleanupDisabled = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

std::string CompleteServerUrl(const std::string& asked) {
    const size_t scheme = asked.find("://");
    const std::string place = scheme == std::string::npos ? asked : asked.substr(scheme + 3);
    const bool hasPort = place.find(':', place.starts_with('[') ? place.find(']') : 0) != std::string::npos;
    return (scheme == std::string::npos ? "nats://" : asked.substr(0, scheme + 3)) + place + (hasPort ? "" : ":4333");
}
std::string HostOf(const std::string& address) {
    const std::string place = address.substr(address.find("://") + 3);
    return place.substr(0, place.rfind(':'));
}

// What the NATS library's threads need to store received packets. They may still run after the transport is destroyed, so each
// callback owns a reference.
struct NatsCallbackContext {
    const std::shared_ptr<ReceivedPacketQueue> ReceivedPackets;
    std::atomic<bool> IsDisconnected = false;
};
using NatsCallbackContextPointer = std::shared_ptr<NatsCallbackContext>;

// Calls the NATS library on a thread of its own, because the library may block for up to five seconds while it reconnects, and
// for longer while it writes to a dead connection. The game's thread only queues the calls.
class NatsSession {
public:
    NatsSession(const std::string& address, Credentials who, std::shared_ptr<ReceivedPacketQueue> mailbox)
        : Address(CompleteServerUrl(address)), Who(std::move(who)), Received(new NatsCallbackContext{std::move(mailbox)}) {}
    bool IsConnected() const { return IsSessionOpen && !Received->IsDisconnected; }
    void RunOnSessionThread(std::function<void()> call) {
        const std::lock_guard guard(Lock);
        Calls.push_back(std::move(call));
        Changed.notify_all();
    }
    void Run() {
        if (!Connect()) return;
        for (const std::string& sender : {std::string("server.>"), Who.User.PublicKey + ".echo"}) Subscribe(sender);
        natsConnection_Flush(Link);
        IsSessionOpen = true;
        while (const auto call = Next()) call();
        natsConnection_FlushTimeout(Link, 200);
        {
            const std::lock_guard guard(Lock);
            IsNatsConnectionFlushed = true;
            Changed.notify_all();
        }
        natsConnection_Close(Link);
        for (natsSubscription* subscription : Subscriptions) natsSubscription_Destroy(subscription);
        natsConnection_Destroy(Link);
    }
    void Close() {
        std::unique_lock guard(Lock);
        IsSessionClosing = true;
        Changed.notify_all();
        // Waits, because the program may end right after this, and the last message to the peer may still be queued.
        if (IsConnected()) Changed.wait_for(guard, std::chrono::milliseconds(250), [this] { return IsNatsConnectionFlushed; });
    }

    // `Publish` and `SubscribeToPeer` may block, so the game's thread must queue them with `RunOnSessionThread`.
    void Publish(const std::string& subject, const std::string& text, const std::string& reply) {
        const int size = static_cast<int>(text.size());
        if (reply.empty())
            natsConnection_Publish(Link, subject.c_str(), text.data(), size);
        else
            natsConnection_PublishRequest(Link, subject.c_str(), reply.c_str(), text.data(), size);
    }
    void SubscribeToPeer(const std::string& sender) {
        if (PeerSubscription) natsSubscription_Unsubscribe(PeerSubscription);
        PeerSubscription = sender.empty() ? nullptr : Subscribe(sender);
    }

private:
    const std::string Address;
    const Credentials Who;
    const NatsCallbackContextPointer Received;
    natsConnection* Link = nullptr;
    // All that were ever made. They are destroyed once the connection is closed: until then the library's thread may be about to
    // use one for a message that has just arrived, and would crash.
    std::vector<natsSubscription*> Subscriptions;
    natsSubscription* PeerSubscription = nullptr; // the current one among them
    std::atomic<bool> IsSessionOpen = false, IsSessionClosing = false;
    std::mutex Lock;
    std::condition_variable Changed;
    std::deque<std::function<void()>> Calls;
    bool IsNatsConnectionFlushed = false;

    // Waits for the next queued call. Returns an empty function once the transport is destroyed and no call is left.
    std::function<void()> Next() {
        std::unique_lock guard(Lock);
        Changed.wait(guard, [this] { return IsSessionClosing || !Calls.empty(); });
        if (Calls.empty()) return {};
        auto call = std::move(Calls.front());
        Calls.pop_front();
        return call;
    }
    // Returns false if the transport is destroyed before a server answers.
    bool Connect() {
        natsOptions* options = nullptr;
        natsOptions_Create(&options);
        natsOptions_SetURL(options, Address.c_str());
        // The NATS library needs both options. Otherwise it also accepts an unencrypted server for "tls://".
        if (Address.starts_with("tls://")) {
            natsOptions_SetSecure(options, true);
            natsOptions_SetExpectedHostname(options, HostOf(Address).c_str());
        }
        SetCredentials(Who, options);
        natsOptions_SetSendAsap(options, true);
        // in milliseconds: an encrypted connection needs four round trips, and each may take a second
        natsOptions_SetTimeout(options, 5000);
        // A write to a dead connection also blocks the pings that would detect the failure. No write may take longer than
        // `RequestTimeout`, because the game has given up every request by then.
        natsOptions_SetWriteDeadline(options, static_cast<int64_t>(ServerLink::RequestTimeout * 1000));
        natsOptions_SetPingInterval(options, 1000);
        natsOptions_SetMaxPingsOut(options, 3);
        natsOptions_SetMaxReconnect(options, -1);
        natsOptions_SetReconnectWait(options, 250);
        natsOptions_SetReconnectJitter(options, 50, 50);
        // By default, the library prints errors to the console.
        natsOptions_SetErrorHandler(options, [](natsConnection*, natsSubscription*, natsStatus, void*) {}, nullptr);
        // These callbacks never run at the same time. The one for a closed connection is the last, and deletes the reference.
        auto* const reference = new NatsCallbackContextPointer(Received);
        natsOptions_SetDisconnectedCB(options, [](natsConnection*, void* to) { ContextOf(to).IsDisconnected = true; }, reference);
        natsOptions_SetReconnectedCB(options, [](natsConnection*, void* to) { ContextOf(to).IsDisconnected = false; }, reference);
        natsOptions_SetClosedCB(options, [](natsConnection*, void* to) { Release(to); }, reference);
        while (!IsSessionClosing && natsConnection_Connect(&Link, options) != NATS_OK)
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        natsOptions_Destroy(options);
        // The callback for a closed connection releases the reference. It is never called if no connection was opened.
        if (!Link) Release(reference);
        return Link;
    }
    natsSubscription* Subscribe(const std::string& sender) {
        auto* const reference = new NatsCallbackContextPointer(Received);
        natsSubscription* subscription = nullptr;
        natsConnection_Subscribe(&subscription, Link, ("to." + Who.User.PublicKey + "." + sender).c_str(), &StoreReceivedMessage,
                                 reference);
        if (natsSubscription_SetOnCompleteCB(subscription, &Release, reference) != NATS_OK) Release(reference);
        Subscriptions.push_back(subscription);
        return subscription;
    }
    static void StoreReceivedMessage(natsConnection*, natsSubscription*, natsMsg* message, void* reference) {
        Packet packet{natsMsg_GetSubject(message),
                      {natsMsg_GetData(message), static_cast<size_t>(natsMsg_GetDataLength(message))},
                      natsMsg_IsNoResponders(message)};
        natsMsg_Destroy(message);
        ContextOf(reference).ReceivedPackets->Put(std::move(packet));
    }
    static NatsCallbackContext& ContextOf(void* reference) { return **static_cast<NatsCallbackContextPointer*>(reference); }
    static void Release(void* reference) { delete static_cast<NatsCallbackContextPointer*>(reference); }
};

class NatsTransport : public Transport {
public:
    explicit NatsTransport(std::shared_ptr<NatsSession> session) : Session(std::move(session)) {
        // not joined: the thread may need some seconds to end, and the game must not wait for it
        std::thread([held = Session] { held->Run(); }).detach();
    }
    ~NatsTransport() override { Session->Close(); }
    bool IsConnected() const override { return Session->IsConnected(); }
    void Publish(const std::string& subject, std::string_view text, const std::string& reply) override {
        if (!IsConnected()) return;
        Session->RunOnSessionThread(
            [to = Session.get(), subject, text = std::string(text), reply] { to->Publish(subject, text, reply); });
    }
    void SubscribeToPeer(const std::string& sender) override {
        Session->RunOnSessionThread([to = Session.get(), sender] { to->SubscribeToPeer(sender); });
    }

private:
    const std::shared_ptr<NatsSession> Session;
};
} // namespace

std::unique_ptr<Transport> MakeTransport(const std::string& address, Credentials who,
                                         std::shared_ptr<ReceivedPacketQueue> mailbox) {
    return std::make_unique<NatsTransport>(std::make_shared<NatsSession>(address, std::move(who), std::move(mailbox)));
}
} // namespace Online
