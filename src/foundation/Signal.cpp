#include "foundation/Signal.h"
#include "foundation/EventManager.h"

Tavmo::Framework::Events::Signal<>& Tavmo::Framework::Events::EventManager::FindOrCreateSignal(std::string_view eventName) {
    static std::map<std::string, Signal<>, std::less<>> eventMap;
    const auto found = eventMap.find(eventName);
    return found == eventMap.end() ? eventMap[std::string(eventName)] : found->second;
}
