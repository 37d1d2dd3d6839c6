#pragma once
#include "foundation/VQ_UIPage.h"

class CNewMainMenuPage : public VQ_UIPage { // a menu with nothing but a quick match and a match scenario
public:
    void OnClickQuickMatch();
    void OnLiveScenario();
};
