// Reads JSON documents from the title data, which the operators of the game publish, and from the player's saved data. An invalid
// document counts as missing, and is reported in the log only once.
#pragma once
#include "platform/core/Describe.h"

namespace LiveDocument {
std::string Text(const std::string& key); // returns "" if the title data has no such document
std::string UserDataText(const std::string& key);
void LogProblemOnce(const std::string& key, const std::string& text, const std::string& problem);

template <class T> std::optional<T> Read(const std::string& key) {
    const std::string text = Text(key);
    std::optional<T> document(std::in_place);
    std::string problem;
    if (!text.empty() && ReadJson(text, *document, &problem)) return document;
    if (!text.empty()) LogProblemOnce(key, text, problem);
    return {};
}
// Reads a record from the player's saved data. Returns an empty record if there is none.
template <class T> T ReadUserData(const std::string& key) {
    const std::string text = UserDataText(key);
    T record;
    std::string problem;
    if (text.empty() || ReadJson(text, record, &problem)) return record;
    LogProblemOnce(key, text, problem);
    return {};
}
} // namespace LiveDocument
