// Reads the XML tables of a match: movements of the ball, animations of the players, decisions of the AI
#pragma once
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace MatchTable {
// If the text cannot be read, logs an error and leaves `data` unchanged.
template <class T> bool ParseXmlTable(const std::string& text, const std::string& name, T& data) {
    T read;
    std::string error;
    const bool isRead = ReadXml(text, read, &error);
    if (isRead)
        data = std::move(read);
    else
        DebugUtils::Error(name + ": " + error);
    return isRead;
}
// An empty `text` is replaced with the built-in table at `path`.
template <class T> void LoadXmlTable(std::string& text, const char* path, T& data) {
    if (text.empty())
        if (const auto builtIn = Load<std::string>(path)) text = *builtIn;
    ParseXmlTable(text, path, data);
}
} // namespace MatchTable
