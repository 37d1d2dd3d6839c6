/*
 * Gives the store's tabs a shared lookup by id and a way to add tiles.
 */
#include "store/CStoreSubPanel.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"

// The result points into the caller's list, so it is valid only while that list is unchanged.
const StoreEntry* CStoreSubPanel::FindEntry(const std::vector<StoreEntry>& entries, std::string_view id) {
    const auto entry = std::ranges::find(entries, id, [](const StoreEntry& e) -> std::string_view { return e.ItemId; });
    return entry == entries.end() ? nullptr : &*entry;
}
Ref<SceneObject> CStoreSubPanel::AddTile(const Ref<SceneObject>& container) const {
    return MatchPages::AddRow(ContentPrefab, container);
}

DESCRIBE(CStoreSubPanel, m_ProductClass, ContentPrefab)
