// Converts fields into the values that devices send each other, and back, in the order of the arguments.
#pragma once
#include "platform/maths/Maths.h"
#include "platform/services/Relay.h"

namespace RelayFields {
template <class T> RelayValue Write(const T& field) {
    if constexpr (std::is_enum_v<T>)
        return {static_cast<int32_t>(field)};
    else if constexpr (std::is_same_v<T, Vec3>)
        return {RelayValues{{field.x}, {field.y}, {field.z}}};
    else
        return {field};
}
template <class T> bool Read(const RelayValue& value, T& field) { // returns false if the value does not have this type
    if constexpr (std::is_enum_v<T>) {
        const auto* number = std::get_if<int32_t>(&value.Value);
        if (number) field = static_cast<T>(*number);
        return number;
    } else if constexpr (std::is_same_v<T, Vec3>) {
        const auto* parts = std::get_if<RelayValues>(&value.Value);
        return parts && parts->size() == 3 && Read((*parts)[0], field.x) && Read((*parts)[1], field.y) &&
               Read((*parts)[2], field.z);
    } else {
        const auto* held = std::get_if<T>(&value.Value);
        if (held) field = *held;
        return held;
    }
}
template <class... T> RelayValues WriteAll(const T&... fields) { return {Write(fields)...}; }
template <class... T> bool ReadAll(const RelayValues& values, T&... fields) {
    size_t at = 0;
    return values.size() == sizeof...(fields) && (Read(values[at++], fields) && ...);
}
} // namespace RelayFields
