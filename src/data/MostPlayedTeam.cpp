#include "data/MostPlayedTeam.h"

#include "platform/core/Describe.h"

DESCRIBE(MostPlayedTeam, TeamId, count)
