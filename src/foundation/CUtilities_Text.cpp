/*
 * Converts letter case, reads and writes simple JSON, and formats or parses numbers and player
 * names. `ParseJSON` goes through the characters, calls itself for each inner object and leaves
 * escape sequences to `DecodeString`; `JsonToDictionary` then flattens the top level into pairs.
 * Texts are treated as UTF-8 where letters matter. Bad input is handled in two ways: `ParseJSON`,
 * `DecodeString` and `ParseInteger` throw `std::invalid_argument`, while `ToInt` and `ToBool`
 * return the caller's default.
 */
#include "foundation/CUtilities_Text.h"

#include <charconv>

#include <fmt/format.h>

#include "platform/storage/Storage.h"

namespace {
// In ASCII and Latin-1 the codes of small and capital letters differ by 32. In the extended Latin block they are adjacent.
std::string ChangeCase(std::string_view text, bool toUpper) {
    // A changed letter takes as many bytes as before, so the text can be edited in place.
    std::string changed(text);
    for (size_t i = 0; i < changed.size(); ++i) {
        const auto letter = static_cast<unsigned char>(changed[i]);
        if (letter < 0x80) {
            changed[i] = static_cast<char>(toUpper ? std::toupper(letter) : std::tolower(letter));
            continue;
        }
        // Only the lead bytes 0xC3 to 0xC5 are handled, which cover the codes 0xC0 to 0x17F. Other
        // bytes stay as they are, including a lead byte at the very end of the text.
        if (i + 1 >= changed.size() || letter < 0xC3 || letter > 0xC5) continue;
        // Joins both bytes into one code: C3 A9 (é) gives 0xE9, whose capital 0xC9 is written back
        // as C3 89.
        const unsigned code = (letter & 0x1Fu) << 6 | (static_cast<unsigned char>(changed[i + 1]) & 0x3Fu);
        // Codes outside the ranges below keep their value. 0xD7 and 0xF7 are the multiplication
        // and division signs amid the letters. In most extended blocks capitals are even, but from
        // 0x139 and 0x179 on they are odd, hence the separate formula.
        unsigned other = code;
        if (toUpper && code >= 0xE0 && code <= 0xFE && code != 0xF7)
            other = code - 32;
        else if (!toUpper && code >= 0xC0 && code <= 0xDE && code != 0xD7)
            other = code + 32;
        else if ((code >= 0x100 && code <= 0x12F) || (code >= 0x132 && code <= 0x137) || (code >= 0x14A && code <= 0x177))
            other = toUpper ? code & ~1u : code | 1;
        else if ((code >= 0x139 && code <= 0x148) || (code >= 0x179 && code <= 0x17E))
            other = toUpper ? code - (code + 1) % 2 : code + code % 2;
        changed[i] = static_cast<char>(0xC0 | other >> 6);
        changed[i + 1] = static_cast<char>(0x80 | (other & 0x3F));
        ++i;
    }
    return changed;
}
} // namespace

std::string CUtilities::ToUpper(std::string_view text) { return ChangeCase(text, true); }
std::string CUtilities::ToLower(std::string_view text) { return ChangeCase(text, false); }

namespace {
// The result points into `text` and is empty if there are only blanks.
std::string_view Trim(std::string_view text) {
    const size_t from = text.find_first_not_of(" \t\r\n");
    return from == std::string_view::npos ? std::string_view() : text.substr(from, text.find_last_not_of(" \t\r\n") - from + 1);
}

// Covers codes up to 0xFFFF, the most that the four digits read by `DecodeString` can give. The
// code 0x20AC becomes E2 82 AC.
void AppendUtf8(std::string& text, unsigned code) {
    if (code < 0x80)
        text += static_cast<char>(code);
    else if (code < 0x800) {
        text += static_cast<char>(0xC0 | code >> 6);
        text += static_cast<char>(0x80 | (code & 0x3F));
    } else {
        text += static_cast<char>(0xE0 | code >> 12);
        text += static_cast<char>(0x80 | (code >> 6 & 0x3F));
        text += static_cast<char>(0x80 | (code & 0x3F));
    }
}

std::vector<std::string> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string> parts;
    // `<=` makes a separator at the end yield a last empty part: "a," split at commas gives "a"
    // and "". An empty text gives one empty part.
    for (size_t from = 0; from <= text.size();) {
        const size_t end = std::min(text.find_first_of(separators, from), text.size());
        parts.emplace_back(text.substr(from, end - from));
        from = end + 1;
    }
    return parts;
}

