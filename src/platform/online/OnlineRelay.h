// Rooms of two devices, through the message servers. The server only pairs the devices. The state of a room lives on them: its
// master owns the room's properties, each player his own.
#pragma once
#include "platform/online/Line.h"
#include "platform/online/ServerConnection.h"
#include "platform/services/Relay.h"

namespace Online {

class OnlineRelay : public Relay {
public:
    explicit OnlineRelay(std::function<std::shared_ptr<ServerConnection>()> link); // which may come later, with the sign-in
    ~OnlineRelay() override;

    RelayState State() const override;
    void Connect(std::string version) override;
    void JoinOrCreate(std::string kind, RelayProperties room, std::string side, std::string which) override;
    void AskForOpenRooms(std::string kind, std::function<void(std::vector<std::string>)> then) override;
    void SetOpen(bool open) override { IsRoomOpen = open; }
    void Leave() override;
    void GoOnAlone() override;
    std::string Room() const override { return RoomName; }
    std::string Me() const override;
    bool IsMaster() const override { return IsInRoom && IsRoomMaster; }
    void AskForMaster() override;
    int RoundTrip() const override;
    std::vector<std::string> Players() const override;
    RelayProperties Properties(std::string player) const override;
    void SetProperties(RelayProperties changes, std::string player) override;
    void Register(std::string name, std::function<void(const RelayValues&)> receiver) override;
    void Call(RelayTarget target, std::string name, RelayValues values) override;
    void SendLatest(RelayValues values) override;
    void Flush() override {} // nothing is ever held back

    void OnResumed(double after); // from suspension, before anything is read; seconds
    void Update(double seconds);  // of real time, once a frame

private:
    enum class MessageType : uint8_t { Room, Mine, RoomChanges, Call, AskForMaster, HandOver, Bye, GivenUp };
    std::function<std::shared_ptr<ServerConnection>()> FindLink;
    std::shared_ptr<ServerConnection> Link;
    std::string Version, Kind, Side, Which;
    bool IsWanted = false, IsInRoom = false, IsRoomOpen = true, IsRoomMaster = false, IsSeeking = false, IsAsking = false,
         IsHandshakeDone = false, HasAskedForMaster = false, IsAskedToHandOver = false;
    double SinceSought = 0, SincePaired = 0;
    double StableFor = 0;         // seconds that this device's own connection has worked without a break
    double SinceSuspended = 0;    // seconds since this device was suspended for longer than PeerTimeout
    std::shared_ptr<bool> Search; // expires with the search, so that late answers are ignored
    std::string Peer, RoomName;
    RelayProperties RoomProperties, Mine, Theirs;
    RelayProperties Offered; // as this device opened the room: another master may have changed it since
    std::unique_ptr<Line> Channel;
    std::unique_ptr<Line> ClosingChannel; // to a peer that this device has left, until he has acknowledged the goodbye
    double ClosingFor = 0;
    std::map<std::string, std::function<void(const RelayValues&)>> Receivers;
    std::vector<std::pair<std::string, RelayProperties>> Changed; // reported in the next Update

    void Seek();
    void Meet(const std::string& other, bool asMaster, const std::string& room);
    void HandOver();
    void DropPeer(bool isTold);
    void OnPeerLeft(
        bool isTold,
        bool hasSaidGoodbye = false); // also tells the server, which pairs this device with others first if they have not played
    void OnConnectionLost(const char* cause);
    void OnMessage(const std::string& text);
    void SendMessage(MessageType word, RelayValues values = {});
    void Change(RelayProperties& properties, const RelayProperties& changes, const std::string& player);
    void TellChanges();
    void Receive(const std::string& name, const RelayValues& values);
};
} // namespace Online
