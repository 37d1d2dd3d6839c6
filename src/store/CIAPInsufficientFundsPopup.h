#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
enum class CatalogItemType;

// Tells the user that there are not enough coins or cash for a purchase.
class CIAPInsufficientFundsPopup : public VQ_UIPage {
public:
    CatalogItemType m_CatalogItemType{};
    Ref<Label> m_Title;
    void SetCurrency(CatalogItemType type) { m_CatalogItemType = type; }
    void Init() override;
    void OnClickCancel();
    void OnClickGetMore();
};
