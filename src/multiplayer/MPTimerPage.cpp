#include "multiplayer/MPTimerPage.h"

void MPTimerPage::UpdateTimerAfterPause(float) { NOT_BUILT(); }
void MPTimerPage::DisableAllTimers() { NOT_BUILT(); }
