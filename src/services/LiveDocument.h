// What the live-operations team publishes in the title data. A document that cannot be read counts as none and is told once.
#pragma once
#include "platform/core/Describe.h"

namespace LiveDocument {
std::string Text(const std::string& key); // "" without one
void TellOnce(const std::string& key, const std::string& text, const std::string& problem);

template <class T> std::optional<T> Read(const std::string& key) {
    const std::string text = Text(key);
    std::optional<T> document(std::in_place);
    std::string problem;
    if (!text.empty() && ReadJson(text, *document, &problem)) return document;
    if (!text.empty()) TellOnce(key, text, problem);
    return {};
}
} // namespace LiveDocument
