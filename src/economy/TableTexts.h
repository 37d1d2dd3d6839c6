// Reads values from master tables, which store every value as text. A value that cannot be read counts as 0 or false.
#pragma once
#include "platform/core/Describe.h"

class JSON;

namespace TableTexts {
std::string Text(const JSON& object, std::string_view key); // the value without quotation marks; "" if the key is missing
int Whole(const JSON& object, std::string_view key);
float Decimal(const JSON& object, std::string_view key);
bool Truth(const JSON& object, std::string_view key);
int NeededWhole(const JSON& object, std::string_view key); // throws `std::runtime_error`, like `RequireBool`
bool NeededTruth(const JSON& object, std::string_view key);
std::vector<JSON> List(const JSON& object, std::string_view key); // empty if the value is not a list
[[noreturn]] void Refuse(std::string_view key, const std::string& text);

template <class E> E Named(std::string_view key, const std::string& name) {
    if (const auto member = MemberNamed<E>(name)) return *member;
    Refuse(key, name);
}
template <class E> E Member(const JSON& object, std::string_view key) { return Named<E>(key, Text(object, key)); }
} // namespace TableTexts
