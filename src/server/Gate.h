// Where phones come in: their browsers only speak WebSocket. The message server does that, too, but trusts what it reads, and a
// single false length would end it with all matches. So it listens to this machine alone, and the gate passes on to it what is
// sound.
#pragma once

// What a browser sends: first its request, then frames.
class FromBrowser {
public:
    // Moves what may pass from "given" to "passed", and leaves what is not complete yet. False: nothing more is to pass.
    bool Pass(std::string& given, std::string& passed);
    bool HasAsked() const { return IsUpgraded; }

private:
    bool IsUpgraded = false;
    uint64_t Rest = 0; // of the frame that is passing
};

struct GatePlace {
    std::string Address, Port;
};
// Returns only if it cannot go on. "certificate" and "key" are files; without them nothing is encrypted.
std::string KeepGate(const GatePlace& outside, const GatePlace& server, const std::string& certificate, const std::string& key);
