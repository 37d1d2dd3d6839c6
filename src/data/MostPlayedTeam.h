#pragma once

// Counts the matches of one length that the user has played with a team. The profile shows the team with the most matches.
struct MostPlayedTeam {
    int TeamId = 0, count = 0;
};
