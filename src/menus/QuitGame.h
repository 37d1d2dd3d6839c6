#pragma once
#include "foundation/VQ_UIPage.h"

class QuitGame : public VQ_UIPage { // asks whether to leave: a match, or the game itself
public:
    void onClickYes();
    void onClickCancel();
    void QuitMatch(); // leaves the running match for the menu
};
