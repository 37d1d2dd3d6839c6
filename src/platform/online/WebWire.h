// Packets where the servers' own library has no place: their protocol over a WebSocket, which is all that a browser opens.
#pragma once
#include "platform/online/Identity.h"
#include "platform/online/Wire.h"

namespace Online {
struct WebSocket {
    enum class State { Opening, Open, Closed };
    virtual ~WebSocket() = default;
    virtual State Look() = 0;
    virtual void Send(std::string_view bytes) = 0;
};
// "received" takes bytes in the server's order, in parts of any size.
using WebSocketMaker = std::unique_ptr<WebSocket> (*)(const std::string& address, std::function<void(std::string_view)> received);

// Where a server that is known as "play.example.org" or "tls://...:4333" has its WebSockets: one port further. "ws://..." and
// "wss://..." stay what they are. Pages that came encrypted may only speak to servers that do so, too.
std::string WebAddress(const std::string& asked, bool isPageEncrypted);

class WebWire : public Wire {
public:
    WebWire(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox, WebSocketMaker open);
    bool IsThere() const override { return HasAnswered; }
    void Publish(const std::string& subject, std::string_view text, const std::string& reply) override;
    void HearPartner(const std::string& sender) override;
    void Turn(double seconds) override;
    std::string Obstacle() const override;

private:
    const Credentials Who;
    const std::shared_ptr<Mailbox> Arrived;
    const WebSocketMaker Open;
    std::vector<std::string> Addresses; // the one that was given, and those that servers have told of
    size_t Address = 0;
    std::unique_ptr<WebSocket> Socket;
    std::string Received; // not yet understood
    struct Head {
        std::string Subject;
        size_t HeaderSize = 0, Size = 0;
    };
    std::optional<Head> Awaited; // of a packet whose text is on its way
    std::string Partner;
    unsigned PartnersEar = 2; // subscriptions have numbers; the first two never change
    bool HasAnswered = false, HasEverAnswered = false, IsBroken = false;
    double Pause = 0, Waited = 0, SincePing = 0;
    int Pings = 0; // without an answer

    void Drop();
    void Take(std::string_view bytes);
    bool TakeNext(std::string_view& rest); // false: the rest is still to come
    void Obey(std::string_view line);
    void Introduce(std::string_view server);
    void Say(const std::string& line) const { Socket->Send(line + "\r\n"); }
    void Listen(const std::string& sender, unsigned number) const;
};
} // namespace Online
