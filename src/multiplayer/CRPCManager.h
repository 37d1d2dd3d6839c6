#pragma once

enum class RelayTarget;
struct RelayValue;

class CRPCManager : public Behaviour { // carries the match's messages between two devices
public:
    static Ref<CRPCManager> Instance;
    void RegisterCallBackForRPC(const std::string& id, std::function<void(const std::vector<RelayValue>&)> receiver);
    void PushRPC(const std::string& id, RelayTarget target, const std::vector<RelayValue>& parameters); // nothing offline
};
