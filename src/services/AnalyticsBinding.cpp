#include "services/PlatformServices.h"

namespace Tavmo::Framework::PlatformServices {
std::shared_ptr<IAnalyticsService> PlatformServiceBinder::GetAnalyticsService() {
    NOT_BUILT();
    return nullptr;
}
std::shared_ptr<IGameService> AsGameService(const std::shared_ptr<IAnalyticsService>&) { return nullptr; }
void IdentifyPlayer(IAnalyticsService&, const std::string&) {}
} // namespace Tavmo::Framework::PlatformServices
