#include "tournaments/TournamentEnums.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(CWorldTourTeam_EMatchStatus, NotPlayed, WIN, LOSE, DRAW, OnGoing)
