// Saves, accounts and messages to other devices contain the names of members, the numbers of enum members, and keys. Under
// another name players would not find again what they have saved, and another number would change its meaning. saved-names.txt
// lists all that they may have, and nothing in it may vanish. This test adds what is new; src/README.md ("something to a save")
// tells the rest.
#include "GameTest.h"
#include "bowling/BowlingEnums.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "netmatch/MatchController.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/QualityLevel.h"
#include "services/UserStatsKey.h"
#include <cxxabi.h>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {
using Names = std::map<std::string, std::vector<std::string>>; // by type; those of enum members with their numbers

void Collect(const TypeInfo& type, Names& all) {
    if (type.ItemType) return Collect(type.ItemType(), all);
    if (type.ValueKind == TypeInfo::Kind::Enum) {
        const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.Id.name(), {}, {}, {}), std::free);
        std::set<std::pair<int64_t, std::string>> members;
        for (const auto& member : Types::EnumNames(type.Id)) members.emplace(*Types::EnumValue(type.Id, member), member);
        EXPECT_FALSE(members.empty()) << name.get() << " is saved, so it needs a DESCRIBE_ENUM";
        all[name.get()].clear();
        for (const auto& [number, member] : members) all[name.get()].push_back(member + "=" + std::to_string(number));
    } else if (type.ValueKind == TypeInfo::Kind::Record && all.try_emplace(type.Name).second)
        for (const auto& field : type.Fields) {
            all[type.Name].push_back(field.AlternativeNameInFiles.empty() ? field.Name : field.AlternativeNameInFiles);
            Collect(field.Type(), all);
        }
}
template <class... Enum> void CollectEach(Names& all) { (Collect(TypeOf<Enum>(), all), ...); }
} // namespace

TEST(SavedNames, StayAsPlayersHaveThem) {
    const std::string path = TestsFolder() + "/data/saved-names.txt";
    Names saved, now;
    std::ifstream file(path);
    ASSERT_TRUE(file);
    for (std::string line, type; std::getline(file, line);) {
        std::istringstream words(line);
        words >> type;
        saved[type] = {std::istream_iterator<std::string>(words), {}};
        if (const TypeInfo* record = Types::FindType(type)) Collect(*record, now);
    }
    // enums that only settings, keys and messages contain
    CollectEach<BattingControlType, BowlingControlType, CBallModuleHandler_eLBWStates, CGameSettings_DifficultySettings,
                CGameSettings_EdgeCategory, CGameSettings_EMajorShot, CGameSettings_TeamIdMode, CGameSettings_eTokenType,
                UserStatsKey, eQuality, tAvmo::CricketGame::Data::PlayerType,
                tAvmo::CricketGame::Match::MatchController::Decision>(now);
    std::string sources;
    for (const char* folder : {"/../src", "/../assets/scenes"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(TestsFolder() + folder))
            if (entry.is_regular_file()) sources += Assets::ReadFile(entry.path().string()).value_or("");
    now["#"] = saved["#"]; // the file's own remark
    for (const std::string& key : saved["KEYS"])
        if (sources.find(key) != std::string::npos) now["KEYS"].push_back(key);
    for (const auto& [mode, info] : AllModes())
        for (const std::string& name : {info.SaveFile, info.MatchSetUpKey})
            if (const std::string key = '"' + name + '"'; !name.empty() && !std::ranges::count(now["KEYS"], key))
                now["KEYS"].push_back(key);

    std::string gone;
    for (const auto& [type, names] : saved)
        for (const std::string& name : names)
            if (!std::ranges::count(now[type], name)) gone += type + " " + name + "\n";
    ASSERT_EQ(gone, "")
        << "Players have saves with these names and numbers. src/README.md (\"something to a save\") tells how to "
           "keep them. If no player can have one yet, correct tests/data/saved-names.txt";
    if (HasFailure() || now == saved) return;
    // Another test run may read or write the list at this moment, so it gets a file of its own, which is renamed when it is
    // whole.
    const std::string own = path + "." + std::to_string(getpid());
    std::ofstream anew(own);
    for (const auto& [type, names] : now) {
        anew << type;
        for (const std::string& name : names) anew << ' ' << name;
        anew << '\n';
    }
    anew.close();
    std::error_code isReadOnly;
    if (anew) std::filesystem::rename(own, path, isReadOnly);
}
