// What one device has the other do, by name. The other device is a stranger: what does not fit or is not his to say is dropped.
#pragma once
#include "multiplayer/RelayFields.h"

namespace tAvmo::CricketGame {
struct RemoteCalls {
    enum class By { Nobody, Anybody, Master, Guest }; // who may have it done on the other device
    static void Bind(const std::string& name, Ref<Behaviour> owner, By by, std::function<bool(const RelayValues&)> receiver);
    // With "All" this device does it at once, but the other is told first: what follows from it arrives after it.
    static void Send(RelayTarget target, const std::string& name, RelayValues values);

    template <class... A> static void Call(RelayTarget target, const char* name, const A&... values) {
        Send(target, name, RelayFields::WriteAll(values...));
    }
    template <class C, class... A> static void Receive(C* receiver, By by, const char* name, void (C::*call)(A...)) {
        Bind(name, receiver, by, [receiver, call](const RelayValues& given) {
            std::tuple<std::decay_t<A>...> values;
            const bool fits = std::apply([&](auto&... each) { return RelayFields::ReadAll(given, each...); }, values);
            if (fits) std::apply([&](auto&... each) { (receiver->*call)(each...); }, values);
            return fits;
        });
    }
    static std::string OtherPlayer(); // "": nobody
};
} // namespace tAvmo::CricketGame
