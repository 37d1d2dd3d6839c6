// A WebSocket proxy for phones. The message server speaks WebSocket itself, but a single frame with a wrong length would end it
// with all matches. So it listens on this machine only, and the gate forwards valid frames to it.
#pragma once

// Checks what a browser sends: first an HTTP upgrade request, then frames.
class WebSocketFilter {
public:
    // Moves valid data from "given" to "passed", and keeps a frame that is incomplete. False: the data is invalid, and the
    // connection must be closed.
    bool Forward(std::string& given, std::string& passed);
    bool HasUpgraded() const { return IsUpgraded; }

private:
    bool IsUpgraded = false;
    uint64_t FrameBytesLeft = 0; // that have not been forwarded yet
};

struct HostAndPort {
    std::string Address, Port;
};
// Returns only if it cannot go on. "certificate" and "key" are files; without them nothing is encrypted.
std::string RunGate(const HostAndPort& outside, const HostAndPort& server, const std::string& certificate,
                    const std::string& key);
