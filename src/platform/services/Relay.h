// Rooms that two devices share.
#pragma once
#include "platform/services/Service.h"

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
    virtual void JoinOrCreate(RelayProperties wanted, int players) = 0;
    virtual void Leave() = 0;
    virtual bool IsMaster() const = 0;
    virtual void AskForMaster() = 0;
    virtual int RoundTrip() const = 0; // milliseconds
    virtual std::vector<std::string> Players() const = 0;
    virtual RelayProperties Properties(std::string player = "") const = 0;
    virtual void SetProperties(RelayProperties changes, std::string player = "") = 0;
    virtual void Register(std::string name, std::function<void(const RelayValues&)> receiver) = 0;
    virtual void Call(RelayTarget target, std::string name, RelayValues values) = 0;
    virtual void Flush() = 0;
};
