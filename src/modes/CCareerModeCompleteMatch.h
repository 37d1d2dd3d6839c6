#pragma once

struct COvers;

// A whole match of the career: there from its set-up until it is over or left.
class CCareerModeCompleteMatch : public Behaviour {
public:
    void SetupCompleteMatch(int userTeamId, int opponentTeamId, const COvers& overs);
};
