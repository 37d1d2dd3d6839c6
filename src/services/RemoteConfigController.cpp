#include "services/RemoteConfigController.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "services/LocalRemoteConfigHandler.h"

Ref<RemoteConfigController> RemoteConfigController::Instance;

void RemoteConfigController::Awake() {
    Instance = this;
    Registration =
        LocalRemoteConfigHandler::Register_OnRemoteConfigDataLoaded(this, [this] { ForceBypassRemoteConfigInitialization(); });
}
void RemoteConfigController::OnDestroy() { LocalRemoteConfigHandler::Remove_OnRemoteConfigDataLoaded(Registration); }
void RemoteConfigController::ForceBypassRemoteConfigInitialization() {
    m_IsInitialized = true;
    OnRemoteConfigFetchComplete();
}

std::string RemoteConfigController::GetValue(const std::string& key, const std::string& defaultValue) const {
    const std::string value = localRemoteConfigHandler ? localRemoteConfigHandler->GetValue(key) : "";
    if (!value.empty()) return value;
    DebugUtils::Error("local RemoteConfig : Null Value came from localConfig , returning default value now :" + key + " = " +
                      defaultValue);
    return defaultValue;
}
bool RemoteConfigController::GetBoolValue(const std::string& key, bool defaultValue) const {
    if (!m_IsInitialized || !localRemoteConfigHandler) return defaultValue;
    const auto value = localRemoteConfigHandler->Find(key);
    if (!value) return false;
    const bool isOn = stringExtensions::ToBool(*value, false);
    // The text is a valid boolean if the result does not depend on the default.
    if (isOn == stringExtensions::ToBool(*value, true)) return isOn;
    DebugUtils::Error("local RemoteConfig : issue in converting bool ,reason =\"" + *value +
                      "\" is neither true nor false, returning default value now :" + key + " = " +
                      (defaultValue ? "True" : "False"));
    return defaultValue;
}

ABTestManager& ABTestManager::Instance() {
    static ABTestManager manager;
    return manager;
}
void ABTestManager::GetABTestData(std::string_view testName) const {
    DebugUtils::Log("GetABTest Called ABTestName ->" + std::string(testName));
}

DESCRIBE(RemoteConfigController, localRemoteConfigHandler)
DESCRIBE(NoBallZoneWidth, Min, Max)
DESCRIBE(RemoteValues, m_NoBallZoneWidthPrecentage, m_CancelZoneWidthPercentage, m_PerfectZoneWidthPercentage)
DESCRIBE(RemoteTimerValues, Key, Time)
