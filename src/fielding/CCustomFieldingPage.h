#pragma once
#include "fielding/CFielderSetting.h"
#include "foundation/VQ_UIPage.h"

class CCustomFieldingPage : public VQ_UIPage { // the player places his fielders himself
public:
    void SetPresetBeforeEditing() { NOT_BUILT(); }
    void SetFielderSpritePosition(const CFieldingPreset&, bool) { NOT_BUILT(); }
};

struct MinifieldProjectionSO { // where the editor's view of the field goes for each of its quarters
    Vec2 sectorA{0}, sectorB{0}, sectorC{0}, sectorD{0}, Reset{0};
    Vec2 GetSectorTransitionVector(ECustomFieldingSectors sector) const;
};
