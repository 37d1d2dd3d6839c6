#pragma once
#include "foundation/VQ_UIPage.h"

// A hint that is shown once: users can set fields of their own.
class CCustomFieldingIntroPopup : public VQ_UIPage {
public:
    void OnCloseButtonClicked();

protected:
    void Update() override;
};
