#pragma once
#include "foundation/Delegates.h"
#include <typeindex>

// Distributes signals, which are identified by their C++ type. Firing a signal that has not been declared throws
// `std::logic_error`.
class SignalBus {
public:
    template <class S> void DeclareSignal() {
        if (!Signals.contains(typeid(S))) Signals[typeid(S)] = std::make_shared<Delegates<const S&>>();
    }
    template <class S, class C> void Subscribe(C* receiver, void (C::*call)(const S&)) { ListenersOf<S>().Add(receiver, call); }
    template <class S, class C> void Unsubscribe(C* receiver, void (C::*call)(const S&)) {
        ListenersOf<S>().Remove(receiver, call);
    }
    template <class S> int Subscribe(std::function<void(const S&)> call) { return ListenersOf<S>().Add(std::move(call)); }
    template <class S> void Unsubscribe(int subscription) { ListenersOf<S>().Remove(subscription); }
    template <class S> void Fire(const S& signal) { ListenersOf<S>().Call(signal); }

private:
    template <class S> Delegates<const S&>& ListenersOf() {
        const auto found = Signals.find(typeid(S));
        if (found == Signals.end()) throw std::logic_error(std::string("undeclared signal ") + typeid(S).name());
        return *static_cast<Delegates<const S&>*>(found->second.get());
    }
    std::map<std::type_index, std::shared_ptr<void>> Signals;
};

// A dependency injection container. It creates one instance of each bound type when the type is first requested, and returns the
// same instance from then on.
class DiContainer {
public:
    SignalBus Bus;
    // ids of the subscriptions that `CommandBinder` has made, by signal and command type
    std::map<std::type_index, int> CommandSubscriptionIds;

    template <class T, class... Interfaces> void BindAsCached() {
        auto made = std::make_shared<std::shared_ptr<T>>();
        const auto get = [made] {
            if (!*made) *made = std::make_shared<T>();
            return *made;
        };
        Factories[typeid(T)] = [get]() -> std::shared_ptr<void> { return get(); };
        ((Factories[typeid(Interfaces)] = [get]() -> std::shared_ptr<void> { return std::shared_ptr<Interfaces>(get()); }), ...);
    }
    template <class T> std::shared_ptr<T> Resolve() const {
        const auto found = Factories.find(typeid(T));
        if (found == Factories.end()) throw std::logic_error(std::string("nothing is bound to ") + typeid(T).name());
        return std::static_pointer_cast<T>(found->second());
    }

private:
    std::map<std::type_index, std::function<std::shared_ptr<void>()>> Factories;
};
