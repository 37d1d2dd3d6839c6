#pragma once
#include "foundation/Delegates.h"

namespace Tavmo::Framework::Events {
// An event of a service, such as "ready" or a result. `Signal<>` has no arguments. Connecting the same member function of an
// object again has no effect.
template <class... Params> class Signal {
public:
    template <class C> void Connect(C* receiver, void (C::*call)(Params...)) { Listener.AddUnique(receiver, call); }
    template <class C> void Disconnect(C* receiver, void (C::*call)(Params...)) { Listener.Remove(receiver, call); }
    int Connect(std::function<void(Params...)> callback) { return Listener.Add(std::move(callback)); }
    int Connect(Ref<Behaviour> owner, std::function<void(Params...)> callback) {
        return Listener.Add(owner, std::move(callback));
    }
    void Disconnect(int connection) { Listener.Remove(connection); }
    void Dispatch(Params... params) { Listener.Call(params...); }
    int GetNumberOfConnectedActions() const { return Listener.Count(); }
    void DisconnectAllListeners() { Listener.Clear(); }

private:
    Delegates<Params...> Listener;
};

// Signals that are identified by name, for code that has no access to the service
class EventManager {
public:
    template <class C> static void Subscribe(std::string_view eventName, C* receiver, void (C::*callback)()) {
        FindOrCreateSignal(eventName).Connect(receiver, callback);
    }
    template <class C> static void Unsubscribe(std::string_view eventName, C* receiver, void (C::*callback)()) {
        FindOrCreateSignal(eventName).Disconnect(receiver, callback);
    }
    static void Dispatch(std::string_view eventName) { FindOrCreateSignal(eventName).Dispatch(); }

private:
    static Signal<>& FindOrCreateSignal(std::string_view eventName);
};
} // namespace Tavmo::Framework::Events
