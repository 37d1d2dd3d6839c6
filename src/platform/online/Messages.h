// Serialises the messages that the devices of a room send to each other. Invalid input gives no value: truncated, oversized or
// too deeply nested data, and numbers that are not finite.
#pragma once
#include "platform/services/Relay.h"

namespace Online {
std::string ToBytes(const RelayValues& values);
std::optional<RelayValues> FromBytes(std::string_view bytes);
RelayValues ToNameValueList(const RelayProperties& properties); // the list has each name followed by its value
std::optional<RelayProperties> ToProperties(const RelayValues& list);
constexpr size_t MaxProperties = 200;      // of a room or a player. More would take a peer's game longer than a frame to read
constexpr size_t MaxMessageSize = 900'000; // in bytes; the message servers accept at most a megabyte
} // namespace Online
