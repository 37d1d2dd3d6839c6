#include "economy/TableTexts.h"

#include "foundation/CUtilities_Text.h"
#include "foundation/JSON.h"
#include <charconv>

namespace TableTexts {
std::string Text(const JSON& object, std::string_view key) {
    if (!object.ContainsKey(key)) return "";
    const JSON value = object[key];
    return value.Type() == JSONType::STRING ? value.AsString() : value.ToString();
}
namespace {
std::optional<int> WholeOf(const std::string& text) {
    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}
std::optional<bool> TruthOf(const std::string& text) {
    const std::string word = CUtilities::ToLower(text);
    if (word == "true" || word == "false") return word == "true";
    return {};
}
} // namespace

int Whole(const JSON& object, std::string_view key) { return WholeOf(Text(object, key)).value_or(0); }
float Decimal(const JSON& object, std::string_view key) {
    const std::string text = Text(object, key);
    char* end = nullptr;
    const float value = std::strtof(text.c_str(), &end);
    return text.empty() || *end || !std::isfinite(value) ? 0 : value;
}
bool Truth(const JSON& object, std::string_view key) { return TruthOf(Text(object, key)).value_or(false); }
int NeededWhole(const JSON& object, std::string_view key) {
    if (const auto value = WholeOf(Text(object, key))) return *value;
    Refuse(key, Text(object, key));
}
bool NeededTruth(const JSON& object, std::string_view key) {
    if (const auto value = TruthOf(Text(object, key))) return *value;
    Refuse(key, Text(object, key));
}
std::vector<JSON> List(const JSON& object, std::string_view key) {
    if (!object.ContainsKey(key) || object[key].Type() != JSONType::ARRAY) return {};
    return object[key].Elements();
}
void Refuse(std::string_view key, const std::string& text) {
    throw std::runtime_error("\"" + std::string(key) + "\" cannot be \"" + text + "\"");
}
} // namespace TableTexts
