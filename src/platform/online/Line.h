// A reliable channel between the two devices of a room. Every message arrives once and in order, even if packets are lost or a
// server fails.
#pragma once
#include <deque>

namespace Online {
class Line {
public:
    std::function<void(const std::string&)> SendPacket; // sends a packet over the network, which may lose, delay or duplicate it
    std::function<void(const std::string&)> OnMessage;
    std::function<void(const std::string&)> OnLatest;

    void Send(std::string text);
    // Sends a state that soon changes again, such as positions. A lost state is not resent, because only the latest one counts.
    void SendLatest(const std::string& text);
    void Receive(std::string_view packet); // call it with each packet from the peer; any content is safe, even from an attacker
    // call it once a frame: resends messages that were not acknowledged in time, and keeps the connection alive
    void Tick(double seconds);
    double Silence() const { return SinceReceived; }
    // Call it with the time in which this device itself had no connection, so that the peer does not count as silent.
    void IgnoreSilence(double seconds) { SinceReceived -= seconds; }
    bool IsStuck() const; // whether the peer still sends packets, but has long stopped acknowledging messages
    bool IsAllAcknowledged() const { return Unacknowledged.empty(); }

private:
    void RestartResendTimer();
    void Transmit(uint32_t number, const std::string& text);
    void SendUnacknowledged(size_t i) { Transmit(FirstUnacknowledged + static_cast<uint32_t>(i), Unacknowledged[i]); }
    std::deque<std::string> Unacknowledged; // messages in the order of their sequence numbers, from `FirstUnacknowledged` on
    uint32_t FirstUnacknowledged = 1, NextExpected = 1; // `NextExpected`: sequence number of the next message from the peer
    // From this sequence number on, messages were sent after the resend timer started, and are not resent when it ends.
    uint32_t ResendEnd = 1;
    std::map<uint32_t, std::string> OutOfOrder; // received messages that wait for a missing earlier one, by sequence number
    uint32_t LatestSent = 0, LatestReceived = 0;
    size_t UnacknowledgedBytes = 0, OutOfOrderBytes = 0;
    double SinceAcknowledgement = 0, SinceSent = 0, SinceReceived = 0;
    bool IsAcknowledgementDue = false; // whether a message has arrived since this device sent its last packet
};
} // namespace Online
