// This device's connection to the message servers. All callbacks run on the game's thread, inside Update.
#pragma once
#include <random>

#include "platform/online/ServerConnection.h"
#include "platform/online/Transport.h"

namespace Online {
class ServerLink : public ServerConnection {
public:
    // "play.example.org", "tls://...", with or without a port.
    ServerLink(const std::string& address, std::string_view secret, TransportFactory make = &MakeTransport);
    ~ServerLink() override;
    const std::string& Name() const override { return Me; }
    bool IsConnected() const override { return Carrier->IsConnected(); }
    double Outage() const override { return DisconnectedFor; }
    std::string ConnectionProblem() const {
        return IsConnected() ? "" : Carrier->ConnectionProblem();
    } // why there is none, if the player can help it
    int RoundTrip() const override { return Arrived->RoundTrip(); }
    void Ask(const std::string& request, const std::string& body, bool isRepeatable, Answered answered) override;
    static constexpr double RequestTimeout = 12; // on a slow line
    static constexpr double FailoverTimeout = 5; // seconds without a server; a failover usually takes up to four
    void ConnectPeer(const std::string& device, const std::string& room, std::function<void(const std::string&)> heard) override;
    void DisconnectPeer() override;
    void Send(const std::string& packet) override;

    void Update(double seconds);

private:
    std::string Me;
    std::shared_ptr<Mailbox> Arrived;
    std::unique_ptr<Transport> Carrier;
    struct PendingRequest {
        std::string Request, Body;
        bool IsRepeatable;
        Answered Callback;
        double Waited = 0, RetryIn = 0;
    };
    std::map<std::string, PendingRequest> PendingRequests; // by reply subject
    std::function<void(const std::string&)> OnPacket;
    std::string SendSubject, ReceiveSubject;
    unsigned LastRequestId = std::random_device{}(); // random: another machine may have the same key
    double DisconnectedFor = -INFINITY;              // the first connection may take as long as a request
    double SinceEcho = 0;
    void SendRequest(const std::string& reply, PendingRequest& question);
    void SubscribeToPeer(const std::string& sender); // "": nobody
};
} // namespace Online
