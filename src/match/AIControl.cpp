#include "match/AIControl.h"
#include "data/CGameSettings_Innings.h"

bool AIControl::PlaysBothSides = false;
bool AIControl::AppliesDifficultyToBothTeams = false;
bool AIControl::IsBatting() { return PlaysBothSides || !CGameSettings::IsPlayerBatting; }
bool AIControl::IsBowling() { return PlaysBothSides || CGameSettings::IsPlayerBatting; }
