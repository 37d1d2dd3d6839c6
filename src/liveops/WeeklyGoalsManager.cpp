#include "liveops/WeeklyGoalsManager.h"
#include "platform/core/Log.h"

void WeeklyGoalsManager::OnMainMenuActivated() { NOT_BUILT(); }
