#include "services/CFrolTamberNetworkManager.h"
#include "platform/core/Log.h"

void CFrolTamberNetworkManager::GetEncryptionKey() { NOT_BUILT(); }
void CFrolTamberNetworkManager::GetEncryptionKeyForEvent(const std::string&) { NOT_BUILT(); }
void CFrolTamberNetworkManager::ShowErrorPopup(const std::string&) { NOT_BUILT(); }
void CFrolTamberNetworkManager::ShowLoadingPopup() { NOT_BUILT(); }
void CFrolTamberNetworkManager::HideLoadingPopup() { NOT_BUILT(); }
