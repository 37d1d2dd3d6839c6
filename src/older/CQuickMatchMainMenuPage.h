#pragma once
#include "foundation/CUIPage.h"

class CQuickMatchMainMenuPage : public CUIPage { // the older way to a single match
public:
    void BackButtonPressed();
    void ODIButtonPressed();
    void BowlOutButtonPressed();
    void SuperOverButtonPressed();
    void NetsButtonClicked();
    void DailyObjectiveKeyPressed();
};
