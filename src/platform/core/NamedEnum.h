// An enum whose members are said once: scenes, saves and animations know them by the names in the source.
//   NAMED_ENUM(EColour, Red, Green = 5, Blue)
// The values given are plain numbers. Enums that many headers only declare are as well named by DESCRIBE_ENUM in a source.
//
// A member that belongs to one subject stands in a header there, so that nobody else is built again:
//   NAMED_MEMBER(EColour, Violet)
// Code names it without the enum's name; for scenes and saves it is a member like the others. Its value comes from its name.
#pragma once
#include <cstdint>
#include <string_view>
#include <typeinfo>

namespace Types {
bool AddEnum(const std::type_info& type, std::string_view members);
bool AddMember(const std::type_info& type, std::string_view name, int64_t value);

constexpr int FirstOwnValue = 1 << 30; // far beyond every list
constexpr int OwnValue(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (const char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return FirstOwnValue | static_cast<int>(hash >> 2);
}
} // namespace Types
#define NAMED_ENUM(Type, ...)                                                                                                    \
    enum class Type { __VA_ARGS__ };                                                                                             \
    inline const bool Type##IsNamed = Types::AddEnum(typeid(Type), #__VA_ARGS__);
#define NAMED_MEMBER(Type, Member)                                                                                               \
    inline constexpr Type Member{Types::OwnValue(#Member)};                                                                      \
    inline const bool Member##IsNamed = Types::AddMember(typeid(Type), #Member, Types::OwnValue(#Member));
