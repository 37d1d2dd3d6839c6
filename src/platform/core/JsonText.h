#pragma once
#include <cstdint>
#include <string_view>

// Appends a value to a JSON text that is put together from several parts.
struct TypeInfo;
void AppendJsonAs(const TypeInfo& type, const void* value, std::string& text);

// Whether JSON text is nested deeper, or has more commas, than allowed. A value that is nested thousands of times would overflow
// the stack when it is copied or written, as in an error message. The default is more than any document needs.
inline bool IsJsonTooComplex(std::string_view text, int deepest = 100, size_t mostCommas = SIZE_MAX) {
    int depth = 0;
    size_t commas = 0;
    bool isQuoted = false;
    for (size_t at = 0; at < text.size(); ++at) {
        const char letter = text[at];
        if (letter == '"') isQuoted = !isQuoted;
        if (isQuoted)
            at += letter == '\\';
        else if (letter == '[' || letter == '{') {
            if (++depth > deepest) return true;
        } else if (letter == ']' || letter == '}')
            --depth;
        else if (letter == ',' && ++commas > mostCommas)
            return true;
    }
    return false;
}
