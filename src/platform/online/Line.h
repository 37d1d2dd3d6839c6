// A reliable channel between the two devices of a room: every message arrives once and in order, even if packets are lost or a
// server fails.
#pragma once
#include <deque>

namespace Online {
class Line {
public:
    std::function<void(const std::string&)> SendPacket; // hands a packet to the network, which may lose, delay or duplicate it
    std::function<void(const std::string&)> OnMessage;
    std::function<void(const std::string&)> OnLatest;

    void Send(std::string text);
    void SendLatest(const std::string& text); // unreliable: only the latest one counts, as with positions
    void Receive(std::string_view packet);    // a packet from the other device; its content is not trusted
    void Tick(double seconds);                // once a frame
    double Silence() const { return SinceReceived; }
    void ForgiveSilence(double seconds) { SinceReceived -= seconds; } // this device itself had no connection
    bool IsStuck() const;                                             // the other device sends packets, but acknowledges nothing
    bool IsAllAcknowledged() const { return Unacknowledged.empty(); } // nothing is left to resend

private:
    void RestartResendTimer();
    void Transmit(uint32_t number, const std::string& text);
    void Publish(size_t i) { Transmit(FirstUnacknowledged + static_cast<uint32_t>(i), Unacknowledged[i]); }
    std::deque<std::string> Unacknowledged;             // messages; the first one has the sequence number FirstUnacknowledged
    uint32_t FirstUnacknowledged = 1, NextExpected = 1; // NextExpected: of the messages that are received
    uint32_t ResendEnd = 1;                             // from here on messages were sent after the resend timer began
    std::map<uint32_t, std::string> OutOfOrder;         // received while an earlier message was missing
    uint32_t LatestSent = 0, LatestReceived = 0;
    size_t UnacknowledgedBytes = 0, OutOfOrderBytes = 0;
    double SinceAcknowledgement = 0, SinceSent = 0, SinceReceived = 0;
    bool IsAcknowledgementDue = false; // a message has come since the last packet was sent
};
} // namespace Online
