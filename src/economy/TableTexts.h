// Reads values from master tables, which store every value as text. A value that cannot be read counts as 0 or false.
#pragma once
#include "platform/core/Describe.h"

class JSON;

namespace TableTexts {
std::string ReadText(const JSON& object, std::string_view key); // the value without quotation marks; "" if the key is missing
int ReadInt(const JSON& object, std::string_view key);
float ReadFloat(const JSON& object, std::string_view key);
bool ReadBool(const JSON& object, std::string_view key);
int RequireInt(const JSON& object, std::string_view key); // throws `std::runtime_error` for a missing or invalid value
bool RequireBool(const JSON& object, std::string_view key);
std::vector<JSON> ReadList(const JSON& object, std::string_view key); // empty if the value is not a list
[[noreturn]] void ThrowInvalidValue(std::string_view key, const std::string& text);

template <class E> E ParseEnum(std::string_view key, const std::string& name) {
    if (const auto member = EnumMemberNamed<E>(name)) return *member;
    ThrowInvalidValue(key, name);
}
template <class E> E ReadEnum(const JSON& object, std::string_view key) { return ParseEnum<E>(key, ReadText(object, key)); }
} // namespace TableTexts
