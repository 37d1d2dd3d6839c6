#include "data/CGameSettings_Innings.h"
#include "match/WhoDecides.h"

bool WhoDecides::IsComputerAlone = false;
bool WhoDecides::AreSidesEqual = false;
bool WhoDecides::ComputerBats() { return IsComputerAlone || !CGameSettings::IsPlayerBatting; }
bool WhoDecides::ComputerBowls() { return IsComputerAlone || CGameSettings::IsPlayerBatting; }
