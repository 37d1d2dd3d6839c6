#pragma once
#include "economy/CStoreItem.h"

struct StoreEntry : CStoreItem { // an item in the store's combined list
    bool IsForRealMoney = false;
};

class CStoreSubPanel : public Behaviour { // base class of the store's tabs
public:
    CatalogItemType m_ProductClass{}; // the kind of items that the tab lists
    Ref<SceneObject> ContentPrefab;   // template for the tile of an item
    virtual void SetPanel(const std::vector<StoreEntry>& entries) {}

protected:
    static const StoreEntry* FindEntry(const std::vector<StoreEntry>& entries, std::string_view id);
    Ref<SceneObject> AddTile(const Ref<SceneObject>& container) const;
};
