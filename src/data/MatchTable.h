// The tables of a match as XML: how balls, bodies and the computer's players move and decide.
#pragma once
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace MatchTable {
template <class T>
bool Take(const std::string& text, const std::string& name, T& data) { // what cannot be read leaves the old data
    T read;
    std::string error;
    const bool isRead = ReadXml(text, read, &error);
    if (isRead)
        data = std::move(read);
    else
        DebugUtils::Error(name + ": " + error);
    return isRead;
}
// An empty text is filled with the game's own.
template <class T> void Read(std::string& text, const char* path, T& data) {
    if (text.empty())
        if (const auto builtIn = Load<std::string>(path)) text = *builtIn;
    Take(text, path, data);
}
} // namespace MatchTable
