#pragma once
#include <deque>

enum class RelayTarget;
struct RelayValue;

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
    void RegisterCallBackForRPC(const std::string& id, Receiver receiver); // the latest one listens
    void PushRPC(const std::string& id, RelayTarget target, const Message& parameters); // nothing offline
    void PushRPCWithPriority(const std::string& id, RelayTarget target, const Message& parameters) { PushRPC(id, target, parameters); }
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
    bool IsOwn = false;                                // what is being received comes from this device itself
    void Hear(const Message& arguments);
    Routine ExecuteCommands();
};
