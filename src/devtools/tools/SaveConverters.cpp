#include "devtools/tools/SaveConverters.h"
#include "data/CGameSettings_Files.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/DebugUtils.h"
#include "modes/CareerModeScenarioData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "platform/tools/ToolWindows.h"
#include "scoring/CMatchData.h"
#include <charconv>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

namespace {
constexpr std::string_view Base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string ToBase64(std::string_view bytes) {
    std::string text;
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t group = 0;
        for (size_t k = 0; k < 3; ++k) group = group << 8 | (i + k < bytes.size() ? static_cast<uint8_t>(bytes[i + k]) : 0);
        for (size_t k = 0; k < 4; ++k) text += i + k > bytes.size() ? '=' : Base64Digits[group >> (18 - 6 * k) & 63];
    }
    return text;
}
std::string FromBase64(std::string_view text) {
    if (text.size() % 4) throw std::invalid_argument("no Base64: " + std::string(text));
    std::string bytes;
    uint32_t group = 0;
    size_t count = 0, ends = 0;
    for (const char letter : text) {
        const size_t digit = Base64Digits.find(letter);
        if ((digit == std::string_view::npos && letter != '=') || (ends && letter != '='))
            throw std::invalid_argument("no Base64: " + std::string(text));
        ends += letter == '=';
        group = group << 6 | static_cast<uint32_t>(letter == '=' ? 0 : digit);
        if (++count % 4) continue;
        for (int shift = 16; shift >= 0; shift -= 8) bytes += static_cast<char>(group >> shift);
        group = 0;
    }
    bytes.resize(bytes.size() - std::min(ends, bytes.size()));
    return bytes;
}
template <class T> std::string ToBigEndian(T number) {
    std::string bytes;
    for (int shift = static_cast<int>(sizeof(T) - 1) * 8; shift >= 0; shift -= 8)
        bytes += static_cast<char>(static_cast<uint64_t>(number) >> shift);
    return bytes;
}
std::optional<int64_t> ParseNumber(std::string_view text) {
    int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
int64_t ParsePlainOrBase64Number(const std::string& field) {
    if (const auto plain = ParseNumber(field)) return *plain;
    const std::string bytes = FromBase64(field);
    if (bytes.size() != 4 && bytes.size() != 8) throw std::invalid_argument("no number: " + field);
    uint64_t number = 0;
    for (const char byte : bytes) number = number << 8 | static_cast<uint8_t>(byte);
    return bytes.size() == 4 ? static_cast<int32_t>(number) : static_cast<int64_t>(number);
}
std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> parts{""};
    for (const char letter : text)
        if (letter == separator)
            parts.emplace_back();
        else
            parts.back() += letter;
    return parts;
}
// Converts each field of a list with `how`, which gets the field, its index in the group and the index of the group.
std::string ConvertFields(const std::string& list,
                          const std::function<std::string(const std::string&, size_t field, size_t group)>& how,
                          size_t headFields) {
    auto groups = Split(list, ';');
    groups.pop_back(); // the list ends with a separator, so the last group is empty
    std::string text;
    for (size_t group = 0; group < groups.size(); ++group) {
        const auto fields = Split(groups[group], ',');
        const size_t count = group ? 6 : std::min(headFields, fields.size());
        if (fields.size() < count || (!group && headFields != std::string::npos && fields.size() < headFields))
            throw std::invalid_argument("too few fields: " + groups[group]);
        for (size_t field = 0; field < count; ++field) text += how(fields[field], field, group) + (field + 1 < count ? "," : ";");
    }
    return text;
}
std::string Reversed(std::string text) {
    std::ranges::reverse(text);
    return text;
}
} // namespace

