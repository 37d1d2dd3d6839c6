#include "tournaments/CTournamentModeSelection.h"
#include "platform/core/Log.h"

void CTournamentModeSelection::OnClicked(CGameSettings_TeamIdMode) { NOT_BUILT(); }
