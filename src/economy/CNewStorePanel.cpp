/*
 * Holds SetPanel of the store page, whose body is only NOT_BUILT.
 */
#include "economy/CNewStorePanel.h"
#include "platform/core/Log.h"

void CNewStorePanel::SetPanel(CatalogItemType) { NOT_BUILT(); }
