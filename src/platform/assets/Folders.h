#pragma once

namespace Assets {
std::vector<std::string> FilesIn(const std::string& folder); // of assets/, by name and without endings
}
