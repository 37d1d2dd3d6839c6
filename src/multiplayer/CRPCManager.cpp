#include "multiplayer/CRPCManager.h"

Ref<CRPCManager> CRPCManager::Instance;

void CRPCManager::RegisterCallBackForRPC(const std::string&, std::function<void(const std::vector<RelayValue>&)>) { NOT_BUILT(); }
void CRPCManager::PushRPC(const std::string&, RelayTarget, const std::vector<RelayValue>&) { NOT_BUILT(); }
