#pragma once
#include "foundation/VQ_UIPage.h"

class Label;

class CForceUpdatePopup : public VQ_UIPage { // asks the user to update a game that is too old; the popup cannot be closed
public:
    Ref<Label> m_Update_Text_New;
    void SetData(std::string_view text);
    void OnUpdateClick();
};
