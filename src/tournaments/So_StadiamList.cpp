/*
 * Finds the ground for a venue name, falling back to a default stadium.
 */
#include "tournaments/So_StadiamList.h"

#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "presentation/ground/GroundPlan.h"
#include "presentation/ground/Grounds.h"

void So_StadiamList::AfterLoad() {
    // Grounds are appended, so entries already in the list come first and win when keys are equal.
    for (const auto& ground : Grounds::All()) availableStadiums.push_back({ground->Scene, ground->Key});
    if (defaultStadium.m_StadiumLocation.empty() && !availableStadiums.empty()) defaultStadium = availableStadiums.front();
}
StadiumData So_StadiamList::GetStadiumData(const std::string& venue) const {
    if (venue.empty()) {
        DebugUtils::Error("Empty or null venue Name here");
        return defaultStadium;
    }
    // Cuts spaces and tabs only at the end and ignores case: "Harbour " becomes "HARBOUR". The
    // whole remaining text must equal a stadium's key.
    const std::string key = CUtilities::ToUpper(venue.substr(0, venue.find_last_not_of(" \t") + 1));
    for (const auto& stadium : availableStadiums)
        if (CUtilities::ToUpper(stadium.m_StadiumLocation) == key) return stadium;
    DebugUtils::Error("Failed to find the Stadium for venue : " + key);
    return defaultStadium;
}

DESCRIBE(StadiumData, m_GameScene, m_StadiumLocation)
DESCRIBE(So_StadiamList, defaultStadium, availableStadiums)
