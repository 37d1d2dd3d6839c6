#pragma once
#include "foundation/VQ_UIPage.h"

// Tells once that the player can set his own field.
class CCustomFieldingIntroPopup : public VQ_UIPage {
public:
    void OnCloseButtonClicked();

protected:
    void Update() override;
};
