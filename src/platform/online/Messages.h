// What the devices of a room write to each other, as bytes. Whatever arrives is checked: a text that is cut short, too long, too
// deep or holds a number that is none reads as nothing.
#pragma once
#include "platform/services/Relay.h"

namespace Online {
std::string Written(const RelayValues& values);
std::optional<RelayValues> Read(std::string_view bytes);
RelayValues ListOf(const RelayProperties& properties); // name, value, name, value
std::optional<RelayProperties> PropertiesIn(const RelayValues& list);
constexpr size_t LongestMessage = 900'000; // the servers carry a megabyte
} // namespace Online
