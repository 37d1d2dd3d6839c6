#pragma once
#include "multiplayer/RelayFields.h"
#include <deque>

// Sends and receives the messages of a match between two devices.
class CRPCManager : public Behaviour {
public:
    using Message = std::vector<RelayValue>;
    using Receiver = std::function<void(const Message&)>;
    // A message that this device sends. `PushRPC` sends it at once, without the queue `m_CommandsQueue`.
    struct Command {
        RelayTarget Target;
        Message Parameters;
        std::string CallBackID;
        static Routine Execute(Command command);
    };
    static Ref<CRPCManager> Instance;
    // `Send` sends a message to the other device, or to both with `RelayTarget::All`. `Listen` registers the member function that
    // is called when the message arrives, with the message's values as its arguments. A message with other values is refused. A
    // function that takes a `Message` reads the values itself. RPCMessages.cpp lists all messages.
    template <class... A> static void Send(const std::string& id, RelayTarget target, const A&... values) {
        if (Instance) Instance->PushRPC(id, target, RelayFields::WriteAll(values...));
    }
    template <class T, class C, class... A> static void Listen(T* listener, const std::string& id, void (C::*member)(A...)) {
        if (!Instance) return;
        const auto receive = [self = Ref<C>(listener), id, member](const Message& values) {
            const auto read = RelayFields::ReadArguments<A...>(values);
            if (!read) return LogUnreadableMessage(id);
            std::apply([&](const auto&... each) { std::invoke(member, *self, each...); }, *read);
        };
        Instance->CanBeRead[id] = [](const Message& values) { return RelayFields::ReadArguments<A...>(values).has_value(); };
        Instance->RegisterCallBackForRPC(id, receive, Ref<Behaviour>(listener));
    }
    template <class T, class C> static void Listen(T* listener, const std::string& id, void (C::*member)(const Message&)) {
        if (!Instance) return;
        const auto receive = [self = Ref<C>(listener), member](const Message& values) { std::invoke(member, *self, values); };
        Instance->RegisterCallBackForRPC(id, receive, Ref<Behaviour>(listener));
    }
    // Each message has only one receiver: a new registration replaces the earlier one. After the listener is destroyed, messages
    // are stored until the next registration.
    void RegisterCallBackForRPC(const std::string& id, Receiver receiver, std::optional<Ref<Behaviour>> listener = {});
    // Does nothing in an offline match.
    void PushRPC(const std::string& id, RelayTarget target, const Message& parameters);
    void PushRPCWithPriority(const std::string& id, RelayTarget target, const Message& parameters) {
        PushRPC(id, target, parameters);
    }
    void CallRPC(const Command& command);
    void RPC_CallRPC(const std::string& id, const Message& parameters);

    std::map<std::string, Receiver> m_CallbackDictionary;
    std::deque<Command> m_CommandsQueue;
    bool m_CommandsBeingExected = false;

protected:
    void Awake() override;
    void FixedUpdate() override;

private:
    // Messages that nobody listens to yet, for example because the other device has opened a page first.
    std::map<std::string, std::vector<Message>> MessagesAwaitingListener;
    // By message id: the object that listens to the message. It may have been destroyed since.
    std::map<std::string, Ref<Behaviour>> Owners;
    // By message id: whether the receiver could read these values. So a wrong message is found by the device that sends it.
    std::map<std::string, bool (*)(const Message&)> CanBeRead;
    // True while a message is delivered that this device has sent to itself.
    bool IsMessageFromThisDevice = false;
    void ReceiveMessage(const Message& arguments);
    static void LogUnreadableMessage(const std::string& id);
    Routine ExecuteCommands();
};