namespace EncryptionDecryption {
std::string getConvertedBase64(int32_t number) { return ToBase64(ToBigEndian(number)); }
std::string getConvertedBase64(int64_t number) { return ToBase64(ToBigEndian(number)); }
std::string getConvertedBase64(const std::string& text) { return ToBase64(Reversed(text)); }
int32_t getConvertedInt(const std::string& field) { return static_cast<int32_t>(ParsePlainOrBase64Number(field)); }
int64_t getConvertedLong(const std::string& field) { return ParsePlainOrBase64Number(field); }
std::string Base64Decode(const std::string& text) { return Reversed(FromBase64(text)); }
bool IsBase64Encoded(const std::string& field) { return !ParseNumber(field); }

std::string Encrypt(const std::string& list, Kind kind) {
    return ConvertFields(
        list,
        [kind](const std::string& field, size_t place, size_t group) {
            const auto number = ParseNumber(field);
            if (!number) throw std::invalid_argument("no number: " + field);
            const bool isLong = group ? place < 3 : kind == Kind::Inventory && place == 1;
            return isLong ? getConvertedBase64(*number) : getConvertedBase64(static_cast<int32_t>(*number));
        },
        kind == Kind::Inventory ? 3 : std::string::npos);
}
std::string Decrypt(const std::string& list, Kind) {
    return ConvertFields(
        list,
        [](const std::string& field, size_t place, size_t group) {
            return group && place < 3 ? std::to_string(getConvertedLong(field)) : std::to_string(getConvertedInt(field));
        },
        std::string::npos);
}

std::string ConvertUserData(const std::string& json, bool isEncrypting) {
    const Json data = Json::parse(json);
    Json converted = Json::object();
    for (const char* key : {"uid", "inv", "pendingGiftCard", "pro1", "sales"}) {
        if (!data.contains(key)) continue;
        const auto text = data[key].get<std::string>();
        const std::string_view name = key;
        const Kind kind = name == "inv" ? Kind::Inventory : Kind::Profile;
        if (name == "pendingGiftCard" && text.empty()) continue;
        converted[key] = name != "inv" && name != "pro1" ? text : isEncrypting ? Encrypt(text, kind) : Decrypt(text, kind);
    }
    return converted.dump();
}
std::string ConvertDailyBonus(const std::string& json, bool isEncrypting) {
    const Json data = Json::parse(json);
    const auto turn = [isEncrypting](const Json& value) {
        const auto text = value.get<std::string>();
        return isEncrypting ? getConvertedBase64(text) : Base64Decode(text);
    };
    Json converted = Json::object();
    for (const char* key : {"fid", "spinTimeIntervalInMilliseconds", "mileStoneSpins", "refreshDate", "boardConfig",
                            "gridHighlightSpeedInMilliseconds", "info"}) {
        if (!data.contains(key)) continue;
        const std::string_view name = key;
        if (name == "fid" || name == "info") {
            converted[key] = data[key];
        } else if (name == "mileStoneSpins") {
            converted[key] = Json::array();
            for (const Json& spin : data[key]) converted[key].push_back(turn(spin));
        } else if (name == "boardConfig") {
            converted[key] = Json::array();
            for (const Json& place : data[key]) {
                Json field = Json::object();
                for (const char* part : {"cardId", "normalProbability", "posX", "posY", "rewardValue", "cardTier", "rewardType",
                                         "upgradedRewardValue", "upgradeProbability"})
                    field[part] = turn(place.at(part));
                converted[key].push_back(field);
            }
        } else {
            converted[key] = turn(data[key]);
        }
    }
    return converted.dump();
}
bool ConvertFile(const std::string& from, const std::string& to, const std::function<std::string(const std::string&)>& how) {
    const auto text = GameDataFolder::Read(from);
    if (!text) return false;
    try {
        return GameDataFolder::Write(to, how(*text));
    } catch (const std::exception& error) {
        DebugUtils::Error(from + ": " + error.what());
        return false;
    }
}
} // namespace EncryptionDecryption

int CPlayer::Rating() const {
    int sum = 0;
    for (const auto* text : {&strength, &elevation, &timing, &efficiency, &shots, &accuracy, &runningSpeed, &dexterity, &throws,
                             &reflexes, &catching})
        sum += std::stoi(*text);
    return sum;
}
std::optional<CPlayersData> CPlayersData::Load(const std::string& path) {
    const auto text = ::Load<std::string>(path);
    CPlayersData data;
    std::string error = "there is no such file";
    if (text && ReadXml(*text, data, &error)) return data;
    DebugUtils::Log("Exception: " + error);
    return std::nullopt;
}

