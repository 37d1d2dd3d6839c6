/*
 * Holds the part of loading that does not depend on the type of a table, and the functions that
 * read numbers from JSON. After a table has been taken from the cache or the bundled files, the
 * code here decides whether it is final or whether the server is asked for another version. A
 * final table goes to `PostLoadData`, which overrides extend and which reports to the game
 * program.
 */
#include "loading/MasterBase.h"
#include "flow/GameProgram.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "loading/CMasterTables.h"
#include "loading/StorageManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "services/NetworkManager.h"

bool MasterBase::m_bforceLoadLocal = false;

// Overrides do their own work first and call this at the end, so the program hears of a table
// after its listeners do.
void MasterBase::PostLoadData() {
    if (const auto program = GameProgram::Instance()) program->LoadMaster_PostLoad(m_masterType);
}
std::optional<std::string> MasterBase::ReadBuiltInText(const std::string& path) const {
    // The file is looked up before it is read. An empty result makes the caller stop, so the old
    // table stays and `PostLoadData` is not called.
    if (Assets::FindFile("resources/" + path, ".json .txt .xml"))
        if (const auto text = ::Load<std::string>(path)) return *text;
    DebugUtils::Error(TypeNameOf(typeid(*this)) + "does not exists in local resource folder");
    return {};
}
void MasterBase::LogUnreadable(std::string_view reason) const {
    DebugUtils::Error(TypeNameOf(typeid(*this)) + " cannot be read and stays as it was: " + std::string(reason));
}
void MasterBase::FinishOrRequestUpdate(int latestVersion, int version, bool isCached) {
    const std::string name = "MasterBase LOAD " + TypeNameOf(typeid(*this));
    StorageManager::Log(name + (isCached ? " SerializedFile" : " ResourceFile"));
    // Local data is final if it is forced, if there is no connection or if the versions match. The
    // test is for equality, so with 3 as the latest version both a local 2 and a local 4 lead to a
    // request.
    if (m_bforceLoadLocal || !NetworkManager::Instance().IsOnline() || latestVersion == version) return PostLoadData();
    StorageManager::Log(name + " From Server Request");
    LoadFromServer();
}
void MasterBase::UpdateAllUpToDateFlag(int latestVersion, int version) const {
    auto& hub = CMasterTables::Instance();
    // The flag can go from true to false here but not back: once one table is outdated, later
    // matching tables leave it false.
    hub.SetHaveMastersLoadedOnce(hub.HaveMastersLoadedOnce() && latestVersion == version);
}

namespace {
std::vector<std::string> SplitValues(const JSON& document, std::string_view key) {
    if (!document.ContainsKey(key)) throw std::runtime_error("the key \"" + std::string(key) + "\" is missing");
    std::string text = document[key].ToString();
    // The value may be a plain number or a quoted string, and dropping the quotes lets both be
    // split in the same way.
    std::erase(text, '"');
    std::vector<std::string> pieces;
    // For "500,1200" the first piece ends at 3, the next starts at 4 and ends at the text's size,
    // 8, and `from` becomes 9, which ends the loop. The `<=` makes an empty text or a trailing
    // comma yield an empty piece, which the number readers can then reject.
    for (size_t from = 0; from <= text.size();) {
        const size_t end = std::min(text.find(',', from), text.size());
        pieces.push_back(text.substr(from, end - from));
        from = end + 1;
    }
    return pieces;
}
} // namespace

std::vector<int> ReadCommaSeparatedIntegers(const JSON& document, std::string_view key) {
    std::vector<int> numbers;
    for (const std::string& piece : SplitValues(document, key)) numbers.push_back(CUtilities::ParseInteger<int>(piece));
    return numbers;
}
std::vector<double> ReadCommaSeparatedNumbers(const JSON& document, std::string_view key) {
    std::vector<double> numbers;
    for (const std::string& piece : SplitValues(document, key)) {
        char* end = nullptr;
        numbers.push_back(std::strtod(piece.c_str(), &end));
        // The first test catches a piece without any number, the second one with something left
        // over, such as "1.5x".
        if (end == piece.c_str() || *end) throw std::runtime_error("\"" + piece + "\" is no number");
    }
    return numbers;
}
int ReadInteger(const JSON& document, std::string_view key) {
    const auto numbers = ReadCommaSeparatedIntegers(document, key);
    // A list such as "25,30" is refused here, so its first number is not taken silently.
    if (numbers.size() != 1) throw std::runtime_error("\"" + std::string(key) + "\" is no single number");
    return numbers.front();
}

// The names follow the order of the enumerators in the header, from `Version` to `Config`.
DESCRIBE_ENUM(MasterBase_EMasterType, Version, ABTest, Economy, Abusive, MasterTable, DailyObjectives, PromotionMaster, NOMASTER,
              EventsData, StoreTabData, featuredPlayersData, DailyBonusGrid, SalesPopUp, WorldTourMatchInfoData, BattingAIXMLData,
              BowlingAIXMLData, LeagueDetails, challengersList, OpponentPlayingTeam, multiplayerReward, ChallengersPlayingTeam,
              ShowAds, Config)
