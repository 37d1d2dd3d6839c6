#pragma once
#include "foundation/VQ_UIPage.h"

class CNewMainMenuPage : public VQ_UIPage { // a menu with only a quick match and a live scenario
public:
    void OnClickQuickMatch();
    void OnLiveScenario();
};
