#include "platform/accounts/PlayerName.h"

namespace {
// Decodes the first character of a UTF-8 text. Returns its code and its size in bytes; the code is 0 if the bytes are invalid.
std::pair<uint32_t, size_t> DecodeUtf8(std::string_view text) {
    const auto byte = [&](size_t at) { return static_cast<unsigned char>(text[at]); };
    if (byte(0) < 0x80) return {byte(0), 1};
    const size_t size = byte(0) >= 0xF0 ? 4 : byte(0) >= 0xE0 ? 3 : 2;
    if (byte(0) < 0xC2 || byte(0) > 0xF4 || size > text.size()) return {0, 1};
    uint32_t code = byte(0) & (0x7Fu >> size);
    for (size_t i = 1; i < size; ++i) {
        if ((byte(i) & 0xC0) != 0x80) return {0, i};
        code = code << 6 | (byte(i) & 0x3Fu);
    }
    const bool isLetter = code >= (size == 4   ? 0x10000u
                                   : size == 3 ? 0x800u
                                               : 0x80u) &&
                          code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
    return {isLetter ? code : 0, size};
}
bool IsInAnyRange(uint32_t code, std::initializer_list<std::pair<uint32_t, uint32_t>> ranges) {
    return std::ranges::any_of(ranges, [code](const auto& range) { return code >= range.first && code <= range.second; });
}
} // namespace

std::string CleanName(std::string_view name) {
    std::string shown;
    bool isAfterSpace = false;
    while (!name.empty()) {
        const auto [code, size] = DecodeUtf8(name);
        const std::string_view letter = name.substr(0, size);
        name.remove_prefix(size);
        // spaces of all widths, line breaks, and letters that look like a space
        if (IsInAnyRange(code, {{9, 13},
                                {32, 32},
                                {0x85, 0x85},
                                {0xA0, 0xA0},
                                {0x115F, 0x1160},
                                {0x1680, 0x1680},
                                {0x2000, 0x200A},
                                {0x2028, 0x2029},
                                {0x202F, 0x202F},
                                {0x205F, 0x205F},
                                {0x2800, 0x2800},
                                {0x3000, 0x3000},
                                {0x3164, 0x3164},
                                {0xFFA0, 0xFFA0}})) {
            isAfterSpace = true;
            continue;
        }
        // Removes control characters, characters that are invisible or change the writing direction, and codes without a
        // character. "<" and ">" would start formatting.
        if (IsInAnyRange(code, {{0, 31},
                                {0x7F, 0x9F},
                                {0xAD, 0xAD},
                                {0x61C, 0x61C},
                                {0x180E, 0x180E},
                                {0x200B, 0x200F},
                                {0x202A, 0x202E},
                                {0x2060, 0x206F},
                                {0xE000, 0xF8FF},
                                {0xFE00, 0xFE0F},
                                {0xFEFF, 0xFEFF},
                                {0xFFF0, 0xFFFF},
                                {0xE0000, 0x10FFFF}}) ||
            code == '<' || code == '>')
            continue;
        if (std::exchange(isAfterSpace, false) && !shown.empty()) shown += ' ';
        shown += letter;
    }
    return shown;
}
