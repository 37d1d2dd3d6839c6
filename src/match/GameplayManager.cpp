#include "match/GameplayManager.h"

void GameplayManager::OnPauseButtonClicked() { NOT_BUILT(); }
