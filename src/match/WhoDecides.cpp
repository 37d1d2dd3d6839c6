#include "match/WhoDecides.h"
#include "data/CGameSettings_Innings.h"

bool WhoDecides::IsComputerAlone = false;
bool WhoDecides::AreSidesEqual = false;
bool WhoDecides::ComputerBats() { return IsComputerAlone || !CGameSettings::IsPlayerBatting; }
bool WhoDecides::ComputerBowls() { return IsComputerAlone || CGameSettings::IsPlayerBatting; }
