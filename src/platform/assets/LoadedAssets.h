// Which assets are loaded at the moment, and whether others are still being loaded.
#pragma once
#include <typeindex>

namespace Assets {
std::vector<std::shared_ptr<void>> Loaded(std::type_index type);
// removes it from the cache under all its names, so that it is loaded anew when it is needed again
void Unload(const std::shared_ptr<void>& asset);
bool IsLoading(); // whether assets were requested that arrive in a later frame
} // namespace Assets
