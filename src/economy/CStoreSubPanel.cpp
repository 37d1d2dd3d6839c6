/*
 * Helps store panels to look up an entry by its id and to create tiles from ContentPrefab.
 */
#include "economy/CStoreSubPanel.h"
#include "platform/core/Describe.h"

// The pointer refers into the caller's vector and is valid only while that stays unchanged.
const StoreEntry* CStoreSubPanel::EntryWith(const std::vector<StoreEntry>& entries, std::string_view id) {
    const auto entry = std::ranges::find(entries, id, [](const StoreEntry& e) -> std::string_view { return e.ItemId; });
    return entry == entries.end() ? nullptr : &*entry;
}
Ref<SceneObject> CStoreSubPanel::AddTile(const Ref<SceneObject>& container) const {
    const auto tile = Instantiate(*ContentPrefab, container);
    tile->SetActive(true);
    return tile;
}

DESCRIBE(CStoreSubPanel, m_ProductClass, ContentPrefab)
