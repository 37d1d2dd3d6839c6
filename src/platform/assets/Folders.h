#pragma once

namespace Assets {
std::vector<std::string> FilesIn(const std::string& folder); // of assets/, by name and without endings
void TellMistake(std::string_view text); // in one of them: whoever edits it reads it, though the game keeps silent by then
} // namespace Assets
