// Calls functions on the other device by name. That device is not trusted: calls with values of the wrong types, or that it is
// not allowed to make, are dropped.
#pragma once
#include "multiplayer/RelayFields.h"

namespace tAvmo::CricketGame {
struct RemoteCalls {
    // Which device may call a function on the other one. `Guest` is the device that is not the master.
    enum class AllowedCaller { Nobody, Anybody, Master, Guest };
    static void Bind(const std::string& name, Ref<Behaviour> owner, AllowedCaller by,
                     std::function<bool(const RelayValues&)> receiver);
    // With `RelayTarget::All`, the call is sent to the other device before it runs on this one. So calls that the function
    // itself makes arrive there later.
    static void Send(RelayTarget target, const std::string& name, RelayValues values);

    template <class... A> static void Call(RelayTarget target, const char* name, const A&... values) {
        Send(target, name, RelayFields::WriteAll(values...));
    }
    template <class C, class... A>
    static void BindMethod(C* receiver, AllowedCaller by, const char* name, void (C::*call)(A...)) {
        Bind(name, receiver, by, [receiver, call](const RelayValues& given) {
            const auto values = RelayFields::ReadArguments<A...>(given);
            if (values) std::apply([&](const auto&... each) { (receiver->*call)(each...); }, *values);
            return values.has_value();
        });
    }
    static std::string OpponentId(); // the opponent's id in the relay; empty if nobody else is in the room
};
} // namespace tAvmo::CricketGame
