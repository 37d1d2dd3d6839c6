// The folders of src/ are layers: a file may only include headers of its own layer and of lower ones. The few exceptions are
// listed in src/README.md with their reasons.
#include <filesystem>
#include <regex>
#include <sstream>

#include "GameTest.h"
#include "platform/assets/Assets.h"

namespace fs = std::filesystem;

TEST(Floors, KnowOnlyWhatIsBelow) {
    const fs::path root = fs::path(TestsFolder()).parent_path() / "src";
    const std::string readme = Assets::ReadFile((root / "README.md").string()).value_or("");
    const std::vector<std::string> order{"platform", "foundation", "services", "data", "economy", "presentation"};
    const auto floorOf = [&](const std::string& path) {
        // folders that are not in the list form the top layer together
        return std::ranges::find(order, path.substr(0, path.find('/'))) - order.begin();
    };
    std::set<std::string> needed;
    for (const std::string& folder : order)
        for (const auto& entry : fs::recursive_directory_iterator(root / folder)) {
            if (!entry.is_regular_file()) continue;
            const std::string file = entry.path().lexically_relative(root).string();
            std::istringstream lines(Assets::ReadFile(entry.path().string()).value_or(""));
            int number = 0;
            for (std::string line; std::getline(lines, line);) {
                ++number;
                if (!line.starts_with("#include \"")) continue;
                const std::string included = line.substr(10, line.find('"', 10) - 10);
                if (included.find('/') == std::string::npos || floorOf(included) <= floorOf(file)) continue;
                const std::string row = "| `" + file + "` | `" + included + "` |";
                needed.insert(row);
                EXPECT_NE(readme.find(row), std::string::npos)
                    << "src/" << file << ":" << number << " includes " << included
                    << ", which stands above it: move what needs it up, "
                    << "or let the upper folder tell the lower one, as foundation/CurrentGameStatus.h does";
            }
        }
    std::istringstream rows(readme);
    for (std::string row; std::getline(rows, row);)
        if (row.starts_with("| `") && row.find(".h` |") != std::string::npos)
            EXPECT_TRUE(std::ranges::any_of(needed, [&](const std::string& one) { return row.starts_with(one); }))
                << "src/README.md lists what is no longer so: " << row;
}

// Whoever sets one of these alone plays with the teams, the cup or the scripted matches of the mode before.
TEST(CurrentMode, IsSetInOnePlace) {
    const std::regex change(R"(\b(CurrentGameMode|m_CurrentTournamentMode|m_CurrentLiveOpsChallengeManager) = (?!"|saved\.))");
    const fs::path root = fs::path(TestsFolder()).parent_path() / "src";
    for (const auto& entry : fs::recursive_directory_iterator(root)) {
        const std::string file = entry.path().lexically_relative(root).string();
        if (!entry.is_regular_file() || file == "flow/ModeInfo.cpp") continue;
        std::istringstream lines(Assets::ReadFile(entry.path().string()).value_or(""));
        for (std::string line; std::getline(lines, line);)
            if (line.find("Current") != line.npos && std::regex_search(line, change))
                ADD_FAILURE() << "src/" << file << " should call SetCurrentMode instead:" << line;
    }
}
