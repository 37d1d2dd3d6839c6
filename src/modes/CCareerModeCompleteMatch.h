#pragma once

struct COvers;

// Sets up a complete match of the career. Exists until that match is over or the user leaves it.
class CCareerModeCompleteMatch : public Behaviour {
public:
    void SetupCompleteMatch(int userTeamId, int opponentTeamId, const COvers& overs);
};
