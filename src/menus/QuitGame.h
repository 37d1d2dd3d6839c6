#pragma once
#include "foundation/VQ_UIPage.h"

class BackKey;
class Label;

class QuitGame : public VQ_UIPage { // asks whether to leave: a match, or the game itself
public:
    Ref<Label> m_Question;
    Ref<BackKey> m_BackKey; // in a match; elsewhere the header closes this
    void Init() override;
    void onClickYes();
    void onClickCancel();
    void QuitMatch(); // leaves the running match for the menu
};
