// What rooms need of the connection to the message servers.
#pragma once

namespace Online {
struct ServerConnection {
    virtual ~ServerConnection() = default;
    virtual const std::string& Name() const = 0; // this device's, as others know it
    virtual bool IsConnected() const = 0;        // a server answers
    virtual double Outage() const = 0;           // seconds without any
    virtual int RoundTrip() const = 0;           // milliseconds to the server and back: how good this device's own connection is

    // The callback gets nothing after a timeout. "isRepeatable": the request is idempotent, and is sent again when an answer is
    // late.
    using Answered = std::function<void(std::optional<std::string>)>;
    virtual void Ask(const std::string& request, const std::string& body, bool isRepeatable, Answered answered) = 0;

    // Packets from one other device, in one room.
    virtual void ConnectPeer(const std::string& device, const std::string& room,
                             std::function<void(const std::string&)> heard) = 0;
    virtual void DisconnectPeer() = 0;
    virtual void Send(const std::string& packet) = 0;
};
} // namespace Online
