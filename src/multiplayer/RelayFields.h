// Converts fields into the values that devices send each other, and back, in the order of the arguments.
#pragma once
#include "platform/core/Describe.h"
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
// The game on the other device may have been changed. So a field only takes what it could also be on this device: a value of its
// type, a member that the enum's description lists, a finite number, a position on the ground. Otherwise the functions below
// return false, and change nothing.
template <class... T> std::optional<std::tuple<std::decay_t<T>...>> ReadArguments(const RelayValues& values);
inline bool IsPlausiblePosition(Vec3 place) { return glm::length(place) < 200; } // false for NaN, too
template <class T> bool Read(const RelayValue& value, T& field) {
    if constexpr (std::is_enum_v<T>) {
        const auto* number = std::get_if<int32_t>(&value.Value);
        const auto member = number ? EnumMemberNamed<T>(Types::EnumName(typeid(T), *number)) : std::nullopt;
        if (member) field = *member;
        return member.has_value();
    } else if constexpr (std::is_same_v<T, Vec3>) {
        const auto* parts = std::get_if<RelayValues>(&value.Value);
        const auto read = parts ? ReadArguments<float, float, float>(*parts) : std::nullopt;
        if (!read || !IsPlausiblePosition(std::make_from_tuple<Vec3>(*read))) return false;
        field = std::make_from_tuple<Vec3>(*read);
        return true;
    } else {
        const auto* held = std::get_if<T>(&value.Value);
        if constexpr (std::is_same_v<T, float>)
            if (held && !std::isfinite(*held)) return false;
        if (held) field = *held;
        return held;
    }
}
// The values as arguments of a function that takes `T...`.
template <class... T> std::optional<std::tuple<std::decay_t<T>...>> ReadArguments(const RelayValues& values) {
    std::tuple<std::decay_t<T>...> read;
    size_t at = 0;
    const auto readEach = [&](auto&... fields) { return (Read(values[at++], fields) && ...); };
    if (values.size() != sizeof...(T) || !std::apply(readEach, read)) return {};
    return read;
}
template <class... T> RelayValues WriteAll(const T&... fields) { return {Write(fields)...}; }
template <class... T> bool ReadAll(const RelayValues& values, T&... fields) {
    auto read = ReadArguments<T...>(values);
    if (read) std::tie(fields...) = std::move(*read);
    return read.has_value();
}
} // namespace RelayFields
