// Pages that consist of one button, with which the user skips a scene of the match.
#pragma once
#include "foundation/CUIPage.h"
#include "foundation/VQ_UIPage.h"

class CNewSkipPage : public VQ_UIPage { // in online matches only the device that is the room's master can skip, for both devices
public:
    void OnSkipButtonClick();
    void RPC_OnSkipButtonClicked();

protected:
    void Awake() override;

private:
    static Routine RegisterMessageHandlers(Ref<CNewSkipPage> page);
};

class CSkipPage : public CUIPage {
public:
    void Initialize() override;
    void OnSkipButtonClick();
};
class CStadiumViewPage : public CUIPage {
public:
    void OnClickSkip();
};
