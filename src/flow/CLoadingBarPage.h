#pragma once
#include "foundation/VQ_UIPage.h"

// A page with a loading bar. The code that loads shows the bar, reports progress or failure, and hides the bar at the end.
class CLoadingBarPage : public VQ_UIPage {
public:
    virtual void ShowOrHideLoadingBar(bool isShown) {}
    virtual void SetLoadingBarProgress(float progress) {} // from 0 to 1
    virtual void SetupAfterLoadingComplete() {}
    virtual void SetAlertTextIfLoadingFails(std::string_view text) {}
};
