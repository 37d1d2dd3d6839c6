// One button each, to cut short whatever the match shows.
#pragma once
#include "foundation/CUIPage.h"
#include "foundation/VQ_UIPage.h"

struct RelayValue;

class CNewSkipPage : public VQ_UIPage { // online the room's master skips for both devices
public:
    void OnSkipButtonClick();
    void RPC_OnSkipButtonClicked(const std::vector<RelayValue>& arguments);

protected:
    void Awake() override;

private:
    static Routine Register(Ref<CNewSkipPage> page);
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
