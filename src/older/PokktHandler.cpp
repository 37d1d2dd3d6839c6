/*
 * Logs refused requests and incoming events, and derives the availability flags from three of the
 * events.
 */
#include "older/PokktHandler.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

void PokktHandler::LogRefusal(const char* request) { DebugUtils::Log(std::string(request) + " is not available"); }
void PokktHandler::OnEvent(std::string_view event, const std::string& message) {
    DebugUtils::Log(std::string(event) + " " + message);
    // The flags only record events; the two query methods return false regardless. Other events
    // are just logged.
    if (event == "DownloadCompletedEvent") isPokktVideoAvailable = true;
    if (event == "DownloadFailedEvent") isPokktVideoAvailable = false;
    if (event == "CampaignAvailabilityEvent") isPokktOfferWallAvailable = true;
}

DESCRIBE(PokktHandler)
