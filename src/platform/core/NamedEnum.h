// NAMED_ENUM declares an enum and registers the names of its members, which scenes, saves and animations use:
//   NAMED_ENUM(EColour, Red, Green = 5, Blue)
// Values must be plain numbers. If many headers only forward-declare an enum, DESCRIBE_ENUM in a .cpp file does the same.
//
// NAMED_ENUM_MEMBER adds a member in another header, so that files which include only the enum need not be compiled again:
//   NAMED_ENUM_MEMBER(EColour, Violet)
// Code calls this member `Violet`, without the name of the enum. Its value is a hash of its name.
#pragma once
#include <cstdint>
#include <string_view>
#include <typeinfo>

namespace Types {
bool AddEnum(const std::type_info& type, std::string_view members);
bool AddEnumMember(const std::type_info& type, std::string_view name, int64_t value);

constexpr int FirstHashedValue = 1 << 30; // members from NAMED_ENUM_MEMBER begin here, far above all listed members
constexpr int HashedValue(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (const char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return FirstHashedValue | static_cast<int>(hash >> 2);
}
} // namespace Types
#define NAMED_ENUM(Type, ...)                                                                                                    \
    enum class Type { __VA_ARGS__ };                                                                                             \
    inline const bool Type##IsNamed = Types::AddEnum(typeid(Type), #__VA_ARGS__);
#define NAMED_ENUM_MEMBER(Type, Member)                                                                                          \
    inline constexpr Type Member{Types::HashedValue(#Member)};                                                                   \
    inline const bool Member##IsNamed = Types::AddEnumMember(typeid(Type), #Member, Types::HashedValue(#Member));
