#pragma once

struct MostPlayedTeam { // how many matches of one length the user has played with a team
    int TeamId = 0, count = 0;
};
