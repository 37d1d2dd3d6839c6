#include "services/LiveDocument.h"
#include "foundation/DebugUtils.h"
#include "services/PlatformServices.h"

std::string LiveDocument::Text(const std::string& key) {
    using namespace Tavmo::Framework::PlatformServices;
    return PlatformServices::TitleText(key);
}
void LiveDocument::TellOnce(const std::string& key, const std::string& text, const std::string& problem) {
    static std::map<std::string, std::string> told;
    if (std::exchange(told[key], text) != text) DebugUtils::Error("The title data \"" + key + "\" cannot be read: " + problem);
}
