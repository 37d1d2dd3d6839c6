// Rooms in which two devices exchange messages through the message servers. The server only pairs the devices; they store the
// room's properties themselves. Only the room's master can change these.
#pragma once
#include "platform/online/ReliableChannel.h"
#include "platform/online/ServerConnection.h"
#include "platform/services/Relay.h"

namespace Online {

class OnlineRelay : public Relay {
public:
    // `link` returns the connection to the servers, or null before the player signs in. It may be called at any time.
    explicit OnlineRelay(std::function<std::shared_ptr<ServerConnection>()> link);
    ~OnlineRelay() override;

    RelayState State() const override;
    void Connect(std::string version) override;
    void JoinOrCreate(std::string kind, RelayProperties room, std::string side, std::string which) override;
    void RequestOpenRooms(std::string kind, std::function<void(std::vector<std::string>)> then) override;
    void SetOpen(bool open) override { IsRoomOpen = open; }
    void Leave() override;
    void GiveUpOnPeer() override;
    std::string CurrentRoom() const override { return RoomName; }
    std::string MyPlayerId() const override;
    bool IsMaster() const override { return IsInRoom && IsRoomMaster; }
    void RequestToBecomeMaster() override;
    int RoundTrip() const override;
    std::vector<std::string> Players() const override;
    RelayProperties Properties(std::string player) const override;
    void SetProperties(RelayProperties changes, std::string player) override;
    void Register(std::string name, std::function<void(const RelayValues&)> receiver) override;
    void Call(RelayTarget target, std::string name, RelayValues values) override;
    void SendLatest(RelayValues values) override;
    void Flush() override {} // does nothing, because every message is sent at once
    bool HasPeerReceivedEverything() const override { return !Channel || Channel->IsAllAcknowledged(); }

    // Call this before `Update` when the program was suspended; `suspendedSeconds` is the length of the suspension in seconds.
    void OnResumed(double suspendedSeconds);
    void Update(double seconds); // call it once a frame, with seconds of real time

private:
    enum class MessageType : uint8_t {
        Room,
        PlayerPropertyChanges,
        RoomPropertyChanges,
        Call,
        RequestMasterRole,
        HandOverMasterRole,
        Bye,
        PeerTimeoutNotice
    };
    std::function<std::shared_ptr<ServerConnection>()> FindLink;
    std::shared_ptr<ServerConnection> Link;
    std::string Version, Kind, Side, RequestedRoom;
    bool ShouldConnect = false, IsInRoom = false, IsRoomOpen = true, IsRoomMaster = false, IsSearching = false,
         IsSearchRequestPending = false, IsHandshakeDone = false, HasRequestedMaster = false, HasPeerRequestedMaster = false;
    double SecondsSinceSearchRequest = 0, SecondsSincePaired = 0;
    // Seconds of uninterrupted connection since this device's last outage or suspension.
    double UninterruptedConnectionSeconds = 0;
    // Seconds since this device last resumed after a suspension that was longer than `PeerTimeout`.
    double SecondsSinceLongSuspension = 0;
    // Each search has its own token, so that responses to an earlier search can be recognised and ignored.
    std::shared_ptr<bool> SearchToken;
    std::string Peer, RoomName;
    RelayProperties RoomProperties, OwnProperties, PeerProperties;
    // The room's properties as this device has proposed them. A peer that is the master may change `RoomProperties`.
    RelayProperties OwnProposedRoomProperties;
    std::unique_ptr<ReliableChannel> Channel;
    // The channel to a peer that this device has left. It stays open until the peer has acknowledged the last message.
    std::unique_ptr<ReliableChannel> ClosingChannel;
    double SecondsSpentClosingChannel = 0;
    std::map<std::string, std::function<void(const RelayValues&)>> Receivers;
    // Pairs of a player and his changed properties, which the next `Update` reports to the game. For the room's own properties,
    // the player is empty.
    std::vector<std::pair<std::string, RelayProperties>> PendingPropertyEvents;

    void SendSearchRequest();
    void ConnectToPeer(const std::string& other, bool asMaster, const std::string& room);
    void TryHandOverMaster();
    void DropPeer(bool shouldReportToGame);
    // Drops the peer and reports this to the server. If the match had not begun, the server prefers other opponents for this
    // device for a while. `isGameNotified`: whether the game is told that the other player has left.
    void OnPeerLeft(bool isGameNotified, bool hasSaidGoodbye = false);
    void OnConnectionLost(const char* cause);
    void OnPeerMessage(const std::string& text);
    void SendMessage(MessageType word, RelayValues values = {});
    void ApplyPropertyChanges(RelayProperties& properties, const RelayProperties& changes, const std::string& player);
    void FirePropertyEvents();
    void InvokeReceiver(const std::string& name, const RelayValues& values);
};
} // namespace Online
