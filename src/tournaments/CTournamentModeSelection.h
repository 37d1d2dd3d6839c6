#pragma once
#include "data/CGameSettingsEnums.h"
#include "foundation/VQ_UIPage.h"

class CTournamentModeSelection : public VQ_UIPage { // the tournaments, side by side
public:
    void OnClicked(CGameSettings_TeamIdMode tournament); // as if its tile had been tapped
};
