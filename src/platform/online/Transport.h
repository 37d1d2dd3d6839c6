// The network connection between a device and the message servers, which use the NATS protocol. It reconnects by itself, to
// another server if necessary.
#pragma once
#include <deque>
#include <mutex>

namespace Online {
class Credentials;

struct Packet {
    std::string Subject, Text;
    bool HasNoResponder = false; // true for a response that says that no worker is there to answer the request
};

// Stores received packets until the game reads them. Transports add packets on their own threads, or between two frames.
class Mailbox {
public:
    explicit Mailbox(const std::string& owner) : Owner(owner) {}
    void Put(Packet packet);
    std::vector<Packet> TakeAll();
    // From now on drops packets of all other devices. Packets of the servers always stay. With an empty text, packets of every
    // device are dropped.
    void AcceptOnly(std::string partner);
    int RoundTrip() const;           // in milliseconds, measured with packets that this device sends to itself
    std::string EchoContent() const; // the content of a packet that measures the round trip: the time at which it is sent

private:
    const std::string Owner;
    mutable std::mutex Lock;
    std::string Peer;
    std::vector<Packet> Packets;
    size_t PeerBytes = 0; // counts only packets of the peer
    std::deque<int> RoundTrips;
    void MeasureRoundTrip(const std::string& echo);
};

class Transport {
public:
    virtual ~Transport() = default;
    virtual bool IsConnected() const = 0; // whether a server answers at the moment
    virtual void Publish(const std::string& subject, std::string_view text, const std::string& reply = "") = 0;
    // Every device may publish to every other one. Each subscribes only to the servers, itself and this peer, so that strangers
    // cannot flood it. With an empty text it has no peer.
    virtual void SubscribeToPeer(const std::string& sender) = 0;
    virtual void Update(double seconds) {} // call it once a frame: transports without a thread of their own reconnect here
    // a message for the player if only the player can solve the problem
    virtual std::string ConnectionProblem() const { return ""; }
};
using TransportFactory = std::unique_ptr<Transport> (*)(const std::string& address, Credentials who,
                                                        std::shared_ptr<Mailbox> mailbox);
std::unique_ptr<Transport> MakeTransport(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox);
} // namespace Online
