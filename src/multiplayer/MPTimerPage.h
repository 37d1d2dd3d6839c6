#pragma once
#include "foundation/VQ_UIPage.h"

class MPTimerPage : public VQ_UIPage { // the countdowns of an online match
public:
    void DisableAllTimers();
    void UpdateTimerAfterPause(float seconds); // which the running ones lose
};
