// Rooms that two devices share.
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
    Listeners<std::string, RelayProperties> PropertiesChanged; // "": the room's
    Listeners<std::string> PlayerJoined, PlayerLeft, Disconnected;
    virtual RelayState State() const = 0;
    virtual void Connect(std::string version) = 0;
    // A room of that kind in which somebody waits, else one's own, with these properties. Two of the same side never meet.
    // "which": OwnRoom opens one's own in any case; else only the room of that name is entered, or RoomGone is called.
    virtual void JoinOrCreate(std::string kind, RelayProperties room, std::string side = "", std::string which = "") = 0;
    static constexpr const char* OwnRoom = "own";
    Listeners<> RoomGone;
    virtual void AskForOpenRooms(std::string, std::function<void(std::vector<std::string>)>) {} // their names
    virtual void SetOpen(bool open) = 0; // whether somebody may still come in
    virtual void Leave() = 0;
    virtual void GoOnAlone() {}                     // the other one has given up: he is told, and has left this room
    virtual std::string Room() const { return ""; } // as the server knows it; an open one as others see it
    virtual std::string Me() const { return ""; }   // among the players
    virtual bool IsMaster() const = 0;
    virtual void AskForMaster() = 0;   // granted some time later
    std::function<bool()> MayHandOver; // asked until it agrees, when the other device wants to be master; none: always
    virtual int RoundTrip() const = 0; // milliseconds
    virtual std::vector<std::string> Players() const = 0;
    virtual RelayProperties Properties(std::string player = "") const = 0;
    virtual void SetProperties(RelayProperties changes, std::string player = "") = 0;
    virtual void SendLatest(RelayValues) {}       // to the other device, many times a second: only the newest counts
    Listeners<const RelayValues&> LatestReceived; // by the other device
    virtual void Register(std::string name, std::function<void(const RelayValues&)> receiver) = 0;
    virtual void Call(RelayTarget target, std::string name, RelayValues values) = 0;
    virtual void Flush() = 0;
};
