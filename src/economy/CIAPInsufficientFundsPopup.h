#pragma once
#include "economy/CatalogItemType.h"
#include "foundation/VQ_UIPage.h"

// Tells the player that his coins or his cash do not reach.
class CIAPInsufficientFundsPopup : public VQ_UIPage {
public:
    CatalogItemType m_CatalogItemType = CatalogItemType::COINS;
};
