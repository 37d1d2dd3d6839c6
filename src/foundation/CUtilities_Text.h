#pragma once
#include <limits>

class CPlayerData;

namespace CUtilities {
std::string ToUpper(std::string_view text); // also changes accented Latin letters
std::string ToLower(std::string_view text);

// A simple JSON reader. Numbers, true and false are stored as texts, and blanks outside quotation marks are kept.
struct JsonNode {
    std::string Text;
    std::vector<JsonNode> Items;   // the elements of a list, or the values of an object
    std::vector<std::string> Keys; // the key of each value, if this is an object
    const JsonNode* Find(std::string_view key) const;
};
JsonNode ParseJSON(std::string_view json);
JsonNode ParseJSON(std::string_view json, size_t start, size_t& end);
std::string DecodeString(std::string_view text); // replaces escape sequences such as \\n and \\u0041

using TextPairs = std::vector<std::pair<std::string, std::string>>;
TextPairs JsonToDictionary(std::string_view json);
std::string DictionaryToJson(const TextPairs& a_objDictionary); // such as {"k": "v","n": "1"}
std::string EscapeJsonString(std::string_view text);

// These functions read and write files for developers in the data folder.
bool CreateXML(std::string_view a_fileName, std::string_view a_text);
std::string ReadXML(std::string_view a_fileName);
bool Save(std::string_view a_PathfileName, std::string_view a_data);

std::string RoundToOneDecimalPlace(float value);   // drops a zero after the point: "3" or "3.1"
std::string RoundToOneDecimalPlace01(float value); // always with the decimal: "3.0"
std::string RoundToTwoDecimalPlaces(float value);
std::string RoundToTwoDecimalPlaces01(float value);
std::string GetIndianStyledNumbers(int value);   // such as "12,34,567"
std::string GetThousandStyledNumbers(int value); // such as "1,234,567"
std::string ConvertIntToString(int option);      // "A" to "E" for 0 to 4, otherwise ""
int IntParseFast(std::string_view text);
// throws `std::invalid_argument` if the text is not a whole number in this range
int64_t ParseInteger(std::string_view text, int64_t lowest, int64_t highest);
template <class T> T ParseInteger(std::string_view text) {
    return static_cast<T>(ParseInteger(text, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}
std::string ShortenPlayerNames(std::string_view a_PlayerName); // such as "A. B. Gamma"
std::vector<std::string> GetPlayerFullName(std::string_view name);
std::string Truncate(std::string_view variable, int Length);
std::string ConvertCPlayerDataToString(const CPlayerData* player); // "" for null
} // namespace CUtilities

namespace stringExtensions {
inline bool IsNotNullOrEmpty(std::string_view text) { return !text.empty(); }
int ToInt(std::string_view number, int defaultInt = 0);
bool ToBool(std::string_view bbool, bool defaultVal = false);
} // namespace stringExtensions
