// The two sides that play, by their ids.
#pragma once

namespace CGameSettings {
int UserTeamID(); // kept on the device for quick and online matches, in memory for the others
void SetUserTeamID(int teamId);
int OwnTeamID(); // for whom he plays quick matches, whatever is played now
int OppoTeamID();
void SetOppoTeamID(int teamId);
} // namespace CGameSettings
