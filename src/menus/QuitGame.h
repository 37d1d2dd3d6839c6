#pragma once
#include "foundation/VQ_UIPage.h"

class Label;

class QuitGame : public VQ_UIPage { // asks whether to leave the match or, in the menus, the game
public:
    Ref<Label> m_Question;
    void Init() override;
    void onClickYes();
    void onClickCancel();
    void QuitMatch();
};
