// Serialises what the devices of a room send to each other. Input is validated: truncated, oversized or too deeply nested data
// reads as nothing, and so does a number that is not finite.
#pragma once
#include "platform/services/Relay.h"

namespace Online {
std::string ToBytes(const RelayValues& values);
std::optional<RelayValues> FromBytes(std::string_view bytes);
RelayValues ListOf(const RelayProperties& properties); // name, value, name, value
std::optional<RelayProperties> PropertiesIn(const RelayValues& list);
constexpr size_t LongestMessage = 900'000; // the servers carry a megabyte
} // namespace Online
