#pragma once
#include "foundation/VQ_UIPage.h"

class BackKey;
class Label;

class QuitGame : public VQ_UIPage { // asks whether to leave the match or, in the menus, the game
public:
    Ref<Label> m_Question;
    Ref<BackKey> m_BackKey; // lets the back key close this page during a match; in the menus the header handles the key
    void Init() override;
    void onClickYes();
    void onClickCancel();
    void QuitMatch();
};
