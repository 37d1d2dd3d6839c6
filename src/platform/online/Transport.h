// The network connection between a device and the message servers, which use the NATS protocol. It reconnects by itself, to
// another server if necessary.
#pragma once
#include <deque>
#include <mutex>

namespace Online {
class Credentials;

struct Packet {
    std::string Subject, Text;
    bool IsNoRespondersReply = false; // true for the message server's own response if no worker is there to answer a request
};

// Stores received packets until the game reads them. Transports add packets on their own threads, or between two frames.
class ReceivedPacketQueue {
public:
    explicit ReceivedPacketQueue(const std::string& owner) : Owner(owner) {}
    void Put(Packet packet);
    std::vector<Packet> TakeAll();
    // From now on accepts only the packets of `partner`, and drops those of all other devices. If `partner` is empty, packets of
    // every device are dropped. Responses of the servers are always accepted.
    void AcceptOnlyFrom(std::string partner);
    int RoundTrip() const;               // in milliseconds, measured with packets that this device sends to itself
    std::string MakePingPayload() const; // the content of the packet with which a round trip is measured: the current time

private:
    const std::string Owner;
    mutable std::mutex Lock;
    std::string Peer;
    std::vector<Packet> UnreadPackets;
    size_t UnreadBytesFromPeer = 0; // the size of the peer's packets in `UnreadPackets`
    std::deque<int> RoundTripTimes;
    void MeasureRoundTrip(const std::string& echo);
};

class Transport {
public:
    virtual ~Transport() = default;
    virtual bool IsConnected() const = 0;
    virtual void Publish(const std::string& subject, std::string_view text, const std::string& reply = "") = 0;
    // Any device may send packets to any other one. To keep strangers from flooding it, a device only subscribes to the servers,
    // itself and this peer. `sender` is empty if there is no peer.
    virtual void SubscribeToPeer(const std::string& sender) = 0;
    virtual void Update(double seconds) {} // call it once a frame: transports without a thread of their own reconnect here
    // A message for the player, if only the player can solve the problem; otherwise empty.
    virtual std::string ConnectionProblem() const { return ""; }
};
using TransportFactory = std::unique_ptr<Transport> (*)(const std::string& address, Credentials who,
                                                        std::shared_ptr<ReceivedPacketQueue> mailbox);
std::unique_ptr<Transport> MakeTransport(const std::string& address, Credentials who,
                                         std::shared_ptr<ReceivedPacketQueue> mailbox);
} // namespace Online
