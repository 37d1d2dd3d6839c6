#pragma once
#include "foundation/Singletons.h"

// Ties the controls, the pause buttons and the hub of a match together.
class GameplayManager : public MBSingleton<GameplayManager> {
public:
    void OnPauseButtonClicked(); // or not, where the match cannot be paused
};