std::string FormatDecimals(float value, int decimals, bool keepsZeros) {
    std::string text = fmt::format("{:.{}f}", value, decimals);
    // Drops the decimals only if all are zero: 3.00 becomes "3", but 2.50 stays. `decimals` has to
    // be 1 or 2, as no other endings are compared.
    if (!keepsZeros && text.ends_with(decimals == 1 ? ".0" : ".00")) text.resize(text.size() - 1 - decimals);
    return text;
}

std::string GroupDigits(int64_t value, int firstGroup, int otherGroups, size_t leastDigits) {
    // The 64-bit type leaves room for the absolute value of the lowest `int`. The sign is added
    // last, so it does not count as a digit.
    std::string digits = std::to_string(std::abs(value));
    digits.insert(0, leastDigits - std::min(leastDigits, digits.size()), '0');
    // Goes from right to left, so an inserted comma does not shift the places still to come. For
    // 1234567 with groups of 3 and 2, commas go in at 4 and 2, giving "12,34,567"; place 0 ends
    // the loop.
    for (int place = static_cast<int>(digits.size()) - firstGroup; place > 0; place -= otherGroups)
        digits.insert(static_cast<size_t>(place), ",");
    return value < 0 ? "-" + digits : digits;
}
} // namespace

namespace CUtilities {
static JsonNode MakeTextNode(std::string_view text) { return {std::string(text), {}, {}}; }
// `Keys` and `Items` of an object run in parallel, so the index of the key is that of its value.
// Returns null if the key is missing.
const JsonNode* JsonNode::Find(std::string_view key) const {
    const auto found = std::find(Keys.begin(), Keys.end(), key);
    return found == Keys.end() ? nullptr : &Items[static_cast<size_t>(found - Keys.begin())];
}

JsonNode ParseJSON(std::string_view json) {
    size_t end = 0;
    return ParseJSON(json, 0, end);
}

// `start` is the position of the object's opening brace, and `end` receives that of its closing
// brace.
JsonNode ParseJSON(std::string_view json, size_t start, size_t& end) {
    JsonNode result;
    std::string token;
    // `key` is set from the colon until its value is stored, and `list` from the opening to the
    // closing bracket. Together they decide where a finished token goes.
    std::optional<std::string> key;
    std::optional<JsonNode> list;
    bool isInQuotes = false, isEscaped = false;
    int unnamed = 0;
    // Needs a key to be set. It also clears the key, so the next value cannot be stored under the
    // same one.
    const auto store = [&](JsonNode node) {
        if (result.Find(*key)) throw std::invalid_argument("the key \"" + *key + "\" is there twice");
        result.Keys.push_back(*std::exchange(key, std::nullopt));
        result.Items.push_back(std::move(node));
    };

    for (size_t i = start; i < json.size(); ++i) {
        const char c = json[i];
        if (isEscaped || c == '\\') { // escape sequences are decoded later, together with the whole token
            // An escaped quotation mark is consumed here and does not end the quoted text. The
            // second of two backslashes ends the escape, so a quotation mark after it counts
            // again.
            isEscaped = !isEscaped && c == '\\';
            token += c;
        } else if (c == '"') {
            isInQuotes = !isInQuotes;
            // Quoted list elements are stored at once, which also keeps empty ones; the comma and
            // the bracket skip empty tokens.
            if (!isInQuotes && list) list->Items.push_back(MakeTextNode(DecodeString(std::exchange(token, {}))));
        } else if (isInQuotes)
            token += c;
        else if (c == '{') {
            // This brace opens the current object itself; without the check the function would
            // call itself forever.
            if (i == start) continue;
            // `start` is copied while `end` refers to `i`, so the loop goes on behind the inner
            // object.
            JsonNode inner = ParseJSON(json, i, i);
            if (list)
                list->Items.push_back(std::move(inner));
            else if (key)
                store(std::move(inner));
            else
                throw std::invalid_argument("an object without a key");
        } else if (c == '}') {
            // The last value has no comma after it and is stored here. After an inner object or a
            // finished list the key is already cleared, so nothing is stored twice.
            if (key) store(list ? std::move(*list) : MakeTextNode(DecodeString(token)));
            end = i;
            return result;
        } else if (c == '[') {
            list = JsonNode();
        } else if (c == ']') {
            // Lists without a key are named "array0", "array1" and so on within their object, so a
            // bare [1,2] is found under "array0".
            if (!key) key = "array" + std::to_string(unnamed++);
            if (!list) throw std::invalid_argument("a list ends that has not begun");
            if (!token.empty()) list->Items.push_back(MakeTextNode(std::exchange(token, {})));
            store(std::move(*std::exchange(list, std::nullopt)));
        } else if (c == ',') {
            if (!list && key)
                store(MakeTextNode(DecodeString(std::exchange(token, {}))));
            else if (list && !token.empty())
                list->Items.push_back(MakeTextNode(std::exchange(token, {})));
        } else if (c == ':')
            key = DecodeString(std::exchange(token, {}));
        else
            token += c;
    }
    // Reached if no closing brace ended the object, as with a bare list.
    end = json.empty() ? 0 : json.size() - 1;
    return result;
}

std::string DecodeString(std::string_view text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size()) {
            decoded += text[i];
            continue;
        }
        const char escape = text[++i];
        if (escape == 'u') {
            unsigned code = 0;
            const char* digits = text.data() + i + 1;
            if (i + 4 >= text.size() || std::from_chars(digits, digits + 4, code, 16).ptr != digits + 4)
                throw std::invalid_argument("four hexadecimal digits expected");
            AppendUtf8(decoded, code);
            i += 4;
        } else {
            // The explicit length keeps the zero character at the end of `meant`. Letters not
            // listed stand for themselves, which covers escaped quotation marks, slashes and
            // backslashes.
            constexpr std::string_view letters = "nrtbf0", meant{"\n\r\t\b\f\0", 6};
            const size_t known = letters.find(escape);
            decoded += known == std::string_view::npos ? escape : meant[known];
        }
    }
    return decoded;
}

