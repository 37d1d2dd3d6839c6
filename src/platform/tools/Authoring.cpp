/*
 * Writes a text file below the asset folder, refuses names that lead out of it, and adds a missing
 * final line break.
 */
#include "platform/tools/Authoring.h"
#include "platform/assets/Assets.h"
#include <filesystem>
#include <fstream>

bool Authoring::WriteAsset(const std::string& path, const std::string& text) {
    namespace fs = std::filesystem;
    const fs::path below = fs::path(path).lexically_normal(), file = fs::path(Assets::AssetFolder()) / below;
    if (path.empty() || below.is_absolute() || *below.begin() == ".." || !fs::is_directory(file.parent_path())) return false;
    std::ofstream out(file, std::ios::binary);
    out << text;
    if (!text.ends_with('\n')) out << '\n';
    // Closing writes out the buffered bytes, so the result below covers them too.
    out.close();
    return static_cast<bool>(out);
}
