#pragma once
#include "foundation/VQ_UIPage.h"

class CNewInGameScoreHud : public VQ_UIPage { // the score at the edge of the picture
public:
    void InitBatsmanInformation();
    void UpdateInGameScoreHUD();
    void ResetInGameScoreHUD();
};
