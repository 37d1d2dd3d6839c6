// The NATS protocol over a WebSocket, for browsers, where the NATS library cannot run.
#pragma once
#include "platform/online/Identity.h"
#include "platform/online/Transport.h"

namespace Online {
struct WebSocket {
    enum class State { Opening, Open, Closed };
    virtual ~WebSocket() = default;
    virtual State CurrentState() = 0;
    virtual void Send(std::string_view bytes) = 0;
};
// Opens a connection. `received` gets the server's bytes in order, in parts of any size.
using WebSocketFactory = std::unique_ptr<WebSocket> (*)(const std::string& address,
                                                        std::function<void(std::string_view)> received);

// Returns the address of a server's WebSockets. Their port is the server's port plus one, if the server is given as
// "play.example.org" or "tls://...:4333". Addresses with "ws://" or "wss://" are not changed. Encrypted pages may only open
// encrypted connections.
std::string WebSocketUrl(const std::string& asked, bool isPageEncrypted);

class WebSocketTransport : public Transport {
public:
    WebSocketTransport(const std::string& address, Credentials who, std::shared_ptr<ReceivedPacketQueue> mailbox,
                       WebSocketFactory open);
    bool IsConnected() const override { return HasServerAnsweredOnThisConnection; }
    void Publish(const std::string& subject, std::string_view text, const std::string& reply) override;
    void SubscribeToPeer(const std::string& sender) override;
    void Update(double seconds) override;
    std::string ConnectionProblem() const override;

private:
    const Credentials Who;
    const std::shared_ptr<ReceivedPacketQueue> ReceivedPackets;
    const WebSocketFactory OpenSocket;
    // First the address from the settings, then the addresses of the cluster's other servers, as the servers report them.
    std::vector<std::string> ServerAddresses;
    size_t CurrentAddressIndex = 0;
    std::unique_ptr<WebSocket> Socket;
    std::string UnparsedBytes; // bytes that do not form a complete message yet
    struct MessageHeader {
        std::string Subject;
        size_t HeaderSize = 0, Size = 0;
    };
    std::optional<MessageHeader> HeaderOfIncompleteMessage;
    std::string Peer;
    // The id of the latest subscription to a peer. The ids 1 and 2 belong to the subscriptions to the servers and to this device
    // itself.
    unsigned PeerSubscriptionId = 2;
    bool HasServerAnsweredOnThisConnection = false, HasServerEverAnswered = false, HasProtocolError = false;
    double SecondsUntilReconnect = 0, SecondsSpentConnecting = 0, SecondsSincePing = 0;
    int UnansweredPings = 0;

    void DropConnection();
    void OnBytesReceived(std::string_view bytes);
    bool ParseNextNatsMessage(std::string_view& rest); // returns false if `rest` does not begin with a complete message
    void HandleProtocolLine(std::string_view line);
    void HandleServerInfo(std::string_view server);
    void SendNatsCommand(const std::string& line) const { Socket->Send(line + "\r\n"); }
    void Subscribe(const std::string& sender, unsigned number) const;
};
} // namespace Online
