#pragma once
#include "foundation/VQ_UIPage.h"

class CNewPauseButtonPage : public VQ_UIPage { // the pause button in a corner of the screen during a match
public:
    void OnPauseButtonClicked();
};
