// Serialises the messages that the devices of a room send to each other. Invalid input gives no value: truncated, oversized or
// too deeply nested data, and numbers that are not finite.
#pragma once
#include "platform/services/Relay.h"

namespace Online {
std::string ToBytes(const RelayValues& values);
std::optional<RelayValues> FromBytes(std::string_view bytes);
RelayValues ListOf(const RelayProperties& properties); // alternating names and values
std::optional<RelayProperties> PropertiesIn(const RelayValues& list);
constexpr size_t LongestMessage = 900'000; // in bytes; the message servers accept at most a megabyte
} // namespace Online
