#include "economy/TableTexts.h"

#include "foundation/CUtilities_Text.h"
#include "foundation/JSON.h"
#include <charconv>

namespace TableTexts {
std::string ReadText(const JSON& object, std::string_view key) {
    if (!object.ContainsKey(key)) return "";
    const JSON value = object[key];
    return value.Type() == JSONType::STRING ? value.AsString() : value.ToString();
}
namespace {
std::optional<int> ParseInt(const std::string& text) {
    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}
std::optional<bool> ParseBool(const std::string& text) {
    const std::string word = CUtilities::ToLower(text);
    if (word == "true" || word == "false") return word == "true";
    return {};
}
} // namespace

int ReadInt(const JSON& object, std::string_view key) { return ParseInt(ReadText(object, key)).value_or(0); }
float ReadFloat(const JSON& object, std::string_view key) {
    const std::string text = ReadText(object, key);
    char* end = nullptr;
    const float value = std::strtof(text.c_str(), &end);
    return text.empty() || *end || !std::isfinite(value) ? 0 : value;
}
bool ReadBool(const JSON& object, std::string_view key) { return ParseBool(ReadText(object, key)).value_or(false); }
int RequireInt(const JSON& object, std::string_view key) {
    if (const auto value = ParseInt(ReadText(object, key))) return *value;
    ThrowInvalidValue(key, ReadText(object, key));
}
bool RequireBool(const JSON& object, std::string_view key) {
    if (const auto value = ParseBool(ReadText(object, key))) return *value;
    ThrowInvalidValue(key, ReadText(object, key));
}
std::vector<JSON> ReadList(const JSON& object, std::string_view key) {
    if (!object.ContainsKey(key) || object[key].Type() != JSONType::ARRAY) return {};
    return object[key].Elements();
}
void ThrowInvalidValue(std::string_view key, const std::string& text) {
    throw std::runtime_error("\"" + std::string(key) + "\" cannot be \"" + text + "\"");
}
} // namespace TableTexts
