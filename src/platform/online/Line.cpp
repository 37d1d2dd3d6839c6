#include "platform/online/Line.h"

namespace Online {
namespace {
struct PacketHeader {
    uint32_t Number; // sequence number of the message; 0 for a keep-alive packet and for the latest state, which are never resent
    // sequence number of the next message that the sender of this packet expects: all earlier ones have arrived
    uint32_t Acknowledged;
};
// In seconds. On a slow connection a round trip takes almost one second, and each packet has 250 bytes of overhead.
constexpr double ResendAfter = 1, AcknowledgeAfter = 0.2, KeepAliveAfter = 0.5;
constexpr size_t WindowSize = 200; // messages that are resent together, or accepted ahead of a missing one
constexpr size_t MostOutOfOrderBytes = 4 << 20;
} // namespace

void Line::Send(std::string text) {
    UnacknowledgedBytes += text.size();
    Unacknowledged.push_back(std::move(text));
    if (Unacknowledged.size() == 1) RestartResendTimer();
    SendUnacknowledged(Unacknowledged.size() - 1);
}
void Line::SendLatest(const std::string& text) {
    const uint32_t stamp = ++LatestSent;
    Transmit(0, std::string(reinterpret_cast<const char*>(&stamp), sizeof stamp) + text);
}
void Line::Receive(std::string_view packet) {
    PacketHeader head;
    if (packet.size() < sizeof head) return;
    memcpy(&head, packet.data(), sizeof head);
    packet.remove_prefix(sizeof head);
    SinceReceived = 0;
    // An acknowledgement of messages that were never sent is invalid: the packet may come from an attacker.
    if (head.Acknowledged - FirstUnacknowledged <= Unacknowledged.size())
        while (FirstUnacknowledged != head.Acknowledged) {
            UnacknowledgedBytes -= Unacknowledged.front().size();
            Unacknowledged.pop_front();
            ++FirstUnacknowledged;
            RestartResendTimer();
        }
    IsAcknowledgementDue |= head.Number != 0;
    if (head.Number && head.Number - NextExpected < WindowSize) {
        // A message that is dropped here will be resent by the peer.
        if (head.Number != NextExpected && OutOfOrderBytes + packet.size() > MostOutOfOrderBytes) return;
        if (OutOfOrder.try_emplace(head.Number, packet).second) OutOfOrderBytes += packet.size();
        while (const auto next = OutOfOrder.extract(NextExpected)) {
            OutOfOrderBytes -= next.mapped().size();
            ++NextExpected;
            if (OnMessage) OnMessage(next.mapped());
        }
    } else if (head.Number == 0 && packet.size() >= sizeof LatestReceived) {
        uint32_t stamp;
        memcpy(&stamp, packet.data(), sizeof stamp);
        if (static_cast<int32_t>(stamp - LatestReceived) <= 0) return;
        LatestReceived = stamp;
        if (OnLatest) OnLatest(std::string(packet.substr(sizeof stamp)));
    }
}
void Line::Tick(double seconds) {
    SinceReceived += seconds;
    // resend: the messages or their acknowledgement were lost, or the connection is slow
    if ((SinceAcknowledgement += seconds) > ResendAfter && !Unacknowledged.empty()) {
        const size_t late = ResendEnd - FirstUnacknowledged;
        RestartResendTimer();
        for (size_t i = 0; i < std::min(late, WindowSize); ++i) SendUnacknowledged(i);
    }
    if ((SinceSent += seconds) > (IsAcknowledgementDue ? AcknowledgeAfter : KeepAliveAfter)) Transmit(0, "");
}
void Line::RestartResendTimer() {
    SinceAcknowledgement = 0;
    ResendEnd = FirstUnacknowledged + static_cast<uint32_t>(Unacknowledged.size());
}
bool Line::IsStuck() const { return Unacknowledged.size() > 5000 || UnacknowledgedBytes > 8'000'000; }
void Line::Transmit(uint32_t number, const std::string& text) {
    const PacketHeader head{number, NextExpected};
    SinceSent = 0;
    IsAcknowledgementDue = false;
    SendPacket(std::string(reinterpret_cast<const char*>(&head), sizeof head) + text);
}
} // namespace Online
