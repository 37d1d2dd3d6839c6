// What the live-operations team publishes in the title data, and what is kept with the player. A document that cannot be read
// counts as none and is told once.
#pragma once
#include "platform/core/Describe.h"

namespace LiveDocument {
std::string Text(const std::string& key); // "" without one
std::string OwnText(const std::string& key);
void TellOnce(const std::string& key, const std::string& text, const std::string& problem);

template <class T> std::optional<T> Read(const std::string& key) {
    const std::string text = Text(key);
    std::optional<T> document(std::in_place);
    std::string problem;
    if (!text.empty() && ReadJson(text, *document, &problem)) return document;
    if (!text.empty()) TellOnce(key, text, problem);
    return {};
}
template <class T> T ReadOwn(const std::string& key) { // empty where he has none
    const std::string text = OwnText(key);
    T record;
    std::string problem;
    if (text.empty() || ReadJson(text, record, &problem)) return record;
    TellOnce(key, text, problem);
    return {};
}
} // namespace LiveDocument
