#pragma once
#include "foundation/VQ_UIPage.h"

class CNewPauseButtonPage : public VQ_UIPage { // the button in a corner of a match
public:
    void OnPauseButtonClicked();
};
