#pragma once

namespace Authoring {
// Saves a text file below assets/, such as "resources/...". Its folder must exist.
bool WriteAsset(const std::string& path, const std::string& text);
} // namespace Authoring
