// The engine stands on nothing of the game, and what every subject builds on leans on fewer and fewer of them.
#include <filesystem>
#include <sstream>

#include "Play.h"
#include "platform/assets/Assets.h"

namespace {
// Sources of a folder that include something outside the folders named.
std::set<std::string> Leaning(const std::string& folder, const std::set<std::string>& below) {
    namespace fs = std::filesystem;
    std::set<std::string> leaning;
    const fs::path root = fs::path(TestsFolder()).parent_path() / "src";
    for (const auto& entry : fs::recursive_directory_iterator(root / folder)) {
        if (!entry.is_regular_file()) continue;
        std::istringstream lines(Assets::ReadFile(entry.path().string()).value_or(""));
        for (std::string line; std::getline(lines, line);) {
            if (!line.starts_with("#include \"")) continue;
            const std::string included = line.substr(10, line.find('/') - 10);
            if (fs::is_directory(root / included) && !below.contains(included)) leaning.insert(entry.path().filename().string());
        }
    }
    return leaning;
}
} // namespace

TEST(Floors, TheEngineKnowsNothingOfTheGame) { EXPECT_EQ(Leaning("platform", {"platform"}), std::set<std::string>()); }

TEST(Floors, WhatAllBuildOnLeansOnNoMoreSubjects) {
    const std::set<std::string> known{"CGameTimer.cpp", "CGenericDB.cpp", "DebugUtils.cpp", "NewUIManager.cpp", "UIManager.cpp"};
    for (const std::string& file : Leaning("foundation", {"platform", "foundation"}))
        EXPECT_TRUE(known.contains(file)) << file << " should not need a subject of the game; it belongs into that subject's folder";
}
