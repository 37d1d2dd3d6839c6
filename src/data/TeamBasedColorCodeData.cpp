/*
 * Describes the team colour records, so that they can be converted from and to JSON.
 */
#include "data/TeamBasedColorCodeData.h"

#include "platform/core/Describe.h"

DESCRIBE(TeamColorCode, teamName, color)
DESCRIBE(TeamBasedColorCodeData, teamsColorCode)
