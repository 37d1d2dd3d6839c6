// What lies between a device and the message servers: it brings packets there and back, and finds another server by itself.
#pragma once
#include <deque>
#include <mutex>

namespace Online {
class Credentials;

struct Packet {
    std::string Subject, Text;
    bool IsRefused = false; // nobody was there to answer
};

// What has come and waits for the game. Wires fill it on threads of their own, or between two frames.
class Mailbox {
public:
    explicit Mailbox(const std::string& owner) : Owner(owner) {}
    void Put(Packet packet);
    std::vector<Packet> Take();
    void KeepOnly(std::string partner); // and what the servers answer; "": nobody
    int RoundTrip() const;              // milliseconds, of words that this device has sent to itself
    std::string Echo() const;           // such a word

private:
    const std::string Owner;
    mutable std::mutex Lock;
    std::string Partner;
    std::vector<Packet> Arrived;
    size_t BytesArrived = 0; // of the other player's
    std::deque<int> Trips;
    void Time(const std::string& echo);
};

class Wire {
public:
    virtual ~Wire() = default;
    virtual bool IsThere() const = 0; // a server answers
    virtual void Publish(const std::string& subject, std::string_view text, const std::string& reply = "") = 0;
    // Anybody may send to a device. What it does not listen to never takes up its line: it hears the servers, itself and this
    // one.
    virtual void HearPartner(const std::string& sender) = 0; // "": nobody
    virtual void Turn(double seconds) {}                     // once a frame
    virtual std::string Obstacle() const { return ""; }      // what the player can do something about, in words for him
};
using WireMaker = std::unique_ptr<Wire> (*)(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox);
std::unique_ptr<Wire> MakeWire(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox);
} // namespace Online
