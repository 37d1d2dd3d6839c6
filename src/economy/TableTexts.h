// Master tables write every value as a text. What cannot be read counts as 0 or false, unless the table needs it.
#pragma once
#include "platform/core/Describe.h"

class JSON;

namespace TableTexts {
std::string Text(const JSON& object, std::string_view key); // without its quotes, "" where it is missing
int Whole(const JSON& object, std::string_view key);
float Decimal(const JSON& object, std::string_view key);
bool Truth(const JSON& object, std::string_view key);
int NeededWhole(const JSON& object, std::string_view key); // these throw
bool NeededTruth(const JSON& object, std::string_view key);
std::vector<JSON> List(const JSON& object, std::string_view key); // none where something else stands
[[noreturn]] void Refuse(std::string_view key, const std::string& text);

template <class E> E Named(std::string_view key, const std::string& name) {
    if (const auto member = MemberNamed<E>(name)) return *member;
    Refuse(key, name);
}
template <class E> E Member(const JSON& object, std::string_view key) { return Named<E>(key, Text(object, key)); }
} // namespace TableTexts
