#pragma once
#include "foundation/VQ_UIPage.h"

class CInsufficientCoins : public VQ_UIPage { // on the pages of the squad: these coins are not there
public:
    void onClickBuyCoins();
    void onClickCancel();
};
