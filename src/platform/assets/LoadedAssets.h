// Which assets are loaded at the moment, and whether others are still being loaded.
#pragma once
#include <typeindex>

namespace Assets {
std::vector<std::shared_ptr<void>> Loaded(std::type_index type);
// Removes an asset from the cache, so that its file is read again the next time the asset is needed.
void Unload(const std::shared_ptr<void>& asset);
bool IsLoading(); // true while `LoadLater` or `Fetch` has not finished
} // namespace Assets
