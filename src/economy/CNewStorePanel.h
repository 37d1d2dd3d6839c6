/*
 * Declares the store page, a VQ_UIPage whose tab is a CatalogItemType.
 */
#pragma once
#include "economy/CatalogItemType.h"
#include "foundation/VQ_UIPage.h"

class CNewStorePanel : public VQ_UIPage { // the store
public:
    void SetPanel(CatalogItemType tab);
};
