#include "foundation/DefaultPlayerPrefsKeys.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

void DefaultPlayerPrefsKeys::GetAllDefaultPlayerPrefsKeysValues() {
    UpdatedOnUserDataLocal = Preferences::Get("UpdatedOnUserDataLocal", "");
    UpdatedOnGameDataLocal = Preferences::Get("UpdatedOnGameDataLocal", "");
    BackgroundPushPayLoad = Preferences::Get("payload", "");
}

DESCRIBE(DefaultPlayerPrefsKeys)
