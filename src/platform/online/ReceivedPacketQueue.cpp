#include <chrono>

#include "platform/online/Transport.h"

namespace Online {
namespace {
// If the peer has more unread packets than this, further ones are dropped: the peer may flood this device, or the game may be in
// the background and read nothing. The peer resends them. Responses of the servers are never dropped.
constexpr size_t MaxUnreadPeerPackets = 20000, MaxUnreadPeerBytes = 8 << 20;

constexpr size_t MaxStoredRoundTrips = 8; // one round trip is measured each second
double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }
} // namespace

void ReceivedPacketQueue::Put(Packet packet) {
    const std::string_view subject = packet.Subject;
    const size_t prefix = sizeof "to." - 1 + Owner.size() + 1;
    if (subject.size() < prefix) return;
    const std::string_view sender = subject.substr(prefix);
    const std::lock_guard guard(Lock);
    if (sender == Owner + ".echo") return MeasureRoundTrip(packet.Text);
    if (!sender.starts_with("server.")) {
        if (Peer.empty() || sender != Peer || UnreadPackets.size() >= MaxUnreadPeerPackets) return;
        if (UnreadBytesFromPeer + packet.Text.size() > MaxUnreadPeerBytes) return;
        UnreadBytesFromPeer += packet.Text.size();
    }
    UnreadPackets.push_back(std::move(packet));
}
std::vector<Packet> ReceivedPacketQueue::TakeAll() {
    const std::lock_guard guard(Lock);
    UnreadBytesFromPeer = 0;
    return std::exchange(UnreadPackets, {});
}
void ReceivedPacketQueue::AcceptOnlyFrom(std::string partner) {
    const std::lock_guard guard(Lock);
    Peer = std::move(partner);
}
std::string ReceivedPacketQueue::MakePingPayload() const {
    const double now = Now();
    return {reinterpret_cast<const char*>(&now), sizeof now};
}
// Called as soon as the packet arrives, because the game may read its packets much later.
void ReceivedPacketQueue::MeasureRoundTrip(const std::string& echo) {
    double then = 0;
    if (echo.size() == sizeof then) memcpy(&then, echo.data(), sizeof then);
    if (const double trip = (Now() - then) * 1000; trip >= 0 && trip < 60'000) RoundTripTimes.push_back(static_cast<int>(trip));
    if (RoundTripTimes.size() > MaxStoredRoundTrips) RoundTripTimes.pop_front();
}
// Returns the lower quartile, so that a short outage does not make a good connection look slow.
int ReceivedPacketQueue::RoundTrip() const {
    const std::lock_guard guard(Lock);
    std::vector<int> trips(RoundTripTimes.begin(), RoundTripTimes.end());
    if (trips.empty()) return 0;
    std::ranges::nth_element(trips, trips.begin() + static_cast<long>(trips.size() / 4));
    return trips[trips.size() / 4];
}
} // namespace Online
