// An enum whose members are said once: scenes, saves and animations know them by the names in the source.
//   NAMED_ENUM(EColour, Red, Green = 5, Blue)
// The values given are plain numbers. Enums that many headers only declare are as well named by DESCRIBE_ENUM in a source.
#pragma once
#include <cstdint>
#include <string_view>
#include <typeinfo>

namespace Types {
bool AddEnum(const std::type_info& type, std::string_view members);
}
#define NAMED_ENUM(Type, ...)                                                                                                    \
    enum class Type { __VA_ARGS__ };                                                                                             \
    inline const bool Type##IsNamed = Types::AddEnum(typeid(Type), #__VA_ARGS__);