// Escapes quotation marks, backslashes and line feeds; `DecodeString` reverses this. Other control
// characters are left as they are.
std::string EscapeJsonString(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        if (c == '"' || c == '\\') escaped += '\\';
        if (c == '\n')
            escaped += "\\n";
        else
            escaped += c;
    }
    return escaped;
}

TextPairs JsonToDictionary(std::string_view json) {
    TextPairs pairs;
    const JsonNode document = ParseJSON(json);
    // Trimming removes the blanks that `ParseJSON` keeps, such as the one `DictionaryToJson`
    // writes after the colon. Inner objects and lists have no text of their own and give an empty
    // value.
    for (size_t i = 0; i < document.Keys.size(); ++i) pairs.emplace_back(Trim(document.Keys[i]), Trim(document.Items[i].Text));
    return pairs;
}

std::string DictionaryToJson(const TextPairs& a_objDictionary) {
    std::string json = "{";
    for (const auto& [key, value] : a_objDictionary) {
        if (json.size() > 1) json += ',';
        json += '"' + EscapeJsonString(key) + "\": \"" + EscapeJsonString(value) + '"';
    }
    return json + "}";
}

bool CreateXML(std::string_view a_fileName, std::string_view a_text) { return GameDataFolder::Write(a_fileName, a_text); }
// A failed read gives the same result as an empty file.
std::string ReadXML(std::string_view a_fileName) { return GameDataFolder::Read(a_fileName).value_or(""); }
bool Save(std::string_view a_PathfileName, std::string_view a_data) { return GameDataFolder::Write(a_PathfileName, a_data); }

