#pragma once
#include "foundation/VQ_UIPage.h"

class CInsufficientCoins : public VQ_UIPage { // popup on the squad's pages if the user has too few coins
public:
    void onClickBuyCoins();
    void onClickCancel();
};
