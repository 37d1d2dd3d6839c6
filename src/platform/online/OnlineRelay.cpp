#include "platform/online/OnlineRelay.h"

#include <nlohmann/json.hpp>

#include "platform/application/Application.h"
#include "platform/online/Identity.h"
#include "platform/online/Messages.h"

namespace Online {
namespace {
// In seconds without a packet. Both devices may lose their server, one after the other, and each usually needs up to four seconds
// to find another one.
constexpr double PeerTimeout = 8;
constexpr double ChannelClosingTimeout = 60;
// In seconds. A peer may claim that this device has timed out. The claim only counts if this device had an outage within this
// period.
constexpr double RecentOutagePeriod = 20;
// In seconds. Nobody times out by a shorter outage or a shorter frame, but a peer can cause one by sending more than the line
// carries.
constexpr double ShortestCountedOutage = 2;
constexpr size_t MaxPropertiesSize = 50'000; // in bytes; limited, because properties stay in memory until the room is left
void Warn(const std::string& text) { Log::Write(LogLevel::Warning, text); }
} // namespace

OnlineRelay::OnlineRelay(std::function<std::shared_ptr<ServerConnection>()> link) : FindLink(std::move(link)) {}
OnlineRelay::~OnlineRelay() {
    Leave();
    if (Link) Link->DisconnectPeer();
}

RelayState OnlineRelay::State() const {
    if (!ShouldConnect) return RelayState::Idle;
    if (IsInRoom) return RelayState::InRoom;
    return Link && Link->IsConnected() ? RelayState::Ready : RelayState::Connecting;
}
void OnlineRelay::Connect(std::string version) {
    Version = std::move(version);
    ShouldConnect = true;
    Link = FindLink();
}
std::string OnlineRelay::MyPlayerId() const { return Link ? Link->DevicePublicKey() : ""; }
// Also works before the search for an opponent, because the game first warns the user of a slow connection.
int OnlineRelay::RoundTrip() const {
    const auto link = FindLink();
    return link ? link->RoundTrip() : 0;
}

// --- Finding a peer, and losing it

void OnlineRelay::JoinOrCreate(std::string kind, RelayProperties room, std::string side, std::string which) {
    if (State() != RelayState::Ready) return;
    Kind = Version + " " + kind;
    Side = std::move(side);
    RequestedRoom = std::move(which);
    RoomProperties = OwnProposedRoomProperties = std::move(room);
    IsRoomOpen = true;
    if (std::exchange(IsSearching, true)) return;
    SearchToken = std::make_shared<bool>();
    IsSearchRequestPending = false;
    SecondsSinceSearchRequest = 1;
}
void OnlineRelay::RequestOpenRooms(std::string kind, std::function<void(std::vector<std::string>)> then) {
    if (!Link || !Link->IsConnected()) return;
    const std::string body = nlohmann::json::array({Version + " " + kind}).dump();
    Link->StartRequest("OpenRooms", body, false, [then = std::move(then)](const std::optional<std::string>& answer) {
        const auto reply = nlohmann::json::parse(answer.value_or(""), nullptr, false);
        const auto found = reply.is_object() ? reply.find("Value") : reply.end();
        if (found == reply.end() || !found->is_array()) return;
        std::vector<std::string> rooms;
        for (const auto& room : *found)
            if (room.is_string()) rooms.push_back(room.get<std::string>());
        then(std::move(rooms));
    });
}
void OnlineRelay::SendSearchRequest() {
    SecondsSinceSearchRequest = 0;
    IsSearchRequestPending = true; // one request at a time, because two could find two different peers
    const std::string body =
        nlohmann::json{Kind, Side, RequestedRoom}.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    Link->StartRequest(
        "Seek", body, false, [this, search = std::weak_ptr(SearchToken)](const std::optional<std::string>& answer) {
            if (search.expired()) return;
            IsSearchRequestPending = false;
            if (!answer || !Peer.empty()) return;
            const auto reply = nlohmann::json::parse(*answer, nullptr, false);
            const auto found = reply.is_object() ? reply.find("Value") : reply.end();
            if (found == reply.end() || !found->is_array()) return Warn("Nobody can be met: " + answer->substr(0, 200));
            if (found->empty() && !RequestedRoom.empty() && RequestedRoom != AlwaysNewRoom) {
                Leave();
                return RoomGone();
            }
            if (!std::exchange(IsInRoom, true)) IsRoomMaster = true;
            if (found->size() == 1 && found->front().is_string()) RoomName = found->front().get<std::string>();
            if (found->size() != 3 || !(*found)[0].is_string() || !(*found)[1].is_boolean() || !(*found)[2].is_string()) return;
            const auto other = (*found)[0].get<std::string>();
            if (IsDevicePublicKey(other) && other != MyPlayerId())
                ConnectToPeer(other, (*found)[1].get<bool>(), (*found)[2].get<std::string>());
        });
}
void OnlineRelay::ConnectToPeer(const std::string& other, bool asMaster, const std::string& room) {
    Peer = other;
    RoomName = room;
    IsRoomMaster = asMaster;
    IsHandshakeDone = HasRequestedMaster = HasPeerRequestedMaster = false;
    SecondsSincePaired = 0;
    SecondsSinceLongSuspension = INFINITY;
    PeerProperties.clear();
    ClosingChannel.reset();
    Channel = std::make_unique<ReliableChannel>();
    Channel->SendPacket = [this](const std::string& packet) { Link->Send(packet); };
    Channel->OnMessage = [this](const std::string& text) { OnPeerMessage(text); };
    Channel->OnLatestState = [this](const std::string& text) {
        if (const auto values = FromBytes(text); values && IsHandshakeDone) LatestReceived(*values);
    };
    Link->ConnectPeer(other, room, [this](const std::string& packet) {
        if (ReliableChannel* line = Channel ? Channel.get() : ClosingChannel.get()) line->ReceivePacket(packet);
    });
    if (asMaster)
        SendMessage(MessageType::Room, {{ToNameValueList(RoomProperties)}, {ToNameValueList(OwnProperties)}});
    else
        SendMessage(MessageType::PlayerPropertyChanges, {{ToNameValueList(OwnProperties)}});
}
void OnlineRelay::DropPeer(bool shouldReportToGame) {
    if (Peer.empty()) return;
    ClosingChannel = std::move(Channel);
    SecondsSpentClosingChannel = 0;
    const std::string gone = std::exchange(Peer, "");
    // The match has not begun, but the master may have changed the room's properties for it: reset them for the next peer.
    if (IsRoomOpen) RoomProperties = OwnProposedRoomProperties;
    IsRoomMaster = true;
    if (std::exchange(IsHandshakeDone, false) && shouldReportToGame) PlayerLeft(gone);
}
void OnlineRelay::OnPeerLeft(bool isGameNotified, bool hasSaidGoodbye) {
    // This report is also sent after a match: the server then ignores it.
    Link->StartRequest("MetInVain", nlohmann::json{RoomName, hasSaidGoodbye}.dump(), true, [](const auto&) {});
    DropPeer(isGameNotified);
}
void OnlineRelay::OnConnectionLost(const char* cause) {
    IsInRoom = IsSearching = false;
    SearchToken.reset();
    DropPeer(false);
    Disconnected(cause);
}
void OnlineRelay::Leave() {
    if (Channel) SendMessage(MessageType::Bye);
    // Stops the search on the server, which could otherwise still pair another device with this one.
    if (IsSearching && Link) Link->StartRequest("Stop", "[]", false, [](const auto&) {});
    SearchToken.reset();
    IsSearching = IsInRoom = false;
    DropPeer(false);
    RoomProperties.clear();
}
void OnlineRelay::GiveUpOnPeer() {
    if (!Channel) return;
    SendMessage(MessageType::PeerTimeoutNotice); // a peer without this notice could come back later, and wait for ever
    OnPeerLeft(true);
}
void OnlineRelay::RequestToBecomeMaster() {
    if (!IsInRoom || IsRoomMaster) return;
    HasRequestedMaster = true;
    SendMessage(MessageType::RequestMasterRole);
}
std::vector<std::string> OnlineRelay::Players() const {
    if (!IsInRoom) return {};
    return IsHandshakeDone ? std::vector{MyPlayerId(), Peer} : std::vector{MyPlayerId()};
}

// --- Properties and function calls

RelayProperties OnlineRelay::Properties(std::string player) const {
    if (player == MyPlayerId()) return OwnProperties;
    if (!IsInRoom) return {};
    return player.empty() ? RoomProperties : player == Peer ? PeerProperties : RelayProperties();
}
void OnlineRelay::ApplyPropertyChanges(RelayProperties& properties, const RelayProperties& changes, const std::string& player) {
    for (const auto& [name, value] : changes)
        if (value.Value.index() == 0)
            properties.erase(name);
        else if (properties.size() < MaxProperties || properties.contains(name))
            properties[name] = value;
    PendingPropertyEvents.emplace_back(player, changes);
}
void OnlineRelay::SetProperties(RelayProperties changes, std::string player) {
    if (!player.empty() && player != MyPlayerId()) return Warn("Only a player himself says who he is");
    if (player.empty() && !IsMaster()) return Warn("Only the master of a room changes it");
    ApplyPropertyChanges(player.empty() ? RoomProperties : OwnProperties, changes, player);
    if (Channel)
        SendMessage(player.empty() ? MessageType::RoomPropertyChanges : MessageType::PlayerPropertyChanges,
                    {{ToNameValueList(changes)}});
}
void OnlineRelay::Register(std::string name, std::function<void(const RelayValues&)> receiver) {
    Receivers[std::move(name)] = std::move(receiver);
}
void OnlineRelay::FirePropertyEvents() {
    for (auto& [player, changes] : std::exchange(PendingPropertyEvents, {})) PropertiesChanged(player, changes);
}
void OnlineRelay::InvokeReceiver(const std::string& name, const RelayValues& values) {
    const auto receiver = Receivers.find(name);
    if (receiver == Receivers.end() || !receiver->second) return Warn("\"" + name.substr(0, 100) + "\" has no receiver");
    const auto call = receiver->second;
    InvokeCallback("message " + name + " from another device", {}, call, values);
}
void OnlineRelay::Call(RelayTarget target, std::string name, RelayValues values) {
    if (!IsInRoom) return Warn("\"" + name + "\" was called outside a room");
    const bool isOnlyForThisDevice = target == RelayTarget::Master && IsRoomMaster;
    // Sent before it runs on this device, because there it may make the user leave the room.
    if (Channel && !isOnlyForThisDevice) SendMessage(MessageType::Call, {{name}, {values}});
    if (isOnlyForThisDevice || target == RelayTarget::All) InvokeReceiver(name, values);
}
void OnlineRelay::SendLatest(RelayValues values) {
    if (Channel) Channel->SendLatestState(ToBytes(values));
}

// --- Messages between the two devices

void OnlineRelay::SendMessage(MessageType word, RelayValues values) {
    std::string text = ToBytes(values);
    if (text.size() > MaxMessageSize) return Warn("A message of " + std::to_string(text.size()) + " bytes is too long to send");
    Channel->Send(static_cast<char>(word) + text);
}
void OnlineRelay::OnPeerMessage(const std::string& text) {
    const auto values = FromBytes(std::string_view(text).substr(std::min<size_t>(1, text.size())));
    const auto refuse = [&] { Warn("The other device sent what cannot be: dropped"); };
    const auto properties = [&](size_t at) -> std::optional<RelayProperties> {
        const auto* list = at < values->size() ? std::get_if<RelayValues>(&(*values)[at].Value) : nullptr;
        return list ? ToProperties(*list) : std::nullopt;
    };
    if (Peer.empty()) return; // an earlier callback has made this device leave the peer
    if (text.empty() || !values) return refuse();
    const auto word = static_cast<MessageType>(text[0]);
    if (word <= MessageType::RoomPropertyChanges && text.size() > MaxPropertiesSize) return refuse();
    if (!IsHandshakeDone) { // until the handshake is done, the peer can only complete it or leave
        const auto room = IsRoomMaster ? std::optional(RoomProperties) : word == MessageType::Room ? properties(0) : std::nullopt;
        const auto theirs = word == (IsRoomMaster ? MessageType::PlayerPropertyChanges : MessageType::Room)
                                ? properties(IsRoomMaster ? 0 : 1)
                                : std::nullopt;
        if (word == MessageType::Bye || word == MessageType::PeerTimeoutNotice) return OnPeerLeft(false);
        if (!room || !theirs) return refuse();
        PeerProperties = *theirs;
        RoomProperties = *room;
        IsHandshakeDone = true;
        if (!IsRoomMaster) PendingPropertyEvents.emplace_back("", RoomProperties);
        return PlayerJoined(Peer);
    }
    switch (word) {
    case MessageType::PlayerPropertyChanges:
        if (const auto changes = properties(0)) return ApplyPropertyChanges(PeerProperties, *changes, Peer);
        break;
    case MessageType::RoomPropertyChanges:
        if (const auto changes = properties(0); changes && !IsRoomMaster)
            return ApplyPropertyChanges(RoomProperties, *changes, "");
        break;
    case MessageType::Call: {
        const auto* name = values->size() == 2 ? std::get_if<std::string>(&(*values)[0].Value) : nullptr;
        const auto* given = name ? std::get_if<RelayValues>(&(*values)[1].Value) : nullptr;
        if (!given) break;
        FirePropertyEvents(); // report earlier changes of properties first, because the call may depend on them
        return InvokeReceiver(*name, *given);
    }
    case MessageType::RequestMasterRole: HasPeerRequestedMaster = true; return TryHandOverMaster();
    case MessageType::HandOverMasterRole:
        if (!std::exchange(HasRequestedMaster, false)) break;
        IsRoomMaster = true;
        return;
    case MessageType::Bye: FirePropertyEvents(); return OnPeerLeft(true, true);
    // The peer claims that this device has timed out. This device only loses the match if it had an outage lately, because a peer
    // could otherwise win by just sending this message.
    case MessageType::PeerTimeoutNotice:
        FirePropertyEvents();
        return UninterruptedConnectionSeconds < RecentOutagePeriod ? OnConnectionLost("ClientTimeout") : OnPeerLeft(true);
    default: break;
    }
    refuse();
}

// The peer asks only once to become master. So this is called every frame until the game allows it.
void OnlineRelay::TryHandOverMaster() {
    if (!HasPeerRequestedMaster || !IsRoomMaster || !IsHandshakeDone || (MayHandOverMaster && !MayHandOverMaster())) return;
    HasPeerRequestedMaster = IsRoomMaster = false;
    SendMessage(MessageType::HandOverMasterRole);
}

void OnlineRelay::OnResumed(double suspendedSeconds) {
    if (suspendedSeconds > ShortestCountedOutage) UninterruptedConnectionSeconds = 0;
    if (suspendedSeconds > PeerTimeout) SecondsSinceLongSuspension = 0;
}
void OnlineRelay::Update(double seconds) {
    if (ClosingChannel) {
        ClosingChannel->Tick(seconds);
        if ((SecondsSpentClosingChannel += seconds) > ChannelClosingTimeout ||
            (SecondsSpentClosingChannel > 1 && ClosingChannel->IsAllAcknowledged())) {
            ClosingChannel.reset();
            Link->DisconnectPeer();
        }
    }
    if (!ShouldConnect) return;
    if (!Link) Link = FindLink(); // there is no connection before the player signs in
    if (!Link) return;
    UninterruptedConnectionSeconds =
        Link->SecondsDisconnected() > ShortestCountedOutage ? 0 : UninterruptedConnectionSeconds + seconds;
    if (Channel) Channel->Tick(seconds);
    TryHandOverMaster();
    FirePropertyEvents();
    if (Link->SecondsDisconnected() > PeerTimeout && IsInRoom) {
        ShouldConnect = false;
        // The goodbye reaches the peer once the connection is back, unless the peer has noticed the outage by then.
        if (Channel) SendMessage(MessageType::Bye);
        return OnConnectionLost("ServerTimeout");
    }
    if (!Link->IsConnected() && Channel) Channel->SubtractFromSilence(seconds);
    if (Link->IsConnected()) {
        SecondsSincePaired += seconds;
        SecondsSinceLongSuspension += seconds;
    }
    // The server has paired the two devices, but the peer has never answered.
    const bool saysNothing = !IsHandshakeDone && SecondsSincePaired > PeerTimeout;
    // This device was suspended and has received nothing since, so it reports its own connection as lost. The peer may have won
    // the match meanwhile, or may have been suspended as well.
    if (IsHandshakeDone && Channel->SecondsSinceLastPacket() > PeerTimeout &&
        SecondsSinceLongSuspension < Channel->SecondsSinceLastPacket() + 2)
        return OnConnectionLost("PeerTimeout");
    if (Channel && (Channel->SecondsSinceLastPacket() > PeerTimeout || Channel->IsStuck() || saysNothing)) GiveUpOnPeer();
    SecondsSinceSearchRequest += seconds;
    if (IsSearching && !IsSearchRequestPending && Peer.empty() && IsRoomOpen && SecondsSinceSearchRequest >= 1 &&
        Link->IsConnected())
        SendSearchRequest();
}
} // namespace Online
