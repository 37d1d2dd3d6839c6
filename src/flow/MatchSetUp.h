// How every mode starts a match: fill in this record, then call `StartMatch`.
#pragma once
#include "flow/CGameFSMEnums.h"
#include "match/COvers.h"

enum class CGameFSM_EGameMode;

struct MatchSetUp {
    int UserTeamId = 0, OpponentTeamId = 0;
    COvers Overs;
    int Stadium = 1;
    std::optional<CGameFSM_EGameMode> Mode; // without a value, the current mode stays
    static void SetDefaultPitchAndTime();   // an afternoon match on a hard pitch, for modes that do not let the user choose

    // Loads the teams and players of a mode, a tournament or a season. Returns false if they cannot be read.
    static bool LoadTeams(CGameFSM_EGameMode mode, const std::string& tournament = "", const std::string& season = "");

    // The functions below need the teams and players of the mode, which must be loaded already.
    void ApplyAllExceptOvers() const; // for the team selection, which sets the number of overs itself
    void Apply() const;               // applies all members
    // Applies this set-up, fills both teams from the player database and opens the screen. Without a screen, the caller continues
    // by itself.
    void StartMatch(std::optional<CGameState_StateEvents> screen = CGameState_StateEvents::TOSS_STATE) const;
    static int16_t BallsPerInnings(int16_t overs); // debug settings can shorten an innings
    // Sets the length of an over: six balls, unless the debug settings say otherwise.
    static void SetBallsPerOver();
};
