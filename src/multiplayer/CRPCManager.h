#pragma once
#include "multiplayer/RelayFields.h"
#include <deque>

class CRPCManager : public Behaviour { // carries the match's messages between two devices
public:
    using Message = std::vector<RelayValue>;
    using Receiver = std::function<void(const Message&)>;
    struct Command { // a call put off to the next fixed step
        RelayTarget Target;
        Message Parameters;
        std::string CallBackID;
        static Routine Execute(Command command);
    };
    static Ref<CRPCManager> Instance;
    // Tells the other device, and has a member called with what it tells: with each value, or with their list. RPCMessages.cpp
    // says which messages there are.
    template <class... A> static void Tell(const std::string& id, RelayTarget target, const A&... values) {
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
    // The latest one listens. When its listener is gone, messages wait for the next one.
    void RegisterCallBackForRPC(const std::string& id, Receiver receiver, std::optional<Ref<Behaviour>> listener = {});
    void PushRPC(const std::string& id, RelayTarget target, const Message& parameters); // nothing offline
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
    std::map<std::string, std::vector<Message>> Early; // for pages that the other device has opened first
    std::map<std::string, Ref<Behaviour>> Owners;      // of the receivers
    bool IsOwn = false;                                // what is being received comes from this device itself
    void Hear(const Message& arguments);
    Routine ExecuteCommands();
};
