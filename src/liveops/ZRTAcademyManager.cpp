#include "liveops/ZRTAcademyManager.h"
#include "platform/core/Log.h"

void ZRTAcademyManager::ClearCachedData() { NOT_BUILT(); }
