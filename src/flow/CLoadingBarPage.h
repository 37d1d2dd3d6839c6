#pragma once
#include "foundation/VQ_UIPage.h"

// A page that shows how a load goes on. The loader shows the bar, reports progress or failure, completes and hides it.
class CLoadingBarPage : public VQ_UIPage {
public:
    virtual void ShowOrHideLoadingBar(bool isShown) {}
    virtual void SetLoadingBarProgress(float progress) {} // 0 to 1
    virtual void SetupAfterLoadingComplete() {}
    virtual void SetAlertTextIfLoadingFails(std::string_view text) {}
};