namespace {
struct TextDocument {
    std::string string;
};
struct PlaceDocument {
    Vec3 Vector3{0};
};
template <class T> T FromXml(const std::string& xml) {
    T record;
    std::string error;
    if (!ReadXml(xml, record, &error)) throw std::invalid_argument(error);
    return record;
}
} // namespace
std::string CGameStateXML::SerializeObject(Vec3 place) { return CUtilities::SerializeObject(PlaceDocument{place}); }
Vec3 CGameStateXML::DeserializeObject(const std::string& xml) { return FromXml<PlaceDocument>(xml).Vector3; }
std::string CGameStateXML::SerializeStringObject(const std::string& text) {
    return CUtilities::SerializeObject(TextDocument{text});
}
std::string CGameStateXML::DeserializeStringObject(const std::string& xml) { return FromXml<TextDocument>(xml).string; }

namespace {
[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Old saves", [] {
    using namespace EncryptionDecryption;
    static std::string file = "UserData", message;
    Tools::Text("Files of the folder of saves: " + GameDataFolder::Path());
    Tools::TextField("file", file);
    const auto button = [](const char* label, const std::string& from, const std::string& to, auto convert, bool isEncrypting) {
        if (Tools::Button(label))
            message = ConvertFile(from, to, [&](const std::string& text) { return convert(text, isEncrypting); })
                          ? "Written: " + to
                          : from + " is not there, or no such document";
    };
    button("Decrypt", file, file + "_newDy", ConvertUserData, false);
    button("Encrypt", file + "_newDy", file + "--new", ConvertUserData, true);
    button("Encrypt Daily Bonus", "dailyBonusGrid.json", "Dailybonus--new1", ConvertDailyBonus, true);
    button("Decrypt Daily Bonus", "Dailybonus--new1", "Dailybonus--new2", ConvertDailyBonus, false);
    Tools::Heading("To begin with");
    static std::optional<Task<std::shared_ptr<CMatchData>>> scenario;
    if (Tools::Button("a match of the career as the quick match that waits")) {
        if (const auto authored = Load<CareerModeScenarioData>("CareerMode/Scenarios"); authored && CGameFSM::S_FSM) {
            // static, because the task still refers to these records in later frames
            static std::shared_ptr<CareerModeScenarioData> kept;
            kept = std::make_shared<CareerModeScenarioData>(*authored);
            scenario = kept->GetMatchData(0);
            message = "One moment";
        } else
            message = "That needs the game's menu";
    }
    if (scenario && scenario->IsDone()) try {
            const auto match = std::exchange(scenario, std::nullopt)->Result();
            match->CurrentGameMod = CGameFSM_EGameMode::QuickMatch;
            SerializedSave::Save(CGameSettings::GetMatchFileNameFromGameMode(match->CurrentGameMod), *match);
            DebugUtils::Log(message = "Sample Match Data Saved");
        } catch (const std::exception& error) { message = error.what(); }
    if (Tools::Button("what opens the cups, as a file")) {
        const auto data = DataManager::Instance();
        const bool isThere = data && !data->tournamentData.tournamentUnlockData.empty();
        if (!isThere) DebugUtils::Error("No file selected to load");
        message = isThere && GameDataFolder::Write("CQW_TournamentUnlockData.json", WriteJson(data->tournamentData))
                      ? "Written: CQW_TournamentUnlockData.json"
                      : "The game has not loaded its cups yet";
    }
    Tools::Text(message);
});
} // namespace

DESCRIBE(CPlayer, name, country, type, strength, elevation, timing, efficiency, shots, expert, accuracy, runningSpeed, dexterity,
         throws, reflexes, catching, feildPos)
DESCRIBE_ELEMENT(CPlayer, throws, "throw")
DESCRIBE_ELEMENT(CPlayer, feildPos, "fieldPos")
DESCRIBE(CPlayersData, Players)
DESCRIBE_ELEMENT(CPlayersData, Players, "player")
DESCRIBE(TextDocument, string)
DESCRIBE(PlaceDocument, Vector3)
