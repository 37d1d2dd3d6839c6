#pragma once
#include "foundation/VQ_UIPage.h"

class CNewPauseButtonPage : public VQ_UIPage {
public:
    void OnPauseButtonClicked();
};
