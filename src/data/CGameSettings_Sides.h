// The ids of the two teams in the match
#pragma once

namespace CGameSettings {
int UserTeamID(); // stored on the device for quick and online matches, otherwise only in memory
void SetUserTeamID(int teamId);
int QuickMatchTeamID(); // the user's team in quick matches, whatever mode is being played now
int OppoTeamID();
void SetOppoTeamID(int teamId);

// The two teams, seen from this device. In online matches `UserTeamID` is the team of the room's master, on both devices.
struct TeamsInMatch {
    int User, Opponent;
};
TeamsInMatch TeamIdsInMatch();
} // namespace CGameSettings
