// The transport between a device and the message servers (NATS). It reconnects by itself, to another server if need be.
#pragma once
#include <deque>
#include <mutex>

namespace Online {
class Credentials;

struct Packet {
    std::string Subject, Text;
    bool HasNoResponder = false; // to a request: no worker is subscribed
};

// Received packets that the game has not read yet. Transports fill it on their own threads, or between two frames.
class Mailbox {
public:
    explicit Mailbox(const std::string& owner) : Owner(owner) {}
    void Put(Packet packet);
    std::vector<Packet> Take();
    void KeepOnly(std::string partner); // drops packets of all other devices, not those of the servers; "": of all devices
    int RoundTrip() const;              // milliseconds, measured with packets that this device sends to itself
    std::string Echo() const;           // the content of such a packet

private:
    const std::string Owner;
    mutable std::mutex Lock;
    std::string Peer;
    std::vector<Packet> Arrived;
    size_t BytesArrived = 0; // of the other player's
    std::deque<int> Trips;
    void MeasureRoundTrip(const std::string& echo);
};

class Transport {
public:
    virtual ~Transport() = default;
    virtual bool IsConnected() const = 0; // a server answers
    virtual void Publish(const std::string& subject, std::string_view text, const std::string& reply = "") = 0;
    // Anybody may publish to a device. So that nobody can flood it, it subscribes only to the servers, to itself and to this
    // peer.
    virtual void SubscribeToPeer(const std::string& sender) = 0; // "": nobody
    virtual void Update(double seconds) {}                       // once a frame
    virtual std::string ConnectionProblem() const { return ""; } // a message for the player if he can solve it himself
};
using TransportFactory = std::unique_ptr<Transport> (*)(const std::string& address, Credentials who,
                                                        std::shared_ptr<Mailbox> mailbox);
std::unique_ptr<Transport> MakeTransport(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox);
} // namespace Online
