#pragma once
#include "foundation/VQ_UIPage.h"

class MPMatchMakingPage : public VQ_UIPage { // while an opponent is looked for
public:
    void UpdateTimerAfterPause(float seconds); // which the countdown loses
};
