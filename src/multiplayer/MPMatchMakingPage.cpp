#include "multiplayer/MPMatchMakingPage.h"

void MPMatchMakingPage::UpdateTimerAfterPause(float) { NOT_BUILT(); }
