// The ids of the two teams in the match
#pragma once

namespace CGameSettings {
int UserTeamID(); // stored on the device for quick and online matches, otherwise only in memory
void SetUserTeamID(int teamId);
int QuickMatchTeamID(); // the user's team in quick matches, whatever mode is being played now
int OppoTeamID();
void SetOppoTeamID(int teamId);
} // namespace CGameSettings
