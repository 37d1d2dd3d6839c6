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
    // is called when the message arrives. This function takes each value as an argument, or all values in one list.
    // RPCMessages.cpp lists all messages.
    template <class... A> static void Send(const std::string& id, RelayTarget target, const A&... values) {
        if (Instance) Instance->PushRPC(id, target, RelayFields::WriteAll(values...));
    }
    template <class T, class C, class... A> static void Listen(T* listener, const std::string& id, void (C::*member)(A...)) {
        if (!Instance) return;
        const auto receive = [self = Ref<C>(listener), member](const Message& values) {
            if constexpr (std::is_same_v<std::tuple<std::decay_t<A>...>, std::tuple<Message>>) {
                if (self) (self.Get()->*member)(values);
            } else {
                std::tuple<std::decay_t<A>...> read;
                const bool fits = std::apply([&](auto&... each) { return RelayFields::ReadAll(values, each...); }, read);
                if (self && fits) std::apply([&](auto&... each) { (self.Get()->*member)(each...); }, read);
            }
        };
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
    // True while a message is delivered that this device has sent to itself.
    bool IsMessageFromThisDevice = false;
    void ReceiveMessage(const Message& arguments);
    Routine ExecuteCommands();
};