std::string RoundToOneDecimalPlace(float value) { return FormatDecimals(value, 1, false); }
std::string RoundToOneDecimalPlace01(float value) { return FormatDecimals(value, 1, true); }
std::string RoundToTwoDecimalPlaces(float value) { return FormatDecimals(value, 2, false); }
std::string RoundToTwoDecimalPlaces01(float value) { return FormatDecimals(value, 2, true); }
// Pads to at least six digits, so 500 becomes "0,00,500".
std::string GetIndianStyledNumbers(int value) { return GroupDigits(value, 3, 2, 6); }
std::string GetThousandStyledNumbers(int value) { return GroupDigits(value, 3, 3, 1); }
std::string ConvertIntToString(int option) {
    return option >= 0 && option <= 4 ? std::string(1, static_cast<char>('A' + option)) : "";
}

// Expects nothing but the digits 0 to 9, without sign or blanks. An empty text gives 0, and the
// unsigned type makes large numbers wrap around without undefined behaviour.
int IntParseFast(std::string_view text) {
    unsigned value = 0;
    for (const char c : text) value = value * 10 + static_cast<unsigned>(c - '0');
    return static_cast<int>(value);
}

int64_t ParseInteger(std::string_view text, int64_t lowest, int64_t highest) {
    const std::string_view digits = Trim(text);
    int64_t value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    // The whole trimmed text has to be a number: "12a", an empty text and a leading plus sign all
    // throw.
    if (error != std::errc() || end != digits.data() + digits.size() || value < lowest || value > highest)
        throw std::invalid_argument("\"" + std::string(text) + "\" is no such number");
    return value;
}

std::string ShortenPlayerNames(std::string_view a_PlayerName) {
    auto parts = Split(a_PlayerName, " ");
    // Repeated blanks would otherwise count as names and leave stray dots.
    std::erase_if(parts, [](const std::string& part) { return part.empty(); });
    // A single name is returned as it was, with its blanks.
    if (parts.size() < 2) return std::string(a_PlayerName);
    std::string name;
    for (size_t i = 0; i + 1 < parts.size(); ++i) name += Truncate(parts[i], 1) + ". ";
    return name + parts.back();
}

// Also splits at hyphens: "Alpha-Beta Gamma" gives three parts. Two separators in a row leave an
// empty part.
std::vector<std::string> GetPlayerFullName(std::string_view name) { return Split(Trim(name), " -"); }
// `Length` counts UTF-8 characters instead of bytes, so a letter is never cut in half. Zero or
// less gives an empty text.
std::string Truncate(std::string_view variable, int Length) {
    size_t end = 0;
    const auto isWithinLetter = [&] { return end < variable.size() && (variable[end] & 0xC0) == 0x80; };
    for (; Length > 0 && end < variable.size(); --Length) {
        ++end;
        while (isWithinLetter()) ++end;
    }
    return std::string(variable.substr(0, end));
}
} // namespace CUtilities

int stringExtensions::ToInt(std::string_view number, int defaultInt) {
    number = Trim(number);
    // `std::from_chars` does not accept a plus sign.
    if (number.starts_with('+')) number.remove_prefix(1);
    int value = 0;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
    return error == std::errc() && end == number.data() + number.size() && !number.empty() ? value : defaultInt;
}

// Accepts "true" and "false" in any case and with blanks around them; other words such as "1" give
// the default.
bool stringExtensions::ToBool(std::string_view bbool, bool defaultVal) {
    const std::string word = CUtilities::ToLower(Trim(bbool));
    return word == "true" ? true : word == "false" ? false : defaultVal;
}
