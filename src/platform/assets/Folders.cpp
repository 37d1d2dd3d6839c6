#include "platform/assets/Folders.h"
#include "platform/assets/Assets.h"
#include <filesystem>

std::vector<std::string> Assets::FileNamesWithoutExtension(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(std::filesystem::path(AssetFolder()) / folder, error))
        if (entry.is_regular_file()) names.push_back(entry.path().stem().string());
    std::ranges::sort(names);
    return names;
}
