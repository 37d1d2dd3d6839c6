#pragma once
#include <limits>

class CPlayerData;

namespace CUtilities {
std::string ToUpper(std::string_view text); // letters of any Latin alphabet
std::string ToLower(std::string_view text);

// A small reader that turns JSON into nested texts; every number and word stays a text. Blanks outside quotes count.
struct JsonNode {
    std::string Text;
    std::vector<JsonNode> Items;   // of a list or an object
    std::vector<std::string> Keys; // of an object, one for each item
    const JsonNode* Find(std::string_view key) const;
};
JsonNode ParseJSON(std::string_view json);
JsonNode ParseJSON(std::string_view json, size_t start, size_t& end);
std::string DecodeString(std::string_view text); // "\u0041" and the backslash escapes

using TextPairs = std::vector<std::pair<std::string, std::string>>;
TextPairs JsonToDictionary(std::string_view json);
std::string DictionaryToJson(const TextPairs& a_objDictionary); // {"k": "v","n": "1"}
std::string EscapeString(std::string_view text);

// Files for developers, in the data folder.
bool CreateXML(std::string_view a_fileName, std::string_view a_text);
std::string ReadXML(std::string_view a_fileName);
bool Save(std::string_view a_PathfileName, std::string_view a_data);

std::string RoundToOneDecimalPlace(float value);   // "3", "3.1"
std::string RoundToOneDecimalPlace01(float value); // "3.0"
std::string RoundToTwoDecimalPlaces(float value);
std::string RoundToTwoDecimalPlaces01(float value);
std::string GetIndianStyledNumbers(int value);   // "12,34,567"
std::string GetThousandStyledNumbers(int value); // "1,234,567"
std::string ConvertIntToString(int option);      // "A" to "E"
int IntParseFast(std::string_view text);
int64_t ParseWhole(std::string_view text, int64_t lowest, int64_t highest); // throws for anything but a number in that range
template <class T> T ParseWhole(std::string_view text) {
    return static_cast<T>(ParseWhole(text, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}
std::string ShortenPlayerNames(std::string_view a_PlayerName); // "A. B. Gamma"
std::vector<std::string> GetPlayerFullName(std::string_view name);
std::string Truncate(std::string_view variable, int Length);
std::string ConvertCPlayerDataToString(const CPlayerData* player); // "" for nobody
} // namespace CUtilities

namespace stringExtensions {
inline bool IsNotNullOrEmpty(std::string_view text) { return !text.empty(); }
int ToInt(std::string_view number, int defaultInt = 0);
bool ToBool(std::string_view bbool, bool defaultVal = false);
} // namespace stringExtensions
