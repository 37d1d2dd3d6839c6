#pragma once
#include "foundation/VQ_UIPage.h"

class Label;

class CForceUpdatePopup : public VQ_UIPage { // the game is too old; there is no way past it
public:
    Ref<Label> m_Update_Text_New;
    void SetData(std::string_view text);
    void OnUpdateClick();
};
