// Connects two devices for an online match. They share a room with properties and can call functions on each other.
#pragma once

struct RelayValue;
using RelayValues = std::vector<RelayValue>;
struct RelayValue {
    std::variant<std::monostate, bool, uint8_t, int32_t, float, std::string, RelayValues> Value;
};
using RelayProperties = std::map<std::string, RelayValue>;
enum class RelayState { Idle, Connecting, Ready, InRoom };
enum class RelayTarget { All, Others, Master };
struct Relay {
    virtual ~Relay() = default;
    // The first argument is the player whose properties have changed, or "" if they are the properties of the room.
    Listeners<std::string, RelayProperties> PropertiesChanged;
    Listeners<std::string> PlayerJoined, PlayerLeft, Disconnected;
    virtual RelayState State() const = 0;
    virtual void Connect(std::string version) = 0;
    // Enters a room of this `kind` in which another device waits, or opens a new one with the properties `room`. Devices with
    // the same `side`, for example the same team, are never matched. `which`: empty for any room, `AlwaysNewRoom` to open a new
    // one, or the name of a certain room. If that room is no longer open, `RoomGone` is called.
    virtual void JoinOrCreate(std::string kind, RelayProperties room, std::string side = "", std::string which = "") = 0;
    static constexpr const char* AlwaysNewRoom = "own";
    Listeners<> RoomGone;
    // Calls the function with the names of all rooms in which another device waits. The first argument is the kind of room.
    virtual void RequestOpenRooms(std::string, std::function<void(std::vector<std::string>)>) {}
    virtual void SetOpen(bool open) = 0; // whether another device may still enter the room
    virtual void Leave() = 0;
    // For a peer that no longer answers: tells it that this device has given up, and treats it as if it had left the room.
    virtual void GiveUpOnPeer() {}
    virtual std::string CurrentRoom() const { return ""; } // the room's name on the server, by which other devices can choose it
    virtual std::string MyPlayerId() const { return ""; }  // the name of this device in `Players`
    virtual bool IsMaster() const = 0;
    virtual void RequestToBecomeMaster() = 0; // asks the peer to make this device the master, which may take some time
    // Called in each frame after the peer has asked to become master, until it returns true. Without this function, the peer
    // becomes master at once.
    std::function<bool()> MayHandOverMaster;
    virtual int RoundTrip() const = 0; // in milliseconds
    virtual std::vector<std::string> Players() const = 0;
    virtual RelayProperties Properties(std::string player = "") const = 0;
    virtual void SetProperties(RelayProperties changes, std::string player = "") = 0;
    // Sends values that change many times a second. Lost or outdated ones are not repeated, because only the newest count.
    virtual void SendLatest(RelayValues) {}
    Listeners<const RelayValues&> LatestReceived; // values from the peer's `SendLatest`
    virtual void Register(std::string name, std::function<void(const RelayValues&)> receiver) = 0;
    virtual void Call(RelayTarget target, std::string name, RelayValues values) = 0;
    virtual void Flush() = 0;
    virtual bool HasPeerReceivedEverything() const { return true; } // whether the peer has confirmed all calls and properties
};
