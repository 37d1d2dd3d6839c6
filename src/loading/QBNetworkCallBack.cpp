/*
 * Reacts to the responses of sync requests by updating flags, preferences and the pending network
 * call. The overrides run the base handler first, which logs the call token while it is still set.
 */
#include "loading/QBNetworkCallBack.h"
#include "foundation/DebugUtils.h"
#include "foundation/EventManager.h"
#include "loading/StorageManager.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/CNetworkManager.h"
#include "services/NetworkManager.h"

void QBNetworkCallBack::OnSuccess(const std::string&) {
    DebugUtils::Log("OnSuccess " + NameOf(NetworkManager::Instance().NetwokCallToken()));
}
void QBNetworkCallBack::ResetStorageData() {
    m_Token = NetworkCall::None;
    m_appErrorCode = -1;
}
void NCBSyncUserData::OnSuccess(const std::string& response) {
    QBNetworkCallBack::OnSuccess(response);
    // Ends the state that StorageManager::StartSyncToServer began.
    StorageManager::Instance().SyncToServerInProgress = false;
    Preferences::Set("LocalLastSavedTimeUserData_" + Preferences::Get("loginId", ""),
                     CNetworkManager::getCurrentServerTime().Seconds);
    Preferences::Set("LocalChange_" + UserManager::Instance().UserName(), 1);
}
void NCBSyncUserProfile::OnSuccess(const std::string& response) {
    QBNetworkCallBack::OnSuccess(response);
    // The flag is cleared before the event goes out, so one purchase is announced once, even if a
    // listener causes another sync.
    if (std::exchange(m_IsStoringPurchase, false))
        EventManager::Instance().TriggerEvent(EventManager::eGameEvents::InAppPurchaseItemDataSynced);
    StorageManager::Instance().SynGameCollectionToServer();
}
void NCBSyncUserProfile::OnException(const std::string& error) {
    QBNetworkCallBack::OnException(error);
    // A failed sync drops the flag too, otherwise a later, unrelated success would announce this
    // purchase.
    m_IsStoringPurchase = false;
    NetworkManager::Instance().m_eNetwokCallToken = NetworkCall::None;
}

DESCRIBE(CNetworkCallBackWaitPage)
