/*
 * Builds the points table row of a team from its id, and lists the fields of a row.
 */
#include "flow/teamstats.h"

#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "platform/core/Describe.h"

teamstats::teamstats(int teamId) : ID(teamId) {
    // If no team is found, the row keeps its id and an empty name.
    if (const auto team = CQBTeamManagement::FindTeam(teamId)) name = team->ScroeBoardName();
}

DESCRIBE(teamstats, ID, name, Played, Win, Lose, Draw, TotalPoints, Runrate)
