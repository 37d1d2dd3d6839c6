// The proxy through which all players reach the message server, which only accepts connections from this machine. It limits the
// connections from one address. Of browsers it only forwards valid WebSocket frames, because a single one with an invalid length
// can crash the message server, and all matches with it.
#pragma once

// Checks what a browser sends: an HTTP request that upgrades the connection, and WebSocket frames after it.
class WebSocketValidator {
public:
    // Moves valid data from `given` to `passed`, and leaves an incomplete frame header in `given`. Returns false if the data is
    // invalid and the connection must be closed.
    bool Forward(std::string& given, std::string& passed);

private:
    bool IsUpgradedToWebSocket = false;
    uint64_t FramePayloadBytesLeft = 0; // payload of the current frame that has not been forwarded yet
};

struct HostAndPort {
    std::string Address, Port;
};
// Forwards connections until the process ends. Returns only if it cannot start, with the reason. `certificate` and `key` are file
// names; without them connections are not encrypted.
std::string RunGate(const HostAndPort& outside, const HostAndPort& server, const std::string& certificate, const std::string& key,
                    bool isForBrowsers = true);
