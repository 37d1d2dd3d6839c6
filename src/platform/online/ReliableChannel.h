// A reliable channel between the two devices of a room. Every message arrives once and in order, even if packets are lost or a
// server fails.
#pragma once
#include <deque>

namespace Online {
class ReliableChannel {
public:
    std::function<void(const std::string&)> SendPacket; // sends a packet over the network, which may lose, delay or duplicate it
    std::function<void(const std::string&)> OnMessage;
    std::function<void(const std::string&)> OnLatestState;

    void Send(std::string text);
    // Sends a state that soon changes again, such as positions. A lost state is not resent, because only the latest one counts.
    void SendLatestState(const std::string& text);
    // Must be called with each packet from the peer. Any packet is safe, even one from an attacker.
    void ReceivePacket(std::string_view packet);
    // call it once a frame: resends messages that were not acknowledged in time, and keeps the connection alive
    void Tick(double seconds);
    double SecondsSinceLastPacket() const { return SecondsSinceReceived; }
    // Call it with the time in which this device itself had no connection, so that the peer does not count as silent.
    void SubtractFromSilence(double seconds) { SecondsSinceReceived -= seconds; }
    bool IsStuck() const; // whether the peer still sends packets, but has long stopped acknowledging messages
    bool IsAllAcknowledged() const { return UnacknowledgedMessages.empty(); }

private:
    void DeliverMessages();
    void RestartResendTimer();
    void Transmit(uint32_t number, const std::string& text);
    void SendUnacknowledgedAt(size_t i) { Transmit(FirstUnacknowledged + static_cast<uint32_t>(i), UnacknowledgedMessages[i]); }
    std::deque<std::string> UnacknowledgedMessages; // the first one has the sequence number `FirstUnacknowledged`
    uint32_t FirstUnacknowledged = 1,
             NextExpectedNumber = 1; // `NextExpectedNumber`: sequence number of the next message from the peer
    // If no acknowledgement arrives in time, only messages before this sequence number are resent. Later ones were sent too
    // recently.
    uint32_t ResendRangeEnd = 1;
    // Received messages that wait for a missing earlier one, or for the next frame, by sequence number.
    std::map<uint32_t, std::string> OutOfOrderMessages;
    int MessagesThisFrame = 0; // messages delivered since the last `Tick`
    uint32_t LastSentStateNumber = 0, LastReceivedStateNumber = 0;
    size_t UnacknowledgedBytes = 0, OutOfOrderBytes = 0;
    double SecondsWithoutAcknowledgement = 0, SecondsSinceSent = 0, SecondsSinceReceived = 0;
    bool IsAcknowledgementDue = false; // whether a message has arrived since this device sent its last packet
};
} // namespace Online
