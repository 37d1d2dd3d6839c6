#include "match_screens/CNewInGameScoreHud.h"

void CNewInGameScoreHud::InitBatsmanInformation() { NOT_BUILT(); }
void CNewInGameScoreHud::UpdateInGameScoreHUD() { NOT_BUILT(); }
void CNewInGameScoreHud::ResetInGameScoreHUD() { NOT_BUILT(); }
