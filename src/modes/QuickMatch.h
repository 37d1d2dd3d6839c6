#pragma once
#include "foundation/VQ_UIPage.h"

class QuickMatch : public VQ_UIPage { // where a quick match is set up
public:
    void InitiateGamePlay();
};
