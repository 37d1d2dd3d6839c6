// What is loaded at this moment, for those who look for memory.
#pragma once
#include <typeindex>

namespace Assets {
std::vector<std::shared_ptr<void>> Loaded(std::type_index type);
} // namespace Assets
