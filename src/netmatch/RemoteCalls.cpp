/*
 * Connects names to functions, for calls from the other device and for those made here. `Bind`
 * stores the function in `Receivers` and registers a relay handler that checks the caller before
 * `Dispatch` runs it. `Send` passes a call to the relay, to `Dispatch`, or to both. A name must be
 * bound before it is dispatched, since the lookup throws otherwise.
 */
#include "netmatch/RemoteCalls.h"

#include "foundation/DebugUtils.h"
#include "platform/services/Service.h"

namespace tAvmo::CricketGame {
namespace {
struct Receiver {
    Ref<Behaviour> Owner;
    std::function<bool(const RelayValues&)> Call;
};
std::map<std::string, Receiver> Receivers;

void Dispatch(const std::string& name, const RelayValues& values) {
    // Copied, so that the function stays alive while it runs even if it binds the same name again.
    const Receiver receiver = Receivers.at(name);
    if (receiver.Owner && !receiver.Call(values)) DebugUtils::Warning("\"" + name + "\" came with values that it does not take");
}
} // namespace

void RemoteCalls::Bind(const std::string& name, Ref<Behaviour> owner, AllowedCaller by,
                       std::function<bool(const RelayValues&)> receiver) {
    // Binding a name again replaces its owner and function.
    Receivers[name] = {owner, std::move(receiver)};
    Service<Relay>().Register(name, [name, by](const RelayValues& values) {
        // The sender is the other device, so it is the master exactly when this one is not.
        const bool isFromMaster = !Service<Relay>().IsMaster();
        // `Nobody` matches neither case, which leaves the function callable only through a local
        // `Send`.
        if (by == AllowedCaller::Anybody || by == (isFromMaster ? AllowedCaller::Master : AllowedCaller::Guest))
            return Dispatch(name, values);
        DebugUtils::Warning("\"" + name + "\" is not for the other device to say");
    });
}

void RemoteCalls::Send(RelayTarget target, const std::string& name, RelayValues values) {
    auto& rooms = Service<Relay>();
    if (rooms.State() != RelayState::InRoom) return DebugUtils::Warning("\"" + name + "\" was called outside a room");
    const bool isForMaster = target == RelayTarget::Master && rooms.IsMaster();
    // `All` is narrowed to `Others` because this device runs its own call directly below.
    if (!isForMaster) rooms.Call(target == RelayTarget::All ? RelayTarget::Others : target, name, values);
    if (isForMaster || target == RelayTarget::All) Dispatch(name, values);
}

std::string RemoteCalls::OpponentId() {
    auto& rooms = Service<Relay>();
    for (const std::string& player : rooms.Players())
        if (player != rooms.MyPlayerId()) return player;
    return "";
}
} // namespace tAvmo::CricketGame
