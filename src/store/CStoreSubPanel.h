#pragma once
#include "economy/CStoreItem.h"

struct StoreEntry : CStoreItem { // of the store's one list
    bool IsProduct = false;      // the shop for real money sells it
};

class CStoreSubPanel : public Behaviour { // the base of the store's tabs
public:
    CatalogItemType m_ProductClass{}; // what the tab lists
    Ref<SceneObject> ContentPrefab;   // one tile
    virtual void SetPanel(const std::vector<StoreEntry>& entries) {}

protected:
    static const StoreEntry* EntryWith(const std::vector<StoreEntry>& entries, std::string_view id);
    Ref<SceneObject> AddTile(const Ref<SceneObject>& container) const;
};
