// The ids of the two teams in the match
#pragma once

namespace CGameSettings {
int UserTeamID(); // stored on the device for quick and online matches, otherwise only in memory
void SetUserTeamID(int teamId);
int QuickMatchTeamID(); // the user's team in quick matches, whatever mode is being played now
int OppoTeamID();
void SetOppoTeamID(int teamId);
// Other modes with the teams of quick matches overwrite the two that the user has chosen there. `SetCurrentMode` puts his choice
// aside, and restores it when he plays a quick match again. So does the main menu.
void BackUpQuickMatchTeams();
void RestoreQuickMatchTeams();

// The two teams, seen from this device. In online matches `UserTeamID` is the team of the room's master, on both devices.
struct TeamsInMatch {
    int User, Opponent;
};
TeamsInMatch TeamIdsInMatch();
// The team whose players the user trains: the one that he has chosen for a cup or a test match while he prepares it, otherwise
// his own. In other modes he plays with a given team, or his training does not count.
int TrainedTeamID();
} // namespace CGameSettings
