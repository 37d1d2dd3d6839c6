#pragma once

namespace Authoring {
// Writes a text file of the game's content, "resources/..." below assets/. Only existing folders, and nothing outside.
bool WriteAsset(const std::string& path, const std::string& text);
} // namespace Authoring
