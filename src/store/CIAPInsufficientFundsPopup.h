#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
enum class CatalogItemType;

// Tells the player that his coins or his cash do not reach.
class CIAPInsufficientFundsPopup : public VQ_UIPage {
public:
    CatalogItemType m_CatalogItemType{};
    Ref<Label> m_Title;
    void SetCurrency(CatalogItemType type) { m_CatalogItemType = type; }
    void Init() override;
    void OnClickCancel();
    void OnClickGetMore();
};
