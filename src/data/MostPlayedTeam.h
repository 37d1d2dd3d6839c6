#pragma once

struct MostPlayedTeam { // in matches of one length
    int TeamId = 0, count = 0;
};
