// The functions of `ServerLink` that `OnlineRelay` needs. Tests replace them with a simulated network.
#pragma once

namespace Online {
struct ServerConnection {
    virtual ~ServerConnection() = default;
    virtual const std::string&
    DevicePublicKey() const = 0; // the public key by which other devices and the servers know this device
    virtual bool IsConnected() const = 0;
    virtual double SecondsDisconnected() const = 0; // 0 while connected, negative until the first connection
    virtual int RoundTrip() const = 0;              // milliseconds from this device to its server and back

    // Sends a request to the game's server. The callback gets no value after a timeout. `isRepeatable` means that a repetition
    // does no harm: the request is sent again when the response is late.
    using ResponseCallback = std::function<void(std::optional<std::string>)>;
    virtual void StartRequest(const std::string& request, const std::string& body, bool isRepeatable,
                              ResponseCallback answered) = 0;

    // Starts to exchange packets with one other device. `heard` is called for each packet that arrives. Packets of other rooms
    // are ignored.
    virtual void ConnectPeer(const std::string& device, const std::string& room,
                             std::function<void(const std::string&)> heard) = 0;
    virtual void DisconnectPeer() = 0;
    virtual void Send(const std::string& packet) = 0;
};
} // namespace Online
