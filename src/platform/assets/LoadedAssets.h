// What is loaded at this moment, and whether more is on its way.
#pragma once
#include <typeindex>

namespace Assets {
std::vector<std::shared_ptr<void>> Loaded(std::type_index type);
void Forget(const std::shared_ptr<void>& asset); // under all its names
bool AreComing();                                // somebody has asked for what comes in a later frame
} // namespace Assets
