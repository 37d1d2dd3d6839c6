#include "match/WhoDecides.h"
#include "data/CGameSettings.h"

bool WhoDecides::IsComputerAlone = false;
bool WhoDecides::ComputerBats() { return IsComputerAlone || !CGameSettings::IsPlayerBatting; }
bool WhoDecides::ComputerBowls() { return IsComputerAlone || CGameSettings::IsPlayerBatting; }
