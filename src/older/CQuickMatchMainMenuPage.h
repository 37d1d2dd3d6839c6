#pragma once
#include "foundation/CUIPage.h"

class CQuickMatchMainMenuPage : public CUIPage { // the obsolete menu for a single match
public:
    void BackButtonPressed();
    void ODIButtonPressed();
    void BowlOutButtonPressed();
    void SuperOverButtonPressed();
    void NetsButtonClicked();
    void DailyObjectiveKeyPressed();
};
