#include "platform/online/ReliableChannel.h"

namespace Online {
namespace {
struct PacketHeader {
    uint32_t Number; // sequence number of the message; 0 for a keep-alive packet and for the latest state, which are never resent
    // sequence number of the next message that the sender of this packet expects: all earlier ones have arrived
    uint32_t NextExpectedNumber;
};
// In seconds. Shorter times would overload slow connections: their round trip takes almost one second, and each packet has 250
// bytes of overhead.
constexpr double ResendAfter = 1, AcknowledgeAfter = 0.2, KeepAliveAfter = 0.5;
// The receiver drops messages whose number is this far ahead of the next expected one. So at most this many are resent at once.
constexpr size_t ReceiveWindowSize = 200;
constexpr size_t MaxOutOfOrderBytes = 4 << 20;
// Further messages wait for the next frame: a peer could otherwise stop this game by sending thousands at once.
constexpr int MaxMessagesPerFrame = 20;
} // namespace

void ReliableChannel::Send(std::string text) {
    UnacknowledgedBytes += text.size();
    UnacknowledgedMessages.push_back(std::move(text));
    if (UnacknowledgedMessages.size() == 1) RestartResendTimer();
    SendUnacknowledgedAt(UnacknowledgedMessages.size() - 1);
}
void ReliableChannel::SendLatestState(const std::string& text) {
    const uint32_t stamp = ++LastSentStateNumber;
    Transmit(0, std::string(reinterpret_cast<const char*>(&stamp), sizeof stamp) + text);
}
void ReliableChannel::ReceivePacket(std::string_view packet) {
    PacketHeader head;
    if (packet.size() < sizeof head) return;
    memcpy(&head, packet.data(), sizeof head);
    packet.remove_prefix(sizeof head);
    SecondsSinceReceived = 0;
    // An acknowledgement of messages that were never sent is invalid: the packet may come from an attacker.
    if (head.NextExpectedNumber - FirstUnacknowledged <= UnacknowledgedMessages.size())
        while (FirstUnacknowledged != head.NextExpectedNumber) {
            UnacknowledgedBytes -= UnacknowledgedMessages.front().size();
            UnacknowledgedMessages.pop_front();
            ++FirstUnacknowledged;
            RestartResendTimer();
        }
    IsAcknowledgementDue |= head.Number != 0;
    if (head.Number && head.Number - NextExpectedNumber < ReceiveWindowSize) {
        // A message that is dropped here will be resent by the peer.
        if (head.Number != NextExpectedNumber && OutOfOrderBytes + packet.size() > MaxOutOfOrderBytes) return;
        if (OutOfOrderMessages.try_emplace(head.Number, packet).second) OutOfOrderBytes += packet.size();
        DeliverMessages();
    } else if (head.Number == 0 && packet.size() >= sizeof LastReceivedStateNumber) {
        uint32_t stamp;
        memcpy(&stamp, packet.data(), sizeof stamp);
        if (static_cast<int32_t>(stamp - LastReceivedStateNumber) <= 0) return;
        LastReceivedStateNumber = stamp;
        if (OnLatestState) OnLatestState(std::string(packet.substr(sizeof stamp)));
    }
}
void ReliableChannel::DeliverMessages() {
    while (MessagesThisFrame < MaxMessagesPerFrame) {
        const auto next = OutOfOrderMessages.extract(NextExpectedNumber);
        if (!next) return;
        ++MessagesThisFrame;
        OutOfOrderBytes -= next.mapped().size();
        ++NextExpectedNumber;
        if (OnMessage) OnMessage(next.mapped());
    }
}
void ReliableChannel::Tick(double seconds) {
    MessagesThisFrame = 0;
    DeliverMessages();
    SecondsSinceReceived += seconds;
    // No acknowledgement has arrived in time: the messages or the acknowledgement were lost, or the connection is slow.
    if ((SecondsWithoutAcknowledgement += seconds) > ResendAfter && !UnacknowledgedMessages.empty()) {
        const size_t late = ResendRangeEnd - FirstUnacknowledged;
        RestartResendTimer();
        for (size_t i = 0; i < std::min(late, ReceiveWindowSize); ++i) SendUnacknowledgedAt(i);
    }
    if ((SecondsSinceSent += seconds) > (IsAcknowledgementDue ? AcknowledgeAfter : KeepAliveAfter)) Transmit(0, "");
}
void ReliableChannel::RestartResendTimer() {
    SecondsWithoutAcknowledgement = 0;
    ResendRangeEnd = FirstUnacknowledged + static_cast<uint32_t>(UnacknowledgedMessages.size());
}
bool ReliableChannel::IsStuck() const { return UnacknowledgedMessages.size() > 5000 || UnacknowledgedBytes > 8'000'000; }
void ReliableChannel::Transmit(uint32_t number, const std::string& text) {
    const PacketHeader head{number, NextExpectedNumber};
    SecondsSinceSent = 0;
    IsAcknowledgementDue = false;
    SendPacket(std::string(reinterpret_cast<const char*>(&head), sizeof head) + text);
}
} // namespace Online
