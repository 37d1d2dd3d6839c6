/*
 * Connects signals on a container's bus to commands. A binding declares the signal, registers the
 * command and subscribes a handler, which resolves the command only when the signal fires. The
 * subscription ids live in the container, so both forms of `Bind` share them.
 */
#pragma once
#include "foundation/SignalBus.h"

namespace tAvmo::Foundation {
template <class TSignal> class ICommand {
public:
    virtual ~ICommand() = default;
    virtual void Execute(const TSignal& signal) = 0;
};

// Binds a signal to a command, so that code can fire the signal without knowing which class executes the command.
class CommandBinder {
public:
    explicit CommandBinder(DiContainer& container) : m_Container(container) {}

    template <class TSignal, class TCommand> void Bind() {
        m_Container.Bus.DeclareSignal<TSignal>();
        m_Container.BindAsCached<TCommand, ICommand<TSignal>>();
        Connect<TSignal, TCommand>(m_Container);
    }
    template <class TSignal, class TCommand> static void Bind(DiContainer& container) {
        container.Bus.DeclareSignal<TSignal>();
        container.BindAsCached<TCommand>();
        Connect<TSignal, TCommand>(container);
    }
    template <class TSignal, class TCommand> static void UnBind(DiContainer& container) {
        // Resetting the stored id to 0 lets a later `Bind` connect the pair again.
        container.Bus.Unsubscribe<TSignal>(std::exchange(container.CommandSubscriptionIds[typeid(Pair<TSignal, TCommand>)], 0));
    }

private:
    template <class TSignal, class TCommand> struct Pair {};
    template <class TSignal, class TCommand> static void Connect(DiContainer& container) {
        int& connection = container.CommandSubscriptionIds[typeid(Pair<TSignal, TCommand>)];
        // A nonzero id means that the pair is already connected, so a repeated `Bind` does not
        // make one signal execute the command twice.
        if (connection) return;
        // The handler keeps a reference to the container, which must therefore outlive the
        // subscription.
        connection = container.Bus.Subscribe<TSignal>(
            [&container](const TSignal& signal) { container.Resolve<TCommand>()->Execute(signal); });
    }
    DiContainer& m_Container;
};
} // namespace tAvmo::Foundation
