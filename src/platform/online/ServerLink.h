// This device's connection to the message servers. All callbacks run on the game's thread, inside Update.
#pragma once
#include <random>

#include "platform/online/ServerConnection.h"
#include "platform/online/Transport.h"

namespace Online {
class ServerLink : public ServerConnection {
public:
    // `address` is a host name such as "play.example.org", or "tls://..." for an encrypted connection. The port is optional.
    ServerLink(const std::string& address, std::string_view secret, TransportFactory make = &MakeTransport);
    ~ServerLink() override;
    const std::string& DevicePublicKey() const override { return OwnPublicKey; }
    bool IsConnected() const override { return Connection->IsConnected(); }
    double SecondsDisconnected() const override { return SecondsSinceConnectionLost; }
    // Why no server is connected, as a message for the player. Empty if connected, or if the player cannot help it.
    std::string ConnectionProblem() const { return IsConnected() ? "" : Connection->ConnectionProblem(); }
    int RoundTrip() const override { return Received->RoundTrip(); }
    void StartRequest(const std::string& request, const std::string& body, bool isRepeatable, ResponseCallback answered) override;
    static constexpr double RequestTimeout = 12; // in seconds; long enough for a slow connection
    // In seconds. If no server has been connected for longer than this, all waiting requests fail. Finding another server usually
    // takes up to four seconds.
    static constexpr double OutageSecondsUntilRequestsFail = 5;
    void ConnectPeer(const std::string& device, const std::string& room, std::function<void(const std::string&)> heard) override;
    void DisconnectPeer() override;
    void Send(const std::string& packet) override;

    void Update(double seconds);

private:
    std::string OwnPublicKey;
    std::shared_ptr<ReceivedPacketQueue> Received;
    std::unique_ptr<Transport> Connection;
    struct PendingRequest {
        std::string Request, Body;
        bool CanBeResent;
        ResponseCallback Callback;
        double SecondsWaited = 0, SecondsUntilRetry = 0;
    };
    std::map<std::string, PendingRequest> PendingRequests; // the key is the subject to which the server sends the response
    std::function<void(const std::string&)> OnPacket;
    std::string SubjectToPeer, SubjectFromPeer;
    // Starts at random: another device with the same key could otherwise use the same ids, and get this device's responses.
    unsigned LastRequestId = std::random_device{}();
    // Seconds since the connection was lost. Negative infinity until the first connection, so that requests made while the game
    // starts only fail after `RequestTimeout`.
    double SecondsSinceConnectionLost = -INFINITY;
    double SecondsSincePing = 0;
    void SendRequest(const std::string& reply, PendingRequest& question);
    void SubscribeToPeer(const std::string& sender); // `sender` is empty if there is no peer
};
} // namespace Online
