#include "services/LiveDocument.h"
#include "foundation/DebugUtils.h"
#include "services/PlatformServices.h"

using Tavmo::Framework::PlatformServices::PlatformServices;

std::string LiveDocument::Text(const std::string& key) { return PlatformServices::TitleDataText(key); }
std::string LiveDocument::UserDataText(const std::string& key) { return PlatformServices::UserDataText(key); }
void LiveDocument::LogProblemOnce(const std::string& key, const std::string& text, const std::string& problem) {
    static std::map<std::string, std::string> told;
    if (std::exchange(told[key], text) != text) DebugUtils::Error("The document \"" + key + "\" cannot be read: " + problem);
}
